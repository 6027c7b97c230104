#pragma once
#include <optional>

#include "core/WindowIndex.h"
#include "models/inventory/ItemInventoryInfo.h"
#include "models/shop/ShopLineUp.h"
#include "ui/features/shop/UIShopItemCell.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class UIFilterButton;
class UIIcon;
class UIShopItemList;
class UIShopTab;
class UIShopTabs;

// Every shop of the game: its tabs, what they offer, and how much the player has of what it costs.
class UIShopWindow : public WindowBase {
public:
    using Info = Norwend::Models::ShopLineUp::Info;

    // `category` 0: the first one. `buyShopItemCode`: something that the player is asked to buy at once, and why.
    static void OpenShopWindow(std::uint32_t shopCode, std::uint32_t initCategory,
                               std::optional<std::uint64_t> systemRecommendedItemCode = {},
                               const Callback<>& onCloseButtonAction = {}, bool isSkipShowGameMenu = false,
                               std::optional<std::uint64_t> buyShopItemCode = {}, const std::string& why = "");
    void SetUp(std::uint32_t shopCode, std::uint32_t initCategory,
               std::optional<std::uint64_t> systemRecommendedItemCode = {}, const Callback<>& onCloseButtonAction = {});
    std::uint32_t ShopCode() const { return shopCode_; }
    // For whoever takes the player elsewhere: back to the tab that is open now, and from there to `from`, else to where
    // the shop leads now.
    Callback<> TakeWayBack(const Callback<>& from);
    void LeadBackBy(const Callback<>& way) { onCloseButton_ = way; }
    const Callback<>& WayOut() const { return onCloseButton_; }
    int Visits() const { return visits_; }  // how often it has opened

    void Open() override;
    void Close() override;

    // ---- For those who lead the player through it
    Event<> onRecvBuyShopItem, onBuyShopItemOkButton;  // an answer is there; he has read what came of it
    Ref<UIShopItemCell> GetShopItemCell(std::uint32_t shopItemCode, bool scrollToTop) const;
    Ref<UIShopTab> GetShopCategoryTab(std::uint32_t category) const;

private:
    using Shop = Norwend::Models::ShopModel::Shop;
    using Item = Norwend::Models::ShopModel::Item;

    void OnShown() override;
    void OnUpdatePurchasePoint();
    void Reload();
    Routine OpenShop();
    void ShowShop(const Shop& lineup);

    // ---- The tab
    void OnTab();
    void ShowItems(bool anew);
    ShopItemLook LookOf(const Info& info) const;
    void UpdateCurrencyMenuUI();
    bool IsFiltered() const;
    void UpdateFilterButtonUI();
    void OnClickOpenFilterWindow();
    void OnClickBuyCurrency();  // what this tab wants
    void OnClickBuyGold();
    void OnClickBuyStone();
    void OnClickUnlockProductsTutorial();
    void OnClickClose();

    // ---- Buying one
    void ShowPurchaseConfirmDialog(const Info& info, const std::string& why = "");
    void AskBeforeParts(const Item& item, int count);
    void BuyItem(const Item& item, int count);
    void OnBought(std::uint32_t result, std::uint32_t shopItemCode, std::uint32_t count, std::uint32_t buyCount);
    void TellBought(const Norwend::Models::ShopModel::Result& bought, const Norwend::Models::ShopLineUp& before);
    bool LeadToEditor(const Item& item);

    // ---- Buying several
    void OnClickStartPackagePurchaseMode() { SetPackagePurchaseMode(true); }
    void OnClickConfirmPackagePurchase();
    void OnClickCancelPackagePurchaseMode();
    void SetPackagePurchaseMode(bool isOn);
    void UpdatePackagePurchaseButton();
    void ToggleMultiSelectItem(const Info& info, bool isAdded);

    Bound<UIShopTabs> tabs{"tabs"};
    Bound<UIShopItemList> goods{"goods"};
    Bound<UIIcon> currencyIcon{"currencyIcon"};
    Bound<Label> currencyNameLabel{"currencyNameLabel"};  // where the picture isn't known to everybody
    Bound<Label> currencyCountLabel{"currencyCountLabel"}, facilityUINorwendLevelLabel{"facilityUINorwendLevelLabel"};
    Bound<SceneObject> currencyRoot{"currencyRoot"}, currencyPlusButton{"currencyPlusButton"},
        purchaseButtons{"purchaseButtons"}, facilityRoot{"facilityRoot"}, lockHelpButton{"lockHelpButton"};
    Bound<SceneObject> startPackageButton{"startPackageButton"}, confirmPackageButton{"confirmPackageButton"},
        cancelPackageButton{"cancelPackageButton"};
    Bound<UIFilterButton> filterButton{"filterButton"};
    using Me = UIShopWindow;
    Handler onFilter_{"OnClickOpenFilterWindow", this, &Me::OnClickOpenFilterWindow, Absent};
    Handler onBuyCurrency_{"OnClickBuyCurrency", this, &Me::OnClickBuyCurrency, Absent};
    Handler onBuyGold_{"OnClickBuyGold", this, &Me::OnClickBuyGold, Absent};
    Handler onBuyStone_{"OnClickBuyStone", this, &Me::OnClickBuyStone, Absent};
    Handler onLockHelp_{"OnClickUnlockProductsTutorial", this, &Me::OnClickUnlockProductsTutorial, Absent};
    Handler onStart_{"OnClickStartPackagePurchaseMode", this, &Me::OnClickStartPackagePurchaseMode, Absent};
    Handler onConfirm_{"OnClickConfirmPackagePurchase", this, &Me::OnClickConfirmPackagePurchase, Absent};
    Handler onCancel_{"OnClickCancelPackagePurchaseMode", this, &Me::OnClickCancelPackagePurchaseMode, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{
        this,
        {ScreenState::EffectBlur, WindowIndex::FieldMenu, GameMenuPart::CloseCurrencyMenuDisplayStatus,
         GuildWindowPart::HideGuildCurrency, WindowIndex::CharacterWindow, WindowIndex::CharacterLibraryDetailWindow,
         WindowIndex::UserInformation, WindowIndex::UserInformationCharacter, WindowIndex::DailyBossMenu,
         WindowIndex::TowerMenu, WindowIndex::WarMenuWindow, WindowIndex::ExpandMap, WindowIndex::EnigmaMenuWindow,
         WindowIndex::NorwendBattleTopMenu, WindowIndex::NorwendBattleBackGroundMenu, WindowIndex::ShopAnnounceWindow}};

    std::uint32_t shopCode_ = 0;
    std::optional<std::uint64_t> recommendedItemCode_, buyAtOnce_;
    std::string whyAtOnce_;
    Callback<> onCloseButton_;
    int visits_ = 0;
    bool isSkipShowGameMenu_ = false;
    bool isKnown_ = false;  // the shop has told what it offers
    RoutineHandle opening_;
    Norwend::Models::ShopModel::Goods shopCategoryItems_;
    Norwend::Models::ShopLineUp lineUp_;
    Norwend::Models::ShopPackage package_;
    bool isPackagePurchaseMode_ = false;
};
