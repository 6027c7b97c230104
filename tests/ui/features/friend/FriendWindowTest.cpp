/*
 * Plays the server to the friend, guild invite and help windows: a test sends A2C messages,
 * presses buttons by name, and then checks which cells, texts and windows the player gets.
 * Requests that the client sends for friends and help are written into one string in the order
 * they arrive, and a test reads and empties it in one go. Most tests first bring the client into a
 * state by messages alone, such as a friend already made, and only then open the window under
 * test. The field tests use another fixture, because their windows wait for an answer about a
 * player.
 */
#include "engine/TextFormat.h"
#include "masterdata/DataUtility.h"
#include "masterdata/TextOf.h"
#include "models/hud/FeedModel.h"
#include "models/hud/FieldNotificationModel.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_request_friend_response.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_support_type.h"
#include "protocol/friend_player_information_struct.h"
#include "protocol/friend_request_player_information_struct.h"
#include "protocol/search_player_struct.h"
#include "protocol/support_history_struct.h"
#include "protocol/target_field_player_information_struct.h"
#include "tests/field/FieldGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/friend/UISupportResultWindow.h"
#include "ui/features/hud/UIUserInformation.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::TextOf;

namespace {

// Each handler appends words with a space after the last one, so an approval of account 5 reads
// "answer 5 0 ". Comparing the whole string therefore checks order and number as well as content:
// a request sent twice would show up as a longer string.
class FriendWindowTest : public ServerGame {
public:
    void OnAsk(std::uint32_t account, const std::string& comment) {
        asked += "ask " + std::to_string(account) + " " + comment + " ";
    }
    void OnAnswer(std::uint32_t account, std::uint32_t response) {
        asked += "answer " + std::to_string(account) + " " + std::to_string(response) + " ";
    }
    void OnTakeBack(std::uint32_t account) { asked += "take back " + std::to_string(account) + " "; }
    void OnSupport() { asked += "help "; }

protected:
    // Listening starts in the constructor, before the body of a test runs, so whatever a test
    // causes is already being written down.
    FriendWindowTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_friend.Add(this, &FriendWindowTest::OnAsk);
        server.receiver.C2A_response_request_friend.Add(this, &FriendWindowTest::OnAnswer);
        server.receiver.C2A_cancel_request_friend.Add(this, &FriendWindowTest::OnTakeBack);
        server.receiver.C2A_support.Add(this, &FriendWindowTest::OnSupport);
    }
    // The name is built from the id, so a test can look for "Player 6" in a text and know whom it
    // is about.
    static friend_request_player_information_struct Someone(std::uint32_t account) {
        friend_request_player_information_struct one;
        one.account_id = account;
        one.account_name = "Player " + std::to_string(account);
        return one;
    }
    static search_player_struct Found(std::uint32_t account) {
        search_player_struct one;
        one.account_id = account;
        one.account_name = "Found " + std::to_string(account);
        return one;
    }
    // Hands over the text and leaves an empty one behind, so each comparison covers only what was
    // sent since the previous call.
    std::string Asked() { return std::exchange(asked, ""); }
    std::string asked;
};

}  // namespace

TEST_F(FriendWindowTest, WhoAsksBecomesAFriend) {
    // The request arrives before the window is open, so the window has to show what was received
    // earlier. The tab it opens on stays empty, since somebody who asks is not yet a friend.
    server.sender.A2C_notify_request_friend(Someone(5));
    OpenWindow(WindowIndex::FriendWindow);
    EXPECT_FALSE(IsSeen("UIFriendCell"));
    Press("UIFriendWindow.tabs2");
    Press("UIFriendCell.OnClickApprove");
    Call("UIFriendCell.OnClickApprove");  // a second finger, before the answer
    EXPECT_EQ(Asked(), "answer 5 0 ");
    // Only this answer moves the person: the cell leaves the tab of requests and turns up under
    // the first tab.
    server.sender.A2C_response_request_friend_result(0, Someone(5), enum_request_friend_response::approve);
    Told();
    EXPECT_FALSE(IsSeen("UIFriendCell"));
    Press("UIFriendWindow.tabs0");
    EXPECT_TRUE(IsSeen("UIFriendCell"));
}

