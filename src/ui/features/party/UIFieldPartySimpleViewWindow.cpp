#include "UIFieldPartySimpleViewWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/party/FieldPartyModel.h"
#include "ui/features/party/UIFieldPartyMemberInfo.h"
#include "ui/features/party/UIFieldPartyWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

COMPONENT(UIFieldPartySimpleViewWindow);

void UIFieldPartySimpleViewWindow::Setup(const Party& party) {
    fieldPartyInfo = party;
    memberList.Show(memberTable, cellTemplate, party->PartyMemberList,
                    [&](UIFieldPartyMemberInfo& cell, const auto& member) {
                        cell.SetUpCell(*party, member.AccountId ? &member : nullptr);
                    });
    partyNameLabel->text = party->PartyName;
    memberCountLabel->text = std::to_string(party->GetPartyMemberCount());
    memberMaxCountLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), party->PartyMemberList.size());
    scrollView->ResetPosition();
}

void UIFieldPartySimpleViewWindow::OnClickClose() {
    Close();
    CallOnce(OnViewWindowClose, false);
}
void UIFieldPartySimpleViewWindow::OnclickJoin() {
    if (fieldPartyInfo)
        FieldPartyModel::Get().SendRequestWantToJoint(fieldPartyInfo->PartyId,
                                                      {this, &UIFieldPartySimpleViewWindow::OnJoined});
}
void UIFieldPartySimpleViewWindow::OnJoined(bool success) {
    Close();
    CommonDialogManager::Open_Ok(
        TextOf(success ? "DIC_FIELD_PARTY_DIALOG_REQUEST_JOIN_SUCCESS" : "DIC_FIELD_PARTY_DIALOG_REQUEST_JOIN_FAIL"));
    if (success)
        WindowManager::CreateAndOpen<UIFieldPartyWindow>(
            [](UIFieldPartyWindow& window) { window.OnClickTabManagement(); });
    CallOnce(OnViewWindowClose, success);
}
