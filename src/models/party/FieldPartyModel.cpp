#include "FieldPartyModel.h"

#include <algorithm>

#include "core/Constants.h"
#include "core/settings/Config.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Battles.h"
#include "models/enigma/EnigmaModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/RegulationUtility.h"
#include "models/friend/FriendModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/field_party_struct.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/party/UIFieldPartyBattleJoinWindow.h"
#include "ui/features/party/UIFieldPartyNotifycationWindow.h"
#include "ui/features/party/UIFieldPartyWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/FieldObjectData.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Zoz::StringTableHelper;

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
    RestoreLeader();
    EndProcess();
    EndInvitation();
}

// ---- The party

static FieldPartyModel::Party ToParty(const field_party_struct& record) {
    return record.id ? Shared<FieldPartyInfo>::Make(record) : nullptr;
}

bool FieldPartyModel::IsLeader() const {
    return fieldPartyInfo && fieldPartyInfo->LeaderId == UserInfoModel::Get().AccountId;
}
Ptr<const FieldPartyMemberInfo> FieldPartyModel::GetSelfInfo() const {
    return fieldPartyInfo ? fieldPartyInfo->GetMember(UserInfoModel::Get().AccountId) : nullptr;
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
    return !UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuItemParty);
}

void FieldPartyModel::OnPartyUpdated(const Record& record) {
    const bool wasInParty = isJoiningParty();
    UpdateModel(ToParty(record));
    if (!wasInParty && isJoiningParty()) {
        const auto window = WindowManager::GetWindow<UIFieldPartyWindow>(WindowIndex::FieldPartyWindow);
        if (window && window->IsOpen())
            window->OnClickTabManagement();
    }
    if (!wasInParty || !isJoiningParty())
        onJoinStateChanged.Raise();
    isUpdating = false;
    ActionUpdatePartyInfoFieldMenu.Raise(fieldPartyInfo);
    RefreshFieldIcons();
}
void FieldPartyModel::OnPartyData(const Record& record) {
    OnPartyUpdated(record);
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
    if (inviteState == InviteState::Inviting && IsInSameParty(invitingAccountId_)) {
        inviteState = InviteState::Successed;  // and ends with the routine that invites
        invitingAccountId_ = 0;
    }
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
    if (isInviting())
        ClearProcess();
}

void FieldPartyModel::RefreshFieldIcons() {
    if (!fieldPartyInfo)
        return;
    std::vector<std::uint32_t> members;
    for (const auto& member : fieldPartyInfo->PartyMemberList)
        if (member.AccountId && member.AccountId != UserInfoModel::Get().AccountId)
            members.push_back(member.AccountId);
    const auto tell = [this](const auto& those, const auto& except, std::uint32_t icon) {
        for (const std::uint32_t account : those)
            if (std::find(except.begin(), except.end(), account) == except.end())
                OnChangeFieldIcon.Raise(account, icon);
    };
    const auto previous = std::exchange(shownMembers_, members);
    tell(members, previous, kPartyMemberIcon);
    tell(previous, members, kOtherPlayerIcon);
}

// ---- Answers

void FieldPartyModel::OnPartyList(const std::vector<Record>& parties) {
    fieldPartyInfoList.clear();
    for (const auto& party : parties)
        fieldPartyInfoList.push_back(Shared<FieldPartyInfo>::Make(party));
    std::sort(fieldPartyInfoList.begin(), fieldPartyInfoList.end(), [](const Party& a, const Party& b) {
        return std::pair(a->GetPartyMemberCount(), a->PartyId) > std::pair(b->GetPartyMemberCount(), b->PartyId);
    });
    responseResult = 0;
}

// Who is refused stays in the party that there is.
void FieldPartyModel::OnCreated(std::uint32_t result, const Record& party) {
    ClearProcess();
    responseResult = result;
    if (result != 0)
        return;
    fieldPartyInfo = Shared<FieldPartyInfo>::Make(party);
    onJoinStateChanged.Raise();
}
void FieldPartyModel::OnJoinAnswered(std::uint32_t result, const Record& party) {
    Answered();
    responseResult = result;
    // The update that follows finds the player in the party already, and tells nobody any more.
    if (result == 0 && !std::exchange(fieldPartyInfo, Shared<FieldPartyInfo>::Make(party)))
        onJoinStateChanged.Raise();
    CallOnce(notifyWantToJoinResult_, result == 0);
}

