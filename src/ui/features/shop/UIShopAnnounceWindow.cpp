/*
 * Advertises one shop item and, on OK, asks the shop again whether the item's tab is still on
 * offer. If it is, the shop window opens on that tab and this one closes; if not, a message says
 * so and its OK closes this one. Setup has to come first, because OnClickOK works with the row
 * that it looks up.
 */
#include "UIShopAnnounceWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Shops.h"
#include "models/shop/AskShop.h"
#include "protocol/shop_struct.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIShopAnnounceWindow);

using namespace Norwend::Zoz;

void UIShopAnnounceWindow::Setup(const Item& data) {
    lineupData_ = ShopTabLineUpTableHelper::GetShopTabLineUpData(data.tabCode);
    opening_.Stop();
    itemNameLabel->text = data.name.Str();
    salesTalkLabel->text = data.salesTalk.IsEmpty() ? data.description.Str() : data.salesTalk.Str();
    popupTexture->Set(data.announceIcon);
}

// What is no longer on sale is told here, before the shop opens.
void UIShopAnnounceWindow::OnClickOK() {
    if (!lineupData_)
        return Close();
    // A second touch while the answer is still awaited starts nothing.
    if (!opening_.IsRunning())
        opening_ = Start(OpenShop());
}
Routine UIShopAnnounceWindow::OpenShop() {
    const auto answer = Norwend::Models::AskShop(lineupData_->shopCode);
    co_await answer;
    // The window stays open after a failed answer, so OK can be pressed again.
    if (!answer.Worked())
        co_return;
    const auto& tabs = std::get<1>(*answer).tabs;
    const bool isOnSale =
        std::ranges::any_of(tabs, [this](const auto& tab) { return tab.tab_category == lineupData_->tabCategory; });
    if (!isOnSale)
        co_return CommonDialogManager::Open_Ok(TextOf("DIC_SHOP_OPEN_ERROR1"), {this, [this] { Close(); }});
    UIShopWindow::OpenShopWindow(lineupData_->shopCode, lineupData_->tabCategory);
    Close();
}
