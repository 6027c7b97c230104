/*
 * Checks the small helpers of the core one by one, from versions, flags and pools to easing
 * curves, dates and masked texts. Most are plain calls with worked values. The tests on
 * UtilityTest use a scene, because they need objects or have to run routines over frames. The
 * timer test waits for calls in real time. Settings kept in static state, such as the private
 * words, are cleared again by the test that set them.
 */
#include <atomic>
#include <set>

#include "TestFolder.h"
#include "core/ClientVersion.h"
#include "core/Culture.h"
#include "core/EasingFunction.h"
#include "core/Pools.h"
#include "core/PrivateText.h"
#include "core/Sequences.h"
#include "core/Timer.h"
#include "core/Utility.h"
#include "engine/Label.h"
#include "models/AttributionHandler.h"
#include "tests/WaitFor.h"
#include "tests/models/story/StoryTest.h"

using namespace Norwend;

TEST(ClientVersion, ComparesPartByPart) {
    const ClientVersion client(5, 5, 0, "0.1");
    // Check asks whether the client is at least the given version. The first part that differs
    // decides, so 5.4.9999 and 1.12345.0 are both older than 5.5.0.
    EXPECT_TRUE(client.Check({5, 4, 9999}) && client.Check({5, 5, 0}) && client.Check({1, 12345, 0}));
    EXPECT_FALSE(client.Check({5, 5, 1}) || client.Check({6, 0, 0}));
    EXPECT_EQ(client.ToIndication(), "5.5.0");
    EXPECT_EQ(client.ToPath(), "5.5");
    EXPECT_EQ(client.ToInt(), 50500);
    EXPECT_EQ(client.ToJson(), R"({"master_version": {"major": 5, "minor": 5, "revision": 0}})");
    EXPECT_EQ(client.GetBuildHash(), "local build");  // out of a file of the content
}

class UtilityTest : public StoryTest {};

TEST_F(UtilityTest, AddsAComponentOnce) {
    // No object gives no component, without an error.
    EXPECT_EQ(Utility::AddSingleComponent<Label>(nullptr), nullptr);
    Label* const label = Utility::AddSingleComponent<Label>(root);
    EXPECT_EQ(Utility::AddSingleComponent<Label>(root), label);
}

TEST_F(UtilityTest, CharactersDisappearByTheirScale) {
    SceneObject& character = root.AddChild("Hero");
    // Hiding works through the scale, so showing a character again has to say which scale it gets.
    Utility::AppearCharachter(character, false);
    EXPECT_FALSE(Utility::IsVisibleCharachter(character));
    Utility::AppearCharachter(character, true, 1.5f);
    EXPECT_TRUE(Utility::IsVisibleCharachter(character));
    EXPECT_EQ(character.LocalScale().y, 1.5f);
    SceneObject& hat = root.AddChild("Hat");
    character.layer = 7;
    hat.SetLocalPosition({1, 2, 3});
    // The hat becomes a child of the character, takes over its layer and loses its own offset.
    Utility::ZodoObjectAndLayer(character, hat);
    EXPECT_EQ(Utility::FindChild(character, "Hat"), &hat);
    EXPECT_EQ(hat.layer, 7);
    EXPECT_EQ(hat.LocalPosition(), Vector3());
}

