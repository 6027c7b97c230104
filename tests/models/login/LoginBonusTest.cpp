/*
 * Answers the client's request for event bonuses and checks which windows and messages follow.
 * GetLoginBonus and ViewLoginBonus run as routines that wait for the server, so a test starts one
 * first and sends the response after it. The expectations then go through windows and messages in
 * the order in which the player meets them.
 */
#include "core/settings/Config.h"
#include "models/login/LoginBonusModel.h"
#include "protocol/event_bonus_info.h"
#include "tests/ServerGame.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// Events: 1 gives Rowan on the second day, 2 gives nothing before the sixth, 3 counts the days in all.
constexpr const char* kTables = R"({
    "StringTable": {"DIC_EVENT_BONUS_GOT_ALL": "All", "DIC_EVENT_BONUS_TOTAL_NONE_LEFT": "None",
                    "DIC_CMN_ITEM_GET_INVENTORY_SEND_GIFTBOX_MESSAGE": "{0} to the box"},
    "CharacterTable": {"60000000103": {"code": 60000000103, "baseCharacterCode": 600000001}},
    "EventBonusTable": {"1": {"code": 1, "bonusItemDataCode": 10}, "2": {"code": 2, "bonusItemDataCode": 20},
                        "3": {"code": 3, "bonusItemDataCode": 30, "eventBonusType": 2}},
    "EventBonusItemTable": {"10": [{"arrivalNumber": 0}, {"arrivalNumber": 1, "itemCode": 60000000103}],
                            "20": [{"arrivalNumber": 5}],
                            "30": [{"arrivalNumber": 5}, {"arrivalNumber": 14}, {"arrivalNumber": 10}]}})";

class LoginBonusTest : public RunningGame {
public:
    void OnAsked() { ++asked; }

protected:
    LoginBonusTest() : RunningGame(kTables) {
        server.receiver.C2A_request_get_event_bonus.Add(this, &LoginBonusTest::OnAsked);
    }
    void Get() { GameMainObject::StartRoutineFromOutside(bonus.GetLoginBonus()); }
    void View(LoginBonusModel::EventBonusViewType type, const std::vector<event_bonus_info>& events) {
        GameMainObject::StartRoutineFromOutside(bonus.ViewLoginBonus(type));
        server.sender.A2C_response_get_event_bonus(0, 0, events);
    }

    LoginBonusModel& bonus = LoginBonusModel::Get();
    int asked = 0;
};

}  // namespace

TEST_F(LoginBonusTest, ShowsWhatTheDayBringsOneByOne) {
    Get();
    // The day counts from 1 and arrivalNumber from 0 here, so day 2 of event 1 is the row with
    // arrivalNumber 1. Event 99 has no row at all, and event 2 has nothing for day 2, since its
    // row stands for day 6.
    server.sender.A2C_response_get_event_bonus(
        0, 86'400,
        {{1, 2, {{60'000'000'103, 1}}, {{2'000'000'001, 3}}}, {99, 1, {}, {}}, {2, 2, {}, {}}, {3, 7, {{5, 1}}, {}}});
    EXPECT_TRUE(HasShown(WindowIndex::EventBonusWindow));
    EXPECT_TRUE(HasShown(WindowIndex::CharacterJoinDetailWindow));
    EXPECT_EQ(Told(), "1 to the box");
    EXPECT_TRUE(HasShown(WindowIndex::GotEventBonusWindow));
    EXPECT_TRUE(bonus.IsView);
    EXPECT_TRUE(HasShown(WindowIndex::SimpleGetItemWindow));
    EXPECT_FALSE(bonus.IsView);
    Get();
    EXPECT_EQ(asked, 1);
    // The response gave 86,400 seconds. A second Get right after it asked nothing; one second past
    // that time the server is asked again.
    clock.Advance(86'401);
    Get();
    EXPECT_EQ(asked, 2);
}

TEST_F(LoginBonusTest, ShowsTheNextOfTheDaysInAll) {
    using Type = LoginBonusModel::EventBonusViewType;
    // Event 3 has the numbers 5, 14 and 10, in no order. After 7 days 10 and 14 are still ahead;
    // after 14 days none is.
    View(Type::Total, {{1, 2, {}, {}}, {3, 7, {}, {}}});
    EXPECT_TRUE(HasShown(WindowIndex::EventBonusTotalWillWindow));
    View(Type::Total, {{3, 14, {}, {}}});
    EXPECT_FALSE(HasShown(WindowIndex::EventBonusTotalWillWindow));
    EXPECT_EQ(Told(), "None");
    View(Type::Simple, {{1, 2, {}, {}}});
    EXPECT_EQ(Told(), "All");
    View(Type::Total, {});  // on his first day
    EXPECT_EQ(Told(), "All");
    GameMainObject::StartRoutineFromOutside(bonus.ViewLoginBonus(Type::Total));
    // This time no response comes: the connection goes while the routine waits, and nothing may be
    // told.
    Zoz::NetworkManager::GetInstance()->DisconnectServer();
    EXPECT_EQ(Told(), "");
}

TEST_F(LoginBonusTest, WhatHadNoRoomIsToldOnAScreenThatCanBeSeen) {
    Get();
    server.sender.A2C_response_get_event_bonus(0, 86'400, {{1, 1, {{2'000'000'001, 1}}, {{2'000'000'001, 3}}}});
    Wait(1);
    for (int line = 0; line < 3; ++line) {
        Wait(6);  // the body and the picture aren't waited for any longer
        Press("UIEventBonusWindow.OnScreenTapped");
    }
    Wait(2);
    EXPECT_FALSE(IsOpen(WindowIndex::EventBonusWindow));
    // The dialog is pressed after the bonus window has closed, so it still has to be there and
    // within reach.
    Press("CommonDialog.Ok");
}
