/*
 * Holds the part of the party model that opens windows: invitations received and sent, and offers
 * to join a party battle. A sent invitation is a routine that waits for inviteState to change and
 * then hands the outcome to ShowInviteResult. A battle offer goes straight to the join window, or,
 * if the regulation needs a team that isn't there yet, through a question to the character window.
 * Answers go back to the server through the model's own Send methods.
 */
#include <algorithm>

#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "masterdata/RegulationTeamTableData.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Battles.h"
#include "models/formation/BattleFormationModel.h"
#include "models/party/FieldPartyModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/party/UIFieldPartyBattleJoinWindow.h"
#include "ui/features/party/UIFieldPartyNotifycationWindow.h"
#include "ui/features/party/UIFieldPartyWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using Zoz::StringTableHelper;

void FieldPartyModel::ShowInvitation() {
    // Builds the reply for a button: 1 accepts, 0 declines.
    const auto answer = [this](std::uint32_t value) {
        return Callback<>(this, [this, value] { SendRequestInviteAnswer(value); });
    };
    using Window = UIFieldPartyNotifycationWindow;
    // The info is captured now, so giving the field another invitation later doesn't change what
    // this window gets.
    WindowManager::CreateAndOpen<Window>([info = pushInvitePartyInfo, yes = answer(1), no = answer(0)](Window& window) {
        window.OpenUpRecieveInviteJoinParty(*info, yes, no);
    });
}

// The parameters are taken by value because they are used again after the wait, when the caller's
// own may be gone. If the request can't be sent, it ends without a window and without OnFailed.
Routine FieldPartyModel::IESendRequestInvite(std::string userName, std::uint32_t accoutId, Callback<> OnFailed) {
    if (!SendRequestInvitePeopleJoin(accoutId))
        co_return;
    using Window = UIFieldPartyNotifycationWindow;
    WindowManager::CreateAndOpen<Window>([userName](Window& window) { window.OpenUpSendInviteJoinParty(userName); });
    // Also ends when the connection is gone, since no answer could change the state then.
    co_await Until([&] { return inviteState != InviteState::Inviting || !Zoz::NetworkManager::ExistSender(); });
    WindowManager::Close(WindowIndex::FieldPartyNotifycationWindow);
    // Read before EndInvitation, so that the result doesn't depend on what that does to the field.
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
            ShowOwnParty();
            break;
        // Treated like a success as to windows: the own party is shown and onFailed isn't called.
        case InviteState::TimeOut:
            show("DIC_FIELD_PARTY_DIALOG_REQUEST_INVITE_FAIL_TIMEOUT", userName);
            ShowOwnParty();
            break;
        case InviteState::Cancel:
            CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_FIELD_PARTY_DIALOG_REQUEST_INVITE_FAIL_NAGATIVE"));
            onFailed();
            break;
        // Whatever other state there is counts as an error.
        default:
            CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_FIELD_PARTY_DIALOG_REQUEST_INVITE_FAIL_ERROR"));
            onFailed();
    }
}

void FieldPartyModel::ShowOwnParty() {
    const auto window = WindowManager::GetWindow<UIFieldPartyWindow>();
    // Brings an open window to the tab of the own party, but doesn't open a closed one.
    if (window && window->IsOpen())
        window->OnClickTabManagement();
}

void FieldPartyModel::OfferBattle(std::uint32_t accountId, std::uint32_t battleId, std::uint32_t battleCode,
                                  std::uint64_t regulationCode) {
    using Window = UIFieldPartyBattleJoinWindow;
    WindowManager::CloseLastOpenWindow();
    WindowManager::CreateAndOpen<Window>(
        [=](Window& window) { window.SetupPartyBattleJoinWindow(accountId, battleId, battleCode, regulationCode); });
}
// Some team may go there as it is.
static bool HasTeamFor(std::uint64_t regulationCode) {
    const auto rules = Zoz::RegulationTeamTableHelper::GetRegulationTeamData(regulationCode);
    // all_of is true for an empty list, so without rules the teams alone decide. A single rule
    // without the flag is enough to send the player to build a team.
    return std::all_of(rules.begin(), rules.end(), [](const auto& rule) { return rule->throughRegulationFlag; }) &&
           !UIFieldPartyBattleJoinWindow::TeamsFor(regulationCode).empty();
}

void FieldPartyModel::OfferRegulationBattle(std::uint32_t accountId, std::uint32_t battleId, std::uint32_t battleCode,
                                            std::uint64_t regulationCode) {
    // During a drama the offer is dropped: no window opens and no answer is sent from here.
    if (UIDrama::IsDramaModeAndUIActived())
        return;
    if (HasTeamFor(regulationCode)) {
        OfferBattle(accountId, battleId, battleCode, regulationCode);
        return;
    }
    WindowManager::CloseLastOpenWindow();
    // Kept by value until the player agrees, because the character window opens long after this
    // method has returned. The formation is read at that point, not when the offer came.
    const auto setUp = [=](CharacterWindow& window) {
        const auto formation = BattleFormationModel::Get().BattleFormationInfo;
        window.BattleInstanceID = battleId;
        window.teams->ShowRegulationTeamFormation(
            formation, regulationCode, UIRegulationTeamFormation::EntoryStatus::Guest, accountId, battleCode, "");
    };
    const auto buildTeam = [setUp] {
        WayBack::GoOn(WindowIndex::CharacterWindow);  // whatever it was open for
        WindowManager::ShowCharacterWindow(setUp);
    };
    // Declining sends false with an empty team.
    const auto decline = [=, this] { SendPopEncountRegulationBattlePartyMember(accountId, battleId, false, {}); };
    CommonDialogManager::Open_OkCancel(StringTableHelper::Get("DIC_FIELD_PARTY_BATTLE_MSG"), {this, buildTeam},
                                       {this, decline});
}

}  // namespace Norwend::Models
