#include "UIEnigmaTopMenu.h"

#include "UIEnigmaBoardWindow.h"
#include "UIEnigmaRankingWindow.h"
#include "UIEnigmaRewardWindow.h"
#include "UIEnigmaSeasonTime.h"
#include "UIEnigmaTopMenuInformation.h"
#include "core/constants/SEID.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/EnigmaSeasonData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/SHOP_CATEGORY.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/enigma/EnigmaModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEnigmaTopMenu);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIEnigmaTopMenu::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
void UIEnigmaTopMenu::OnShown() {
    WindowBase::OnShown();
    Follow(EnigmaModel::Get().OnUpdateEnigmaBoardNewMessage, &Me::SetEnigmaBoardBadge);
}

void UIEnigmaTopMenu::Init(std::uint32_t seasonCode, const Statuses& statusInfos, const Time& /*timeInfo*/,
                           const Score& scoreInfo, const Treasures& treasureInfos) {
    if (const auto season = EnigmaSeasonTableHelper::GetEnigmaSeasonData(seasonCode))
        titleLabel->text = season->description.Str();
    this->scoreInfo = scoreInfo;
    this->treasureInfos = treasureInfos;
    scoreLabel->text = AmountText(scoreInfo.score);
    UpdatePointLabel();
    SetEnigmaBoardBadge(false);
    seasonTime->Show();
    asking_.Stop();
    asking_ =
        Start(EnigmaModel::Get().GetEnigmaTopMenuInformationRoutine(statusInfos, {this, &UIEnigmaTopMenu::ShowPages}));
    EnigmaModel::Get().UpdateLatestBoardMessageTime();
    ClosePreviousWindow();
}
void UIEnigmaTopMenu::ShowPages(const std::vector<EnigmaTopMenuInformation>& infos) {
    topMenuInformation->GetObject().SetActive(true);
    topMenuInformation->SetUp(infos);
}
void UIEnigmaTopMenu::UpdatePointLabel() {
    pointLabel->text = AmountText(ItemInventoryModel::Get().GetCurrecyCount(CurrencyType::Enigma));
}
void UIEnigmaTopMenu::SetEnigmaBoardBadge(bool isActive) {
    boardBadgeController->SetVisible(isActive);
}

// ---- Ways on

void UIEnigmaTopMenu::OnClickCloseButton() {
    Close();
    OpenPreviousWindow();
}
void UIEnigmaTopMenu::OnClickRankingButton() {
    WindowManager::CreateAndOpen<UIEnigmaRankingWindow>([](UIEnigmaRankingWindow& window) { window.SetUp(); });
}
void UIEnigmaTopMenu::OnClickRewardButton() {
    WindowManager::CreateAndOpen<UIEnigmaRewardWindow>(
        {this, [this](UIEnigmaRewardWindow& window) { window.SetUp(scoreInfo.rank, scoreInfo.score, treasureInfos); }});
}
void UIEnigmaTopMenu::OnClickBoardButton() {
    SetEnigmaBoardBadge(false);
    WindowManager::CreateAndOpen<UIEnigmaBoardWindow>([](UIEnigmaBoardWindow& window) { window.SetUp(); });
}
void UIEnigmaTopMenu::OnClickShopButton() {
    UIShopWindow::OpenShopWindow(GameSettingsHelper::EnigmaShopCode(),
                                 static_cast<std::uint32_t>(NorwendData::SHOP_CATEGORY::ENIGMA), {},
                                 {this, &UIEnigmaTopMenu::UpdatePointLabel});
}
void UIEnigmaTopMenu::OnClickHelpButton() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::Enigma));
}
void UIEnigmaTopMenu::OnClickScheduleButton() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::EnigmaSchedule));
}
