/*
 * Points out one sellable item in the player's own inventory. Open closes at once when he has none
 * of it; otherwise Teach leads him through the game menu to the inventory, picks tab and item for
 * him and points at the cell. Inventory() is asked afresh at each step, since either of two
 * windows may be in use and may close during a wait.
 */
#include "UITutorialSellGold.h"

#include "core/Constants.h"
#include "engine/ComponentType.h"
#include "engine/FlagHold.h"
#include "models/inventory/ItemInventoryModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/inventory/UIInventoryCellBase.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::TutorialManager;

COMPONENT(UITutorialSellGold);

UITutorialSellGold::UITutorialSellGold()
    : UITutorialMenuBase(Norwend::Models::UserFlagKey::IndexTutorialSellGold, Seen::OnceClosed) {}

void UITutorialSellGold::Open() {
    if (Norwend::Models::ItemInventoryModel::Get().HasItem(sellItemCode))
        UITutorialMenuBase::Open();
    else
        WindowBase::Close();
}

// In whichever of the two windows the player likes better.
static Ref<UIInventoryWindowBase> Inventory() {
    for (const auto index : {WindowIndex::InventoryWindow, WindowIndex::AdvancedInventoryWindow})
        if (const auto window = WindowManager::GetWindow<UIInventoryWindowBase>(index); window && window->IsOpend())
            return window;
    return nullptr;
}

Routine UITutorialSellGold::Teach() {
    constexpr float kLook = 1.5f;
    const FlagHold noOthers(TutorialManager::DisableMenuTutorial);
    WindowManager::Close(WindowIndex::DungeonResultWindow);
    co_await PlayDrama(0);
    co_await OpenGameMenu("DIC_TUTORIAL_SELL_GOLD_10");
    co_await Press("UIGameMenu.OnClickInventory", "DIC_TUTORIAL_SELL_GOLD_20");
    const std::function<bool()> isOpen = [] { return static_cast<bool>(Inventory()); };
    co_await Await(isOpen);
    // These calls follow directly on isOpen, with no further wait in which the window could close.
    Inventory()->ToggleTab(UIInventoryWindowBase::CodeToBelongTab(sellItemCode), true);
    Inventory()->SelectItem(sellItemCode);
    const std::function<bool()> isListed = [this] { return Inventory() && Inventory()->GetItemCell(sellItemCode); };
    co_await Await(isListed);
    co_await Seconds(WaitSecond);
    // Checked again after the pause; if the window or the cell has gone, only the pointing is left
    // out and the last drama still plays.
    if (isListed())
        co_await LookAt(Inventory()->GetItemCell(sellItemCode)->GetObject(), kLook);
    co_await PlayDrama(1);
}
