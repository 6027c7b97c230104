/*
 * Tests the views that tell a character's values: the sources behind an attack value, trying out a
 * collected character, the lottery for a beast's individual values, the resistance marks and the
 * bar of saved experience. The first fixture plays the server for the lottery, accepting one draw
 * and refusing those after it, so a single test can go through success and refusal. Models are
 * built or changed directly, a view is opened and set up with them, and its labels, icons and
 * sliders are then read. The last fixture brings a tiny world of its own, so that the expected
 * gauges can be worked out from its experience table.
 */
#include "core/WindowIndex.h"
#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "masterdata/lookups/Characters.h"
#include "models/character/DummyCharacter.h"
#include "tests/models/character/OwnedCharacters.h"
#include "ui/features/character/UIAbilityList.h"
#include "ui/features/character/UICharacterStaminaView.h"
#include "ui/features/character/UICharacterStats.h"
#include "ui/features/character/UICharacterStatsCell.h"
#include "ui/features/character/UIConditionResistWindow.h"
#include "ui/features/character/UIIndividualStatusLotteryWindow.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

class CharacterStatsTest : public OwnedCharactersTest {
public:
    // The first draw of a test succeeds with result 0, and later ones get 16, which
    // ABeastDrawsNewValues expects to be told to the player. The values go along in both cases.
    void OnDraw(std::uint64_t item, std::uint32_t serial) {
        ++draws;
        // Fields that aren't set here keep their defaults. ABeastDrawsNewValues looks for "+40"
        // and "+10" in the first two rows of the result window, so those texts depend on these two
        // numbers and on the beast it picks.
        individual_value_struct values;
        values.hp = 20;
        values.physics_attack = 5.7f;
        server.sender.A2C_response_iv_lottery(draws == 1 ? 0 : 16, item, serial, 2, values);
    }
    // Fixing is accepted each time with result 0, which lets the result window close after Apply.
    void OnFix(std::uint32_t serial) { server.sender.A2C_response_iv_fix(0, serial, {}); }

protected:
    CharacterStatsTest() : OwnedCharactersTest(kSampleWorld) {
        server.receiver.C2A_request_iv_lottery.Add(this, &CharacterStatsTest::OnDraw);
        server.receiver.C2A_request_iv_fix.Add(this, &CharacterStatsTest::OnFix);
    }
    // Googletest makes a new fixture for each test, so the count begins at 0 and the first draw of
    // a test is the accepted one.
    int draws = 0;
};

TEST_F(CharacterStatsTest, ValuesTellWhereTheyComeFrom) {
    const auto rowan = Own(7, 60000000203, 3);
    rowan->Name = "Rowan";
    rowan->Skill = Shared<CharacterInventoryInfo::SkillSet>::Make();
    rowan->Skill->passiveSkillCodeList = {1003};  // 15 % more attack
    auto& stats = Open<UICharacterStats>();
    stats.SetUp(rowan, UICharacterStats::AbilityCharacterType::PartyCharacter, true, false);
    Frames(2);
    const auto sources = UIAbilityList::SourcesOf(CharacterStats::AbilityItems::PhysicalAttack, *rowan);
    // ASSERT rather than EXPECT, because sources[0] and back() on an empty list would be undefined
    // behaviour. The character's own share has to come first and that of the calling last.
    ASSERT_GE(sources.size(), 2u);
    EXPECT_EQ(sources[0].first, "Rowan");
    EXPECT_EQ(sources.back().first, "Calling: Attacker");
    EXPECT_TRUE(stats.GetObject().FindAllBelow<UIAbilityDetailedInfo>().empty());
    Press("UICharacterStats.OnClickInfoButton");
    Frames(2);
    EXPECT_FALSE(stats.GetObject().FindAllBelow<UIAbilityDetailedInfo>().empty());
    // Setting up the same character again must leave the opened details open, while hiding the
    // view and showing it again must close them.
    stats.SetUp(rowan, UICharacterStats::AbilityCharacterType::PartyCharacter, true, false);  // another choice
    Frames(2);
    EXPECT_FALSE(stats.GetObject().FindAllBelow<UIAbilityDetailedInfo>().empty());
    stats.GetObject().SetActive(false);
    stats.GetObject().SetActive(true);
    // Read without a frame in between, so the details have to be gone as soon as the view is
    // active again.
    EXPECT_TRUE(stats.GetObject().FindAllBelow<UIAbilityDetailedInfo>().empty());
}

