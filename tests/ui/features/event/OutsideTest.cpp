/*
 * Covers three windows that deal with something outside the player's own game: gifts at real
 * places, a challenge that all players share, and the rewards of a member portal. Each has a
 * fixture that starts the sample world. Those for places and for the portal note what the client
 * asks for, and the tests then send most answers by hand, which lets them choose the moment and
 * the result. The challenge has no such handlers: its tests set the saved progress in the
 * configuration, send totals and read back what the window has saved.
 */
#include "core/settings/Config.h"
#include "engine/Input.h"
#include "engine/Location.h"
#include "engine/Screen.h"
#include "engine/ScrollView.h"
#include "masterdata/GpsListTableData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "protocol/enum_result_state.h"
#include "tests/ServerGame.h"
#include "ui/features/event/UIGpsWindow.h"
#include "ui/features/event/UIWorldChallengeWindow.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/features/sharing/TNMWindow.h"

using namespace Norwend::Zoz;
using State = Norwend::Network::mission_protocol::enum_result_state;

// ---- Gifts at real places

struct PlacesTest : ServerGame {
    PlacesTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_gps_get_bonus.Add(this, &PlacesTest::OnClaim);
        server.receiver.C2A_request_gps_give_list.Add(this, &PlacesTest::OnList);
    }
    // The pretended place and the running location service are static and would outlast the test,
    // so both are reset here for whichever test comes next.
    ~PlacesTest() override {
        Location::Pretend({});
        Location::Stop();
    }
    // Notes the latitude without answering, so each test sends success or failure itself.
    void OnClaim(float latitude) { claimed = latitude; }
    // Answers at once with the codes of gifts already received, so `received` has to be filled
    // before the window opens.
    void OnList() { server.sender.A2C_response_gps_give_list(received); }

    // The place is pretended before the window opens, so there is a position from the beginning.
    // The window is then set up with the first row whose code is 1.
    UIGpsWindow& Open(Location::Place place) {
        Location::Pretend(place);
        auto& window = OpenWindow<UIGpsWindow>();
        window.SetUp(FirstRow(Tables().PartialData->GpsListTable, &NorwendData::GpsListTableData::code, 1u));
        Wait(0.3f);
        return window;
    }
    static bool IsShown(const UIGpsWindow& window, const char* name) {
        return window.GetObject().FindDescendant(name)->IsActiveInHierarchy();
    }
    std::vector<std::uint32_t> received;
    float claimed = 0;
};

TEST_F(PlacesTest, TheFlagStandsOnTheMap) {
    auto& window = Open({53.15f, 10.5f});  // on the first pier
    const auto& flag = *window.GetObject().FindDescendant("spriteFlagRoot");
    EXPECT_NEAR(flag.LocalPosition().x, 210, 1);
    EXPECT_NEAR(flag.LocalPosition().y, -442, 1);
    EXPECT_TRUE(IsShown(window, "spriteFlag") && IsShown(window, "objPreparationEffect"));

    Location::Pretend(Location::Place{53.5f, 14});  // far in the east
    Wait(0.1f);
    EXPECT_FALSE(IsShown(window, "spriteFlag"));
    // Off the map the flag itself is hidden, but its root stays at the edge, here at x = 870, and
    // the background turns to point to where the player is.
    const auto& arrow = *window.GetObject().FindDescendant("spriteFlagBg");
    EXPECT_NEAR(flag.LocalPosition().x, 870, 1);
    EXPECT_NEAR(arrow.LocalAngles().z, 0, 1);    // to the right
    Location::Pretend(Location::Place{55, 11});  // and north of it
    Wait(0.1f);
    // The angle counts from the right and against the clock: 0 points east, 90 north.
    EXPECT_NEAR(arrow.LocalAngles().z, 90, 1);
}

TEST_F(PlacesTest, AGiftIsGivenOnce) {
    Open({53.15f, 10.5f});
    Press("UIGpsWindow.OnConfirm");
    EXPECT_FLOAT_EQ(claimed, 53.15f);
    server.sender.A2C_response_gps_get_bonus(State::success, {1}, {});
    Wait(1);
    const auto gifts = WindowManager::GetWindow<UISimpleGetItemWindow>();
    ASSERT_TRUE(gifts && gifts->IsOpen());
    // The answer names one code, 1, and that one gift consists of two items.
    EXPECT_EQ(gifts->ItemDic.size(), 2u);
    // Closing the gifts has to end the whole visit: the window beneath goes too, and the location
    // service stops.
    gifts->Close();
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::GpsWindow));
    EXPECT_EQ(Location::GetStatus(), Location::Status::Stopped);

    // From here on the server says that gift 1 has been received, so the same place no longer
    // shows the effect that it showed in the test before.
    received = {1};
    EXPECT_FALSE(IsShown(Open({53.15f, 10.5f}), "objPreparationEffect"));
    Press("UIGpsWindow.OnConfirm");
    server.sender.A2C_response_gps_get_bonus(State::error_gps_not_found, {}, {});
    EXPECT_EQ(Told(), TextOf("DIC_GPS_MAIN_RESPONSE_FAILE"));
    EXPECT_FALSE(IsOpen(WindowIndex::GpsWindow));
}

