#include "UIShopAnnounceWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Shops.h"
#include "protocol/shop_struct.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIShopAnnounceWindow);

using Norwend::Models::ShopModel;
using namespace Norwend::Zoz;

void UIShopAnnounceWindow::Setup(const Item& data) {
    lineupData_ = ShopTabLineUpTableHelper::GetShopTabLineUpData(data.tabCode);
    isOpening_ = false;
    itemNameLabel->text = data.name.Str();
    salesTalkLabel->text = data.salesTalk.IsEmpty() ? data.description.Str() : data.salesTalk.Str();
    popupTexture->Set(data.announceIcon);
}
void UIShopAnnounceWindow::OnShown() {
    Follow(ShopModel::Get().OnResponcedOpen, &UIShopAnnounceWindow::OnOpened);
}

// What is no longer on sale is told here, before the shop opens.
void UIShopAnnounceWindow::OnClickOK() {
    if (!lineupData_)
        return Close();
    isOpening_ = true;
    ShopModel::Get().RequestOpenShop(lineupData_->shopCode);
}
void UIShopAnnounceWindow::OnOpened(const ShopModel::Shop& lineup) {
    if (!isOpening_ || !ShopModel::IsOf(lineup, lineupData_->shopCode))
        return;
    isOpening_ = false;
    const bool isOnSale = std::any_of(lineup.tabs.begin(), lineup.tabs.end(),
                                      [this](const auto& tab) { return tab.tab_category == lineupData_->tabCategory; });
    if (!isOnSale)
        return CommonDialogManager::Open_Ok(TextOf("DIC_SHOP_OPEN_ERROR1"), {this, [this] { Close(); }});
    UIShopWindow::OpenShopWindow(lineupData_->shopCode, lineupData_->tabCategory);
    Close();
}
