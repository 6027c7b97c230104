#include "UIFieldPartyPartManagement.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ShortAbsence.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "engine/Until.h"
#include "masterdata/TextOf.h"
#include "models/Answer.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/DispatcherClient.h"
#include "ui/features/party/UIFieldPartyMemberInfo.h"
#include "ui/features/party/UIFieldPartySettings.h"
#include "ui/features/party/UIFieldPartyWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/AnswerLimit.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UINotificationPopupMessage.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::Config;
using Norwend::Zoz::TextOf;
using Dialogs = CommonDialogManager;

COMPONENT(UIFieldPartyPartManagement);

void UIFieldPartyPartManagement::OnShown() {
    auto& model = FieldPartyModel::Get();
    model.ActionUpdatePartyInfo = {this, &UIFieldPartyPartManagement::ActionUpdatePartyInfo};
    settings->onAimsChanged = {this, &UIFieldPartyPartManagement::RequestUpdatePartySettings};
    UIUtility::SetActive(frontFilterWaitingObj, false);
    ShowMemberSettings();
    ActionUpdatePartyInfo(model.fieldPartyInfo);
    RequestGetSelfPartyInfo();
}
void UIFieldPartyPartManagement::OnHidden() {
    routine.Stop();
    UIUtility::SetActive(frontFilterWaitingObj, false);
    if (!ShortAbsence::IsOf(&GetObject()))  // else he goes on where he was
        shownSettings_.reset();
}

// ---- What there is

// Also while another tab is open: who has no party any more comes to where he can found one.
void UIFieldPartyPartManagement::ActionUpdatePartyInfo(const Party& party) {
    dispFieldPartyInfo = party;
    if (!party) {
        if (const auto window = WindowManager::GetWindow<UIFieldPartyWindow>(); window && window->IsOpen())
            window->OnClickTabCreate();
        return;
    }
    const bool isLeader = FieldPartyModel::Get().IsLeader();
    ShowSettings(isLeader);
    saveButton->SetActive(isLeader);
    refreshButton->SetActive(!isLeader);
    partyMemberCountLabel->text =
        FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"), party->GetPartyMemberCount(), party->MaxMemberCount);
    ShowMembers();
}

// What the leader is just changing stays, unless the party itself has other settings now.
void UIFieldPartyPartManagement::ShowSettings(bool isLeader) {
    const auto& party = *dispFieldPartyInfo;
    const UIFieldPartySettings::Values values{
        party.PartyName, party.OptionFlag, {party.PartyPurposeType, party.PartyMoodType}};
    if (std::exchange(shownSettings_, std::pair(values, isLeader)) != std::pair(values, isLeader))
        settings->Setup(values, isLeader);
}

