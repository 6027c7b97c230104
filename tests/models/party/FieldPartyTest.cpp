/*
 * These tests play the server for the field party model: messages go in through server.sender,
 * requests are caught on server.receiver, and the model's own request methods are called in
 * between. The outcome is read from the model's public state, from which windows are open, and
 * from Heard() and Told() of the base fixture. Reading Heard() also resets it, so the order of the
 * checks matters and each one covers only what happened since the last. Waits stand where a window
 * or a started routine needs some frames to get on.
 */
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "field/scene/FieldManager.h"
#include "masterdata/CharacterData.h"
#include "models/formation/BattleFormationModel.h"
#include "models/friend/FriendModel.h"
#include "models/login/UserInfoModel.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/field_party_struct.h"
#include "tests/ServerGame.h"
#include "tests/world/InWorld.h"
#include "ui/windows/CommunicationWaiting.h"
#include "world/objects/FieldObjectData.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

// Another player, who is in view.
class Stranger : public Zoz::FieldObjectData {
public:
    // Zero means a character without an account, which is how the npc among the strangers is made.
    std::uint32_t account = 0;
    std::uint32_t AccountID() const override { return account; }
    // Points to a shared default row of static lifetime, so the data is never null and belongs to
    // nobody here.
    Ptr<const NorwendData::CharacterData> charaData() const override {
        return &NorwendData::kStart<NorwendData::CharacterData>;
    }
};
COMPONENT(Stranger);

namespace {

// Puts the stranger into the world but not into the CharacterList of the field manager. Until a
// test adds him there, the model doesn't count him as in view.
Stranger& Meet(std::uint32_t account) {
    auto& stranger = InWorld<Stranger>();
    stranger.account = account;
    stranger.SetBaseInfo({.name = "Stranger"});
    return stranger;
}

// The gaps matter: purpose type 2 has no text while 1, 3 and 4 have one, and the two regulations
// differ only in throughRegulationFlag. The limit of four members is what gives a party its number
// of places.
constexpr const char* kTables = R"({
    "GameSettings": {"FIELDPARTY_MAX_MEMBERS": ["4"], "FIELDPARTY_WAIT_TIME_REQUEST_INVITE": ["30"],
                     "FIELDPARTY_WAIT_TIME_REQUEST_BATTLE": ["30"]},
    "RegulationTeamTable": [{"regulationId": 1, "category": 3, "argument": [5], "throughRegulationFlag": true},
                            {"regulationId": 2, "category": 3, "argument": [5]}],
    "StringTable": {"DIC_FIELD_PARTY_BATTLE_MSG": "build a team", "FIELD_PARTY_PURPOSE_STR_TYPE_1": "Hunt", "FIELD_PARTY_PURPOSE_STR_TYPE_3": "Fish",
                    "FIELD_PARTY_PURPOSE_STR_TYPE_4": "Roam", "FIELD_PARTY_MOOD_STR_TYPE_1": "Calm",
                    "FIELD_PARTY_MOOD_STR_TYPE_2": "Loud",
                    "DIC_FIELD_PARTY_DIALOG_REQUEST_JOIN": "Join {0}?",
                    "DIC_FIELD_PARTY_DIALOG_REQUEST_INVITE_SUCCESS": "{0} joins",
                    "DIC_FIELD_PARTY_DIALOG_REQUEST_INVITE_FAIL_TIMEOUT": "{0} is silent",
                    "DIC_FIELD_PARTY_DIALOG_REQUEST_INVITE_FAIL_NAGATIVE": "no",
                    "DIC_FIELD_PARTY_DIALOG_SEARCH_NOTH_IN_NEAR": "nobody here"}})";

// The leader defaults to 1, the account that the fixture gives the player, so he leads unless a
// test says otherwise. Nothing checks that the leader is among the members. Member 2 is named
// "P2".
field_party_struct Party(std::uint32_t id, std::vector<std::uint32_t> members, std::uint32_t leader = 1) {
    field_party_struct party;
    party.id = id;
    party.leaderid = leader;
    for (const std::uint32_t account : members) {
        party.members.emplace_back().accountid = account;
        party.members.back().name = "P" + std::to_string(account);
    }
    return party;
}