TEST(Utility, SwitchesWhatIsShown) {
    EXPECT_TRUE(Utility::IsShowEquippedPosition(Utility::ShowAllEquipment, 4));
    EXPECT_TRUE(Utility::IsShowEquippedPosition(1 << 4, 100));  // the position of nothing is the body's bit
    // The last argument is the mask: 10 keeps its bits outside 3, which is 8, and takes the bits
    // of 5 inside 3, which is 1, together 9.
    EXPECT_EQ(Utility::SetFlags(10, 5, 3), 9u);
    // Clears bit 2, which is worth 4: 255 - 4 = 251.
    EXPECT_EQ(Utility::SetShowEquipmentFlags(255, 2, false), 251u);
    EXPECT_EQ(Utility::EndOfDay(DateTime::Of(2020, 3, 14, 15, 9)), DateTime::Of(2020, 3, 14, 23, 59, 59));
    const TestFolder folder;
    EXPECT_TRUE(Utility::GetCharacterSlotShowState(77, SlotSwitchType::Main));
    Utility::SetCharacterSlotShowState(77, SlotSwitchType::All, false);
    EXPECT_FALSE(Utility::GetCharacterSlotShowState(77, SlotSwitchType::Main));
    EXPECT_TRUE(Utility::GetCharacterSlotShowState(77, SlotSwitchType::Sub));
    EXPECT_FALSE(Utility::GetLibraryPlayMotionState());
}

TEST(Sequences, SelectsInOrder) {
    using namespace Zoz::IEnumerableExtensions;
    const std::string letters = "abcd";
    // Writes down the selections in the order they arrive. The callback returns false to go on to
    // the next one.
    const auto all = [&](std::size_t size, std::size_t count, bool withRepetition) {
        std::string told;
        Combination(std::vector<char>(letters.begin(), letters.begin() + size), count, withRepetition,
                    [&](const std::vector<char>& chosen) {
                        told += std::string(chosen.begin(), chosen.end()) + " ";
                        return false;
                    });
        return told;
    };
    EXPECT_EQ(all(4, 3, false), "abc abd acd bcd ");
    // With repetition the order counts as well, so "ab" and "ba" both appear: 2 * 2 = 4.
    EXPECT_EQ(all(2, 2, true), "aa ab ba bb ");
    EXPECT_EQ(all(2, 3, false), "");
    // Choosing nothing does not call the callback at all. One call with an empty selection would
    // have left a space.
    EXPECT_EQ(all(2, 0, true), "");
    // The last digits are 1, 2, 1 and 2, and the first item for a key is the one that stays.
    EXPECT_EQ(Distinct(std::vector<int>{11, 22, 31, 12}, [](int n) { return n % 10; }), (std::vector<int>{11, 22}));
    const std::vector<float> rates{1, NAN, 2, NAN, 1};
    // NAN is not equal to itself, yet the two count as one here: 1, NAN and 2.
    EXPECT_EQ(Distinct(rates, [](float rate) { return rate; }).size(), 3u);
    // The condition sees the values and not the keys, and the value is returned.
    EXPECT_EQ(DictionaryExtensions::FirstOrDefault(std::map<int, int>{{1, 5}, {2, 6}}, [](int n) { return n > 5; }), 6);
}

// Says its name with a counter, then waits a frame. The name is taken by value, because the
// routine runs on after the caller's text is gone.
static Routine Steps(std::string name, int count) {
    for (int i = 0; i < count; ++i) {
        Tell(name + std::to_string(i));
        co_await NextFrame();
    }
}

TEST_F(UtilityTest, RoutinesFollowEachOther) {
    std::vector<Routine> routines;
    routines.push_back(Steps("a", 2));
    routines.push_back(Steps("b", 1));
    root.Add<Label>().Start(Zoz::IEnumeratorExtensions::ConcatSerial(std::move(routines)));
    for (int i = 0; i < 4; ++i)
        scene.Frame(0.1f);
    // The second routine speaks only after both steps of the first. Side by side, b0 would come
    // before a1.
    EXPECT_EQ(Told(), "a0 a1 b0");
}

TEST(Timer, CallsUntilItIsStopped) {
    // Atomic, because the timer calls from another thread while the test reads.
    std::atomic<int> calls = 0;
    ThreadingTimer::Timer timer([&] { ++calls; });
    const auto wait = [&](int count) { return WaitFor([&] { return calls >= count; }); };
    // Stopping a timer that was never started must do no harm.
    timer.Stop();
    timer.SetTimeout(0);
    EXPECT_TRUE(wait(1));
    timer.SetTimeout(1, 0);
    // Only the first call is certain to be over, so reaching four needs a timer that repeats.
    EXPECT_TRUE(wait(4));
    timer.Stop();
    const int last = calls + 1;  // one may be under way
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    EXPECT_LE(calls, last);
}