// The leader first, the empty places last.
void UIFieldPartyPartManagement::ShowMembers() {
    const auto& party = *dispFieldPartyInfo;
    auto members = party.PartyMemberList;
    const auto rank = [&](const Member& one) { return !one.AccountId ? 2 : one.AccountId != party.LeaderId; };
    std::stable_sort(members.begin(), members.end(), [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
    members_.Show(memberTable, memberTemplate, members, [this](UIFieldPartyMemberInfo& cell, const Member& member) {
        cell.SetUpCell(member.AccountId ? &member : nullptr);
        cell.ActionLeaveParty = {this, &UIFieldPartyPartManagement::RequestLeaveParty};
        cell.ActionRemoveMember = {this, &UIFieldPartyPartManagement::RequestReMoveMember};
        cell.ActionChangeLeader = {this, &UIFieldPartyPartManagement::RequestChangeLeaderTo};
    });
}

void UIFieldPartyPartManagement::ShowMemberSettings() {
    alwaysJoinBtl->Set(!Config::GetGameConfig().IsNeverJoinBattle.value(), false);
}
void UIFieldPartyPartManagement::OnClickSettingJoinBattle() {
    Config::GetGameConfig().IsNeverJoinBattle.SetValue(!alwaysJoinBtl->IsOn());
}

// ---- Requests

void UIFieldPartyPartManagement::SafeStartRoutine(Routine next) {
    routine.Stop();
    UIUtility::SetActive(frontFilterWaitingObj, false);
    routine = Start(std::move(next));
}

Routine UIFieldPartyPartManagement::IERequestGetSelfPartyInfo() {
    if (FieldPartyModel::Get().SendRequestGetSelfPartyInfo())
        co_await Await([](const FieldPartyModel& model) { return !model.isUpdating && !model.isRequesting(); });
}
// The page is covered until the party shows what was asked for.
Routine UIFieldPartyPartManagement::Await(bool (*isThere)(const FieldPartyModel& model)) {
    UIUtility::SetActive(frontFilterWaitingObj, true);
    const bool hasCome = co_await Until([&] { return isThere(FieldPartyModel::Get()); }, AnswerLimit::kSeconds);
    UIUtility::SetActive(frontFilterWaitingObj, false);
    if (!hasCome)
        Dialogs::Open_Ok(TextOf("DIC_ERROR_COMMUNICATION"));
}

void UIFieldPartyPartManagement::RequestUpdatePartySettings() {
    if (FieldPartyModel::Get().IsLeader())
        SafeStartRoutine(IERequestUpdatePartySettings());
    else
        RequestGetSelfPartyInfo();
}
Routine UIFieldPartyPartManagement::IERequestUpdatePartySettings() {
    auto& model = FieldPartyModel::Get();
    const auto values = settings->Checked();
    if (!values || !Norwend::Zoz::NetworkManager::ExistSender())
        co_return;
    const Answer answer = SendFor(&DispatcherClient::A2C_response_change_party_param, [&](SenderClient&) {
        model.SendRequestChangeParam(values->name, values->optionFlag, values->aims.purpose, values->aims.mood);
    });
    UIUtility::SetActive(frontFilterWaitingObj, true);
    co_await answer;
    UIUtility::SetActive(frontFilterWaitingObj, false);
    if (!model.IsLeader())
        co_return;
    if (answer.Worked()) {
        const auto& party = *model.fieldPartyInfo;
        FieldPartyRecruit::Post(party);
        const bool isCalled = party.ShouldThrowDefaultChat() || party.ShouldThrowGuildChat();
        UINotificationPopupMessage::TellOnTheWay(
            TextOf(isCalled ? "DIC_FIELD_PARTY_SAVED_AND_CALLED" : "DIC_FIELD_PARTY_SAVED"));
        co_return;
    }
    shownSettings_.reset();  // what was refused goes
    ActionUpdatePartyInfo(model.fieldPartyInfo);
}

void UIFieldPartyPartManagement::RequestLeaveParty() {
    const auto& model = FieldPartyModel::Get();
    const bool isLast = model.IsLeader() && model.GetFieldPartyMemberCount() == 1;
    Dialogs::Open_OkCancel(TextOf(isLast ? "DIC_FIELD_PARTY_DIALOG_LEAVE_DISSOLUTION" : "DIC_FIELD_PARTY_DIALOG_LEAVE"),
                           {this, &UIFieldPartyPartManagement::LeaveParty});
}
void UIFieldPartyPartManagement::LeaveParty() {
    if (FieldPartyModel::Get().SendRequestLeaveParty())
        Dialogs::Open_Ok(TextOf("DIC_FIELD_PARTY_DIALOG_LEAVE_SUCCESS"));
}

void UIFieldPartyPartManagement::RequestReMoveMember(const Member& member) {
    Dialogs::Open_OkCancel(FormatText(TextOf("DIC_FIELD_PARTY_DIALOG_REMOVE_MEMBER"), member.Name),
                           {this, [this, id = member.AccountId] { SafeStartRoutine(IERequestRemoveMember(id)); }});
}
// Only a refusal is answered. Else the party shows it.
Routine UIFieldPartyPartManagement::IERequestRemoveMember(std::uint32_t accountId) {
    auto& model = FieldPartyModel::Get();
    const Answer refusal = model.SendRequestRemoveMember(accountId);
    UIUtility::SetActive(frontFilterWaitingObj, true);
    co_await Until([&] { return refusal.IsOver() || !model.isKicking(); });
    UIUtility::SetActive(frontFilterWaitingObj, false);
    if (refusal.IsOver())
        refusal.Worked({}, "DIC_FIELD_PARTY_DIALOG_REMOVE_MEMBER_FAIL");
}

void UIFieldPartyPartManagement::RequestChangeLeaderTo(const Member& member) {
    Dialogs::Open_OkCancel(FormatText(TextOf("DIC_FIELD_PARTY_DIALOG_CHANGE_LEADER"), member.Name),
                           {this, [this, id = member.AccountId] { SafeStartRoutine(IEChangLeader(id)); }});
}
Routine UIFieldPartyPartManagement::IEChangLeader(std::uint32_t accountId) {
    auto& party = FieldPartyModel::Get();
    if (party.SendRequestChangeLeader(accountId))
        co_await Await([](const FieldPartyModel& model) { return !model.isChangingLeader(); });
    if (party.isChangingLeader())
        party.KeepLeader();  // nobody has answered
}
