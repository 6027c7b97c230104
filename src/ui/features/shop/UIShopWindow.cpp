/*
 * Runs the shop window: it asks the server for the goods, shows those of the chosen tab, and leads
 * the player through buying one thing or several. SetUp connects tabs and list and calls Reload;
 * the answer reaches ShowShop, which fills the tabs and draws through OnTab and ShowItems.
 * Purchases come back through OnBought, which corrects the counts, and TellBought, which tells the
 * player or leads him to the editor. isKnown_ says whether goods have arrived, and the package
 * mode changes what a cell offers.
 */
#include "UIShopWindow.h"

#include "app/ZodoPurchaseListener.h"
#include "core/constants/SEID.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/SHOP_CATEGORY.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OtherItemInventoryInfo.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/shop/AskShop.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/shop_struct.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/inventory/UIInventoryFilterWindow.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/shop/ShopPurchase.h"
#include "ui/features/shop/UIPurchaseItemListWindow.h"
#include "ui/features/shop/UIPurchaseWindow.h"
#include "ui/features/shop/UIShopItemList.h"
#include "ui/features/shop/UIShopTabs.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIShopWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Category = NorwendData::SHOP_CATEGORY;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

// ---- Life

void UIShopWindow::OpenShopWindow(std::uint32_t shopCode, std::uint32_t initCategory,
                                  std::optional<std::uint64_t> systemRecommendedItemCode,
                                  const Callback<>& onCloseButtonAction, bool isSkipShowGameMenu,
                                  std::optional<std::uint64_t> buyShopItemCode, const std::string& why) {
    WindowManager::CreateAndOpen<UIShopWindow>([=](UIShopWindow& window) {
        // SetUp comes first, because it resets the skipped menu and the purchase at once, which
        // are set after it.
        window.SetUp(shopCode, initCategory, systemRecommendedItemCode, onCloseButtonAction);
        window.isSkipShowGameMenu_ = isSkipShowGameMenu;
        window.buyAtOnce_ = buyShopItemCode;
        window.whyAtOnce_ = why;
    });
}

void UIShopWindow::SetUp(std::uint32_t shopCode, std::uint32_t initCategory,
                         std::optional<std::uint64_t> systemRecommendedItemCode,
                         const Callback<>& onCloseButtonAction) {
    shopCode_ = shopCode;
    recommendedItemCode_ = systemRecommendedItemCode;
    onCloseButton_ = onCloseButtonAction;
    isSkipShowGameMenu_ = false;
    buyAtOnce_.reset();
    shopCategoryItems_ = {};
    isKnown_ = false;
    // Has to precede Reload, which already draws for the current tab. That is still null here, so
    // OrEmpty stands in for its row and the list is cleared.
    tabs->Begin(shopCode, initCategory);
    tabs->OnChosen = {this, &UIShopWindow::OnTab};
    goods->LookOf = {this, [this](const Info& info) { return LookOf(info); }};
    goods->OnBuy = {this, [this](const Info& info) { ShowPurchaseConfirmDialog(info); }};
    goods->OnSelect = {this, &UIShopWindow::ToggleMultiSelectItem};
    Reload();
}

// Gives a callback that opens this shop again on the present tab. It takes onCloseButton_ out of
// the window, so that closing now doesn't run it; the reopened window gets it back unless the
// caller passes another.
Callback<> UIShopWindow::TakeWayBack(const Callback<>& from) {
    const Callback<> before = std::exchange(onCloseButton_, {});
    return {this,
            [=, shop = shopCode_, category = OrEmpty(tabs->Current()).tabCategory, isSkipped = isSkipShowGameMenu_,
             onClose = from ? from : before] { OpenShopWindow(shop, category, {}, onClose, isSkipped); }};
}

