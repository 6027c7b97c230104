#include "UIMailMainWIndow.h"

#include "UIMailInfoCellList.h"
#include "UIMailInfoDetail.h"
#include "UIMailInfoEditors.h"
#include "engine/ComponentType.h"
#include "engine/Toggle.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIMailMainWIndow);

Ref<UIMailMainWIndow> UIMailMainWIndow::GetInstance() {
    return WindowManager::GetWindow<UIMailMainWIndow>();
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
    Close();
}

// ---- Tabs. A mail that is read has none, and neither has its answer.

void UIMailMainWIndow::OnChangeTab() {
    if (const auto tab = ChosenTab<TabState>(tabs))
        GoTo(*tab);
}
void UIMailMainWIndow::GoTo(TabState state) {
    if (state == tabState)
        return;
    tabState = state;
    ShowTab(tabs, state);
    const bool isList = state == TabState::ReciveList || state == TabState::SendList;
    mailDetail->GetObject().SetActive(false);
    mailReply->GetObject().SetActive(false);
    mailCreate->GetObject().SetActive(state == TabState::Create);
    mailList->GetObject().SetActive(isList);
    if (isList)
        mailList->SetupList(state == TabState::SendList);
    else
        mailCreate->BeginDraft();
}
// So each of them leads on from here.
void UIMailMainWIndow::ShowNoTab() {
    for (Toggle& tab : tabs)
        tab.Set(false, false);
}

void UIMailMainWIndow::HideReciveAndOpenDetail(bool open, const Mail& mailInfo) {
    mailList->GetObject().SetActive(!open);
    mailDetail->GetObject().SetActive(open);
    if (!open) {
        tabState = list_;
        ShowTab(tabs, list_);
        return;
    }
    list_ = std::exchange(tabState, TabState::None);
    ShowNoTab();
    mailDetail->SetupInfo(mailInfo);
}
void UIMailMainWIndow::HideDetailAndOpenReply(bool open, const Mail& mailInfo) {
    if (const auto other = open ? mailReply->HalfAnswered() : nullptr; other && other->Id != mailInfo->Id)
        return mailReply->AskToGiveUp({this, [this, mailInfo] { HideDetailAndOpenReply(true, mailInfo); }});
    tabState = open ? TabState::Reply : TabState::None;
    mailDetail->GetObject().SetActive(!open);
    mailReply->GetObject().SetActive(open);
    if (open)
        mailReply->SetupInfo(mailInfo);
}