class FieldPartyTest : public ServerGame {
public:
    void OnAnswerInvitation(std::uint32_t answer) { answers.push_back(answer); }

protected:
    // The account is set before any record arrives, since the model finds the player among the
    // members by it. The new field manager starts without fishing mode and with nobody in view.
    FieldPartyTest() : ServerGame(kTables) {
        UserInfoModel::Get().AccountId = 1;
        Zoz::FieldManager::SetInstance(Shared<Zoz::FieldManager>::Make());
        server.receiver.C2A_pop_invite_party.Add(this, &FieldPartyTest::OnAnswerInvitation);
    }
    // Sends the whole party as it now stands, not a change to it. Tests read the model right after
    // the call, without waiting.
    void Update(const field_party_struct& record) { server.sender.A2C_update_party(record); }
    // The invitation is a routine that runs over several frames. After half a second it has opened
    // its window, so a test may play the answer at once. "Ash" is the name that fills {0} in the
    // messages, whichever account is invited.
    void Invite(std::uint32_t account) {
        manager.Start(party.IESendRequestInvite("Ash", account, {this, &FieldPartyTest::Hear}));
        Wait(0.5f);
    }
    // Takes the answers out, so a second call tells only what came after the first.
    std::vector<std::uint32_t> Answers() { return std::exchange(answers, {}); }

    FieldPartyModel& party = FieldPartyModel::Get();
    std::vector<std::uint32_t> answers;
};

}  // namespace

// Three members in a party for four: the list still has four entries, the last one empty, so its
// size is no count of members. GetPartyMemberCount leaves the empty one out.
TEST_F(FieldPartyTest, HasAPlaceForEachMember) {
    Update(Party(7, {1, 2, 3}));
    const auto info = party.fieldPartyInfo;
    ASSERT_TRUE(info);
    EXPECT_EQ(info->PartyMemberList.size(), 4u);
    EXPECT_EQ(info->GetPartyMemberCount(), 3u);
    EXPECT_FALSE(info->IsPartyFull());
    EXPECT_TRUE(party.IsLeader());
    EXPECT_TRUE(party.IsInSameParty(3));
    EXPECT_FALSE(party.IsInSameParty(0));  // the empty place
    // The place that nobody holds has rank 1, not 0.
    EXPECT_EQ(info->PartyMemberList[3].ExplorerRank.rank, 1u);

    // Choosing a recruit tab replaces the tab's bit and leaves the others alone. The default chat
    // bit goes, 128 for the guild comes, and the 16 of SHOWINCHAT stays; NoThrow then takes the
    // 128 away and puts nothing in its place.
    info->OptionFlag = FieldPartyInfo::RECRUIT_DEFAULT_CHAT | FieldPartyInfo::SHOWINCHAT;
    info->SetAsRecruitChatTab(RecruitChatTabType::Guild);
    EXPECT_EQ(info->OptionFlag, 128u + 16u);
    EXPECT_EQ(info->GetRecruitChatTabType(), RecruitChatTabType::Guild);
    info->SetAsRecruitChatTab(RecruitChatTabType::NoThrow);
    EXPECT_EQ(info->OptionFlag, 16u);
}

TEST_F(FieldPartyTest, TellsWhenThePlayerJoinsOrLeaves) {
    // The object is cast to the class that the method pointer names.
    party.onJoinStateChanged.Add(static_cast<ServerGame*>(this), &ServerGame::Hear);
    Update(Party(7, {1, 2, 3}));
    // Member 2 goes and 4 comes, but the player himself stays, so of the two updates only the
    // first counts as a change.
    Update(Party(7, {1, 3, 4}));
    EXPECT_EQ(Heard(), 1);
    // An empty record is how the server says that the player has no party any more.
    Update({});
    EXPECT_FALSE(party.isJoiningParty());
    EXPECT_EQ(Heard(), 1);
}

TEST_F(FieldPartyTest, NobodyWaitsForAnotherPartyAnyMoreOnceHeHasLeftTheField) {
    // The first round is the plain case, where the answer ends the waiting and reaches the
    // callback. In the second the receiver is removed before the answer comes, which must lift the
    // waiting screen and forget the callback.
    for (const bool hasLeft : {false, true}) {
        party.SendRequestGetOtherPartyInfo(9, {}, {this, [this](const FieldPartyModel::Party&) { Hear(); }});
        if (hasLeft)
            party.OnRemoveReceiver();
        EXPECT_EQ(CommunicationWaiting::IsWaiting(), !hasLeft);
        // Set up again in both rounds. In the second this lets the late answer arrive, so the
        // silence is due to the forgotten callback; in the first, where nothing was removed, the
        // answer must still be told just once.
        party.OnSetupReceiver();
        server.sender.A2C_response_party_detail(Party(9, {4}));
        EXPECT_EQ(Heard(), !hasLeft);
        EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    }
}