// What was paid for may be sold out now.
void UIShopWindow::OnUpdatePurchasePoint() {
    // A reload would throw away what the player has chosen for his package.
    if (!isPackagePurchaseMode_)
        Reload();
}
// The player stays where he is.
void UIShopWindow::Reload() {
    // Ends the package mode and drops a request that is still running, so only the newest answer
    // is shown. isKnown_ stays as it is, which keeps the goods in sight meanwhile.
    SetPackagePurchaseMode(false);
    opening_.Stop();
    opening_ = Start(OpenShop());
}
Routine UIShopWindow::OpenShop() {
    const auto answer = AskShop(shopCode_);
    co_await answer;
    if (answer.Worked())
        ShowShop(std::get<1>(*answer));
    else if (!isKnown_)
        WayBack::TurnAway(*this);
}

void UIShopWindow::OnShown() {
    WindowManager::Close({WindowIndex::NorwendWarpWindow, WindowIndex::EventWarpWindow});
    Follow(ShopModel::Get().OnResponcedBuyItem, &UIShopWindow::OnBought);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIShopWindow::UpdateCurrencyMenuUI);
    Follow(ZodoPurchaseListener::OnUpdatePurchasePoint, &UIShopWindow::OnUpdatePurchasePoint);
}

void UIShopWindow::Open() {
    ++visits_;
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
// Forgets the tab and the goods before the package mode is reset, so that the redraw in there
// clears the list. The way back is taken out of its member and followed last, when the window is
// closed; a second Close finds none.
void UIShopWindow::Close() {
    if (IsOpen()) {
        PlaySE(Sound::SEID::WindowClose);
        WindowManager::Close(WindowIndex::PurchaseConfirmDialog1);
    }
    tabs->Leave();
    isKnown_ = false;
    SetPackagePurchaseMode(false);
    WindowBase::Close();
    WayBack::To(std::exchange(onCloseButton_, {}))(*this);
}

// Who came for his Norwend goes back to it.
void UIShopWindow::OnClickClose() {
    // Read before Close, which makes the tabs forget it.
    const auto tab = tabs->Current();
    const auto category = static_cast<Category>(OrEmpty(tab).tabCategory);
    if (!isSkipShowGameMenu_ && category == Category::NORWEND_PARTS)
        WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenExterior(); });
    if (!isSkipShowGameMenu_ && category == Category::NORWEND_FACILITY)
        WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenInterior(); });
    Close();
}

void UIShopWindow::ShowShop(const Shop& lineup) {
    // Set before anything is drawn, or ShowItems would clear the list instead of filling it.
    isKnown_ = true;
    shopCategoryItems_ = ShopModel::GoodsOf(lineup);
    tabs->Show(shopCategoryItems_);
    // tabs->Show chooses a tab without raising OnChosen, so the rest of the window is brought
    // along here.
    OnTab();
    // Taken out at the first answer, so a later reload doesn't ask again. It is compared with
    // itemCode, not with shopItemCode, and only among the goods of the current tab.
    const auto wanted = std::exchange(buyAtOnce_, {});  // whatever the player filters out
    const auto tab = tabs->Current();
    const auto items = tab && wanted ? shopCategoryItems_.Get(tab->tabCategory) : ShopLineUp::Infos();
    for (const auto& info : items)
        if (info->Data->itemCode == wanted)
            return ShowPurchaseConfirmDialog(info, whyAtOnce_);
}

// ---- The tab

void UIShopWindow::OnTab() {
    const auto& tab = OrEmpty(tabs->Current());
    const auto category = static_cast<Category>(tab.tabCategory);
    UIUtility::SetActive(facilityRoot, category == Category::NORWEND_PARTS || category == Category::NORWEND_FACILITY);
    facilityUINorwendLevelLabel->text =
        FormatText(TextOf("DIC_SHOP_UNLOCK_NORWEND_LEVEL_FORMAT"), ShopPurchase::NorwendLevel());
    UpdateCurrencyMenuUI();
    UpdateFilterButtonUI();
    UpdatePackagePurchaseButton();
    ShowItems(true);
}

