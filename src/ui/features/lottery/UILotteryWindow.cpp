#include "UILotteryWindow.h"

#include "LotteryDraw.h"
#include "UILotteryInfoDialog.h"
#include "UILotteryListWindow.h"
#include "UILotteryOffer.h"
#include "UILotteryPickups.h"
#include "UILotteryProductCell.h"
#include "UILotteryProductPanel.h"
#include "UILotteryResult.h"
#include "UILotteryTwoStep.h"
#include "core/constants/SEID.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "masterdata/LOTTERY_CATEGORY.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotterySaleSettingData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Shops.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_result_state.h"
#include "ui/features/shop/UILotteryPointShopWindow.h"
#include "ui/features/shop/UIPurchaseWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UILotteryWindow);

using namespace Norwend::Zoz;
using namespace Norwend::Models;
using Norwend::Network::mission_protocol::enum_result_state;

static constexpr auto kCategory = LotteryModel::Category::SPECIAL;

// ---- Opening

void UILotteryWindow::OpenNorwendLotteryWindow(std::uint64_t openLotteryCode) {
    WindowManager::CreateAndOpen<UILotteryWindow>(
        [openLotteryCode](UILotteryWindow& window) { window.SetUp(openLotteryCode, false); });
}

bool UILotteryWindow::OpenIfInstalled(std::uint64_t openLotteryCode) {
    const bool isInstalled = NorwendFacilityInstallModel::Get().Granted().IsLotteryFacility;
    if (isInstalled)
        OpenNorwendLotteryWindow(openLotteryCode);
    else
        CommonDialogManager::Open_Ok(TextOf("DIC_LOTTERY_MENU_DIALOG"));
    return isInstalled;
}

// The list has just asked what is on sale.
void UILotteryWindow::SetUp(std::uint64_t openLotteryCode, bool isOpenedFromLotteryList) {
    openLotteryCode_ = openLotteryCode;
    if (isOpenedFromLotteryList)
        ShowItems();
    else
        LotteryModel::Get().RequestPreparationLotteryPacks();
    UserFlagModel::UpdateBit(UserFlagKey::CategoryTutorial, UserFlagKey::IndexTutorialNewGacha, false);
    UserFlagModel::Get().Request(UserFlagKey::CategoryTutorial);
}

void UILotteryWindow::OnShown() {
    WindowBase::OnShown();
    auto& model = LotteryModel::Get();
    Follow(model.OnChangeLotteryCategoryDict, &UILotteryWindow::ShowItems);
    Follow(model.OnBuyResult, &UILotteryWindow::OnResponseBuyLotteryPack);
    Follow(model.OnBuyResultError, &UILotteryWindow::OnBuyResultError);
    Follow(model.OnSetWishlist, &UILotteryWindow::OnRecvSetWishlist);
    const LotteryRequests requests{
        .OnTapWebviewDetail = {this, &UILotteryWindow::OpenWebviewWindow},
        .OnTapProductContents = {this, &UILotteryWindow::ShowProductContents},
        .OnTapPurchaseConfirm = {this, &UILotteryWindow::OpenPurchaseConfirmWindow},
        .OnTapPointShop = {this, &UILotteryWindow::OpenPointShop},
    };
    static_cast<LotteryRequests&>(*twoStepLottery) = requests;
    simpleLottery->offer->onDraw = requests.OnTapPurchaseConfirm;
    simpleLottery->offer->onPointShop = requests.OnTapPointShop;
    FieldManager::ForceSelfMoveStop(false);
    isClosedByCloseButton_ = false;
}
void UILotteryWindow::OnHidden() {
    WindowBase::OnHidden();
    boughtProductInfo_.reset();
    scrolling_.Stop();
}
void UILotteryWindow::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    ShowNothing(false);
    isAnswered_ = false;
    WindowBase::Open();
}
void UILotteryWindow::Close() {
    simpleLottery->pickups->UnloadAvatar();
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
    WindowManager::Close(WindowIndex::LotteryPurchaseDialog);
}

