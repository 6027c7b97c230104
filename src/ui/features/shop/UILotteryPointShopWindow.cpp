/*
 * Runs the shop in which lottery points are exchanged. SetUp stores which shop and category to
 * show and until when, then a routine asks for the line-up and keeps the goods in items_. That
 * list is drawn, updated after a purchase and fetched anew when the window returns from being
 * hidden. Requests go through RequestShop, which allows one at a time.
 */
#include "UILotteryPointShopWindow.h"

#include <algorithm>

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Shops.h"
#include "models/shop/AskShop.h"
#include "models/shop/ShopLineUp.h"
#include "protocol/shop_struct.h"
#include "ui/features/lottery/UILotteryWindow.h"
#include "ui/features/shop/ShopPurchase.h"
#include "ui/features/shop/UIShopItemList.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UILotteryPointShopWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UILotteryPointShopWindow::OpenWindow(std::uint32_t shopCode, std::uint32_t shopCategory,
                                          std::optional<DateTime> endDate) {
    // Seconds, with 0 for a shop without an end: the countdown is then hidden and the check before
    // a purchase is skipped.
    const std::uint64_t end = endDate ? Norwend::GameTime::DateToUnix(*endDate) : 0;
    WindowManager::CreateAndOpen<UILotteryPointShopWindow>(
        [=](UILotteryPointShopWindow& window) { window.SetUp(shopCode, shopCategory, end); });
}

void UILotteryPointShopWindow::SetUp(std::uint32_t shopCode, std::uint32_t shopCategory, std::uint64_t end) {
    shopCode_ = shopCode;
    shopCategory_ = shopCategory;
    end_ = end;
    // Has to be emptied before the request, because OpenShop takes remaining goods as a sign that
    // there is still something to show.
    items_.clear();
    UIUtility::SetActive(remainingTime, end != 0);
    // The countdown takes milliseconds, while end_ stays in seconds for comparison with the
    // current time.
    if (end)
        remainingTime->Set(end * 1000);
    goods->OnBuy = {this, &UILotteryPointShopWindow::ShowPurchaseConfirmDialog};
    goods->Clear();
    RequestShop();
}

void UILotteryPointShopWindow::TemporirityDisplay(bool show) {
    // Asked before the base call, which may change whether the window counts as hidden. When it is
    // first shown, SetUp already requests the shop, and a second request would be needless.
    const bool isBack = show && IsTemporarilyHidden();  // not just open
    WindowBase::TemporirityDisplay(show);
    if (!isBack)
        return;
    if (WindowManager::IsActiveWindow(WindowIndex::LotteryWindow))
        WindowManager::Close(WindowIndex::NorwendFacilityEdit);
    RequestShop();
}

void UILotteryPointShopWindow::RequestShop() {
    // Stops a request that is still waiting, so that an older answer can't replace the goods of a
    // newer one.
    opening_.Stop();
    opening_ = Start(OpenShop());
}
Routine UILotteryPointShopWindow::OpenShop() {
    const auto answer = AskShop(shopCode_);
    co_await answer;
    // A failed request closes the window only if it has no goods. After a failed refresh the
    // earlier goods stay on screen.
    if (!answer.Worked())
        co_return items_.empty() ? Close() : void();
    items_ = ShopModel::GoodsOf(std::get<1>(*answer)).Get(shopCategory_);
    ShowItems();
}
void UILotteryPointShopWindow::ShowItems() {
    // Entries that are no longer visible leave items_ for good, not just the display; only the
    // next request can bring them back.
    std::erase_if(items_, [](const auto& info) { return !info->IsVisible(); });
    goods->Show(ShopLineUp::Sorted(items_));
}

// ---- Exchange

void UILotteryPointShopWindow::ShowPurchaseConfirmDialog(const Info& info) {
    // The window may stay open past the end, so the time is checked again at each choice. The end
    // itself already counts as over: with an end of 1000, a choice at 1000 is turned away. Reading
    // the message then closes this window and opens the lottery.
    if (end_ && end_ <= Norwend::GameTime::UnixTimeNow())
        return CommonDialogManager::Open_Ok(TextOf("DIC_LOTTERY_POINT_SHOP_EXPIRED_DIALOG"),
                                            {this, [this] {
                                                 Close();
                                                 UILotteryWindow::OpenNorwendLotteryWindow();
                                             }});
    ShopPurchase::Ask(*info,
                      {this, [this, code = info->Data->shopItemCode](int count) {
                           ShopModel::BuyItem(shopCode_, code, count, {this, &UILotteryPointShopWindow::OnBought});
                       }});
}

void UILotteryPointShopWindow::OnBought(const ShopModel::Results& results) {
    const auto& [result, bought] = results.front();
    const auto item = ShopTabLineUpItemTableHelper::Get(bought.shopitemcode);
    if (!ShopPurchase::HasSucceeded(result, item, GetObject()))
        return;
    // The purchase is noted in the window's own list, which ShowItems then filters and sorts again
    // without another request. The note uses buy_count, while the message to the player uses
    // count.
    ShopModel::NoteBought(items_, *item, bought.buy_count);
    ShowItems();
    ShopPurchase::TellSuccess(*item, bought.count);
}