// Passes the tab's goods through lineUp_ and shows what comes out. All changes of filter, package,
// stock or tab end here; only a change of tab asks for it anew.
void UIShopWindow::ShowItems(bool anew) {
    const auto tab = tabs->Current();
    const auto items = tab ? shopCategoryItems_.Get(tab->tabCategory) : ShopLineUp::Infos();
    lineUp_.Show(items, tab, anew, isPackagePurchaseMode_ ? package_.Items() : ShopLineUp::Infos());
    // An unknown shop is cleared without a word, while a known one without goods says that it is
    // empty.
    isKnown_ ? goods->Show(lineUp_.Shown(), ListOf(OrEmpty(tab).tabCategory), IsFiltered()) : goods->Clear();
    // Asks lineUp_ about the goods just given to it, so it has to come after its Show.
    UIUtility::SetActive(lockHelpButton, lineUp_.HasLocks());
}

// Tells the list how an offer stands in this window. isSold is left at its default, since the list
// fills it in after this call.
ShopItemLook UIShopWindow::LookOf(const Info& info) const {
    const Item& item = *info->Data;
    return {.norwendLevel = ShopPurchase::NorwendLevel(),
            .isRecommended = recommendedItemCode_ == item.itemCode,
            .isUnlocked = lineUp_.IsUnlocked(item),
            .lockGroup = item.lockConditionGroup,
            .isPackage = isPackagePurchaseMode_,
            .isPackageImpossible = isPackagePurchaseMode_ && !OrEmpty(tabs->Current()).showPackagePurchaseButton,
            .number = package_.NumberOf(item)};
}

// Shows what the tab's goods are paid with, and how much of it the player has; a tab without such
// an item hides it all. Stone and gold get the plus button and no name, other currencies the name
// and no button.
void UIShopWindow::UpdateCurrencyMenuUI() {
    const std::uint64_t code = OrEmpty(tabs->Current()).tabPriceItemCode;
    const auto token = DataUtility::ToCodeToken(code);
    UIUtility::SetActive(currencyRoot, code != 0);
    const bool isCommon = token == Token::stone || token == Token::gold;
    UIUtility::SetActive(currencyPlusButton, isCommon);
    const auto currency = ItemTableHelper::GetItemData(code);
    currencyIcon->Set(currency.Icon);
    currencyNameLabel->text = isCommon ? "" : currency.Name.Str();
    currencyCountLabel->text = AmountText(ItemInventoryModel::Get().GetPossessionCount(code));
}
void UIShopWindow::OnClickBuyCurrency() {
    // The button is seen only for gold and stone, so whatever isn't gold is stone.
    DataUtility::IsGold(OrEmpty(tabs->Current()).tabPriceItemCode) ? OnClickBuyGold() : OnClickBuyStone();
}
void UIShopWindow::OnClickBuyGold() {
    UIPurchaseWindow::OpenPurchaseWindow(UIPurchaseWindow::PurchaseLineupType::Gold);
}
void UIShopWindow::OnClickBuyStone() {
    UIPurchaseWindow::OpenPurchaseWindow(UIPurchaseWindow::PurchaseLineupType::Stone);
}

// False also if the tab's type has no filter.
bool UIShopWindow::IsFiltered() const {
    const auto type = static_cast<InventoryFilterModel::FilterType>(OrEmpty(tabs->Current()).filterType);
    const auto filter = InventoryFilterModel::Get().GetFilterByType(type);
    return filter && filter->IsFiltering();
}
void UIShopWindow::UpdateFilterButtonUI() {
    UIUtility::SetActive(filterButton, InventoryFilterModel::IsFilterTargetType(OrEmpty(tabs->Current()).filterType));
    filterButton->UpdateButtonView(IsFiltered());
}
void UIShopWindow::OnClickOpenFilterWindow() {
    const auto type = static_cast<InventoryFilterModel::FilterType>(OrEmpty(tabs->Current()).filterType);
    // After filtering, the goods at hand are drawn again; the server isn't asked.
    if (InventoryFilterModel::Get().GetFilterByType(type))
        UIInventoryFilterWindow::Open(type, {this, [this] {
                                                 UpdateFilterButtonUI();
                                                 ShowItems(false);
                                             }});
}