void FieldPartyModel::OnParamChanged(std::uint32_t, const std::string&, std::uint32_t, std::uint32_t, std::uint32_t) {
    UpdateModel(fieldPartyInfo);
    EndProcess();
}

// The party shows the new leader from the request on; a refusal takes that back.
void FieldPartyModel::RestoreLeader() {
    if (isChangingLeader() && fieldPartyInfo && fieldPartyInfo == fieldPartyInfoExpired_)
        fieldPartyInfo->LeaderId = previousLeaderId_;
}
void FieldPartyModel::OnLeaderChanged(std::uint32_t result, std::uint32_t) {
    if (result == 0 || !isChangingLeader())
        return;
    RestoreLeader();
    EndProcess();
    responseResult = result;
    ActionUpdatePartyInfo(fieldPartyInfo);
}

void FieldPartyModel::OnKicked(std::uint32_t result, std::uint32_t) {
    if (result == 0)
        return;  // the party itself will show it
    ClearProcess();
    responseResult = result;
}

void FieldPartyModel::OnPartyDetail(const Record& party) {
    CallOnce(onResponseGetOtherPartyInfo_, ToParty(party));
}

// ---- Invitations

void FieldPartyModel::OnInviteAnswered(std::uint32_t result, std::uint32_t) {
    if (result != 0)
        inviteState = InviteState::Failed;
}
void FieldPartyModel::OnInviteEnded(std::uint32_t result, std::uint32_t) {
    inviteState = result == 0 ? InviteState::TimeOut : result == 1 ? InviteState::Cancel : InviteState::StatusError;
}

static bool IsFishing() {
    const auto field = Zoz::FieldManager::GetInstance();
    return field && field->IsInFishingMode;
}

void FieldPartyModel::OnInvited(const Record& party) {
    if (IsConfirmingJoin() || Zoz::Config::GetGameConfig().IsNeverRecvPTInvite.value() ||
        FriendModel::Get().IsInBlackList(party.leaderid) || IsFishing()) {
        SendRequestInviteAnswer(0);
        return;
    }
    pushInvitePartyInfo = Shared<FieldPartyInfo>::Make(party);
    const auto answer = [this](std::uint32_t value) {
        return Callback<>(this, [this, value] { SendRequestInviteAnswer(value); });
    };
    using Window = UIFieldPartyNotifycationWindow;
    WindowManager::CreateAndOpen<Window>(WindowIndex::FieldPartyNotifycationWindow, {},
                                         [info = pushInvitePartyInfo, yes = answer(1), no = answer(0)](Window& window) {
                                             window.OpenUpRecieveInviteJoinParty(*info, yes, no);
                                         });
}

Routine FieldPartyModel::IESendRequestInvite(std::string userName, std::uint32_t accoutId, Callback<> OnFailed) {
    if (!SendRequestInvitePeopleJoin(accoutId))
        co_return;
    const auto isShown = std::make_shared<bool>(false);
    using Window = UIFieldPartyNotifycationWindow;
    WindowManager::CreateAndOpen<Window>(WindowIndex::FieldPartyNotifycationWindow, {},
                                         [userName, isShown](Window& window) {
                                             window.OpenUpSendInviteJoinParty(userName);
                                             *isShown = true;
                                         });
    co_await Until([&] { return *isShown || !WindowManager::isValid(); });
    co_await Until([&] { return inviteState != InviteState::Inviting || !Zoz::NetworkManager::ExistSender(); });
    WindowManager::Close(WindowIndex::FieldPartyNotifycationWindow);
    const InviteState state = inviteState;
    EndInvitation();
    ShowInviteResult(state, userName, OnFailed);
}

