#include "UIBookShelfDetailWindow.h"

#include <algorithm>

#include "BookshelfScenes.h"
#include "core/constants/SEID.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/IconData.h"
#include "masterdata/TextOf.h"
#include "models/login/UserInfoModel.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;

COMPONENT(UIBookshelfPartReward);
COMPONENT(UIBookShelfDetailWindow);

void UIBookShelfDetailWindow::OpenFor(const Entry& entry) {
    WindowManager::CreateAndOpen<UIBookShelfDetailWindow>(
        [entry](UIBookShelfDetailWindow& window) { window.SetupData(entry); });
}
void UIBookShelfDetailWindow::SetupData(const Entry& entry) {
    entry_ = Entry::Make(*entry);  // the chart shows its own as it is stored
    entry_->TextAnalyis();
    const bool isText = entry_->PlayType == static_cast<std::uint32_t>(BookshelfPlay::Text);
    std::string title = entry_->EnabledText;
    if (isText)
        std::erase_if(title, [](char letter) { return letter == '\r' || letter == '\n'; });
    titleLabel->text = title;
    contentLabel->text = entry_->DescriptionText;
    textScrollView->ResetPosition();
    UIUtility::SetActive(dispIcon, !isText && entry_->icon.code);
    dispIcon->Set(entry_->icon);
    UIUtility::SetActive(playButton, BookshelfScenes::HasAnything(*entry_));
    UIUtility::SetActive(rewardWindow, false);
    if (isText)
        TryGetReward();
}

// The server's list of what waits may come after the text.
void UIBookShelfDetailWindow::OnShown() {
    WindowBase::OnShown();
    Follow(BookshelfModel::Get().onUpdateHistoryRewardList, &UIBookShelfDetailWindow::TryGetRewardOfText);
}
void UIBookShelfDetailWindow::TryGetRewardOfText() {
    if (entry_ && entry_->PlayType == static_cast<std::uint32_t>(BookshelfPlay::Text))
        TryGetReward();
}

void UIBookShelfDetailWindow::OnClickPlay() {
    if (!BookshelfScenes::CanPlay(*entry_))
        return;
    if (UserInfoModel::Get().IsInGoldExpDungeon())
        return CommonDialogManager::Open_Ok(Norwend::Zoz::TextOf("DIC_CMN_DIALOG_REJECT_PLAY_MOVIE_DUNGEON"));
    Start(Play());
}
Routine UIBookShelfDetailWindow::Play() {
    co_await BookshelfScenes::Play(entry_);
    if (entry_->PlayType != static_cast<std::uint32_t>(BookshelfPlay::Film))
        TryGetReward();
}

// ---- The reward

void UIBookShelfDetailWindow::TryGetReward() {
    auto& model = BookshelfModel::Get();
    if (model.HasReward(*entry_))
        model.SendRequstGetPlayReward(entry_->Code, {this, &UIBookShelfDetailWindow::OnResponseGetReward});
}
void UIBookShelfDetailWindow::OnResponseGetReward(const Items& items) {
    PlaySE(Sound::SEID::GetRewardSingle);
    UIUtility::SetActive(rewardWindow, true);
    rewardWindow->Setup(titleLabel->text, items);
}
void UIBookshelfPartReward::Setup(const std::string& title, const Items& items) {
    titleLabel->text = title;
    cells_.Show(table, rewardCellTemplate, items, [](UIItemDataIcon& icon, const auto& item) {
        ItemDetails::ShowReward(icon, item.itemcode, item.count);
    });
}

void UIBookShelfDetailWindow::OnClickClose() {
    if (rewardWindow->IsShown())
        UIUtility::SetActive(rewardWindow, false);
    else
        Close();
}
