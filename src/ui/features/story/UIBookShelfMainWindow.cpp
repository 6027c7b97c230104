#include "UIBookShelfMainWindow.h"

#include "UIBookShelfPages.h"
#include "core/constants/SEID.h"
#include "engine/ComponentType.h"
#include "models/story/BookshelfModel.h"
#include "models/story/UIHollowbardsModel.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;

COMPONENT(UIBookShelfMainWindow);

void UIBookShelfMainWindow::OpenMain() {
    WindowManager::CreateAndOpen<UIBookShelfMainWindow>(
        [](UIBookShelfMainWindow& window) { window.ShowPage(nullptr); });
}
void UIBookShelfMainWindow::Open() {
    WindowBase::Open();
    PlaySE(Sound::SEID::WindowOpen);
    ShowPage(page_.Get());
}
void UIBookShelfMainWindow::OnShown() {
    WindowBase::OnShown();
    auto& books = BookshelfModel::Get();
    Follow(books.onUpdateHistoryRewardList, &UIBookShelfMainWindow::UpdateNewBadges);
    if (!books.HasUnreceiveRewardIdList())
        books.SendRequestGetRewardEventListInfo();
}
// Both are asked for anew in the next area.
void UIBookShelfMainWindow::OnRemoved() {
    if (BookshelfModel::Exists())
        BookshelfModel::Get().Reset();
    if (UIHollowbardsModel::Exists())
        UIHollowbardsModel::Get().Reset();
}

// ---- Pages

void UIBookShelfMainWindow::ShowPage(WindowBase* page) {
    for (WindowBase* other :
         std::initializer_list<WindowBase*>{diaryWindow.Get(), historyWindow.Get(), movieWindow.Get()})
        if (other != page)
            WindowBase::CloseWnd(other);
    page_ = page;
    UIUtility::SetActive(titlePartObj, !page);
    if (page)
        page->Open();
    else
        UpdateNewBadges();
}
void UIBookShelfMainWindow::OnClickDiary() {
    ShowPage(diaryWindow.Get());
}
void UIBookShelfMainWindow::OnClickHistory() {
    ShowPage(historyWindow.Get());
}
void UIBookShelfMainWindow::OnClickMovie() {
    ShowPage(movieWindow.Get());
}
void UIBookShelfMainWindow::UpdateNewBadges() {
    UIUtility::SetVisibleBadge(historyButtonNewWidget, BookshelfModel::Get().ExistNewHistory());
    UIUtility::SetVisibleBadge(hollowButtonNewWidget, UIHollowbardsModel::Get().HasNews());
}

// ---- Other windows

void UIBookShelfMainWindow::OpenInstead(WindowIndex index) {
    WindowManager::CreateAndOpen<WindowBase>(index, {},
                                             {this, [this](WindowBase& window) {
                                                  window.ActionOnClose = WayBack::To({this, [this] { Open(); }});
                                                  Close();
                                              }});
}
void UIBookShelfMainWindow::OnClickClose() {
    PlaySE(Sound::SEID::WindowClose);
    if (page_)
        return ShowPage(nullptr);
    OpenPreviousWindow();
    Close();
}
