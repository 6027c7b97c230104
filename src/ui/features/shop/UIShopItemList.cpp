/*
 * Shows the offers of a shop as rows of cells and hands its callbacks to each cell that it draws.
 * Show takes new goods, Refresh draws the present cells again, and both end in Draw, which joins
 * the owner's LookOf with what the store said about real-money products. The store is asked after
 * new goods are shown and after each purchase it reports; its answer leads to another Refresh.
 */
#include "UIShopItemList.h"

#include <algorithm>

#include "app/ZodoPurchaseListener.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "ui/features/shop/ShopPurchase.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIShopItemList);

void UIShopItemList::OnShown() {
    Follow(ZodoPurchaseListener::OnBought, &UIShopItemList::AskWhatIsSold);
}

void UIShopItemList::Show(const Infos& goods, const ListOf& list, bool isFiltered) {
    UIUtility::SetActive(emptyLabel, goods.empty());
    emptyLabel->text = isFiltered ? UIFilterButton::kNothingLeft : "There's nothing for sale here.";
    // The same goods are only drawn again, which spares the rows and another question to the
    // store.
    if (goods == goods_)
        return Refresh();
    goods_ = goods;
    rows_.Show(
        *tableView, cell, goods, [this](UIShopItemCell& shown, const Info& info) { Draw(shown, info); }, list);
    AskWhatIsSold();
}
// Some things can be had once a day, which only the store knows.
void UIShopItemList::AskWhatIsSold() {
    ZodoPurchaseListener::Products products;
    for (const Info& info : goods_)
        if (!info->Data->productIdAndroid.IsEmpty())
            products.push_back(info->Data->productIdAndroid.Str());
    const auto store = products.empty() ? nullptr : ZodoPurchaseListener::Instance();
    if (!store)
        return;
    // The products are copied into the callback, since goods_ may have changed by the time of the
    // answer. Each one asked about gets an entry: asked for A and B and told only A, B becomes
    // false.
    const auto onAnswer = [this, products](const ZodoPurchaseListener::Products& sold) {
        for (const std::string& product : products)
            isSold_[product] = Contains(sold, product);
        Refresh();
    };
    store->AskWhatIsSold(products, {this, onAnswer});
}
void UIShopItemList::Clear() {
    Show({});
    // Has to follow Show, which has just switched the label on for the empty list.
    UIUtility::SetActive(emptyLabel, false);
}
void UIShopItemList::Refresh() {
    // Cells without an offer are passed over. Draw gets a copy of the offer, because SetUp assigns
    // to the very member that CurrentInfo refers to.
    for (auto* object : rows_.Cells())
        if (auto& shown = object->Get<UIShopItemCell>(); shown.CurrentInfo())
            Draw(shown, Info(shown.CurrentInfo()));
}
void UIShopItemList::Draw(UIShopItemCell& shown, const Info& info) {
    shown.buyItemCallback = OnBuy;
    shown.clickItemCallback = OnSelect;
    auto look = LookOf ? LookOf(info) : ShopItemLook{.norwendLevel = ShopPurchase::NorwendLevel()};
    const auto known = isSold_.find(info->Data->productIdAndroid.Str());
    // Until the store has answered, a product counts as sold; so does an offer without a product
    // id, which is never asked about.
    look.isSold = known == isSold_.end() || known->second;
    shown.SetUp(info, look);
}

// Finds the offer's place in goods_ to scroll to it, the third being index 2, then searches the
// existing cells. An offer that has no cell gives null even if the list contains it.
Ref<UIShopItemCell> UIShopItemList::FindCell(std::uint32_t shopItemCode, bool scrollTo) {
    const auto isIt = [=](const Info& info) { return info->Data->shopItemCode == shopItemCode; };
    const auto found = std::find_if(goods_.begin(), goods_.end(), isIt);
    if (scrollTo && found != goods_.end())
        tableView->FocusScrollPosition(scrollView.Get(), static_cast<int>(found - goods_.begin()));
    for (auto* object : rows_.Cells())
        if (auto& shown = object->Get<UIShopItemCell>(); shown.CurrentInfo() && isIt(shown.CurrentInfo()))
            return shown;
    return nullptr;
}
