#pragma once
#include "InventoryLists.h"
#include "InventoryTabs.h"
#include "core/Instances.h"
#include "core/WindowIndex.h"
#include "core/constants/SEID.h"
#include "engine/Event.h"
#include "ui/widgets/CarouselTableController.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Toggle;
class UIFilterButton;
class UIInventoryCellBase;
class UIInventorySortButton;
class UIInventoryWindowBase;
class UIMenuTutorialButton;
class UINumberBadgeController;
class UIStackItemCount;

// How the inventory opens when another feature leads there.
struct ShowInventoryOptions {
    Callback<UIInventoryWindowBase&> onInventoryOpen{}, onPreSetup{};
    bool executeToggleEvent = true, resetAllTab = true;
    std::optional<std::uint64_t> showItemCode{};
    bool needsTiles = false;  // whatever the player prefers
};

// What the two windows of the player's things have in common: pages, filters, orders and the list itself. One shows it
// in rows, the other one in tiles beside the details of a thing; a button leads from one to the other.
class UIInventoryWindowBase : public WindowBase {
    struct Use {
        InventoryLists::Wishes wishes;
        bool keepsTabs = false;
        Callback<bool> onLeft;
    };
    static inline Use& use = Instances::Slot<Use>();

public:
    using InventoryWindowCategory = InventoryTab::Category;
    using InventoryTabType = Norwend::Models::InventoryTabType;
    using ItemInfo = Shared<Norwend::Models::ItemInventoryInfo>;
    using Tabs = std::vector<InventoryTabType>;

    // Opens the one that the player prefers, from anywhere.
    static void ShowInventory(InventoryWindowCategory category, InventoryTabType type,
                              const ShowInventoryOptions& options = {});
    static bool CanSwitchAdvancedMode(InventoryTabType type) { return type != InventoryTabType::None; }

    // ---- What others want of it: until it closes for good, not when the player changes to the other window
    static inline InventoryLists::Wishes& Wishes = use.wishes;
    static inline bool& KeepTabListOnToggle = use.keepsTabs;  // only the pages that are seen now are seen there, too
    static inline Callback<bool>& OnLeft = use.onLeft;        // once, when it closes for good; true: he has left it
    static void LeadBackBy(const Callback<>& way);            // only if he has left it
    bool IsDismantleEquipment = false;                        // only equipment that can be taken apart, to that end
    Event<UIInventoryWindowBase&> OnChangedInventoryMode;     // the player has changed to the other window

    static bool IsPicking();  // materials for a synthesis: nothing else is done there

    // ---- Pages
    virtual void Setup(InventoryWindowCategory category, bool isFromNorwendExteriorEdit, bool resetAllTab);
    void ToggleTab(InventoryTabType type, bool executeToggleEvent);
    void ShowInventoryByTab(InventoryTabType type, bool updateButtons);
    void ShowAllTabs(InventoryWindowCategory category) {
        ShowOnlySpecifiedTab(GetTabTypesByInventoryCategory(category));
    }
    void ShowOnlySpecifiedTab(const Tabs& types);
    static Tabs GetTabTypesByInventoryCategory(InventoryWindowCategory category);
    InventoryTabType CurrentTabType() const;
    InventoryWindowCategory CurrentCategory() const { return currentCategory_; }
    Toggle* GetTabToggle(InventoryTabType type) const;
    static InventoryTabType CodeToBelongTab(std::uint64_t itemCode);  // where an item is listed
    void UpdateCurrentTabDisplay(bool resetScrollPosition);

    // ---- Things
    void SelectItem(std::uint64_t code);                                              // as soon as its list is there
    UIInventoryCellBase* GetItemCell(std::uint64_t itemCode) const;                   // null while it isn't seen
    std::vector<UIInventoryCellBase*> Cells() const;                                  // that are seen
    void ReleaseCharacter(const Shared<Norwend::Models::AnimaInventoryInfo>& anima);  // it joins the player

    void Open() override;
    void Close() override;
    void Leave();  // the player wants to

protected:
    using Items = std::vector<ItemInfo>;
    InventoryLists Lists() const;
    const Items& Listed() const;

    // ---- What makes the two windows differ
    virtual UIInventoryCellBase& CellTemplate() = 0;
    virtual void RefreshCell(UIInventoryCellBase& cell, const ItemInfo& item) = 0;
    virtual void OnListed(const Items& /*items*/) {}
    using Search = std::function<bool(const Norwend::Models::ItemInventoryInfo&)>;
    virtual void SelectFirst(const Search& isMeant);
    static bool IsFiltered(InventoryTabType type);  // it leaves something out
    virtual bool CanUpdateInventoryInfo() const { return true; }
    virtual int ColumnsFor(float /*width*/) { return 1; }
    virtual void OnClickSwitchDisplayMode();  // the player prefers the other window from now on

