/*
 * Shows the goods of the listing shop and sells them. SetUp fills in the texts and the closing
 * time from the shop model and connects the goods list to the purchase dialog. A confirmed amount
 * goes out as a request, and its answer returns to OnBought, which redraws the goods and reports
 * the success. The line-up is read from the model each time it is drawn, so the window has no copy
 * to keep in step.
 */
#include "UIListingShopWindow.h"

#include <algorithm>

#include "core/GameTime.h"
#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/ListingShopData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Shops.h"
#include "models/UITextAnalysis.h"
#include "ui/features/shop/ShopPurchase.h"
#include "ui/features/shop/UIShopItemList.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIListingShopWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIListingShopWindow::OpenWindow() {
    WindowManager::CreateAndOpen<UIListingShopWindow>([](UIListingShopWindow& window) { window.SetUp(); });
}

void UIListingShopWindow::SetUp() {
    const auto& model = ShopModel::Get();
    const auto& shop = OrEmpty(model.OpendShopData());
    const std::uint64_t end = model.ListingShopClosedAt();
    titleLabel->text = UITextAnalysis::Analysis(shop.name.Str());
    descriptionLabel->text = UITextAnalysis::Analysis(shop.description.Str());
    // The localised text is a date pattern and is put inside the placeholder, so it must be valid
    // as one. The closing time is in milliseconds and is divided before the cast, because the full
    // value wouldn't fit into 32 bits.
    closedAtLabel->text = FormatText("{0:" + TextOf("DIC_SHOP_CLOSED_AT_FORMAT") + "}",
                                     Norwend::GameTime::UnixToLocalDate(static_cast<std::uint32_t>(end / 1000)));
    UIRemainingTimeExtend::SafeSet(remainingTime, end);
    goods->OnBuy = {this, &UIListingShopWindow::ShowPurchaseConfirmDialog};
    ShowItems();
}

void UIListingShopWindow::ShowItems() {
    const auto& shop = ShopModel::Get().listingShopInfo;
    UIShopItemList::Infos infos;
    // Without shop info the loop runs over an empty list and the window shows no goods. The
    // conditional yields a temporary vector, so each visible entry gets a shared copy of its own
    // that outlasts the loop.
    for (const auto& info : shop ? shop->LineUpList : std::vector<ShopTabLineUpItemInfo>())
        if (info.IsVisible())
            infos.push_back(Info::Make(info));
    // The pickup state outweighs the order as long as orders stay below 1000: state 2 at place 5
    // gives 1995, state 1 at place 1 gives 999, and state 0 at place 3 gives -3. The sum is signed
    // because it can fall below zero.
    const auto point = [](const Info& info) {
        return std::int64_t{info->Data->pickupState} * 1000 - std::int64_t{info->Data->orderInList};
    };
    // Highest first; entries with equal points keep the order of the line-up.
    std::stable_sort(infos.begin(), infos.end(), [&](const auto& a, const auto& b) { return point(a) > point(b); });
    goods->Show(infos);
}

void UIListingShopWindow::ShowPurchaseConfirmDialog(const Info& info) {
    // Only the item's code is kept while the dialog is open. The shop is looked up again on
    // confirmation, and if its info has gone by then no request is sent.
    const auto buy = [this, code = info->Data->shopItemCode](int count) {
        const auto& shop = ShopModel::Get().listingShopInfo;
        if (shop)
            ShopModel::RequestBuyListingShopItem(shop->Code, code, count, {this, &UIListingShopWindow::OnBought});
    };
    ShopPurchase::Ask(*info, {this, buy});
}

void UIListingShopWindow::OnBought(const ShopModel::Results& results) {
    // Only the first result is read, so the list must not be empty.
    const auto& [result, bought] = results.front();
    const auto item = ShopTabLineUpItemTableHelper::Get(bought.shopitemcode);
    if (!ShopPurchase::HasSucceeded(result, item, GetObject()))
        return;
    // The goods are drawn again before the message opens, so the list behind it already reflects
    // the model after the purchase.
    ShowItems();
    ShopPurchase::TellSuccess(*item, bought.count);
}

// A row of the debug gallery. It asks the model first, since OpenWindow itself doesn't check
// whether the shop is open.
static const FeatureGallery::Row kBarrow{"Listing shop", [] {
                                             if (ShopModel::Get().IsOpeningListingShop())
                                                 UIListingShopWindow::OpenWindow();
                                             else
                                                 CommonDialogManager::Open_Ok("The merchant isn't here.");
                                         }};
