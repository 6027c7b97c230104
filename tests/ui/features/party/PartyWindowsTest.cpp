/*
 * Plays both ends of the party protocol: the windows run as in the game, while handlers on the
 * fake server write what the client requests into one string and the tests push the server's
 * answers by hand. A test sets up a party with `Be` or a direct response, presses buttons by name,
 * then compares `Sent()` with the expected requests and `Told()` with the message shown to the
 * player. Reading `Sent()` empties the string, so the order of these calls matters: an expectation
 * covers what has come since the last reading. The party in `mine` is what the server gives out
 * when the client asks for party data, so it has to agree with what was pushed before.
 */
#include "core/settings/Config.h"
#include "engine/InputField.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "models/formation/BattleFormationModel.h"
#include "models/login/UserInfoModel.h"
#include "models/party/FieldPartyModel.h"
#include "models/story/StoryMode.h"
#include "protocol/field_party_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/party/FieldPartyJoinWindow.h"
#include "ui/features/party/UIFieldPartyAutoAnounce.h"
#include "ui/features/party/UIFieldPartyBattleJoinWindow.h"
#include "ui/features/party/UIFieldPartyMemberInfo.h"
#include "ui/features/party/UIFieldPartyPartCreate.h"
#include "ui/features/party/UIFieldPartyPartExplorer.h"
#include "ui/features/party/UIFieldPartyPartManagement.h"
#include "ui/features/party/UIFieldPartyWindow.h"
#include "ui/windows/UINotificationPopupMessage.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::Config;
using Norwend::Zoz::TextOf;

namespace {

class PartyWindowsTest : public ServerGame {
public:
    void OnCreate(const std::string& name, std::uint32_t options) {
        sent += "create " + name + " " + std::to_string(options) + "; ";
    }
    void OnParam(const std::string& name, std::uint32_t options) {
        sent += "change " + name + " " + std::to_string(options) + "; ";
    }
    void OnChat(std::uint32_t type) { sent += "chat " + std::to_string(type) + "; "; }
    void OnKick(std::uint32_t id) { sent += "kick " + std::to_string(id) + "; "; }
    void OnList(std::uint64_t count) { sent += "list " + std::to_string(count) + "; "; }
    // Answers at once and leaves `sent` alone, so a request for party data does not show up in any
    // expected string.
    void OnData() { server.sender.A2C_response_party_data(mine); }
    void OnAnswer(std::uint32_t answer) { sent += "invited " + std::to_string(answer) + "; "; }
    // Written as account/battle: answer. "2/50: 1; " means that the player joins battle 50 of
    // account 2, a final 0 that he stays out.
    void OnBattle(std::uint32_t account, std::uint32_t battle, std::uint32_t answer) {
        sent += std::to_string(account) + "/" + std::to_string(battle) + ": " + std::to_string(answer) + "; ";
    }

protected:
    using Me = PartyWindowsTest;
    // Account 1 is the player in all these tests: a party made with leader 1 is his own, with
    // another leader he is a plain member. "Ash" comes back as the party's name in the request
    // that founds one.
    PartyWindowsTest() : ServerGame(kSampleWorld) {
        UserInfoModel::Get().AccountId = 1;
        UserInfoModel::Get().Name = "Ash";
        auto& receiver = server.receiver;
        receiver.C2A_request_create_party.Add(this, &Me::OnCreate);
        receiver.C2A_request_change_party_param.Add(this, &Me::OnParam);
        receiver.C2A_send_chat_message.Add(this, &Me::OnChat);
        receiver.C2A_request_kick_party_member.Add(this, &Me::OnKick);
        receiver.C2A_request_party_list.Add(this, &Me::OnList);
        receiver.C2A_request_party_data.Add(this, &Me::OnData);
        receiver.C2A_pop_invite_party.Add(this, &Me::OnAnswer);
        receiver.C2A_pop_encount_party_member.Add(this, &Me::OnBattle);
    }
    // The members keep the order in which they are passed, so a test can hand them over unsorted
    // and see how the window orders them. The leader is not added by himself and has to be in the
    // list too.
    static field_party_struct Party(std::uint32_t id, std::vector<std::uint32_t> members, std::uint32_t leader) {
        field_party_struct party;
        party.id = id;
        party.leaderid = leader;
        party.name = "Party " + std::to_string(id);
        party.optionflag = 74;
        for (const std::uint32_t account : members) {
            party.members.emplace_back().accountid = account;
            party.members.back().name = "P" + std::to_string(account);
        }
        return party;
    }
    void Be(const field_party_struct& party) {
        // Stored before the push, so that a request for data set off by the update is answered
        // with the same party.
        mine = party;
        server.sender.A2C_update_party(party);
        Wait(0.2f);
    }
    std::string Sent() {
        // Gives requests that are still on their way time to arrive. A test also calls this
        // without looking at the result, to drop what earlier steps have sent.
        Wait(0.3f);
        return std::exchange(sent, {});
    }
    // This template hides the function of the same name in the base class, which is why the tests
    // write `ServerGame::IsSeen` when they look for an object by its name.
    template <class T>
    bool IsSeen() {
        return ui.FindBelow<T>() != nullptr;
    }
    // The names in the order in which they stand.
    template <class Cell>
    std::string Names() {
        // Cells whose name label is hidden are passed over, so an empty place adds nothing. A
        // space follows each name, also the last: two members give "P1 P2 ".
        std::string names;
        for (const auto* cell : ui.FindAllBelow<Cell>())
            if (const auto* name = cell->GetObject().FindDescendant("characterNameLabel");
                name && name->IsActiveInHierarchy())
                names += name->template Get<Label>().text.Get() + " ";
        return names;
    }

