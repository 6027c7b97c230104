/*
 * Checks the window that shows a player's profile, what opens from it, and the window of contents
 * rewards. The fixture plays the server's side: its handlers note or answer requests, and Somebody
 * builds a profile that is handed to ShowAnswer. See goes the usual way of Show followed by an
 * answer, while SeeMember puts a guild member into the window that exists already, so that closing
 * can lead back to the one before. Account 1 is the player himself; other numbers are other
 * people.
 */
#include "engine/Button.h"
#include "engine/InputField.h"
#include "engine/Interface.h"
#include "masterdata/TextOf.h"
#include "models/friend/FriendModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/contents_reward_status_struct.h"
#include "protocol/friend_player_information_struct.h"
#include "protocol/friend_request_player_information_struct.h"
#include "tests/ServerGame.h"
#include "tests/net/RandomRecord.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/features/hud/UIContentsRewardWindow.h"
#include "ui/features/hud/UIUserInformation.h"
#include "ui/features/hud/UIUserInformationTeamWindow.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

class ProfileTest : public ServerGame {
public:
    void OnAsked(std::uint32_t id) { asked.push_back(id); }
    // Answers 0 for type 4 and 5 for every other type, so one kind of reward is granted and the
    // rest are refused.
    void OnClaim(std::uint32_t type) {
        server.sender.A2C_response_get_contents_reward(type == 4 ? 0u : 5u, type, {}, {});
    }
    void OnFriend(std::uint32_t id) { accepted = id; }
    void OnRewards() { server.sender.A2C_response_contents_reward_list(0, {{1, 1}, {4, 1}, {5, 2}}); }

protected:
    ProfileTest() : ServerGame(kSampleWorld) {
        UserInfoModel::Get().AccountId = 1;
        server.receiver.C2A_request_field_player_information.Add(this, &ProfileTest::OnAsked);
        server.receiver.C2A_request_get_contents_reward.Add(this, &ProfileTest::OnClaim);
        server.receiver.C2A_response_request_friend.Add(this, &ProfileTest::OnFriend);
        server.receiver.C2A_request_contents_reward_list.Add(this, &ProfileTest::OnRewards);
    }
    static target_field_player_information_struct Somebody(std::uint32_t id) {
        target_field_player_information_struct somebody;
        somebody.player_info.account_id = id;
        somebody.player_info.account_name = "P" + std::to_string(id);
        somebody.guild_info.guild_id = 3;
        // Two of the codes start with 60 and one with 61, which the window counts as two heroes
        // and one beast.
        for (const std::uint64_t code : {60'000'000'103ull, 60'000'000'204ull, 61'000'000'103ull}) {
            auto& character = somebody.player_info.characters_info.emplace_back();
            character.serial = static_cast<std::uint32_t>(somebody.player_info.characters_info.size());
            character.code = code;
            character.level.level = 5;
        }
        somebody.teams = {{1, "First", {{1, 1, 1}, {1, 2, 0}}}, {2, "Second", {{2, 1, 2}}}};
        somebody.active_team_id = 2;
        return somebody;
    }
    // The answer has to carry the id that was asked for last, since one for somebody else isn't
    // shown; the waits give the window time to come up before it is read.
    void See(std::uint32_t id, bool hideButtons = false) {
        UIUserInformation::Show(id, hideButtons);
        Wait(0.5f);
        UIUserInformation::ShowAnswer(Somebody(id));
        Wait(0.5f);
    }
    void SeeMember(std::uint32_t id) {  // of a guild, in the window that is there
        // Needs the window to have been created before, though it may be closed by now.
        WindowManager::GetWindow<UIUserInformation>()->GuildRequestTemporarily(id);
        UIUserInformation::ShowAnswer(Somebody(id));
        Wait(0.5f);
    }
    std::string TextIn(const char* name) {
        const auto* object = ui.FindDescendant(name);
        return object && object->IsActiveInHierarchy() ? object->Get<Label>().text.Get() : "";
    }
    // False also stands for a button that is missing or hidden, so an EXPECT_FALSE on it doesn't
    // prove that a grey button is on screen.
    bool IsEnabled(const char* name) {
        const auto* object = ui.FindDescendant(name);
        return object && object->IsActiveInHierarchy() && object->Get<Button>().GetState() != Button::State::Disabled;
    }

    std::vector<std::uint32_t> asked;
    std::uint32_t accepted = 0;
};

}  // namespace

TEST_F(ProfileTest, OnlyWhomThePlayerWantsToSeeIsShown) {
    UIUserInformation::Show(7);
    Wait(0.3f);
    UIUserInformation::Show(8);
    Wait(0.3f);
    EXPECT_EQ(asked, (std::vector<std::uint32_t>{7, 8}));
    UIUserInformation::ShowAnswer(Somebody(7));  // late
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::UserInformation));
    UIUserInformation::ShowAnswer(Somebody(8));
    Wait(0.5f);
    EXPECT_EQ(TextIn("accountNameLabel"), "P8");
    EXPECT_EQ(TextIn("haveHeroLabel") + " " + TextIn("haveBeastLabel"), "2 1");
}