TEST_F(FieldPartyTest, ListsTheLargestFirst) {
    // Parties 7 and 8 both have three members. 8 is expected first although it was sent last, so a
    // tie goes to the higher id here and not to the order of arrival.
    server.sender.A2C_response_party_list({Party(7, {1, 2, 3}), Party(9, {4}), Party(8, {5, 6, 7})});
    std::vector<std::uint32_t> order;
    for (const auto& info : party.fieldPartyInfoList)
        order.push_back(info->PartyId);
    EXPECT_EQ(order, (std::vector<std::uint32_t>{8, 7, 9}));
}

TEST_F(FieldPartyTest, WhatIsRefusedLeavesThePartyAsItWas) {
    Update(Party(7, {1, 2}));
    EXPECT_TRUE(party.SendRequestChangeLeader(2));
    // The model hands over the lead before the server has answered, so it has to remember the old
    // leader for a refusal.
    EXPECT_FALSE(party.IsLeader());  // at once
    // A result other than 0 is a refusal: the lead comes back and the running process ends.
    server.sender.A2C_response_party_leader_change(5, 2);
    EXPECT_TRUE(party.IsLeader());
    EXPECT_FALSE(party.runingProcess);
    party.SendRequestChangeLeader(2);
    // This time no response comes. The update that names 2 as leader is enough to end the process.
    Update(Party(7, {1, 2}, 2));
    EXPECT_FALSE(party.runingProcess);

    EXPECT_TRUE(party.SendRequestChangeParam("New", 2, 0, 0));
    EXPECT_TRUE(party.isUpdating);
    // The refusal carries empty values, which only end the updating.
    server.sender.A2C_response_change_party_param(5, "", 0, 0, 0);
    EXPECT_FALSE(party.isUpdating || party.runingProcess);

    // Refused answers bring an empty record. Taking it over would throw the player out of the
    // party he is in.
    server.sender.A2C_response_create_party(5, {});
    server.sender.A2C_response_join_party(5, {});
    EXPECT_TRUE(party.isJoiningParty());

    std::ignore = party.SendRequestRemoveMember(2);
    // Member 2 is still listed, so the removal is still under way. Only the record without him
    // ends it.
    Update(Party(7, {1, 2}, 2));
    EXPECT_TRUE(party.isKicking());
    Update(Party(7, {1}));
    EXPECT_FALSE(party.isKicking());
    // With the party gone, no record can ever show 3 as leader, so the end of the party has to end
    // the process too.
    party.SendRequestChangeLeader(3);
    Update({});  // the party has ended meanwhile
    EXPECT_FALSE(party.runingProcess);
}

TEST_F(FieldPartyTest, InvitesAndTellsWhatCameOfIt) {
    Update(Party(7, {1}));
    Invite(2);
    EXPECT_TRUE(party.isInviting());
    EXPECT_TRUE(IsOpen(WindowIndex::FieldPartyNotifycationWindow));
    // An answer of 0 is told as silence and doesn't reach the callback, while the 1 further down
    // is told as a no and does.
    server.sender.A2C_push_party_invite_response(0, 2);
    EXPECT_EQ(Told(), "Ash is silent");
    EXPECT_FALSE(party.isInviting() || IsOpen(WindowIndex::FieldPartyNotifycationWindow));
    EXPECT_EQ(Heard(), 0);
    Invite(2);
    server.sender.A2C_push_party_invite_response(1, 2);
    EXPECT_EQ(Told(), "no");
    EXPECT_EQ(Heard(), 1);
    Invite(2);
    // The account is 0 here, so the model can't match it with the invited player and has to take
    // it for the invitation that is running.
    server.sender.A2C_response_invite_party(1, 0);  // a refusal that doesn't say whom it is about
    Wait(0.1f);
    EXPECT_EQ(Heard(), 1);
    EXPECT_FALSE(party.isInviting() || IsOpen(WindowIndex::FieldPartyNotifycationWindow));
    Invite(2);
    // Acceptance has no message of its own in this test: the invited account turning up in the
    // party is what counts as success.
    Update(Party(7, {1, 2}));
    EXPECT_EQ(Told(), "Ash joins");

    Invite(3);
    party.SendRequestGetSelfPartyInfo();  // whatever else is asked meanwhile
    // Account 3 is still not among the members, so this record says nothing about the invitation.
    server.sender.A2C_response_party_data(Party(7, {1, 2}));
    EXPECT_TRUE(party.isInviting());
    // The answer names account 2 while 3 is being invited. It must neither tell anything nor end
    // the wait.
    server.sender.A2C_push_party_invite_response(1, 2);  // of the one before
    EXPECT_EQ(Told(), "");
    party.OnRemoveReceiver();  // a battle begins, and the answer goes by unheard
    EXPECT_EQ(Told(), "");
    EXPECT_FALSE(party.isInviting() || IsOpen(WindowIndex::FieldPartyNotifycationWindow));
}