void FieldPartyModel::ShowInviteResult(InviteState state, const std::string& userName, const Callback<>& onFailed) {
    const auto show = [](const char* key, const auto&... name) {
        CommonDialogManager::Open_Ok(FormatText(StringTableHelper::Get(key), name...));
    };
    switch (state) {
        case InviteState::Noth:
        case InviteState::Inviting:
            break;  // a battle or a lost connection came between
        case InviteState::Successed:
            show("DIC_FIELD_PARTY_DIALOG_REQUEST_INVITE_SUCCESS", userName);
            if (const auto window = WindowManager::GetWindow<UIFieldPartyWindow>(WindowIndex::FieldPartyWindow))
                window->OnClickTabManagement();
            break;
        case InviteState::TimeOut:
            show("DIC_FIELD_PARTY_DIALOG_REQUEST_INVITE_FAIL_TIMEOUT", userName);
            break;
        case InviteState::Cancel:
            CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_FIELD_PARTY_DIALOG_REQUEST_INVITE_FAIL_NAGATIVE"));
            onFailed();
            break;
        default:
            CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_FIELD_PARTY_DIALOG_REQUEST_INVITE_FAIL_ERROR"));
            onFailed();
    }
}

// ---- Battles of other members

static void OpenBattleJoinWindow(std::uint32_t accountId, std::uint32_t battleId, std::uint32_t battleCode,
                                 std::uint64_t regulationCode) {
    using Window = UIFieldPartyBattleJoinWindow;
    WindowManager::CloseLastOpenWindow();
    WindowManager::CreateAndOpen<Window>(WindowIndex::FieldPartyBattleJoinWindow, {}, [=](Window& window) {
        window.SetupPartyBattleJoinWindow(accountId, battleId, battleCode, regulationCode);
    });
}
static bool TakesNoPart() {
    return Zoz::Config::GetGameConfig().IsNeverJoinBattle.value() || IsFishing();
}

void FieldPartyModel::OnMemberInBattle(std::uint32_t accountId, std::uint32_t battleId, std::uint32_t battleCode) {
    if (!TakesNoPart())
        OpenBattleJoinWindow(accountId, battleId, battleCode, 0);
}

// Some team may go there as it is.
static bool HasTeamFor(std::uint64_t regulationCode) {
    const auto rules = Zoz::RegulationTeamTableHelper::GetRegulationTeamData(regulationCode);
    const auto formation = BattleFormationModel::Get().BattleFormationInfo;
    const auto isAdmitted = [=](const BattleFormationSlot& slot) {
        return Zoz::RegulationUtility::IsSafeRegulation(regulationCode, slot.InventoryInfo().get(), nullptr);
    };
    return formation &&
           std::all_of(rules.begin(), rules.end(), [](const auto& rule) { return rule->throughRegulationFlag; }) &&
           std::any_of(formation->FormationTeams.begin(), formation->FormationTeams.end(), [&](const auto& team) {
               return std::all_of(team.FormationSlots.begin(), team.FormationSlots.end(), isAdmitted);
           });
}

void FieldPartyModel::OnMemberInRegulationBattle(std::uint32_t accountId, std::uint32_t battleId,
                                                 std::uint32_t battleCode, std::uint64_t regulationCode) {
    if (UIDrama::IsDramaModeAndUIActived() || TakesNoPart())
        return;
    if (HasTeamFor(regulationCode)) {
        OpenBattleJoinWindow(accountId, battleId, battleCode, regulationCode);
        return;
    }
    WindowManager::CloseLastOpenWindow();
    const auto buildTeam = [=](CharacterWindow& window) {
        const auto formation = BattleFormationModel::Get().BattleFormationInfo;
        window.BattleInstanceID = battleId;
        window.ShowRegulationTeamFormation(*formation, regulationCode, UIRegulationTeamFormation::EntoryStatus::Guest,
                                           accountId, battleCode, "");
    };
    CommonDialogManager::Open_OkCancel(StringTableHelper::Get("DIC_FIELD_PARTY_BATTLE_MSG"),
                                       {this, [=] { WindowManager::ShowCharacterWindow(buildTeam); }});
}

}  // namespace Norwend::Models
