/*
 * Sends the player's party requests and notes beforehand what their answers will be measured
 * against. Changes by the leader set runingProcess and a target, invitations set inviteState, and
 * joining or looking up a party stores a callback; the model's message handlers pick these up
 * later. State that waits for an answer is set only when there is a sender, since otherwise
 * nothing would come to end it. Leaving is the exception: the party is dropped as soon as the
 * request has gone out.
 */
#include "engine/TextFormat.h"
#include "masterdata/StringTableHelper.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/field_party_struct.h"
#include "ui/windows/CommonDialogManager.h"

// What the party's windows ask of the server.

namespace Norwend::Models {

using Zoz::NetworkManager;

void FieldPartyModel::SendRequestGetOtherPartyInfo(std::uint32_t partyId, const Callback<>& onSend,
                                                   const Callback<const Party&>& onResponse) {
    if (!NetworkManager::ExistSender())
        return;
    // One callback is kept at a time, so a second request replaces the first one's. OnPartyDetail
    // calls it when the answer comes.
    onResponseGetOtherPartyInfo_ = onResponse;
    Ask([=](SenderClient& sender) { sender.C2A_request_party_detail(partyId); });
    onSend();
}

Answer FieldPartyModel::SendRequestCreateParty(const std::string& name, std::uint32_t optionFlag, std::uint32_t purpose,
                                               std::uint32_t mood) {
    return SendFor(&DispatcherClient::A2C_response_create_party,
                   [&](SenderClient& sender) { sender.C2A_request_create_party(name, optionFlag, purpose, mood); });
}

bool FieldPartyModel::SendRequestGetSelfPartyInfo() {
    if (!Send([](SenderClient& sender) { sender.C2A_request_party_data(1); }))
        return false;
    if (!runingProcess)  // a change that is under way still is
        runingProcess = ModelProcess::Requesting;
    return true;
}

Answer FieldPartyModel::SendRequestGetPartyList(std::uint64_t cnt) {
    // Old results go at once, and the list stays empty until OnPartyList fills it.
    fieldPartyInfoList.clear();
    return SendFor(&DispatcherClient::A2C_response_party_list,
                   [=](SenderClient& sender) { sender.C2A_request_party_list(cnt); });
}

// ---- Invitations

bool FieldPartyModel::SendRequestInvitePeopleJoin(std::uint32_t targetAccount) {
    if (!NetworkManager::ExistSender())
        return false;
    // Account and state are set before sending, because the handlers accept an outcome only for
    // this account and while the state is Inviting. A new invitation takes the place of the one
    // before.
    invitingAccountId_ = targetAccount;
    inviteState = InviteState::Inviting;
    return Send([=](SenderClient& sender) { sender.C2A_request_invite_party(targetAccount); });
}
bool FieldPartyModel::SendRequestInviteAnswer(std::uint32_t answer) {
    return Send([=](SenderClient& sender) { sender.C2A_pop_invite_party(answer); });
}

// ---- Joining and leaving

bool FieldPartyModel::SendRequestWantToJoint(std::uint32_t partyId, const OnJoined& onResult) {
    if (!NetworkManager::ExistSender())
        return false;
    notifyWantToJoinResult_ = onResult;
    return Send([=](SenderClient& sender) { sender.C2A_request_join_party(partyId); });
}

// A dialog that went with its scene was never answered, and invitations must get through again.
bool FieldPartyModel::IsConfirmingJoin() {
    return confirmingWantToJoinParty_ && CommonDialogManager::IsCommonDialogOpened();
}
void FieldPartyModel::RequestJoinToParty(const Party& info, const OnJoined& OnResult) {
    if (!info)
        return;
    const auto leader = info->GetLeaderInfo();
    // Declining only clears the flag; OnResult isn't called then, so a caller mustn't wait for it.
    const Callback<> forget([] { confirmingWantToJoinParty_ = false; });
    const Callback<> join(&Get(), [partyId = info->PartyId, OnResult] {
        confirmingWantToJoinParty_ = false;
        FieldPartyModel& model = Get();
        model.notifyWantToJoinResult_ = OnResult;
        // If the request can't be made, no answer will come, so the caller is told of the failure
        // here.
        if (!model.Ask([=](SenderClient& sender) { sender.C2A_request_join_party(partyId); }))
            CallOnce(model.notifyWantToJoinResult_, false);
    });
    CommonDialogManager::Open_OkCancel(
        FormatText(Zoz::StringTableHelper::Get("DIC_FIELD_PARTY_DIALOG_REQUEST_JOIN"), leader ? leader->Name : ""),
        join, forget);
    confirmingWantToJoinParty_ = true;
}

bool FieldPartyModel::SendRequestLeaveParty() {
    if (!Send([](SenderClient& sender) { sender.C2A_request_exit_party(1); }))
        return false;
    fieldPartyInfoList.clear();
    // Doesn't wait for the server. With a null party CheckProcess also ends a kick, a change of
    // settings or a change of leader that was under way.
    UpdateModel(nullptr);
    return true;
}

// ---- Changes by the leader

Answer FieldPartyModel::SendRequestRemoveMember(std::uint32_t account) {
    // Only the marking depends on a sender; SendFor runs either way, as the caller needs an
    // Answer. Marked without a connection, the kick would stay under way with no reply to end it.
    if (NetworkManager::ExistSender()) {
        kickingAccountId_ = account;
        runingProcess = ModelProcess::Kicking;
    }
    return SendFor(
        &DispatcherClient::A2C_response_kick_party_member,
        [=](SenderClient& sender) { sender.C2A_request_kick_party_member(account); }, account);
}

bool FieldPartyModel::SendRequestChangeParam(const std::string& name, std::uint32_t param, std::uint32_t purpose,
                                             std::uint32_t mood) {
    if (!NetworkManager::ExistSender())
        return false;
    isUpdating = true;
    // The expected party is a separate object holding just name and options. The real party keeps
    // its old settings until the server answers or sends an update.
    fieldPartyInfoExpired_ = Shared<FieldPartyInfo>::Make();
    fieldPartyInfoExpired_->SetUpOption(name, param);
    runingProcess = ModelProcess::ParamChanging;
    return Send([&](SenderClient& sender) { sender.C2A_request_change_party_param(name, param, purpose, mood); });
}

bool FieldPartyModel::SendRequestChangeLeader(std::uint32_t accountId) {
    if (!fieldPartyInfo || !NetworkManager::ExistSender())
        return false;
    runingProcess = ModelProcess::LeaderChanging;
    // Has to be read before SetLeaderId overwrites it. fieldPartyInfoExpired_ then shares the
    // object with fieldPartyInfo, so both show the new leader. From 7 to 9, previousLeaderId_
    // holds 7 and the shared object 9: a refusal puts 7 back, while an update brings a new object
    // whose leader is compared with 9.
    previousLeaderId_ = fieldPartyInfo->LeaderId;
    fieldPartyInfoExpired_ = fieldPartyInfo;
    fieldPartyInfo->SetLeaderId(accountId);
    return Send([=](SenderClient& sender) { sender.C2A_request_party_leader_change(accountId); });
}

// ---- Battles of other members

void FieldPartyModel::RequestEncountPartyMember(std::uint32_t encountedAccountId, std::uint32_t battleId,
                                                bool isAccepted, std::uint32_t selectedTeamNo) {
    // The result of Send isn't passed on, so the caller can't tell whether the answer went out.
    Send([=](SenderClient& sender) {
        sender.C2A_pop_encount_party_member(encountedAccountId, battleId, isAccepted, selectedTeamNo);
    });
}
void FieldPartyModel::SendPopEncountRegulationBattlePartyMember(std::uint32_t accountId, std::uint32_t battleId,
                                                                bool join, const BattleFormationTeam& formationTeam) {
    Send([&](SenderClient& sender) {
        // The formation itself goes along here, where the ordinary battle sends just a team
        // number.
        sender.C2A_pop_encount_regulation_battle_party_member(accountId, battleId, join,
                                                              formationTeam.GetBattleFormationStruct(true));
    });
}

}  // namespace Norwend::Models