TEST_F(CharacterStatsTest, WhereAValueComesFromAddsUp) {
    // Built from a server record instead of by Own, so the skill and the accessory's effect take
    // the same way into the character as those the server sends.
    characterinformation_struct record;
    record.code = 60000000203;
    record.level.level = 3;
    record.passiveskill = {1003};  // 15 % more attack
    record.accessories.resize(1);
    record.accessories[0].itemcode = 16000000001;
    record.accessories[0].effects = {{21, 100}};  // 100 attack
    const CharacterInventoryInfo rowan(record);
    const auto sources = UIAbilityList::SourcesOf(CharacterStats::AbilityItems::PhysicalAttack, rowan);
    // The values are texts, and stoi reads the number at their beginning and throws if there is
    // none. Their sum must be exactly the attack the character ends up with, so rounding the
    // single shares may not lose or add a point.
    int sum = 0;
    for (const auto& [name, value] : sources)
        sum += std::stoi(value);
    EXPECT_EQ(sources.back().second, "100");
    EXPECT_EQ(sum, rowan.AnimaEnhanceInvokedParameterInfo()->PhysicsAttack);
}

TEST_F(CharacterStatsTest, ACollectedCharacterCanBeTriedOut) {
    UICharacterStats::Characters rarities;
    // The last digit of the code serves as the serial, giving 3, 4 and 5. The list runs from the
    // lowest code to the highest, and SetUp gets the first one as the character on show.
    for (const std::uint64_t code : {60000000203ul, 60000000204ul, 60000000205ul})
        rarities.push_back(Own(static_cast<std::uint32_t>(code % 10), code));
    auto& stats = Open<UICharacterStats>();
    stats.SetUp(rarities.front(), UICharacterStats::AbilityCharacterType::LibraryCharacter, true, true, rarities);
    Press("UICharacterStats.OnClickSwitchButton");
    Frames(2);
    const auto cells = stats.GetObject().FindAllBelow<UICharacterStatsCell>();
    ASSERT_GE(cells.size(), 2u);
    // Cell 1 is moved to its end first, so that the 65 of cell 0 is read while ★5 is chosen.
    cells[1]->slider->SetValue(1);
    EXPECT_EQ(cells[1]->valueLabel->text, "★5");
    cells[0]->slider->SetValue(1);
    EXPECT_EQ(cells[0]->Point(), 65);
    EXPECT_EQ(rarities.back()->Level, 1u);  // only tried
}

TEST_F(CharacterStatsTest, TimesAreToldWithoutDays) {
    // Times are in milliseconds. 3'903'000 is 3903 seconds, or 3600 + 5 * 60 + 3, hence "1:05:03".
    // Below an hour the hours are left out, and a time that has run out reads "00:00". 93'600'000
    // is 26 hours, of which the full day is dropped and 2 hours stay.
    const std::pair<std::int64_t, const char*> cases[] = {
        {3'903'000, "1:05:03"}, {59'000, "00:59"}, {93'600'000, "2:00:00"}, {-5, "00:00"}};
    for (const auto& [time, text] : cases)
        EXPECT_EQ(UICharacterStaminaView::TimeText(time), text);
}

TEST_F(CharacterStatsTest, ABeastDrawsNewValues) {
    // The beast already has a value, so the draw has something to replace.
    Own(9, 61000000104)->IndividualValue.hp = 30;
    owned.StackItemInventoryInfoDic[8000000016] = std::make_shared<StackItemInventoryInfo>(8000000016, 3);
    WindowManager::CreateAndOpen<UIIndividualStatusLotteryWindow>(
        [](UIIndividualStatusLotteryWindow& window) { window.Setup(9); });
    Wait(0.5f);
    ExpectReadableAnywhere(WindowManager::GetWindow(WindowIndex::IndividualStatusLottery)->GetObject());
    // With this setting on, a press on Training asks for a draw without a question first. The
    // reference is kept because the second half of the test turns the setting off.
    auto& skipsQuestion = Norwend::Zoz::Config::GetGameConfig().ShouldSkipIndividualStatusLotteryConfirm;
    skipsQuestion.SetValue(true);
    // The handler runs three times, a frame apart, yet just one request may go out, as the count
    // of draws below tells.
    for (int frame = 0; frame < 3; ++frame) {  // until the result is there
        Call("UIIndividualStatusLotteryWindow.OnClickTraining");
        Frames();
    }
    Wait(0.5f);
    EXPECT_EQ(draws, 1);
    const auto result = WindowManager::GetWindow<UIIndividualStatusResultWindow>();
    // The lines below reach into the result window, so the test has to end here if it isn't there.
    ASSERT_TRUE(result);
    EXPECT_NE(result->stats[0].proposedBonusLabel->text->find("+40"), std::string::npos);
    EXPECT_NE(result->stats[1].proposedBonusLabel->text->find("+10"), std::string::npos);
    ExpectReadableAnywhere(result->GetObject());
    Press("UIIndividualStatusResultWindow.OnClickApply");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::IndividualStatusResult));
    // From here on the question is asked again, so this draw needs an Ok. It is the second one,
    // which OnDraw refuses with 16.
    skipsQuestion.SetValue(false);
    Press("UIIndividualStatusLotteryWindow.OnClickTraining");
    Wait(0.3f);
    Press("CommonDialog.Ok");  // refused
    Wait(0.5f);
    EXPECT_NE(Told(), "");
}

