/*
 * Keeps the player's party in step with the server: the constructor binds server messages to
 * handlers, which replace or amend fieldPartyInfo and tell the listeners. A requested change is
 * held in runingProcess until CheckProcess finds it in the party or a handler ends it. An
 * invitation runs beside that, with its own state in inviteState and invitingAccountId_. When a
 * leader change is dropped, the old leader has to be put back before the process is cleared.
 */
#include "FieldPartyModel.h"

#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringTableHelper.h"
#include "models/TheField.h"
#include "models/enigma/EnigmaModel.h"
#include "models/friend/FriendModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/field_party_struct.h"
#include "world/objects/FieldObjectData.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;

FieldPartyModel::FieldPartyModel() {
    On(&DispatcherClient::A2C_update_party, &FieldPartyModel::OnPartyUpdated);
    On(&DispatcherClient::A2C_response_party_data, &FieldPartyModel::OnPartyData);
    On(&DispatcherClient::A2C_response_party_list, &FieldPartyModel::OnPartyList);
    On(&DispatcherClient::A2C_response_create_party, &FieldPartyModel::OnCreated);
    On(&DispatcherClient::A2C_response_join_party, &FieldPartyModel::OnJoinAnswered);
    On(&DispatcherClient::A2C_response_invite_party, &FieldPartyModel::OnInviteAnswered);
    On(&DispatcherClient::A2C_push_party_invite_response, &FieldPartyModel::OnInviteEnded);
    On(&DispatcherClient::A2C_push_invite_party, &FieldPartyModel::OnInvited);
    On(&DispatcherClient::A2C_response_change_party_param, &FieldPartyModel::OnParamChanged);
    On(&DispatcherClient::A2C_response_party_leader_change, &FieldPartyModel::OnLeaderChanged);
    On(&DispatcherClient::A2C_response_kick_party_member, &FieldPartyModel::OnKicked);
    On(&DispatcherClient::A2C_response_party_detail, &FieldPartyModel::OnPartyDetail);
    On(&DispatcherClient::A2C_push_encount_party_member, &FieldPartyModel::OnMemberInBattle);
    On(&DispatcherClient::A2C_push_encount_regulation_battle_party_member,
       &FieldPartyModel::OnMemberInRegulationBattle);
    confirmingWantToJoinParty_ = false;
}

void FieldPartyModel::OnRemoveReceiver() {
    IModel::OnRemoveReceiver();
    // Must come before EndProcess, which forgets the process and the party that RestoreLeader
    // checks.
    RestoreLeader();
    EndProcess();
    EndInvitation();
}

// ---- The party

static FieldPartyModel::Party ToParty(const field_party_struct& record) {
    // A record with id 0 means no party and becomes null, the value isJoiningParty() tests for.
    return record.id ? Shared<FieldPartyInfo>::Make(record) : nullptr;
}

bool FieldPartyModel::IsLeader() const {
    return fieldPartyInfo && fieldPartyInfo->LeaderId == UserInfoModel::Get().AccountId;
}
bool FieldPartyModel::IsInSameParty(std::uint32_t accountID) const {
    return fieldPartyInfo && fieldPartyInfo->GetMember(accountID);
}
std::uint32_t FieldPartyModel::GetFieldPartyMemberCount() const {
    return fieldPartyInfo ? fieldPartyInfo->GetPartyMemberCount() : 0;
}
std::uint32_t FieldPartyModel::FieldPartyMaxMembersCount() {
    return EnigmaModel::Get().IsNowEnigmaMode() ? Zoz::GameSettingsHelper::FieldPartyMaxMembersInEnigma()
                                                : Zoz::GameSettingsHelper::FieldPartyMaxMembers();
}
bool FieldPartyModel::IsPartyEnabled() {
    // The flag works the other way round: parties are enabled while it is unset.
    return !UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuItemParty);
}

