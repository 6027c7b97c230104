#include "UIMailMainWIndow.h"

#include "UIMailInfoCellList.h"
#include "UIMailInfoDetail.h"
#include "UIMailInfoEditors.h"
#include "engine/ComponentType.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIMailMainWIndow);

using Norwend::Zoz::TextOf;

Ref<UIMailMainWIndow> UIMailMainWIndow::GetInstance() {
    return WindowManager::GetWindow<UIMailMainWIndow>(WindowIndex::MailMainWindow);
}

void UIMailMainWIndow::Open() {
    const bool isNew = !IsOpen();
    WindowBase::Open();
    if (isNew)
        GoTo(TabState::ReciveList);
}
void UIMailMainWIndow::Close() {
    tabState = TabState::None;
    WindowBase::Close();
}
void UIMailMainWIndow::OnClickClose() {
    OpenPreviousWindow();
    previousWindow.reset();
    Close();
}

// ---- Tabs. The reply that is being written has none.

void UIMailMainWIndow::OnChangeTab() {
    for (std::size_t i = 0; i < tabs.size(); ++i) {
        const auto tab = static_cast<TabState>(i);
        if (Toggle::current != &tabs[i] || !tabs[i].IsOn())
            continue;
        if (tabState != TabState::Reply || tab != TabState::Create)
            return GoTo(tab);
        tabs[0].Set(true, false);  // both write the same draft
        CommonDialogManager::Open_OkCancel(TextOf("DIC_MAIL_ASK_GIVE_UP_UPDATE"), {this, [this] {
                                                                                       mailReply->ClearInputingInfo();
                                                                                       GoTo(TabState::Create);
                                                                                   }});
        return;
    }
}
void UIMailMainWIndow::GoTo(TabState state) {
    if (state == tabState)
        return;
    tabState = state;
    tabs[static_cast<std::size_t>(state)].Set(true, false);
    const bool isList = state == TabState::ReciveList || state == TabState::SendList;
    mailDetail->GetObject().SetActive(false);
    mailReply->GetObject().SetActive(false);
    mailCreate->GetObject().SetActive(state == TabState::Create);
    mailList->GetObject().SetActive(isList);
    if (isList)
        mailList->SetupList(state == TabState::SendList);
}

void UIMailMainWIndow::HideReciveAndOpenDetail(bool open, const Mail& mailInfo) {
    mailList->GetObject().SetActive(!open);
    mailDetail->GetObject().SetActive(open);
    if (open)
        mailDetail->SetupInfo(mailInfo);
}
void UIMailMainWIndow::HideDetailAndOpenReply(bool open, const Mail& mailInfo) {
    tabState = open ? TabState::Reply : TabState::ReciveList;
    mailDetail->GetObject().SetActive(!open);
    mailReply->GetObject().SetActive(open);
    if (open)
        mailReply->SetupInfo(*mailInfo);
}