    field_party_struct mine;
    std::string sent;
};

}  // namespace

TEST_F(PartyWindowsTest, WhoIsAloneFoundsAPartyAndCallsForMembers) {
    OpenWindow(WindowIndex::FieldPartyWindow);
    ASSERT_TRUE(IsSeen<UIFieldPartyPartCreate>());
    const auto& part = ui.FindBelow<UIFieldPartyPartCreate>()->GetObject();
    EXPECT_FALSE(part.FindDescendant("guildChatTab")->Get<Toggle>().IsEnabled());  // he has none
    Press("UIFieldPartyPartCreate.OnClickCreateParty");
    EXPECT_EQ(Sent(), "create Ash 74; ");
    // A result other than 0 is a refusal: the player gets a message, and the part for creating
    // must still work, as it is used again below.
    server.sender.A2C_response_create_party(95, {});
    EXPECT_NE(Told(), "");

    Press("UIFieldPartySettings.OnClickFilterEdit");  // also above the same window
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::CommonFilterWindow));
    WindowManager::Close(WindowIndex::CommonFilterWindow);
    Press("UIFieldPartyPartCreate.OnClickCreateParty");
    // Drops the second "create", so that the next expectation holds just what follows from the
    // server's consent.
    Sent();
    mine = Party(3, {1}, 1);
    server.sender.A2C_response_create_party(0, mine);
    EXPECT_EQ(Sent(), "chat 0; ");  // where parties look for members
    EXPECT_TRUE(IsSeen<UIFieldPartyPartManagement>());
    // Opened anew, the window has to pick its part from the party the player is in, not start with
    // the one for creating.
    WindowManager::Close(WindowIndex::FieldPartyWindow);
    Wait(0.5f);
    OpenWindow(WindowIndex::FieldPartyWindow);
    EXPECT_TRUE(IsSeen<UIFieldPartyPartManagement>());
    Be({});  // the party is over
    EXPECT_TRUE(IsSeen<UIFieldPartyPartCreate>());
}

TEST_F(PartyWindowsTest, WhatWasChosenForANewPartyStays) {
    OpenWindow(WindowIndex::FieldPartyWindow);
    // Untouched, the options go out as 74, as in the test above. After these three presses the
    // request has to carry 0.
    for (const char* option : {"OnClickPublicParty", "OnClickPenetrableParty", "OnClickNothrowChatTab"})
        Press(std::string("UIFieldPartySettings.") + option);
    const auto window = WindowManager::GetWindow<UIFieldPartyWindow>();
    window->OnClickTabExplorer();
    // Waits until the other tab has been up for a while and throws away the list it asks for, so
    // that "create" stands alone at the end.
    Sent();
    window->OnClickTabCreate();
    Press("UIFieldPartyPartCreate.OnClickCreateParty");
    EXPECT_EQ(Sent(), "create Ash 0; ");
}