void FieldPartyModel::OnPartyUpdated(const Record& record) {
    const bool wasInParty = isJoiningParty();
    UpdateModel(ToParty(record));
    if (!wasInParty && isJoiningParty())
        ShowOwnParty();
    // Silent only when the player was in a party before and still is. SendRequestLeaveParty has
    // already set the party to null, so an empty record after it finds wasInParty false; without
    // the first test that leaving would go unannounced.
    if (!wasInParty || !isJoiningParty())
        onJoinStateChanged.Raise();
    isUpdating = false;
    ActionUpdatePartyInfoFieldMenu.Raise(fieldPartyInfo);
}
void FieldPartyModel::OnPartyData(const Record& record) {
    OnPartyUpdated(record);
    // A bare request has no target to compare, so its answer ends it. Other changes stay under way
    // unless CheckProcess has found them done.
    if (isRequesting())
        ClearProcess();
}

void FieldPartyModel::UpdateModel(const Party& info) {
    fieldPartyInfo = info;
    CheckProcess();
    ActionUpdatePartyInfo(fieldPartyInfo);
}

// Whether the change that is under way shows in the party. Without a party there is nothing left to change.
void FieldPartyModel::CheckProcess() {
    const auto& party = fieldPartyInfo;
    const auto& expired = fieldPartyInfoExpired_;
    // The invitation has succeeded once the invited account is among the members. Only Inviting
    // moves on, so Failed or TimeOut isn't overwritten.
    if (inviteState == InviteState::Inviting && IsInSameParty(invitingAccountId_))
        inviteState = InviteState::Successed;  // and ends with the routine that invites
    // Holds the party against what was asked for. A kick of account 9 is over when 9 is no member,
    // which is also so without a party. Settings are compared by name and option flag, the two
    // that the expected party was given. When leadership goes from 7 to 9, an update still naming
    // 7 leaves the change under way and one naming 9 ends it.
    const bool isOver =
        (isKicking() && !IsInSameParty(kickingAccountId_)) ||
        (isChangingParam() && (!party || !expired ||
                               (party->PartyName == expired->PartyName && party->OptionFlag == expired->OptionFlag))) ||
        (isChangingLeader() && (!party || !expired || party->LeaderId == expired->LeaderId));
    if (isOver)
        EndProcess();
}

void FieldPartyModel::EndProcess() {
    ClearProcess();
    kickingAccountId_ = 0;
    fieldPartyInfoExpired_ = nullptr;
    isUpdating = false;
}
void FieldPartyModel::EndInvitation() {
    invitingAccountId_ = 0;
    inviteState = InviteState::Noth;
}

// ---- Invitations, and battles of the others

static bool TakesNoPart() {
    return Zoz::Config::GetGameConfig().IsNeverJoinBattle.value() || TheField::IsFishing();
}

void FieldPartyModel::OnInvited(const Record& party) {
    // Any one of these refuses at once with 0, shows nothing and leaves pushInvitePartyInfo as it
    // was.
    if (IsConfirmingJoin() || Zoz::Config::GetGameConfig().IsNeverRecvPTInvite.value() ||
        FriendModel::Get().IsInBlackList(party.leaderid) || TheField::IsFishing()) {
        SendRequestInviteAnswer(0);
        return;
    }
    pushInvitePartyInfo = Shared<FieldPartyInfo>::Make(party);
    ShowInvitation();
}
void FieldPartyModel::OnMemberInBattle(std::uint32_t accountId, std::uint32_t battleId, std::uint32_t battleCode) {
    if (!TakesNoPart())
        OfferBattle(accountId, battleId, battleCode, 0);
}
void FieldPartyModel::OnMemberInRegulationBattle(std::uint32_t accountId, std::uint32_t battleId,
                                                 std::uint32_t battleCode, std::uint64_t regulationCode) {
    if (!TakesNoPart())
        OfferRegulationBattle(accountId, battleId, battleCode, regulationCode);
}

// ---- Answers