void UIShopWindow::OnClickUnlockProductsTutorial() {
    UIDrama::Play(GameSettingsHelper::TutorialShopUnlockLineupDramaCode(),
                  GameSettingsHelper::TutorialShopUnlockLineupDramaIndex(),
                  {.option = GameSettingsHelper::TutorialShopUnlockLineupDramaOption(),
                   .reset = GameSettingsHelper::TutorialShopUnlockLineupDramaFlag()});
}

Ref<UIShopItemCell> UIShopWindow::GetShopItemCell(std::uint32_t shopItemCode, bool scrollToTop) const {
    return goods->FindCell(shopItemCode, scrollToTop);
}
Ref<UIShopTab> UIShopWindow::GetShopCategoryTab(std::uint32_t category) const {
    return tabs->Find(category);
}

// ---- Buying one

void UIShopWindow::ShowPurchaseConfirmDialog(const Info& info, const std::string& why) {
    ShopPurchase::Ask(*info, {this, [this, info](int count) { AskBeforeParts(*info->Data, count); }}, why);
    // The recommendation has done its work once a purchase is begun, so its mark goes; without one
    // nothing needs drawing.
    if (std::exchange(recommendedItemCode_, {}))
        goods->Refresh();
}

// Tab and kind of item both have to fit: a facility sold on some other tab doesn't count.
static bool IsSoldFor(const ShopModel::Item& item, Ptr<const NorwendData::ShopTabLineUpData> tab, Category category) {
    const auto token = category == Category::NORWEND_PARTS ? Token::norwend_parts : Token::norwend_facilities;
    return static_cast<Category>(OrEmpty(tab).tabCategory) == category &&
           DataUtility::ToCodeToken(item.itemCode) == token;
}
// Warns before buying parts that can't be equipped, and buys only after OK. Anything else is
// bought without a further question.
void UIShopWindow::AskBeforeParts(const Item& item, int count) {
    const auto buy = [this, &item, count] { BuyItem(item, count); };
    if (IsSoldFor(item, tabs->Current(), Category::NORWEND_PARTS) && !OwnedNorwend::CanEquipParts(item.itemCode))
        CommonDialogManager::Open_OkCancel(TextOf("DIC_NORWEND_MENU_EQUIP_LIMIT_MESSAGE"), {this, buy});
    else
        buy();
}
void UIShopWindow::BuyItem(const Item& item, int count) {
    // Copies the line-up as it is before the purchase. OnBought may renew lineUp_, and TellBought
    // needs the old state to see whether something was unlocked.
    const ShopModel::Buyer tell(
        this, [this, before = lineUp_](const ShopModel::Results& results) { TellBought(results.front(), before); });
    ShopModel::BuyItem(shopCode_, item.shopItemCode, count, tell);
}

// Here or elsewhere.
void UIShopWindow::OnBought(std::uint32_t result, std::uint32_t shopItemCode, std::uint32_t, std::uint32_t buyCount) {
    onRecvBuyShopItem.Raise();
    const auto item = ShopTabLineUpItemTableHelper::Get(shopItemCode);
    // A failure changes no stock, and without a sell limit there is none to count down.
    if (result || !OrEmpty(item).sellLimit)
        return;
    // The same offer may stand in several categories, so the purchase is noted in each before the
    // tab is drawn again.
    for (const auto& [category, infos] : shopCategoryItems_)
        ShopModel::NoteBought(infos, *item, buyCount);
    ShowItems(false);
}
void UIShopWindow::TellBought(const ShopModel::Result& bought, const ShopLineUp& before) {
    const auto item = ShopTabLineUpItemTableHelper::Get(bought.shopitem.shopitemcode);
    // The order matters: only after a success is the editor tried, and if it opens, the success
    // message is left out.
    if (!ShopPurchase::HasSucceeded(bought.result, item, GetObject()) || LeadToEditor(*item))
        return;
    ShopPurchase::TellSuccess(*item, bought.shopitem.count,
                              lineUp_.IsFurtherThan(before) ? TextOf("DIC_SHOP_BUY_UNLOCK_LINEUP_MESSAGE") : "",
                              {this, [this] { onBuyShopItemOkButton.Raise(); }});
}