    void SwitchDisplayMode();  // to the other window
    void OnItemUse(const ItemInfo& item);
    bool LeadsBackToSynthesis();  // which the player picks something for
    void OnShown() override;
    void OnHidden() override;
    void Closed() override;
    void OnRemoved() override;

    using EquipmentFilter = Norwend::Models::InventoryFilterModel::EquipmentFilter;
    std::optional<EquipmentFilter> filterBefore_;  // while equipment is taken apart, which begins with all of it
    Bound<ScrollView> itemsScroll{"itemsScroll"};
    Bound<CarouselTableView> tableView{"tableView"};

private:
    using Inventory = Norwend::Models::ItemInventoryModel;
    struct Counts {  // of the label over the list
        std::uint64_t displayNum = 0;
        std::optional<std::uint64_t> max{};
    };
    bool CanSwitchMode(InventoryTabType type) const;
    bool CanSellMany(InventoryTabType type) const;
    void UpdateCurrentTab(InventoryTabType type);
    void ShowActions(InventoryTabType type);
    void UpdateFilterButtonView();
    Items ItemsOf(InventoryTabType type) const;
    static Counts CountsOf(InventoryTabType type, const Items& items);
    void SetCount(const Counts& counts, bool isEmpty);
    void Fill(Items items);
    void OnRefreshTableCell(const ItemInfo& item, SceneObject* cell);
    void SaveCurrentTab() const;
    void ChangeInventoryMode();
    void EndUse();
    void OnConvertToCharacter(bool result, std::uint64_t characterCode);

    // However much of the inventory changes in a frame, the list is made once.
    void OnChanged() { isStale_ = true; }
    void OnDragStarted() { PlaySE(Sound::SEID::Swipe); }
    void OnLateFrame() override;

    void OnToggleTab();
    static bool KeepsOrder();
    void RestoreOrder(const InventoryTab& tab);
    void OnOrderChosen();
    void OnSortButtonChange();
    void OnChangeSortOrder();
    void OnClickOpenFilterWindow();
    void OnClickAutoSell();
    std::vector<std::uint32_t> StoredFacilities() const;  // by serial, those that could be installed
    void OnClickNextStored();

    BoundList<Toggle> tabs{"tabs", 11};  // in the order of InventoryTab::All
    Bound<UIFilterButton> filterButton{"filterButton"};
    Bound<UIInventorySortButton> sortButton{"sortButton"};
    Bound<SceneObject> modeToggleRoot{"modeToggleRoot"}, sellManyButton{"sellManyButton"}, autoButton{"autoButton"};
    Bound<Label> title{"title", Absent}, itemMessage{"itemMessage"}, inventoryCountLabel{"inventoryCountLabel"};
    Bound<SceneObject> withGoldHint{"withGoldHint"}, pickHint{"pickHint"}, storedButton{"storedButton"};
    Bound<Label> neededForLabel{"neededForLabel"};
    Bound<UIStackItemCount> goldInfo{"goldInfo", Absent}, crystalInfo{"crystalInfo", Absent};
    Bound<UIMenuTutorialButton> tutorialButton{"tutorialButton", Absent};
    Bound<UINumberBadgeController> animaTabBadgeController{"animaTabBadgeController", Absent};  // who could join

    using Me = UIInventoryWindowBase;
    Handler onToggleTab_{"OnToggleTab", this, &Me::OnToggleTab, Absent};
    Handler onSortButtonChange_{"OnSortButtonChange", this, &Me::OnSortButtonChange, Absent};
    Handler onChangeSortOrder_{"OnChangeSortOrder", this, &Me::OnChangeSortOrder, Absent};
    Handler onClickOpenFilterWindow_{"OnClickOpenFilterWindow", this, &Me::OnClickOpenFilterWindow, Absent};
    Handler onClickAutoSell_{"OnClickAutoSell", this, &Me::OnClickAutoSell, Absent};
    Handler onClickNextStored_{"OnClickNextStored", this, &Me::OnClickNextStored, Absent};
    Handler switchDisplayMode_{"SwitchDisplayMode", this, &Me::OnClickSwitchDisplayMode, Absent};
    WhileShown screen_{
        this,
        {ScreenState::ActivedMenu, ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
         WindowIndex::EquipmentBoardConfirmDialog, FieldMenuPart::HideFieldUIElements,
         FieldMenuPart::ForceCloseFieldMenuBar, FieldMenuPart::SwitchHomeButton}};

    Shared<CarouselTableController<ItemInfo>> controller_;
    InventoryWindowCategory currentCategory_ = InventoryWindowCategory::None;
    InventoryTabType shownTab_ = InventoryTabType::None;
    bool isStale_ = false, isRepositionNow_ = true, isRequestSwitchingMode_ = false, isLeaving_ = false;
    bool isInUse_ = false;  // opened, and not yet closed for good
    float shownWidth_ = 0;
    std::uint32_t lastStored_ = 0;  // that the player was led to
};