TEST_F(ProfileTest, WhatCanBeDoneDependsOnWhoItIs) {
    See(1);
    EXPECT_TRUE(IsEnabled("changeNameButton"));
    EXPECT_FALSE(IsEnabled("wisperButton"));
    See(8);
    EXPECT_FALSE(IsEnabled("changeNameButton"));
    EXPECT_TRUE(IsEnabled("friendRequestButton"));
    EXPECT_TRUE(IsEnabled("blackListButton"));
    EXPECT_EQ(TextIn("reasonLabel"), "To invite P8, join a party first, or start one.");  // he has a guild already
    friend_player_information_struct blocked;
    blocked.account_id = 8;
    server.sender.A2C_add_blacklist_result(0, blocked);
    Wait(0.2f);
    EXPECT_FALSE(IsEnabled("blackListButton"));
    EXPECT_FALSE(IsEnabled("friendRequestButton"));
    EXPECT_FALSE(IsEnabled("wisperButton"));
    See(9, true);
    EXPECT_FALSE(IsEnabled("friendRequestButton"));
}

TEST_F(ProfileTest, WhoeverWhispersSeesTheChatAloneAndWritesAtOnceWhereHeHasKeys) {
    for (const bool isMouse : {false, true}) {
        See(8);
        // The mouse stands for a player with a keyboard: with it an input field is selected as
        // soon as the chat opens, with a finger none is.
        Interface::pointer.isMouse = isMouse;
        Call("UIUserInformation.OnClickWisper");
        Wait(0.5f);
        EXPECT_TRUE(IsOpen(WindowIndex::ChatWindow));
        EXPECT_FALSE(IsOpen(WindowIndex::UserInformation));
        EXPECT_EQ(static_cast<bool>(InputField::selection), isMouse);
        WindowManager::Close(WindowIndex::ChatWindow);
        Wait(0.5f);
    }
    // The pointer is shared by the whole program and would carry the mouse over into later tests.
    Interface::pointer = {};
}

TEST_F(ProfileTest, WhoHasAskedToBeAFriendIsAccepted) {
    friend_request_player_information_struct asker;
    asker.account_id = 8;
    // Comes before See, so the window opens on somebody whose request is waiting, and the same
    // button accepts it instead of opening the window for a new request.
    server.sender.A2C_notify_request_friend(asker);
    See(8);
    Tap(*ui.FindDescendant("friendRequestButton"));
    EXPECT_EQ(accepted, 8u);
    EXPECT_FALSE(HasShown(WindowIndex::FriendRequestWindow));
}

// A grey button answers a finger with its reason, and works again as soon as it isn't grey any more.
TEST_F(ProfileTest, WhoeverPressesAGreyButtonReadsWhy) {
    auto loner = Somebody(8);
    loner.guild_info = {};
    See(8);
    UIUserInformation::ShowAnswer(loner);
    Wait(0.5f);
    Tap(*ui.FindDescendant("GuildButton"));
    Wait(0.5f);
    EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_WHY_GUILD_NONE_OTHERS"));
    EXPECT_FALSE(HasShown(WindowIndex::GuildDetailWindow));
    UIUserInformation::ShowAnswer(Somebody(8));
    Wait(0.5f);
    Tap(*ui.FindDescendant("GuildButton"));
    Wait(0.5f);
    EXPECT_TRUE(HasShown(WindowIndex::GuildDetailWindow));
}

TEST_F(ProfileTest, WhoHasNoBeastIsToldWhereOneComesFrom) {
    See(1);
    Press("UIUserInformation.OnClickSelfChatIcon");
    Wait(0.3f);
    EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_CHARACTER_SERVANT_NO_BEASTS"));
    EXPECT_FALSE(HasShown(WindowIndex::CharacterLibraryWindow));
}

TEST_F(ProfileTest, AMemberOfAGuildGivesWayToWhoWasThereBefore) {
    See(8);
    SeeMember(9);
    EXPECT_EQ(TextIn("accountNameLabel"), "P9");
    Press("UIUserInformation.OnClickClose");
    Wait(0.5f);
    EXPECT_EQ(TextIn("accountNameLabel"), "P8");
    Press("UIUserInformation.OnClickClose");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::UserInformation));
}