TEST_F(CharacterStatsTest, MarksFollowTheResistance) {
    auto& cell = Open<UIConditionResistCell>();
    // Writes the active icons as a short text: r for a resistance icon, s for a scale icon, each
    // with its index. The text goes by index, and r comes before s at the same one, so scale icon
    // 0 with resistance icon 1 reads "s0r1".
    const auto marks = [&] {
        std::string shown;
        for (std::size_t i = 0; i < 4; ++i) {
            shown += cell.resistIconObjArray[i].IsActive() ? "r" + std::to_string(i) : "";
            shown += cell.scaleIconObjArray[i].IsActive() ? "s" + std::to_string(i) : "";
        }
        return shown;
    };
    // A resistance of 100, 75, 30 and 0 lights icons r0 to r3. A scale of 0.1, 0.2 and 1.5 lights
    // s1, s2 and s3, but with isDeath 1.5 lights s0 instead. Scales of 1 and 0 have no mark.
    const std::tuple<std::uint32_t, float, bool, const char*> cases[] = {
        {100, 1, false, "r0"},     {75, 1.5f, true, "s0r1"}, {75, 1.5f, false, "r1s3"},
        {30, 0.2f, false, "r2s2"}, {0, 0.1f, false, "s1r3"}, {0, 0, false, "r3"}};
    for (const auto& [resistance, scale, isDeath, shown] : cases) {
        // One cell serves for all the cases, so setting it up must also put out the icons of the
        // case before.
        cell.SetUpResistAndScale(1, resistance, scale, isDeath);
        EXPECT_EQ(marks(), shown);
    }
}

// A level is as long as the way to the next one, whatever else its row tells.
struct SavedExperienceTest : OwnedCharactersTest {
    // The character's highest level is 2, but the experience table goes on to 4, so saved
    // experience can run past the limit. totalExp adds up the rows before it: 100, then 100 + 200
    // = 300, then 300 + 400 = 700.
    SavedExperienceTest()
        : OwnedCharactersTest(R"({
    "CharacterTable": {"60000000203": {"code": 60000000203, "baseCharacterCode": 600000002, "rarity": 3, "maxLevel": 2,
                                       "expCode": 1, "limitBreakTableCode": 1}},
    "LimitBreakTable": {"1": {"0": {"code": 1, "maxLevel": 2}}},
    "CharacterExpTable": {"1": {"1": {"code": 1, "level": 1, "requiredExp": 100},
                                "2": {"code": 1, "level": 2, "requiredExp": 200, "totalExp": 100},
                                "3": {"code": 1, "level": 3, "requiredExp": 400, "totalExp": 300},
                                "4": {"code": 1, "level": 4, "requiredExp": 800, "totalExp": 700}}}})") {}
};

TEST_F(SavedExperienceTest, ItFillsTheLevelsToCome) {
    const auto rowan = Own(7, 60000000203, 2);
    auto& stats = Open<UICharacterStats>();
    // At level 2 the next level takes 200, so 50 saved gives 50 / 200 = 0.25. Of 400 saved, 200
    // fill level 2 and the other 200 are half of the 400 of level 3. 600 ends exactly where level
    // 3 does, and the bar must then be full instead of beginning level 4 at 0.
    for (const auto& [saved, gauge] : std::map<std::uint64_t, float>{{50, 0.25f}, {400, 0.5f}, {600, 1}}) {
        rowan->ExpSaving = saved;
        stats.SetUp(rowan, UICharacterStats::AbilityCharacterType::PartyCharacter, true, false);
        EXPECT_FLOAT_EQ(stats.GetObject().FindDescendant("expSavingBar")->Get<ProgressBar>().Value(), gauge) << saved;
    }
}