TEST(Pools, GiveTheOldestFirst) {
    Pooling::ObjectPool<char> pool;
    for (const char item : {'a', 'b', 'c'})
        pool.Put(item);
    EXPECT_EQ(std::string(pool.begin(), pool.end()), "abc");
    EXPECT_EQ(pool.Get(), 'a');
    // What is given back goes to the end of the queue, so 'b' is next, and 'c' and 'a' remain.
    pool.Put('a');
    EXPECT_EQ(pool.Get(), 'b');
    EXPECT_EQ(pool.Count(), 2u);
    EXPECT_THROW(Pooling::ObjectPool<int>().Get(), std::logic_error);
}

TEST(Pools, GridsAndListsKeepTheirPlaces) {
    // Three columns and two rows, stored row by row. The column is set after the row and
    // overwrites their shared corner, so the second row reads 5, 4, 6.
    Quorve::Norwend::Grid2D<int> grid(3, 2);
    grid.SetRowValues(1, 4);
    grid.SetColumnValues(0, 5);
    grid.Set(2, 1, 6);
    EXPECT_EQ(grid.To1DArray(), (std::vector<int>{5, 0, 0, 5, 4, 6}));
    EXPECT_THROW(grid.Get(3, 0), std::out_of_range);
    EXPECT_EQ(Quorve::Norwend::Grid2D<int>(0, 2).Rows(), 0u);
    Quorve::Norwend::SimpleList<int> list(2);
    for (int i = 0; i < 5; ++i)
        list.Add(i);
    // The array is the whole storage and not just the five items. It starts at 2 and doubles to 4
    // and then 8.
    EXPECT_EQ(list.GetArray().size(), 8u);
    list.Clear();
    list.Add(9);
    // After Clear the next item goes into the first place again.
    EXPECT_EQ(list.GetArray()[0], 9);
}

TEST(Easing, BeginsAndEndsWhereItShould) {
    using Zoz::EasingFunction;
    for (int i = 0; i <= 27; ++i) {
        const auto type = static_cast<EasingFunction::EasingType>(i);
        EXPECT_NEAR(EasingFunction::Easing(type, 0, 2, 10, 20), 10, 0.001f) << i;
        EXPECT_NEAR(EasingFunction::Easing(type, 2, 2, 10, 20), 20, 0.001f) << i;
        // Among the first 24 types, the third of a group of three eases at both ends and passes
        // the middle, 15, at half time. For the others 15 is compared with itself, which leaves
        // the check out.
        const bool goesBothWays = i < 24 && i % 3 == 2;
        EXPECT_NEAR(goesBothWays ? EasingFunction::Easing(type, 1, 2, 10, 20) : 15, 15, 0.001f) << i;
    }
    using enum EasingFunctionEasingType;
    // Worked by hand over a duration of 1 from 0 to 1: OutCubic at 0.5 is 1 - 0.5^3 = 0.875, and
    // InCirc at 0.6 is 1 - sqrt(1 - 0.36) = 0.2. Linear at 1.5 gives 1.5, so time past the end is
    // not held back.
    const std::tuple<EasingFunctionEasingType, float, float> cases[] = {
        {InQuad, 0.5f, 0.25f},        {OutCubic, 0.5f, 0.875f},       {InSine, 0.5f, 0.29289f},
        {OutExp, 0.5f, 0.96875f},     {InCirc, 0.6f, 0.2f},           {InBack, 0.25f, -0.03125f},
        {OutBounce, 0.5f, 0.765625f}, {InOutBack, 0.25f, -0.032813f}, {Linear, 1.5f, 1.5f}};
    for (const auto& [type, time, value] : cases)
        EXPECT_NEAR(EasingFunction::Easing(type, time, 1, 0, 1), value, 0.0001f) << static_cast<int>(type);
    // An unknown type gives 0, even though the range is 5 to 6.
    EXPECT_EQ(EasingFunction::Easing(static_cast<EasingFunction::EasingType>(28), 1, 1, 5, 6), 0);
    // The single functions take the end before the start: from 10 to 20 at half time, 10 + 0.75 *
    // 10 = 17.5.
    EXPECT_FLOAT_EQ(EasingFunction::OutQuad(1, 2, 20, 10), 17.5f);
    // The last argument is the overshoot s: t * t * ((s + 1) * t - s) = 0.0625 * (0.5 - 1) =
    // -0.03125. InOutBack first multiplies s by 1.525.
    EXPECT_FLOAT_EQ(EasingFunction::InBack(0.25f, 1, 1, 0, 1), -0.03125f);
    EXPECT_FLOAT_EQ(EasingFunction::InOutBack(0.25f, 1, 1, 0, 1), -0.0328125f);
}