TEST_F(PartyWindowsTest, OnlyTheLeaderChangesTheParty) {
    Be(Party(3, {2, 1}, 1));
    OpenWindow(WindowIndex::FieldPartyWindow);
    // Passed as 2, 1 and shown as 1, 2: the leader stands first. Further down the same two members
    // under leader 2 come out as "P2 P1 ".
    EXPECT_EQ(Names<UIFieldPartyMemberInfo>(), "P1 P2 ");
    auto& name = *ui.FindBelow<InputField>();
    name.SetValue("Hunters");
    // The update still carries the name "Party 3". It must not overwrite the text that has been
    // typed and not yet sent.
    server.sender.A2C_update_party(Party(3, {2, 1, 4}, 1));  // somebody comes while he types
    Wait(0.2f);
    EXPECT_EQ(name.Value(), "Hunters");
    Press("UIFieldPartyPartManagement.OnClickUpdate");
    EXPECT_EQ(Sent(), "change Hunters 74; ");
    // Refused: the field falls back to the name the party really has, and nothing is posted to the
    // chat.
    server.sender.A2C_response_change_party_param(5, "Hunters", 74, 0, 0);
    EXPECT_NE(Told(), "");
    EXPECT_EQ(Sent(), "");
    EXPECT_EQ(name.Value(), "Party 3");
    name.SetValue("Hunters");
    Press("UIFieldPartyPartManagement.OnClickUpdate");
    Sent();
    server.sender.A2C_response_change_party_param(0, "Hunters", 74, 0, 0);
    EXPECT_EQ(Sent(), "chat 0; ");
    // No party update follows the consent here, so the model must have taken over the new name
    // without one.
    EXPECT_EQ(FieldPartyModel::Get().fieldPartyInfo->PartyName, "Hunters");
    EXPECT_TRUE(IsSeen<UINotificationPopupMessage>());  // the chat lies below
    // The refusal comes first because it leaves member 2 in the party, so the second round can
    // remove him again. In both rounds the screen stays blocked until an answer is there, and only
    // the refusal brings a message.
    for (const bool isRefused : {true, false}) {
        Press("UIFieldPartyMemberInfo.OnClickRemoveMember");
        Wait(0.3f);
        Press("CommonDialog.Ok");
        EXPECT_EQ(Sent(), "kick 2; ");
        EXPECT_TRUE(ServerGame::IsSeen("frontFilterWaitingObj"));
        if (isRefused)
            server.sender.A2C_response_kick_party_member(5, 2);
        else
            server.sender.A2C_update_party(Party(3, {1}, 1));  // which is all that tells of it
        EXPECT_EQ(Told() != "", isRefused);
        EXPECT_FALSE(ServerGame::IsSeen("frontFilterWaitingObj"));
    }

    // From here on somebody else leads: the button for adding and the settings are locked, and the
    // tab for inviting gives a message instead of opening.
    Be(Party(3, {2, 1}, 2));
    EXPECT_EQ(Names<UIFieldPartyMemberInfo>(), "P2 P1 ");
    EXPECT_FALSE(ui.FindDescendant("addBtnObj")->IsActiveInHierarchy());
    for (const auto* toggle : ui.FindBelow<UIFieldPartySettings>()->GetObject().FindAllBelow<Toggle>())
        EXPECT_FALSE(toggle->IsEnabled());
    const auto window = WindowManager::GetWindow<UIFieldPartyWindow>();
    window->OnCliclTabInvite();
    EXPECT_NE(Told(), "");
    EXPECT_TRUE(IsSeen<UIFieldPartyPartManagement>());
}

TEST_F(PartyWindowsTest, ANewLeaderIsAwaitedForHalfAMinute) {
    Be(Party(3, {2, 1}, 1));
    OpenWindow(WindowIndex::FieldPartyWindow);
    Press("UIFieldPartyMemberInfo.OnClickChangeLeader");
    Wait(0.3f);
    Press("CommonDialog.Ok");
    EXPECT_TRUE(ServerGame::IsSeen("frontFilterWaitingObj"));
    // Nothing answers the request, so the wait has to end by itself. 31 seconds is just past the
    // half minute, after which the block is lifted and the error shown.
    Wait(31);
    EXPECT_EQ(Told(), TextOf("DIC_ERROR_COMMUNICATION"));
    EXPECT_FALSE(ServerGame::IsSeen("frontFilterWaitingObj"));
}

TEST_F(PartyWindowsTest, PartiesThatSuitThePlayerAreListed) {
    FieldPartyModel::Get().UpdateFilterOptions(0, 0);
    UIFieldPartyWindow::ForceOpenPartyListWindow();
    EXPECT_EQ((Wait(0.5f), Sent()), "list 10; ");
    auto hunters = Party(5, {5}, 5), talkers = Party(6, {6}, 6);
    hunters.purpose = 2;
    talkers.purpose = 32;
    // Sent as 5, 6, 7 and expected as 7, 6, 5. Party 7 has two members but adds one name, that of
    // its leader.
    server.sender.A2C_response_party_list({hunters, talkers, Party(7, {7, 8}, 7)});
    Wait(0.5f);
    EXPECT_EQ(Names<UIFieldPartyCell>(), "P7 P6 P5 ");
    // The request stays "list 10; " with a filter set, and the server sends both parties again.
    // Choosing is therefore up to the client, which keeps the one whose purpose is 2 and drops the
    // one with 32.
    FieldPartyModel::Get().UpdateFilterOptions(2, 0);
    const auto window = WindowManager::GetWindow<UIFieldPartyWindow>();
    window->OnClickTabExplorer();
    EXPECT_EQ(Sent(), "list 10; ");
    server.sender.A2C_response_party_list({hunters, talkers});
    Wait(0.5f);
    EXPECT_EQ(Names<UIFieldPartyCell>(), "P5 ");

    // Back from the leader's profile he finds it as it was.
    window->TemporirityDisplay(false);
    window->TemporirityDisplay(true);
    Wait(0.2f);
    EXPECT_EQ(Names<UIFieldPartyCell>(), "P5 ");
    // Showing the window again must not ask for a new list, which could replace the one he came
    // from.
    EXPECT_EQ(Sent(), "");
}