void FieldPartyModel::OnPartyList(const std::vector<Record>& parties) {
    fieldPartyInfoList.clear();
    for (const auto& party : parties)
        fieldPartyInfoList.push_back(Shared<FieldPartyInfo>::Make(party));
    // Descending by member count, then by id, so that parties of equal size keep a fixed order: (3
    // members, id 12), (4, 5), (3, 20) becomes (4, 5), (3, 20), (3, 12).
    std::sort(fieldPartyInfoList.begin(), fieldPartyInfoList.end(), [](const Party& a, const Party& b) {
        return std::pair(a->GetPartyMemberCount(), a->PartyId) > std::pair(b->GetPartyMemberCount(), b->PartyId);
    });
}

// Who is refused stays in the party that there is.
void FieldPartyModel::OnCreated(std::uint32_t result, const Record& party) {
    ClearProcess();
    if (result != 0)
        return;
    fieldPartyInfo = Shared<FieldPartyInfo>::Make(party);
    onJoinStateChanged.Raise();
}
void FieldPartyModel::OnJoinAnswered(std::uint32_t result, const Record& party) {
    Answered();
    // The update that follows finds the player in the party already, and tells nobody any more.
    if (result == 0 && !std::exchange(fieldPartyInfo, Shared<FieldPartyInfo>::Make(party)))
        onJoinStateChanged.Raise();
    CallOnce(notifyWantToJoinResult_, result == 0);
}

// It may come before the party itself.
void FieldPartyModel::OnParamChanged(std::uint32_t result, const std::string& name, std::uint32_t optionFlag,
                                     std::uint32_t purpose, std::uint32_t mood) {
    if (result == 0 && fieldPartyInfo) {
        fieldPartyInfo->SetUpOption(name, optionFlag);
        fieldPartyInfo->PartyPurposeType = purpose;
        fieldPartyInfo->PartyMoodType = mood;
    }
    UpdateModel(fieldPartyInfo);
    // CheckProcess ends the change only when name and flag match the request. After a refusal they
    // may not, so it is ended here in any case.
    EndProcess();
}

// The party shows the new leader from the request on; a refusal takes that back.
void FieldPartyModel::RestoreLeader() {
    // Applies only while fieldPartyInfo is still the object that the request altered. Once an
    // update has replaced it, LeaderId comes from the server, and previousLeaderId_ would
    // overwrite it with an old value.
    if (isChangingLeader() && fieldPartyInfo && fieldPartyInfo == fieldPartyInfoExpired_)
        fieldPartyInfo->LeaderId = previousLeaderId_;
}
void FieldPartyModel::OnLeaderChanged(std::uint32_t result) {
    // Success needs nothing here, as CheckProcess ends the change when an update names the new
    // leader. A refusal after that is ignored.
    if (result == 0 || !isChangingLeader())
        return;
    KeepLeader();
    TellRefusal(result);
}
void FieldPartyModel::KeepLeader() {
    RestoreLeader();
    EndProcess();
    // The leader changed inside the same object, so the listener has to be told explicitly.
    ActionUpdatePartyInfo(fieldPartyInfo);
}

void FieldPartyModel::OnKicked(std::uint32_t result) {
    if (result != 0)  // else the party itself will show it
        ClearProcess();
}

void FieldPartyModel::OnPartyDetail(const Record& party) {
    if (!IsAwaitingAnswer())
        return;  // he may be in a battle by now
    Answered();
    CallOnce(onResponseGetOtherPartyInfo_, ToParty(party));
}

// ---- Invitations

// A refusal needn't say whom it is about.
void FieldPartyModel::OnInviteAnswered(std::uint32_t result, std::uint32_t accountId) {
    // For account 0 the current invitee is put in, so that inviteState alone decides. Result 0
    // leaves the state at Inviting until OnInviteEnded or CheckProcess moves it on.
    if (result != 0 && IsInviting(accountId ? accountId : invitingAccountId_))
        inviteState = InviteState::Failed;
}
void FieldPartyModel::OnInviteEnded(std::uint32_t result, std::uint32_t accountId) {
    // The account must match, so a late ending for somebody else can't close a newer invitation.
    if (IsInviting(accountId))
        inviteState = result == 0 ? InviteState::TimeOut : result == 1 ? InviteState::Cancel : InviteState::StatusError;
}

// ---- Battles of other members

}  // namespace Norwend::Models
