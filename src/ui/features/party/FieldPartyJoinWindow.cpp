/*
 * Shows a party with its aims and members and lets the player ask to join it. Setup keeps the
 * party for the later click on join, and the answer to that request closes this window and brings
 * the party window up to date, if it is open.
 */
#include "FieldPartyJoinWindow.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/party/FieldPartyModel.h"
#include "ui/features/party/FieldPartyRecruit.h"
#include "ui/features/party/UIFieldPartyPartExplorer.h"
#include "ui/features/party/UIFieldPartyWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

COMPONENT(FieldPartyJoinMember);
COMPONENT(FieldPartyJoinWindow);

void FieldPartyJoinMember::Setup(const FieldPartyMemberInfo& member) {
    // An account of 0 marks a free place: the cover goes on and the battle power stays blank.
    deactivateWidget->SetActive(!member.AccountId);
    nameLabel->text = member.Name;
    battlepowerLabel->text = member.AccountId ? AmountText(member.BattlePower) : "";
}

void FieldPartyJoinWindow::Setup(const Party& party) {
    current = party;
    recruitLabel->text =
        TextOf(party->IsInviteOnlyParty() ? "DIC_FIELD_PARTY_ITEM_INVITEONLY" : "DIC_FIELD_PARTY_ITEM_ANYONE");
    purposeLabel->text = FieldPartyRecruit::PurposeText(party->PartyPurposeType);
    moodLabel->text = FieldPartyRecruit::MoodText(party->PartyMoodType);
    nameLabel->text = FieldPartyModel::AnalysisName(party->PartyName);
    const auto& members = party->PartyMemberList;
    for (std::size_t i = 0; i < uiMembers.size(); ++i) {
        // Rows without an entry are switched off, since the window may have shown a larger party
        // before: with five rows and three entries, rows 3 and 4 go.
        UIUtility::SetActive(uiMembers[i], i < members.size());
        if (i < members.size())
            uiMembers[i].Setup(members[i]);
    }
}

void FieldPartyJoinWindow::OnClickJoin() {
    FieldPartyModel::RequestJoinToParty(current, {this, &FieldPartyJoinWindow::OnJoinToPartyResult});
}
void FieldPartyJoinWindow::OnJoinToPartyResult(bool success) {
    CommonDialogManager::Open_Ok(
        TextOf(success ? "DIC_FIELD_PARTY_DIALOG_REQUEST_JOIN_SUCCESS" : "DIC_FIELD_PARTY_DIALOG_REQUEST_JOIN_FAIL"));
    Close();
    // The answer comes later, and the party window may have been closed by then.
    const auto window = WindowManager::GetWindow<UIFieldPartyWindow>();
    if (!window || !window->IsOpen())
        return;
    if (success)
        window->OnClickTabManagement();
    else
        window->GetExplorerView()->UpdateList();
}