// What was bought for the Norwend is put in its place at once, if there is one.
bool UIShopWindow::LeadToEditor(const Item& item) {
    const auto& owned = ItemInventoryModel::Get();
    const auto show = [this](const Shared<ItemInventoryInfo>& thing, void (UIGameMenu::*openEditor)()) {
        if (!thing)
            return false;
        WayBack::Bar(*this);  // he doesn't come back from here
        WindowManager::ShowGameMenu({this, [=, this](UIGameMenu& menu) {
                                         (menu.*openEditor)();
                                         menu.OpenWithItemInventory(thing, this, {});
                                     }});
        return true;
    };
    const auto newestOf = [&](const auto& things) {  // he may have another one, and use it
        const auto same = things.Select([&](const auto& thing) { return thing->ItemCode == item.itemCode; });
        // The highest serial is taken as the newest: of 4, 9 and 7 it is 9. Without a match there
        // is nothing to compare, and null makes show return false.
        const auto newest = std::max_element(same.begin(), same.end(),
                                             [](const auto& a, const auto& b) { return a->Serial < b->Serial; });
        return newest == same.end() ? nullptr : *newest;
    };
    if (IsSoldFor(item, tabs->Current(), Category::NORWEND_PARTS))
        return OwnedNorwend::CanEquipParts(item.itemCode) &&
               show(newestOf(owned.NorwendPartsInventoryDic), &UIGameMenu::OpenExterior);
    // Done before the tab is looked at, so a facility bought on any tab loses its mark as new.
    if (DataUtility::ToCodeToken(item.itemCode) == Token::norwend_facilities)
        BadgeManager::CheckNorwendFacilityShopData(item.itemCode);
    return IsSoldFor(item, tabs->Current(), Category::NORWEND_FACILITY) &&
           show(newestOf(owned.OtherItemInventoryInfoDic), &UIGameMenu::OpenInterior);
}

// ---- Buying several

void UIShopWindow::SetPackagePurchaseMode(bool isOn) {
    isPackagePurchaseMode_ = isOn;
    package_.Clear();
    UpdatePackagePurchaseButton();
    ShowItems(false);
}
// A package can be started only on a tab that allows it, but confirmed or cancelled on every tab,
// since the mode goes along with the player.
void UIShopWindow::UpdatePackagePurchaseButton() {
    const bool isPossible = OrEmpty(tabs->Current()).showPackagePurchaseButton;
    UIUtility::SetActive(startPackageButton, isPossible && !isPackagePurchaseMode_);
    UIUtility::SetActive(confirmPackageButton, isPackagePurchaseMode_);
    UIUtility::SetActive(cancelPackageButton, isPackagePurchaseMode_);
    UIUtility::SetActive(purchaseButtons, !isPackagePurchaseMode_);
}

void UIShopWindow::ToggleMultiSelectItem(const Info& info, bool isAdded) {
    if (isAdded)
        package_.Add(info);
    else
        package_.Remove(*info->Data);
    // All cells are drawn again, not just the touched one, because each takes its number from
    // package_.
    ShowItems(false);
}

void UIShopWindow::OnClickConfirmPackagePurchase() {
    using List = UIPurchaseItemListWindow;
    if (package_.Items().empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_SHOP_CHOOSE_FIRST"));
    WindowManager::CreateAndOpen<List>({this, [this](List& list) {
                                            // Reload is handed over as the callback; it ends the
                                            // package mode and fetches the goods again.
                                            list.Setup(shopCode_, package_.Items(), {this, &UIShopWindow::Reload});
                                        }});
}
// Asks first, because leaving the mode loses everything chosen.
void UIShopWindow::OnClickCancelPackagePurchaseMode() {
    CommonDialogManager::Open_OkCancel(TextOf("DIC_SHOP_PACKAGEBUY_CANCEL_CONFIRM_MESSAGE"),
                                       {this, [this] { SetPackagePurchaseMode(false); }}, {}, true);
}