TEST_F(FieldPartyTest, DeclinesInvitationsOnlyWhileThePlayerIsBusy) {
    // Sends an invitation and returns whether the player was asked. Exactly one of two things must
    // happen: the window opens and no answer goes out yet, or an answer goes out at once without a
    // window. Closing an open window counts as declining and sends 0.
    const auto isAsked = [this] {
        server.sender.A2C_push_invite_party(Party(9, {8}, 8));
        Wait(0.5f);
        const bool asked = IsOpen(WindowIndex::FieldPartyNotifycationWindow);
        // This takes the automatic answer out of the list, so the check after closing sees only
        // what the closing itself has sent.
        EXPECT_EQ(Answers().empty(), asked);
        WindowManager::Close(WindowIndex::FieldPartyNotifycationWindow);
        Wait(0.5f);
        EXPECT_EQ(Answers(), asked ? std::vector<std::uint32_t>{0} : std::vector<std::uint32_t>{});
        return asked;
    };
    EXPECT_TRUE(isAsked());
    Zoz::FieldManager::GetInstance()->IsInFishingMode = true;
    EXPECT_FALSE(isAsked());
    Zoz::FieldManager::GetInstance()->IsInFishingMode = false;
    // The player's own question about joining is now on the screen, which makes him busy as well.
    FieldPartyModel::RequestJoinToParty(Shared<FieldPartyInfo>::Make(Party(5, {6}, 6)),
                                        {this, [this](bool) { Hear(); }});
    EXPECT_FALSE(isAsked());
    CommonDialogManager::ForceClose();  // a new area takes the screen
    EXPECT_TRUE(isAsked());
    // Indexing alone creates the entry. Account 8 is the one who invites, and he is declined
    // although the player is free.
    FriendModel::Get().FriendInfoBlacklistDict[8];
    EXPECT_FALSE(isAsked());
}

TEST_F(FieldPartyTest, ADeclinedJoinIsToldOnce) {
    FieldPartyModel::RequestJoinToParty(Shared<FieldPartyInfo>::Make(Party(5, {6}, 6)),
                                        {this, [this](bool) { Hear(); }});
    Wait(0.3f);
    // The join request goes out only after the OK, so the dialog needs its time to open before it
    // can be tapped.
    Tap(CommonDialogManager::GetInstance()->dialog().GetButton(CommonDialogButtonType::OK)->GetObject());
    server.sender.A2C_response_join_party(5, {});
    // The first refusal has used up the callback, and the second finds nobody waiting.
    server.sender.A2C_response_join_party(5, {});
    EXPECT_EQ(Heard(), 1);
}

TEST_F(FieldPartyTest, WhoJoinsIsToldOnce) {
    party.onJoinStateChanged.Add(static_cast<ServerGame*>(this), &ServerGame::Hear);
    party.SendRequestWantToJoint(7, {});
    server.sender.A2C_response_join_party(0, Party(7, {1, 2}, 2));
    // The answer has already brought the party, so the same record again is no second joining.
    Update(Party(7, {1, 2}, 2));
    EXPECT_EQ(Heard(), 1);
}

