/*
 * Opens the inventory at one item and rests the view on it between two dramas. Open turns away a
 * player who doesn't have the item. Teach then goes through menu, window, tab and selection in
 * that order, because each needs the one before.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/FlagHold.h"
#include "models/inventory/ItemInventoryModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/inventory/UIInventoryCellBase.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::TutorialManager;

// Some things are only good for their price. Shows one to whoever has it.
class UITutorialSellGold : public UITutorialMenuBase {
public:
    UITutorialSellGold() : UITutorialMenuBase(Norwend::Models::UserFlagKey::IndexTutorialSellGold, Seen::OnceClosed) {}
    void Open() override;

private:
    Routine Teach() override;
    Setting<std::uint64_t> sellItemCode{"sellItemCode", 2'000'130'001};
};
COMPONENT(UITutorialSellGold);

void UITutorialSellGold::Open() {
    // Without the item, UITutorialMenuBase::Open isn't run at all, so the lesson never starts.
    if (Norwend::Models::ItemInventoryModel::Get().HasItem(sellItemCode))
        UITutorialMenuBase::Open();
    else
        WindowBase::Close();
}

Routine UITutorialSellGold::Teach() {
    constexpr float kLook = 1.5f;
    const FlagHold noOthers(TutorialManager::DisableMenuTutorial);
    WindowManager::Close(WindowIndex::DungeonResultWindow);
    co_await PlayDrama(0);
    co_await OpenGameMenu("DIC_TUTORIAL_SELL_GOLD_10");
    co_await Press("UIGameMenu.OnClickInventory", "DIC_TUTORIAL_SELL_GOLD_20");
    co_await AwaitWindow(WindowIndex::InventoryWindow);
    const Ref<UIInventoryWindowBase> inventory(GetWindow<UIInventoryWindowBase>(WindowIndex::InventoryWindow));
    // The tab is derived from the item's code and opened first, so that the selection falls into
    // the list on show.
    inventory->ToggleTab(UIInventoryWindowBase::CodeToBelongTab(sellItemCode), true);
    inventory->SelectItem(sellItemCode);
    // The cell may come later than the selection, so it is waited for.
    co_await Await([&] { return static_cast<bool>(inventory->GetItemCell(sellItemCode)); });
    co_await Seconds(WaitSecond);
    // Asked for again after the pause: if the cell has gone by then, only the look is left out and
    // the last drama still follows.
    if (const auto* cell = inventory->GetItemCell(sellItemCode))
        co_await LookAt(cell->GetObject(), kLook);
    co_await PlayDrama(1);
}