TEST_F(PlacesTest, ADeviceThatDoesntTellIsAskedOnce) {
    OpenWindow(WindowIndex::GpsWindow);
    WindowManager::GetWindow<UIGpsWindow>()->SetUp(nullptr);
    EXPECT_EQ(Told(), TextOf("DIC_GPS_MAIN_ORDER_GPS_ON"));
    // The first call has taken the message. An empty second one shows that it wasn't told twice.
    EXPECT_EQ(Told(), "");
    EXPECT_FALSE(IsOpen(WindowIndex::GpsWindow));
}

// ---- What all do together

struct ChallengeTest : ServerGame {
    ChallengeTest() : ServerGame(kSampleWorld) {}
    // Counts the cells in which the named object is visible, each adding 0 or 1. The name is free,
    // so the tests count gauges with it as well as stamps.
    int StampsOf(const char* name) {
        int count = 0;
        for (const auto* cell :
             WindowManager::GetWindow(WindowIndex::WorldChallenge)->GetObject().FindAllBelow<UIWorldChallengeCell>())
            count += cell->GetObject().FindDescendant(name)->IsActiveInHierarchy();
        return count;
    }
    GameConfig& config = Config::GetGameConfig();
};

TEST_F(ChallengeTest, OnlyWhatIsNewIsStamped) {
    // The setting is a row of groups of four: the number of a challenge, then the three totals
    // that were last seen. This group belongs to challenge 5 and has to survive whatever challenge
    // 1 saves.
    config.WorldChallengeJson.SetValue("5,10,20,30");
    UIWorldChallengeWindow::Show(1);
    Wait(0.5f);
    server.sender.A2C_response_worldchallengeinfo(2, 9'000, 0, 0);  // of another one
    Wait(0.3f);
    EXPECT_EQ(StampsOf("objStamp"), 0);
    server.sender.A2C_response_worldchallengeinfo(1, 600, 250'000, 0);
    Wait(1);
    // Just the first total, 600, is saved by now, while 250000 is still 0: a total counts as seen
    // when its own page is shown, not when the answer arrives.
    EXPECT_EQ(config.WorldChallengeJson.value(), "5,10,20,30,1,600,0,0");
    EXPECT_EQ(StampsOf("objGauge"), 0);
    Wait(6);
    EXPECT_EQ(StampsOf("objGauge"), 2);
    Press("UIWorldChallengeWindow.OnClickWorldButton");
    Press("UIWorldChallengeWindow.OnClickSkipButton");
    // Skipping shows the stamps at once, so there is no wait before this count.
    EXPECT_EQ(StampsOf("objGauge"), 2);
    EXPECT_EQ(config.WorldChallengeJson.value(), "5,10,20,30,1,600,250000,0");
    Press("UIWorldChallengeWindow.OnClose");

    config.WorldChallengeJson.SetValue("1,2,x");  // damaged
    UIWorldChallengeWindow::Show(1);
    Wait(0.5f);
    server.sender.A2C_response_worldchallengeinfo(1, 99'999'999'999, 0, 0);  // more than counts
    Wait(0.5f);
    // Nothing of the damaged text is left, and the total is cut to ten digits: 99,999,999,999
    // becomes 9,999,999,999.
    EXPECT_EQ(config.WorldChallengeJson.value(), "1,9999999999,0,0");
}

TEST_F(ChallengeTest, EachRewardIsSeenWholeWhileItIsStamped) {
    config.WorldChallengeJson.SetValue("");
    UIWorldChallengeWindow::Show(1);
    Wait(0.5f);
    server.sender.A2C_response_worldchallengeinfo(1, 9'999, 0, 9'999'999);
    Wait(0.5f);
    const auto& window = WindowManager::GetWindow(WindowIndex::WorldChallenge)->GetObject();
    // The parent of the strip is the frame through which it is seen. The strip itself moves
    // beneath it.
    const Rect strip = PlaceOf(*window.FindDescendant("Strip")->GetParent());
    // Compares the left and right edges of the card with the frame, so one that is cut off on
    // either side isn't whole. A reward that doesn't exist makes at() throw instead of passing
    // unnoticed.
    const auto isWhole = [&](std::size_t reward) {
        const Rect card =
            PlaceOf(*window.FindAllBelow<UIWorldChallengeCell>().at(reward)->GetObject().Children().front());
        return card.x >= strip.x && card.x + card.width <= strip.x + strip.width;
    };
    EXPECT_TRUE(isWhole(0));
    Wait(2.5f);
    // The checks come 3, 5, 7, 9 and 11 seconds after the answer, one for each of the five
    // rewards. Whoever changes the pace of the stamps has to change these waits as well.
    for (std::size_t reward = 0; reward < 5; ++reward) {
        EXPECT_TRUE(isWhole(reward)) << reward;
        Wait(2);
    }
    Press("UIWorldChallengeWindow.OnClickAllWorldButton");  // has two rewards
    Wait(0.5f);
    EXPECT_TRUE(isWhole(0));
    // The strip had moved on to the fifth reward. On another page it has to begin at the left
    // again, with at most 30 units before the first card.
    EXPECT_LT(PlaceOf(*window.FindAllBelow<UIWorldChallengeCell>()[0]->GetObject().Children()[0]).x, strip.x + 30);
}

// ---- The member portal

struct PortalTest : ServerGame {
    PortalTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_TNM_information.Add(this, &PortalTest::OnAsk);
        server.receiver.C2A_request_TNM_get_reward.Add(this, &PortalTest::OnWish);
    }
    // Neither handler answers: the tests send the rewards and the results themselves.
    void OnAsk() { ++asked; }
    void OnWish(const std::vector<std::uint64_t>& codes) { wished = codes; }
    int asked = 0;
    std::vector<std::uint64_t> wished;
};

TEST_F(PortalTest, AFingerMovesARewardAndTheList) {
    OpenWindow(WindowIndex::TNMWindow);
    server.sender.A2C_response_TNM_information("member", "secret", {2, 11, 12, 13, 14, 15, 16, 17});
    Wait(0.3f);
    auto& strip = *ui.FindAllBelow<TNMRewardCell>().front()->GetObject().FindDescendant("Strip");
    auto& list = *strip.GetParent()->FindAbove<ScrollView>();
    // Drags from the middle of the strip, wherever that is by now, in ten steps with a frame
    // before each. A way of 200 becomes 20 per step, so the views see a movement and not one jump.
    // The last second lets them come to rest.
    const auto drag = [&](Vector2 way) {
        const Rect place = PlaceOf(strip);
        const Vector2 start{place.x + place.width / 2, place.y + place.height / 2};
        Input::TouchBegins(0, start);
        for (int step = 1; step <= 10; ++step) {
            Frames();
            Input::TouchMoves(0, start + way * (static_cast<float>(step) / 10));
        }
        Input::TouchEnds(0);
        Wait(1);
    };
    drag({-200, 0});
    EXPECT_GT(strip.Get<ScrollView>().DragAmount().x, 0);
    // A sideways drag belongs to the strip alone, and the list around it must not move with it.
    EXPECT_NEAR(list.DragAmount().y, 0, 0.01f);
    // This one also begins on the strip, which can't follow it upwards, so the list has to take it
    // over.
    drag({0, 200});
    EXPECT_GT(list.DragAmount().y, 0);
    EXPECT_FALSE(IsSeen("selectedWidget"));  // none of it was a tap
}

TEST_F(PortalTest, ChosenRewardsAreReceivedTogether) {
    OpenWindow(WindowIndex::TNMWindow);
    EXPECT_EQ(asked, 1);
    server.sender.A2C_response_TNM_information("", "", {1});
    Wait(0.3f);
    EXPECT_FALSE(IsSeen("TNMRewardCell"));
    Screen::onFocus.Raise(true);  // there is no token yet
    Wait(0.3f);
    EXPECT_EQ(asked, 1);
    Press("TNMWindow.OnClickClose");
    Wait(0.5f);

    OpenWindow(WindowIndex::TNMWindow);
    server.sender.A2C_response_TNM_information("member", "secret", {1, 2});
    Wait(0.3f);
    Press("TNMRewardCell.OnClickCell");
    Press("TNMWindow.OnClickReceiveRewards");
    // Of the two rewards one cell was pressed, so the wish holds its code and not the other.
    EXPECT_EQ(wished, std::vector<std::uint64_t>{1});
    server.sender.A2C_response_TNM_get_reward(State::success, wished);
    EXPECT_TRUE(HasShown(WindowIndex::AdventurerGuideRewardWindow));
    const auto cells = ui.FindAllBelow<TNMRewardCell>();
    // The received reward leaves the list at once, without a new request, and code 2 remains.
    EXPECT_EQ(cells.size(), 1u);
    // The second value of the answer must not be written to the log.
    EXPECT_FALSE(log.Contains("secret"));
}
