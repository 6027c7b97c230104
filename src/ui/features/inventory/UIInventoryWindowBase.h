#pragma once
#include "engine/Event.h"
#include "models/inventory/InventoryTabType.h"
#include "ui/windows/WindowBase.h"

class UIInventoryWindowBase;

// How the inventory opens when another feature leads there.
struct ShowInventoryOptions {
    Callback<UIInventoryWindowBase&> onInventoryOpen{}, onPreSetup{};
    bool executeToggleEvent = true, resetAllTab = true;
    std::optional<std::uint64_t> showItemCode{};
};

// What the two windows of the player's things have in common: the plain one, and the one where many are chosen.
class UIInventoryWindowBase : public WindowBase {
public:
    enum class InventoryWindowCategory { None, Norwend, Others };
    using InventoryTabType = Norwend::Models::InventoryTabType;

    // Opens the one that the player prefers, from anywhere.
    static void ShowInventory(InventoryWindowCategory category, InventoryTabType type,
                              const ShowInventoryOptions& options = {});
    static bool CanSwitchAdvancedMode(InventoryTabType type) { return type != InventoryTabType::None; }

    Event<UIInventoryWindowBase&> OnChangedInventoryMode;  // the player has changed to the other window

    virtual void Setup(InventoryWindowCategory category, bool isFromNorwendExteriorEdit, bool resetAllTab);
    void ToggleTab(InventoryTabType type, bool executeToggleEvent);
    void ShowInventoryByTab(InventoryTabType type, bool updateButtons);
    void ShowAllTabs(InventoryWindowCategory category);
    void ShowOnlySpecifiedTab(const std::vector<InventoryTabType>& types);
    InventoryTabType CurrentTabType() const;
    InventoryWindowCategory CurrentCategory() const;                  // of the current tab
    static InventoryTabType CodeToBelongTab(std::uint64_t itemCode);  // where an item is listed
    virtual void SelectItem(std::uint64_t code);                      // as soon as its list is there
};
