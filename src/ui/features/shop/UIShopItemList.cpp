#include "UIShopItemList.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/ScrollView.h"
#include "ui/features/shop/ShopPurchase.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIShopItemList);

void UIShopItemList::Show(const Infos& goods, bool fromStart) {
    UIUtility::SetActive(emptyLabel, goods.empty());
    if (goods == goods_ && !fromStart)
        return Refresh();
    if (!table_.IsAttached())
        table_.Attach(*tableView, *scrollView, cell.Original().GetObject(), this, &UIShopItemList::OnRefreshCell);
    goods_ = goods;
    table_.Show(goods, fromStart);
}
void UIShopItemList::Refresh() {
    for (auto* object : table_.Cells())
        if (const auto* shown = object->Find<UIShopItemCell>(); shown && shown->CurrentInfo())
            OnRefreshCell(shown->CurrentInfo(), object);
}

void UIShopItemList::OnRefreshCell(const Info& info, SceneObject* object) {
    auto& shown = object->Get<UIShopItemCell>();
    shown.buyItemCallback = OnBuy;
    shown.clickItemCallback = OnSelect;
    shown.SetUp(info, LookOf ? LookOf(info) : ShopItemLook{.norwendLevel = ShopPurchase::NorwendLevel()});
}

Ref<UIShopItemCell> UIShopItemList::FindCell(std::uint32_t shopItemCode, bool scrollTo) {
    const auto isIt = [=](const Info& info) { return info->Data->shopItemCode == shopItemCode; };
    const auto found = std::find_if(goods_.begin(), goods_.end(), isIt);
    if (scrollTo && found != goods_.end())
        tableView->FocusScrollPosition(scrollView.Get(), static_cast<int>(found - goods_.begin()));
    for (auto* object : table_.Cells())
        if (auto& shown = object->Get<UIShopItemCell>(); shown.CurrentInfo() && isIt(shown.CurrentInfo()))
            return shown;
    return nullptr;
}