TEST_F(ProfileTest, AGuildLeadsBackToWhoeverLedThere) {
    See(8);
    // The guild's window lies between the two profiles here, so closing 9 leads to the guild
    // first, and closing that leads to 8.
    Press("UIUserInformation.OnClickGuild");
    Wait(0.5f);
    SeeMember(9);
    Press("UIUserInformation.OnClickClose");
    Wait(0.5f);
    Press("UIGuildDetailWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_EQ(TextIn("accountNameLabel"), "P8");
    EXPECT_TRUE(IsEnabled("GuildButton"));
}

TEST_F(ProfileTest, AMemberWhoComesFirstLeavesNothingBehind) {
    // No profile has been shown yet, so the window is first used for a member. There is nothing
    // earlier to return to, and the later See(8) must not inherit the disabled guild button.
    WindowManager::PerformedToWindow<UIUserInformation>(WindowIndex::UserInformation,
                                                        [](auto& window) { window.GuildRequestTemporarily(9); });
    Wait(0.5f);
    UIUserInformation::ShowAnswer(Somebody(9));
    Wait(0.5f);
    EXPECT_FALSE(IsEnabled("GuildButton"));  // one comes from there
    Press("UIUserInformation.OnClickClose");
    See(8);
    EXPECT_TRUE(IsEnabled("GuildButton"));
}

TEST_F(ProfileTest, WhoWasClosedBeforeAMemberStaysSo) {
    See(8);
    Press("UIUserInformation.OnClickClose");
    Wait(0.5f);
    // The profile of 8 was closed by hand, so it doesn't count as the one to go back to: closing 9
    // leaves nothing open.
    SeeMember(9);
    Press("UIUserInformation.OnClickClose");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::UserInformation));
}

TEST_F(ProfileTest, WhoIsOnlyAskedForChangesNothing) {
    See(1);
    // No answer follows, so 1 stays on screen while 9 is the one asked for; the news about 9 must
    // not turn the window into that of a stranger.
    UIUserInformation::Show(9);
    friend_player_information_struct blocked;
    blocked.account_id = 9;
    server.sender.A2C_add_blacklist_result(0, blocked);
    Wait(0.2f);
    EXPECT_TRUE(IsEnabled("changeNameButton"));
}

TEST_F(ProfileTest, ANewTitleIsThereWhenThePlayerComesBack) {
    See(1);
    const auto title = [this] { return ui.FindDescendant("honorTitleCell")->FindBelow<Label>()->text.Get(); };
    const std::string before = title();
    server.sender.A2C_response_title_equip(0, 6000000012);
    Wait(0.2f);
    const std::string now = title();
    EXPECT_NE(now, before);
    SeeMember(9);
    // Somebody gives 1 and 9 the same title data, which is why the member's title equals the one
    // seen before the change. Going back must show the new title and not the profile as it first
    // arrived.
    EXPECT_EQ(title(), before);
    Press("UIUserInformation.OnClickClose");
    Wait(0.5f);
    EXPECT_EQ(title(), now);
}

TEST_F(ProfileTest, CharactersAndDecksAreShownAsOftenAsWanted) {
    // The second round opens the same windows again for somebody else, where cells left over from
    // the first would make more than three.
    for (const std::uint32_t id : {8u, 9u}) {
        See(id);
        Press("UIUserInformation.OnClickCharacter");
        Wait(0.7f);
        EXPECT_EQ(ui.FindAllBelow<UICharacterCellSmall>().size(), 3u);
        Press("UIUserInformationCharacterWindow.OnClickClose");
        Wait(0.5f);
        Press("UIUserInformation.OnClickDuelDeck");
        Wait(0.7f);
        EXPECT_NE(TextIn("averageCostLabel"), "");
        Press("UIUserInformationTeamWindow.OnClickClose");
        Wait(0.5f);
        EXPECT_EQ(TextIn("accountNameLabel"), "P" + std::to_string(id));
    }
}

TEST_F(ProfileTest, AnybodyCanBeShown) {
    for (unsigned seed = 1; seed < 30; ++seed) {
        target_field_player_information_struct anybody;
        // The null pointer serves to pick the record table by its type.
        RecordFiller(seed).Fill(RecordTableOf(static_cast<const target_field_player_information_struct*>(nullptr)),
                                &anybody);
        // Filled at random, the id would hardly be the 8 that Show asks for, and the answer would
        // be dropped before it tested anything.
        anybody.player_info.account_id = 8;
        UIUserInformation::Show(8);
        Wait(0.1f);
        // Starts after Show, so the lines gathered come from the answer and the two windows opened
        // on it; each one fails the test and names the seed that brings it back.
        const Log::Capture told;
        UIUserInformation::ShowAnswer(anybody);
        Wait(0.3f);
        for (const char* button : {"OnClickCharacter", "OnClickDuelDeck"}) {
            Call(std::string("UIUserInformation.") + button);
            Wait(0.2f);
        }
        for (const std::string& line : told.Lines())
            ADD_FAILURE() << seed << ": " << line;
    }
}

TEST_F(ProfileTest, OnlyARewardThatWasGivenIsCelebrated) {
    OpenWindow(WindowIndex::ContentsRewardWindow);
    const auto cells = ui.FindAllBelow<UIContentsRewardCell>();
    ASSERT_EQ(cells.size(), 4u);  // with that of the tower
    const auto tap = [&](std::size_t index) {
        ui.FindAllBelow<UIContentsRewardCell>()[index]->GetObject().Get<Button>().onClick();
        Wait(0.5f);
    };
    tap(2);
    EXPECT_NE(Told(), "");
    EXPECT_FALSE(IsOpen(WindowIndex::ContentsRewardResultWindow));
    // OnRewards lists the types 1, 4 and 5 in that order, so the second cell is type 4, the one
    // that OnClaim grants.
    tap(1);
    EXPECT_TRUE(IsOpen(WindowIndex::ContentsRewardResultWindow));
}