TEST_F(FriendWindowTest, ARequestIsTakenBack) {
    // A successful result is enough to leave a request pending, so the test needs no search and no
    // press to get there.
    server.sender.A2C_request_friend_result(0, Someone(5));
    Told();
    OpenWindow(WindowIndex::FriendWindow);
    Press("UIFriendWindow.tabs3");
    Press("UIFriendCell.OnClickCancel");
    // Taking back goes through a question first, so the request can be expected only after Ok.
    Press("CommonDialog.Ok");
    EXPECT_EQ(Asked(), "take back 5 ");
    server.sender.A2C_cancel_request_friend_result(0, Someone(5));
    Told();
    EXPECT_FALSE(IsSeen("UIFriendCell"));
}

TEST_F(FriendWindowTest, WhoSaysYesAnswersNoOtherQuestion) {
    server.sender.A2C_request_friend_result(0, Someone(5));
    server.sender.A2C_request_friend_result(0, Someone(6));
    Told();
    OpenWindow(WindowIndex::FriendWindow);
    Press("UIFriendWindow.tabs3");
    Press("UIFriendCell.OnClickCancel");
    // Player 6 agrees while the question about player 5 is still open. Ok must still belong to 5,
    // and the news about 6 has to appear without taking the place of that question.
    server.sender.A2C_notify_response_request_friend(Someone(6), enum_request_friend_response::approve);
    Press("CommonDialog.Ok");
    EXPECT_EQ(Asked(), "take back 5 ");
    EXPECT_TRUE(IsTextSeen(ui, FormatText(TextOf("DIC_FRIEND_REQUEST_APPROVED"), "Player 6")));  // over the page
    // The news was shown over the page, so none may be left waiting as a notification for the
    // field.
    EXPECT_FALSE(Norwend::Models::FieldNotificationModel::Get().First());
}

TEST_F(FriendWindowTest, FindsOthersWhileThePlayerLooksForThem) {
    OpenWindow(WindowIndex::FriendWindow);
    Press("UIFriendWindow.tabs1");
    // The press comes before the answer because the players sent are the reply to that search. The
    // short wait lets the list be filled before cells are looked for.
    const auto search = [this](std::uint32_t result, const std::vector<search_player_struct>& players) {
        Press("UIFriendSearchCell.OnClickNameSearch");
        server.sender.A2C_request_search_player(result, players);
        Wait(0.2f);
    };
    search(0, {Found(5)});
    EXPECT_TRUE(IsSeen("UIFriendCell"));
    // The server goes on returning player 5 after the block, so it is the client that has to leave
    // him out of the list.
    server.sender.A2C_add_blacklist_result(0, {.account_id = 5});
    search(0, {Found(5)});
    EXPECT_FALSE(IsSeen("UIFriendCell"));  // he is blocked
    // Success with no players and a failed search are told apart: the first has a text of its own,
    // the second shows the text of its error.
    search(0, {});
    EXPECT_EQ(Told(), TextOf("DIC_FRIEND_SEARCH_NOT_FOUND"));
    search(enum_result_state::error_invalid, {});
    EXPECT_EQ(Told(), TextOf("DIC_ERROR_INVALID"));
}

class FriendInFieldTest : public FieldGame {};  // the field hears who somebody is

TEST_F(FriendInFieldTest, AnAnswerThatComesTooLateOpensNothing) {
    OpenWindow(WindowIndex::FriendWindow);
    Press("UIFriendWindow.tabs1");
    Press("UIFriendSearchCell.OnClickNameSearch");
    server.sender.A2C_request_search_player(0, {{.account_id = 5}});
    Wait(0.2f);
    target_field_player_information_struct player;
    player.player_info.account_id = 5;
    // The late round comes first, so the second round also shows that a request works again after
    // one has timed out.
    for (const bool isLate : {true, false}) {
        Press("UIFriendCell.OnClickRequest");
        if (isLate) {
            // After 31 seconds the client has given up and says so; the answer that follows must
            // then open nothing.
            Wait(31);
            EXPECT_EQ(Told(), TextOf("DIC_ERROR_COMMUNICATION"));
        }
        server.sender.A2C_response_field_player_information(0, player);
        Wait(0.5f);
        // Two truth values that must differ: the window is closed when the answer was late and
        // open when it was in time.
        EXPECT_NE(IsOpen(WindowIndex::FriendRequestWindow), isLate);
    }
}

