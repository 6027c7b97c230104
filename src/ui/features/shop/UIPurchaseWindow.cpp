#include "UIPurchaseWindow.h"

#include <set>

#include "UIStoneDetailWindow.h"
#include "account/ZodoAuth.h"
#include "account/ZodoSystem.h"
#include "app/GameMainObject.h"
#include "app/ZodoPurchaseListener.h"
#include "core/constants/SEID.h"
#include "core/settings/PlatformConfigs.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Device.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/DataUtility.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/AccountModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/login/UITermOfServiceWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIPurchaseCode);
COMPONENT(UIPurchaseWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

void UIPurchaseWindow::OpenPurchaseWindow(PurchaseLineupType type, bool /*isVisibleMenuButton*/,
                                          const Callback<>& onCloseButtonAction, bool /*isFromLottery*/) {
    if (!BuyOnSite(onCloseButtonAction))
        WindowManager::CreateAndOpen<UIPurchaseWindow>(
            [=](UIPurchaseWindow& window) { window.SetUp(type, onCloseButtonAction); });
}

// ---- The companion site

// The account is handed over to the site once.
static void ConnectToSite() {
    using namespace QuorveZodo;
    auto* manager = WindowManager::GetInstance().Get();
    CommunicationWaiting::OpenWnd();
    ZodoAuth::CreateZodoExportToken({manager, [](const ZodoResult& result, const std::string& token) {
                                         CommunicationWaiting::CloseWnd();
                                         if (result.IsSuccess() && ZodoSystem::OpenExportPage(token))
                                             AccountModel::Get().IsOrisonSiteConnected = true;
                                     }});
}

bool UIPurchaseWindow::BuyOnSite(const Callback<>& onBought) {
    if (!PlatformConfigs::IsPurchaseOnOrisonSite)
        return false;
    if (AccountModel::Get().IsOrisonSiteConnected)
        OpenOrisonSitePurchaseWindow(onBought);
    else
        CommonDialogManager::Open_YesNo(TextOf("DIC_VESK_PURCHASE_NOT_ORISON_SITE_CONNECTED"), ConnectToSite);
    return true;
}
void UIPurchaseWindow::OpenOrisonSitePurchaseWindow(const Callback<>& onBought) {
    Device::OpenUrl(FormatText("{0}/my/purchase/order?world_number={1}", GameMainObject::AccountSvUrl(),
                               AccountModel::Get().SelectedWorldId()));
    const Callback<> askForCredit(&ShopModel::RequestPurchasePoint);
    CommonDialogManager::Open_Ok(TextOf("DIC_VESK_PURCHASE_AS_RELOAD"), Callback<>(askForCredit) += onBought);
}

// ---- The window

void UIPurchaseWindow::SetUp(PurchaseLineupType type, const Callback<>& onCloseButtonAction) {
    const bool isJapan = PlatformConfigs::CurrentServiceRegionCode() == PlatformConfigs::ServiceRegionCode::Japan;
    const auto show = [&](const BoundList<SceneObject>& roots, bool isWanted) {
        for (auto& root : roots)
            root.SetActive(isWanted &&
                           (root.name.ends_with("All") || root.name.ends_with(isJapan ? "Japan" : "Taiwan")));
    };
    lineupType_ = type;
    onCloseButton_ = onCloseButtonAction;
    show(stoneRoots, type != PurchaseLineupType::Gold);
    show(goldRoots, type == PurchaseLineupType::Gold);
    SetUpCurrecyData();
    itemsScroll->ResetPosition();
    AutopilotManager::StopAndTell();
    if (const auto store = ZodoPurchaseListener::Instance()) {
        store->Reset();
        store->PurchaseIntitialize();  // and what was paid for is credited
    }
    AskWhatIsSold();
}

void UIPurchaseWindow::AskWhatIsSold() {
    const auto store = ZodoPurchaseListener::Instance();
    if (!store)
        return;
    std::set<std::string> products;  // regions may share some
    for (const auto* product : GetObject().FindAllBelow<UIPurchaseCode>(true))
        products.insert(product->AndroidPurchaseCode);
    store->AskWhatIsSold({products.begin(), products.end()}, {this, &UIPurchaseWindow::ShowWhatIsSold});
}
void UIPurchaseWindow::ShowWhatIsSold(const std::vector<std::string>& products) {
    for (const auto* product : GetObject().FindAllBelow<UIPurchaseCode>(true))
        WhyGrey::EnableButton(product->GetObject().Find<Button>(),
                              Contains(products, product->AndroidPurchaseCode.Get()),
                              "DIC_SHOP_BUY_ITEM_REAL_MONEY_NOT_SOLD");
}

void UIPurchaseWindow::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
void UIPurchaseWindow::Close() {
    if (IsOpen())
        PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
}
void UIPurchaseWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
    CallOnce(onCloseButton_);
}

std::int32_t UIPurchaseWindow::GetNowLineupItemToke() const {
    return lineupType_ == PurchaseLineupType::Gold ? Token::gold : Token::stone;
}
void UIPurchaseWindow::SetUpCurrecyData() {
    const auto& inventory = ItemInventoryModel::Get();
    stoneCountLabel->text = AmountText(inventory.GetStoneCount());
    goldCountLabel->text = AmountText(inventory.GetGoldCount());
    shownCount_ = inventory.GetItemCountByToken(GetNowLineupItemToke());
}

// ---- Purchases

void UIPurchaseWindow::OnShown() {
    Follow(ZodoPurchaseListener::OnUpdatePurchasePoint, &UIPurchaseWindow::OnUpdatePurchasePoint);
}

void UIPurchaseWindow::OnClickPurchase() {
    const auto store = ZodoPurchaseListener::Instance();
    const auto* product = Button::current ? Button::current->GetObject().Find<UIPurchaseCode>() : nullptr;
    if (store && store->CanRequestPurchase() && product && !product->AndroidPurchaseCode->empty())
        store->TryPurchase(product->AndroidPurchaseCode);
}

void UIPurchaseWindow::OnUpdatePurchasePoint() {
    const auto& inventory = ItemInventoryModel::Get();
    const std::uint64_t free = DataUtility::TokenToCode(GetNowLineupItemToke()), paid = free + 1;
    const auto countOf = [&](std::uint64_t code) {
        const auto item = inventory.FindStackItem(code);
        return item ? item->Count : 0;
    };
    const std::string name(ItemTableHelper::GetItemData(countOf(paid) ? paid : free).Name);
    const std::string each = countOf(paid) && countOf(free)
                                 ? inventory.GetStoneClassificationText()
                                 : FormatText("{0}: {1:#,0}", name, countOf(paid) + countOf(free));
    if (inventory.GetItemCountByToken(GetNowLineupItemToke()) != shownCount_)
        CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_VESK_PURCHASE_COMPLETE"), name,
                                                countOf(paid) + countOf(free), countOf(paid), countOf(free), each));
    SetUpCurrecyData();
    AskWhatIsSold();
}

void UIPurchaseWindow::OnClickStoneDetail() {
    UIStoneDetailWindow::OpenFor(GetNowLineupItemToke(), false);
}
void UIPurchaseWindow::OnClickFundSettlementLaw() {
    UITermOfServiceWindow::Show(UITermOfServiceWindow::DisplayCategory::FundSettlementLaw);
}