TEST_F(FieldPartyTest, OffersWhatTheTextsName) {
    using Map = std::map<std::uint32_t, int>;
    // Type n stands for bit n - 1, so types 1, 3 and 4 give the keys 1, 4 and 8. The positions are
    // counted without a gap, since type 2 has no text and gets none.
    EXPECT_EQ(party.PurposeMap(), (Map{{1, 0}, {4, 1}, {8, 2}}));
    EXPECT_EQ(party.GetPurposeMapIndex(2), -1);
    // 14 holds the bits of types 2, 3 and 4. The one without a text is left out rather than giving
    // an empty entry.
    EXPECT_EQ(party.GetFieldPartyPurposeTexts(4 + 2 + 8), (std::vector<std::string>{"Fish", "Roam"}));
    EXPECT_EQ(party.GetFieldPartyPurposeText(1), "Hunt");
    EXPECT_EQ(party.GetFieldPartyPurposeText(2), "");

    EXPECT_FALSE(party.HasAppliedFilter());
    party.UpdateFilterOptions(4, 0);
    EXPECT_TRUE(party.HasAppliedFilter());
    // A party matches when it shares a bit with the filter: 6 is 4 + 2 and shares the 4, while 1
    // shares nothing with it.
    EXPECT_TRUE(party.IsMatchFilter(6, 0));
    EXPECT_FALSE(party.IsMatchFilter(1, 2));
    EXPECT_TRUE(party.IsMatchFilter(13, 1));  // open to everything
    // 13 is 1 + 4 + 8, all purposes that have a text, and 3 is both moods. A filter that lets
    // everything through counts as none.
    party.UpdateFilterOptions(13, 3);
    EXPECT_FALSE(party.HasAppliedFilter());
    EXPECT_FALSE(FieldPartyModel::SetPartyAnounceTimeSetting(5));
    EXPECT_TRUE(FieldPartyModel::SetPartyAnounceTimeSetting(0));
}

TEST_F(FieldPartyTest, StrangersInViewCanBeInvited) {
    auto &somebody = Meet(2), &member = Meet(3), &npc = Meet(0);
    Update(Party(7, {1, 3}));
    // The strangers exist in the world, but the list of the field manager is empty, so there is no
    // result at all and the player is told why.
    EXPECT_FALSE(party.GetAreaPlayerInfoAsPartyMemberInfo());
    EXPECT_EQ(Told(), "nobody here");
    EXPECT_FALSE(party.ExistAllPartyMembersInSameArea());
    auto& inView = Zoz::FieldManager::GetInstance()->CharacterList;
    // The keys differ from the accounts on purpose of the check: players must be recognised by
    // AccountID() and not by the key.
    inView[20] = somebody;
    inView[30] = member;
    inView[40] = npc;
    const auto candidates = party.GetAreaPlayerInfoAsPartyMemberInfo();
    ASSERT_TRUE(candidates);
    // Only account 2 is left: 3 is in the party already, and the npc has no account. The player
    // isn't in the list himself, yet all members count as present.
    ASSERT_EQ(candidates->size(), 1u);
    EXPECT_EQ(candidates->front().AccountId, 2u);
    EXPECT_TRUE(party.ExistAllPartyMembersInSameArea());
}

TEST_F(FieldPartyTest, ABattleWithRulesNeedsATeamThatKeepsThem) {
    // Gives "join?" when the window opened and otherwise the message, which is empty if nothing
    // happened at all. The window is closed each time, so one meeting can't pass for the next.
    const auto meet = [this](std::uint64_t regulation) {
        server.sender.A2C_push_encount_regulation_battle_party_member(2, 50, 1001, regulation);
        const std::string told = Told();
        const bool isAsked = IsOpen(WindowIndex::FieldPartyBattleJoinWindow);
        WindowManager::Close(WindowIndex::FieldPartyBattleJoinWindow);
        Wait(0.5f);
        return isAsked ? "join?" : told;
    };
    Update(Party(7, {1, 2}));
    EXPECT_EQ(meet(1), "build a team");  // there is none
    auto& formation = BattleFormationModel::Get().BattleFormationInfo;
    formation = Shared<BattleFormation>::Make();
    formation->FormationTeams.resize(1);
    EXPECT_EQ(meet(1), "build a team");  // nobody is in it
    formation->FormationTeams[0].FormationSlots.resize(1);
    // A slot alone isn't enough, it needs a Serial. With this one the same meeting leads to the
    // question.
    formation->FormationTeams[0].FormationSlots[0].Serial = 7;
    EXPECT_EQ(meet(1), "join?");
    // The same team and the same argument, but this regulation lacks throughRegulationFlag, so the
    // player isn't asked directly.
    EXPECT_EQ(meet(2), "build a team");  // the rules have to be seen
    Zoz::FieldManager::GetInstance()->IsInFishingMode = true;
    // While fishing he gets neither the message nor the window.
    EXPECT_EQ(meet(1), "");
}