TEST_F(FriendInFieldTest, AFriendIsInvitedIntoTheGuildAndLookedAt) {
    target_field_player_information_struct player;
    player.player_info.account_id = 5;
    OpenWindow(WindowIndex::FriendWindow);
    server.sender.A2C_notify_request_friend({.account_id = 5});
    server.sender.A2C_response_request_friend_result(0, {.account_id = 5}, enum_request_friend_response::approve);
    Told();
    // The invite needs to know who the player is, so the dialog opens only after the answer below.
    // That answer also rebuilds the cells, and the invite has to outlast the cell it was started
    // from.
    Call("UIFriendCell.OnClickGuildInvite");
    server.sender.A2C_response_field_player_information(0, player);  // which fills the list anew
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::GuildInviteDialog));
    // The same message now answers a different question, and must open the player's information
    // this time.
    UIUserInformation::Show(5);
    server.sender.A2C_response_field_player_information(0, player);
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::UserInformation));
}

TEST_F(FriendWindowTest, TheHintNamesWhatIsSearchedFor) {
    OpenWindow(WindowIndex::FriendWindow);
    Press("UIFriendWindow.tabs1");
    const SceneObject& window = WindowManager::GetWindow(WindowIndex::FriendWindow)->GetObject();
    // The order matters: each press switches the mode, so the first one has to lead to the id and
    // the second to the name.
    for (const char* hint : {"DIC_FRIEND_INPUT_ID", "DIC_FRIEND_INPUT_NAME"}) {
        Press("UIFriendSearchCell.OnClickSearchModeButton");
        EXPECT_TRUE(IsTextSeen(window, TextOf(hint))) << hint;
    }
}

TEST_F(FriendWindowTest, HelpIsThankedForOnceItIsGiven) {
    server.sender.A2C_notify_request_friend(Someone(5));
    server.sender.A2C_response_request_friend_result(0, Someone(5), enum_request_friend_response::approve);
    Told();
    // A running piece of work that others can help with; its id is made from the category and
    // type, which decide the description the window shows.
    feed_struct feed;
    feed.feed_base = {Norwend::Zoz::DataUtility::GenerateFeedId(enum_feed_category::support,
                                                                enum_feed_type::support_equip_product, 0),
                      enum_feed_status::running};
    feed.option1 = 5;
    server.sender.A2C_update_feed({}, {feed});
    OpenWindow(WindowIndex::SupportWindow);
    EXPECT_EQ(ReadLabel(WindowIndex::SupportWindow, "descriptionLabel"), TextOf("DIC_SUPPORT_EQUIPMENT_DESCRIPTION"));
    Press("UISupportWindow.supportButton");
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());  // no second tap
    EXPECT_EQ(Asked(), "help ");
    // A refusal has to end the waiting without any thanks, or the second press below could not
    // send anything.
    server.sender.A2C_support(enum_result_state::error_invalid);
    EXPECT_NE(Told(), "");
    EXPECT_FALSE(IsOpen(WindowIndex::SupportSendDialog));
    Press("UISupportWindow.supportButton");
    server.sender.A2C_support(0);
    EXPECT_TRUE(HasShown(WindowIndex::SupportSendDialog));
}

// One line for each kind of help, five seconds after the other.
TEST_F(FriendWindowTest, TellsHowMuchTimeOthersHaveSaved) {
    // The last value is a group that is neither friend nor guild; its help must be counted all the
    // same.
    constexpr std::uint32_t kFriend = 1, kGuild = 2, kNobody = 9;
    const auto help = [](std::uint32_t group, std::uint32_t kind, std::uint32_t seconds) {
        return support_history_struct{1, {}, "Mate", group, kind, seconds, 0};
    };
    const auto line = [] { return ReadLabel(WindowIndex::WarningMessageWindow, "Message"); };
    WindowManager::CreateAndOpen<UISupportResultWindow>([&](auto& window) {
        // Times are added up by kind, whoever gave them: 3600 + 125 = 3725 seconds, which is 1h 2m
        // 5s. The facility line comes first although the equipment help stands first in the list.
        window.SetUp({help(kGuild, enum_support_type::equip_product, 59),
                      help(kFriend, enum_support_type::strength_norwend_facility, 3600),
                      help(kNobody, enum_support_type::strength_norwend_facility, 125)});
    });
    Wait(1);
    EXPECT_TRUE(line().find("1h 2m 5s") != std::string::npos) << line();
    // Five seconds on, the second line has taken over with the 59 seconds of equipment help, and
    // the description has changed with it.
    Wait(5);
    EXPECT_TRUE(line().find("59s") != std::string::npos) << line();
    EXPECT_EQ(ReadLabel(WindowIndex::SupportResultWindow, "descriptionLabel"),
              TextOf("DIC_SUPPORT_RESULT_EQUIPMENT_HELP"));
}