void UILotteryWindow::OnClickClose() {
    isClosedByCloseButton_ = true;
    OpenPreviousWindow();
    ClearAction();
    Close();
}
void UILotteryWindow::OnClickLotteryList() {
    ClearAction();
    Close();
    UILotteryListWindow::OpenLotteryListWindow(true);
}

// ---- The products

void UILotteryWindow::ShowNothing(bool isEmpty) {
    UIUtility::DeleteObjects(productsList_);
    currentProduct_.reset();
    UIUtility::SetActive(simpleLottery, false);
    UIUtility::SetActive(twoStepLottery, false);
    UIUtility::SetActive(productButtons, false);
    UIUtility::SetActive(emptyLabel, isEmpty);
}

void UILotteryWindow::ShowItems() {
    const auto& lotteries = LotteryModel::Get().GetLotteryInfoList(kCategory);
    const auto products = LotteryProductCategory::Arrange(lotteries);
    ShowNothing(products.empty());
    isAnswered_ = true;
    if (products.empty())
        return;
    const auto wanted = std::find_if(products.begin(), products.end(), [this](const LotteryProductCategory& product) {
        return openLotteryCode_ && product.IsSoldAs(openLotteryCode_);
    });
    for (const auto& product : products) {
        auto& cell = *UIUtility::Instantiate(productGrid, productCell);
        UIUtility::SetActive(cell, true);
        cell.SetUp(static_cast<int>(productsList_.size()), product);
        cell.tapCategoryCallback = {this, &UILotteryWindow::UpdateLotteryProductCategoryInfo};
        productsList_.emplace_back(cell);
    }
    const int index = wanted == products.end() ? GetIndexSoldLottery() : static_cast<int>(wanted - products.begin());
    UpdateLotteryProductCategoryInfo(index, products[static_cast<std::size_t>(index)]);
    scrolling_ = Start(ResetScrollPosition(index));
    LotteryModel::UpdateConfirmedFlagGachaBadge(lotteries);
}

// The one that the player has just drawn from.
int UILotteryWindow::GetIndexSoldLottery() const {
    for (std::size_t i = 0; boughtProductInfo_ && i < productsList_.size(); ++i)
        if (productsList_[i]->lotteryCategory().Holds(boughtProductInfo_->code))
            return static_cast<int>(i);
    return 0;
}

// The chosen one in the middle, as far as the ends allow.
Routine UILotteryWindow::ResetScrollPosition(int selectIndex) {
    productScrollView->ResetPosition();
    co_await NextFrame();
    const float height = productScrollView->ContentBounds().Size().y, view = productScrollView->GetPanel().clipSize->y;
    if (height <= view)
        co_return;
    const float cell = height / static_cast<float>(productsList_.size());
    const float above = cell * static_cast<float>(selectIndex) - (view - cell) / 2;
    productScrollView->SetDragAmount(0, Maths::Clamp01(above / (height - view)), false);
}

void UILotteryWindow::UpdateLotteryProductCategoryInfo(int index, const LotteryProductCategory& product) {
    const LotteryProductCategory chosen = product;  // the cell's own
    currentProduct_ = chosen;
    openLotteryCode_ = chosen.Face().code;
    for (std::size_t i = 0; i < productsList_.size(); ++i)
        productsList_[i]->UpdateSeletedFrame(static_cast<int>(i) == index);
    UIUtility::SetActive(simpleLottery, !chosen.IsTwoStep());
    UIUtility::SetActive(twoStepLottery, chosen.IsTwoStep());
    UIUtility::SetActive(productButtons, !chosen.IsTwoStep());
    if (chosen.IsTwoStep())
        twoStepLottery->SetUp(chosen);
    else
        simpleLottery->SetUp(chosen);
}

// ---- Drawing

