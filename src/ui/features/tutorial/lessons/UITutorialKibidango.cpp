/*
 * Has the player use one item of his inventory. Teach opens the window and the right page, and Use
 * finds the item's cell and goes through the presses up to the confirmation. FirstInList puts the
 * item's code into wishes that the inventory class shares, so it has to stand before the window is
 * opened. The closing scene plays after the field menu is back.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/FlagHold.h"
#include "engine/Toggle.h"
#include "engine/Until.h"
#include "models/inventory/ItemInventoryModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/inventory/UIInventoryItemCell.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::TutorialManager;
using Inventory = UIInventoryWindowBase;

// How things of the inventory are used.
class UITutorialKibidango : public UITutorialMenuBase {
public:
    UITutorialKibidango()
        : UITutorialMenuBase(Norwend::Models::UserFlagKey::IndexTutorialKibidango, Seen::OnceClosed) {}

private:
    Routine Teach() override;
    Routine Use();
    Setting<std::uint64_t> kibidangoItemCode{"kibidangoItemCode", 4'000'002'001};
};
COMPONENT(UITutorialKibidango);

namespace {

struct FirstInList {
    explicit FirstInList(std::uint64_t code) { Inventory::Wishes.TemporarilyPickupStackItemCode = code; }
    // The wishes outlast this lesson, so a code left in them could still affect an inventory that
    // is opened later.
    ~FirstInList() { Inventory::Wishes.TemporarilyPickupStackItemCode.reset(); }
};

}  // namespace

Routine UITutorialKibidango::Teach() {
    const FlagHold noOther(TutorialManager::DisableMenuTutorial);
    const FirstInList item(kibidangoItemCode);
    co_await OpenGameMenu("DIC_TUTORIAL_NORWEND_KIBIDANGO_10");
    co_await Press("UIGameMenu.OnClickInventory", "DIC_TUTORIAL_NORWEND_KIBIDANGO_20");
    co_await AwaitWindow(WindowIndex::InventoryWindow);
    auto* tab =
        GetWindow<Inventory>(WindowIndex::InventoryWindow).GetTabToggle(Norwend::Models::InventoryTabType::Others);
    if (!tab)
        GiveUp("the inventory has no such page");
    co_await Press(tab->GetObject(), "DIC_TUTORIAL_NORWEND_KIBIDANGO_30");
    co_await Use();
    WindowManager::ShowFieldMenu();
    co_await PlayDrama(0);
}

Routine UITutorialKibidango::Use() {
    co_await Seconds(WaitSecond);
    // Checked before the wait below, which would have no cell to find for an item that the player
    // doesn't own.
    if (!Norwend::Models::ItemInventoryModel::Get().GetPossessionCount(kibidangoItemCode))
        GiveUp("the player has no such thing");
    const Ref<Inventory> inventory(GetWindow<Inventory>(WindowIndex::InventoryWindow));
    inventory->SelectItem(kibidangoItemCode);
    Ref<UIInventoryItemCell> cell;
    co_await Await([&] {
        // No cell yet and a cell of another type both come out of the cast as null, so the wait
        // goes on until there is one with a use button.
        cell = dynamic_cast<UIInventoryItemCell*>(inventory->GetItemCell(kibidangoItemCode));
        return static_cast<bool>(cell);
    });
    co_await PressIn(cell->GetObject(), cell->GetUseItemButton()->GetObject(), "DIC_TUTORIAL_NORWEND_KIBIDANGO_40");
    co_await AwaitWindow(WindowIndex::ConsumableItemInventory);
    co_await Press("UIConsumableItemDetail.OnClickOk");
    co_await Press("CommonDialog.Yes");
    constexpr float kPatience = 3;  // some tell what they have done
    Dim(BackgroundTempAlpha);
    co_await Seconds(WaitSecond);
    // Some items answer with a dialog and some don't. Until tells whether one opened before its
    // time of 3 ran out; if none did, no OK is asked for.
    if (co_await Until([] { return CommonDialogManager::IsCommonDialogOpened(); }, kPatience))
        co_await PressOk();
}