TEST_F(PartyWindowsTest, WhoWantsToHearOfNoPartiesDoesnt) {
    Build<UIFieldPartyAutoAnounce>(ui, "Notice");
    const auto tell = [this] { server.sender.A2C_response_party_list({Party(4, {5}, 5)}); };
    const auto isTold = [this] { return ServerGame::IsSeen("anouceNotifyRootObj"); };
    tell();
    EXPECT_TRUE(isTold());
    // Setting 0 takes away a notice that is already up, and a list that comes in later does not
    // bring it back.
    FieldPartyModel::SetPartyAnounceTimeSetting(0);
    EXPECT_FALSE(isTold());
    tell();  // he looks at the list himself
    EXPECT_FALSE(isTold());
    // With setting 0 no list is requested even after five minutes. With setting 2 exactly one
    // request has gone out after 601 seconds.
    Wait(301);
    EXPECT_EQ(Sent(), "");
    FieldPartyModel::SetPartyAnounceTimeSetting(2);
    Wait(601);
    EXPECT_EQ(Sent(), "list 10; ");
}

TEST_F(PartyWindowsTest, AnInvitationHasOneAnswer) {
    const auto invite = [this] {
        server.sender.A2C_push_invite_party(Party(9, {8}, 8));
        Wait(0.5f);
    };
    invite();
    Press("UIFieldPartyNotifycationWindow.OnClickYes");
    // Waits past the time limit although the answer is given: were the countdown still running,
    // "invited 0; " would follow. The second invitation is left alone and gets that 0 by itself.
    EXPECT_EQ((Wait(31), Sent()), "invited 1; ");
    invite();
    EXPECT_EQ((Wait(31), Sent()), "invited 0; ");
    EXPECT_FALSE(IsOpen(WindowIndex::FieldPartyNotifycationWindow));
}

TEST_F(PartyWindowsTest, AMembersBattleIsJoinedOrLeftToHim) {
    const auto meet = [this](std::uint32_t account) {
        server.sender.A2C_push_encount_party_member(account, 50, 1001);
        Wait(0.7f);
    };
    Be(Party(3, {2, 1}, 2));
    auto& formation = BattleFormationModel::Get().BattleFormationInfo;
    formation = Shared<BattleFormation>::Make();
    formation->FormationTeams.resize(1);
    formation->FormationTeams[0].FormationId = 1;
    // A stranger's battle is turned down without waiting for the player.
    meet(9);  // nobody of the party
    EXPECT_EQ(Sent(), "9/50: 0; ");
    meet(2);
    Press("UIFieldPartyBattleJoinWindow.OnClickGoButton");
    EXPECT_EQ((Wait(31), Sent()), "2/50: 1; ");
    meet(2);
    server.sender.A2C_push_encount_party_member(2, 51, 1001);  // the next one begins before he has answered
    // The new battle takes the place of the open question, so battle 50 is declined at once.
    // Battle 51 then gets its own 0 when the time is up.
    EXPECT_EQ(Sent(), "2/50: 0; ");
    EXPECT_EQ((Wait(31), Sent()), "2/51: 0; ");
    // Silence now means yes: the same wait that gave 0 above gives 1.
    Config::GetGameConfig().IsAutoPartyBattleJoin.SetValue(true);
    meet(2);
    EXPECT_EQ((Wait(31), Sent()), "2/50: 1; ");
    EXPECT_FALSE(IsOpen(WindowIndex::FieldPartyBattleJoinWindow));
    meet(2);
    // Switched on while the question is already open, so the mode has to be looked at when the
    // time runs out too. In the next meeting it is on from the start, and the 0 comes without the
    // long wait.
    StoryMode::IsDramaMode = true;  // which a battle would end
    EXPECT_EQ((Wait(31), Sent()), "2/50: 0; ");
    meet(2);
    EXPECT_EQ(Sent(), "2/50: 0; ");
    StoryMode::IsDramaMode = false;
    // Automatic joining is still on and the drama mode is off again, so the silence comes from
    // this setting alone: it goes before the other, and not even a refusal is sent.
    Config::GetGameConfig().IsNeverJoinBattle.SetValue(true);
    meet(2);
    EXPECT_EQ(Sent(), "");
}