TEST(Culture, WritesDatesAsPeopleDo) {
    const DateTime evening = DateTime::Of(2026, 3, 5, 21, 7), noon = DateTime::Of(2026, 12, 25, 12, 0);
    EXPECT_EQ(Culture::ShortTime("", evening), "5 Mar 2026, 21:07");
    // An unknown culture is written like an empty one.
    EXPECT_EQ(Culture::ShortTime("nowhere", evening), "5 Mar 2026, 21:07");
    EXPECT_EQ(Culture::ShortTime("zh-TW", evening), "2026/3/5 下午 09:07");
    // Noon is 12 PM and not 0 PM.
    EXPECT_EQ(Culture::ShortTime("en-US", noon), "12/25/2026 12:00 PM");
}

TEST(PrivateText, HidesNamesAndTokens) {
    // The empty word must be ignored, since it would match everywhere.
    PrivateText::SetWords({"On", "/home/ada", ""});
    // Words are hidden only when they stand alone and in the same case, so "on", "Only" and
    // "/home/adam" stay. A long mix of digits and letters is taken for a token, but a long name or
    // a plain number is not. A nullptr means that the text stays as it is.
    const std::pair<const char*, const char*> cases[] = {
        {"On and on: Only On", "*** and on: Only ***"},
        {"/home/ada/x.txt, /home/adam", "***/x.txt, /home/adam"},
        {"Bearer 0f3c9a7be1d24c5f8a6b", "Bearer ***"},
        {"C2A_request_initialize_data of UIGuildHistoryCommentDialog", nullptr},
        {"stone 10000000000000000000001", nullptr},
    };
    for (const auto& [text, masked] : cases)
        EXPECT_EQ(PrivateText::Mask(text), masked ? masked : text);
    // The words are shared by the whole program, so they are removed again.
    PrivateText::SetWords({});
}

TEST(Attribution, SendsWhatHasAToken) {
    using Zoz::AttributionEventSetting;
    using enum AttributionHandlerAttributionEventType;
    const AttributionEventSetting setting(
        R"({"QuestClear": [{"param": "12", "key": "a"}, {"param": "13", "key": "b"}], "Login": [{"key": "c"}]})");
    EXPECT_EQ(setting.GetContentHashs(QuestClear, "13"), std::vector<std::string>{"b"});
    EXPECT_TRUE(setting.GetContentHashs(QuestClear, "14").empty());
    // An entry without a param is found with an empty one.
    EXPECT_EQ(setting.GetContentHashs(Login, ""), std::vector<std::string>{"c"});
    // Broken JSON gives a setting with no entries instead of an error.
    EXPECT_TRUE(AttributionEventSetting("[1").GetContentHashs(Login, "").empty());
    // One empty key is enough to leave the event with nothing, the good key "c" included.
    EXPECT_TRUE(
        AttributionEventSetting(R"({"Login": [{"key": ""}, {"key": "c"}]})").GetContentHashs(Login, "").empty());
}
