/*
 * Offers the special lotteries as a list of banners and leads from there to the lottery window.
 * OpenLotteryListWindow either skips the list for today or creates it and calls SetUp, which asks
 * the model for the lotteries. OnShown ties the model's changes to UpdateLotteryList, which fills
 * the cells and starts Focus to scroll to a wanted lottery. Close stores the toggle that the next
 * opening reads.
 */
#include "UILotteryListWindow.h"

#include "UIBannerPicture.h"
#include "UILotteryWindow.h"
#include "core/GameTime.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "field/scene/FieldManager.h"
#include "masterdata/LOTTERY_CATEGORY.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotterySaleSettingData.h"
#include "masterdata/lookups/Items.h"
#include "models/lottery/LotteryModel.h"
#include "ui/widgets/ListPlace.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UILotteryListCell);
COMPONENT(UILotteryListWindow);

using namespace Norwend::Zoz;
using Norwend::GameTime;
using Norwend::Models::LotteryModel;

// ---- A banner

void UILotteryListCell::SetUp(const LotteryProductCategory& product) {
    product_ = product;
    const auto& setting = product.settingData;
    const auto& lottery = OrEmpty(product.Face().Data);
    label->text = (setting ? setting->name : lottery.name).Str();
    priceIcon->Clear();
    priceIcon->Set(ItemTableHelper::GetItemData(lottery.priceCode).Icon);
    priceLabel->text = AmountText(lottery.priceCount);
    UIUtility::SetActive(texture, true);
    texture->Show(setting && setting->bannerIcon ? setting->bannerIcon : lottery.icon,
                  {this, [this] { UIUtility::SetActive(texture, false); }});
}

// ---- Opening

static constexpr const char* kSeenKey = "DONT_SHOW_LOTTERYLIST_DATE";

static bool HasSeenEnoughToday() {
    // Only whole days count: a day stored on the 3rd holds until the end of the 3rd and no longer
    // on the 4th. A stored day still ahead counts too, and a text that gives no day means not
    // seen.
    const auto day = DateTime::Parse(NorwendPlayerPrefs::GetString(kSeenKey));
    return day && day->Date() >= GameTime::DateTimeNow().Date();
}

void UILotteryListWindow::OpenLotteryListWindow(bool fromLotteryWindow, std::uint64_t focusLotteryCode) {
    const bool hasSeenEnough = HasSeenEnoughToday();
    // For those who come from the lottery window the list opens in spite of the toggle, which
    // SetUp then shows as set.
    if (hasSeenEnough && !fromLotteryWindow)
        return UILotteryWindow::OpenNorwendLotteryWindow();
    WindowManager::CreateAndOpen<UILotteryListWindow>(
        [=](UILotteryListWindow& window) { window.SetUp(focusLotteryCode, hasSeenEnough); });
}

void UILotteryListWindow::SetUp(std::uint64_t focusLotteryCode, bool dontShowToday) {
    focusLotteryCode_ = focusLotteryCode;
    UIUtility::SetToggleValue(dontShowTodayToggle, dontShowToday, false);
    LotteryModel::Get().RequestPreparationLotteryPacks();
}
void UILotteryListWindow::OnShown() {
    WindowBase::OnShown();
    Follow(LotteryModel::Get().OnChangeLotteryCategoryDict, &UILotteryListWindow::UpdateLotteryList);
    FieldManager::ForceSelfMoveStop(false);
    UIUtility::SetActive(emptyLabel, false);
}
void UILotteryListWindow::Close() {
    // Written at each close, so clearing the toggle replaces a day stored earlier.
    NorwendPlayerPrefs::SetString(
        kSeenKey, dontShowTodayToggle->IsOn() ? FormatText("{0:yyyy-MM-dd}", GameTime::DateTimeNow()) : "");
    WindowBase::Close();
}

// ---- The banners

void UILotteryListWindow::UpdateLotteryList() {
    const auto& lotteries = LotteryModel::Get().GetLotteryInfoList(LotteryModel::Category::SPECIAL);
    cells_.Show(table, cell, LotteryProductCategory::Arrange(lotteries),
                [this](UILotteryListCell& shown, const LotteryProductCategory& product) {
                    shown.SetUp(product);
                    shown.onClickCell = {this, &UILotteryListWindow::OnClickLotteryListCell};
                });
    UIUtility::SetActive(emptyLabel, !cells_.size());
    Start(Focus());
}
Routine UILotteryListWindow::Focus() {
    ListPlace::StartUnlessSeen(*scrollView);
    co_await NextFrame();
    // The code is taken once, so later updates of the list do not scroll again; with no cells yet
    // it is kept for the next update.
    const std::uint64_t wanted = cells_.size() ? std::exchange(focusLotteryCode_, 0) : 0;
    // Starting at 1 leaves out the first cell and keeps the divisor above zero, as an index of 1
    // needs at least two cells. Of 5 cells the one at index 2 gives 2 / 4 = 0.5.
    for (std::size_t i = 1; wanted && i < cells_.size(); ++i)
        if (cells_[i].lotteryProductCategory().Face().code == wanted)
            scrollView->SetDragAmount(0, static_cast<float>(i) / static_cast<float>(cells_.size() - 1), false);
}

void UILotteryListWindow::OnClickLotteryListCell(const LotteryProductCategory& product) {
    // The code is copied, as the product belongs to a cell of the list that is closed before the
    // new window is set up.
    WindowManager::CreateAndOpen<UILotteryWindow>({this, [this, code = product.Face().code](UILotteryWindow& window) {
                                                       Close();
                                                       window.SetUp(code, true);
                                                   }});
}
void UILotteryListWindow::OnPressCloseButton() {
    UILotteryWindow::OpenNorwendLotteryWindow();
    Close();
}