void UILotteryWindow::OpenPurchaseConfirmWindow(const Info& info) {
    if (!isClosedByCloseButton_)
        LotteryDraw::Confirm(info, false, {this, &UILotteryWindow::OnPaid});
}
bool UILotteryWindow::Draw(const Info& info) {
    if (!LotteryModel::Get().RequestBuyLotteryPack(info))
        return false;
    boughtProductInfo_ = info;
    waiting_.BeginForAnswer();
    return true;
}

void UILotteryWindow::OnResponseBuyLotteryPack(std::uint64_t code, const Items& items, const Items& overflowItems) {
    WindowManager::PerformedToCreateAndWindow<UILotteryResult>(
        {this, [=, this](UILotteryResult& result) {
             waiting_.End();
             result.OnReturnToLotteryTop.Add(this, &UILotteryWindow::ReSetupLotterryTop);
             result.Play(code, kCategory, items, overflowItems, "");
             OnCreateWindow.Raise(result);
         }});
}
void UILotteryWindow::ReSetupLotterryTop() {
    if (IsOpen())
        LotteryModel::Get().RequestPreparationLotteryPacks();
}

// The places for wishes show by themselves what holds now.
void UILotteryWindow::OnRecvSetWishlist(std::uint32_t result) {
    if (result != enum_result_state::success)
        CommonDialogManager::Open_Ok(TextOf("DIC_LOTTERY_FAILED_ERROR_MESSAGE_2"));
}

// ---- What else there is to see

void UILotteryWindow::OnClickAddStone() {
    UIPurchaseWindow::OpenPurchaseWindow(UIPurchaseWindow::PurchaseLineupType::Stone, false, {}, true);
}

void UILotteryWindow::OnTapWebviewDetailButton() {
    if (currentProduct_)
        OpenWebviewWindow(currentProduct_->settingData ? currentProduct_->settingData->webZodo
                                                       : currentProduct_->Face().Data->webZodo);
}
void UILotteryWindow::OpenWebviewWindow(std::uint32_t zodo) {
    if (!isClosedByCloseButton_)
        UIWebViewWindow::OpenWindow(
            UIWebView::GetUrl(UIWebView::UrlType::Lottery, zodo ? std::to_string(zodo) : std::string()));
}

void UILotteryWindow::OnTapProductContentsButton() {
    if (currentProduct_)
        ShowProductContents(currentProduct_->Face());
}
void UILotteryWindow::ShowProductContents(const Info& info) {
    if (isClosedByCloseButton_)
        return;
    const auto setting = LotteryTableHelper::GetLotterySaleSettingData(info.code);
    WindowManager::CreateAndOpen<UILotteryInfoDialog>(
        [lottery = info.Data, setting](UILotteryInfoDialog& dialog) { dialog.SetUp(*lottery, setting); },
        WindowIndex::LotteryWindow);
}

void UILotteryWindow::OpenPointShop(const Info& info) {
    if (!isClosedByCloseButton_)
        UILotteryPointShopWindow::OpenWindow(info.Data->shopCode, info.Data->shopTabCategory, info.EndDate());
}

// ---- For whoever leads a new player through it

int UILotteryWindow::GetItemCellIndex(std::uint64_t lotteryCode) const {
    for (std::size_t i = 0; i < productsList_.size(); ++i)
        if (const auto& lottery = productsList_[i]->Info().Data; lottery && lottery->lotteryCode == lotteryCode)
            return static_cast<int>(i);
    return -1;
}
UILotteryProductCell* UILotteryWindow::GetLotteryItemCell(std::uint64_t lotteryCode) const {
    const int index = GetItemCellIndex(lotteryCode);
    return index < 0 ? nullptr : productsList_[static_cast<std::size_t>(index)].Get();
}
Button* UILotteryWindow::GetBuyButton() const {
    return simpleLottery->offer->FirstButton();
}
Routine UILotteryWindow::LoadCheckItemCell() {
    co_await Until([this] { return isAnswered_; });
}
