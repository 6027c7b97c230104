#include "models/smithing/EquipSmithingModel.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/smithing/UIEquipSmithingCraftWindow.h"
#include "ui/features/smithing/UIEquipSmithingFromMaterialSelectCharacterWindow.h"
#include "ui/features/smithing/UIEquipSmithingTopMenu.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WindowManager.h"

// The windows of the smithy, one after the other.

namespace Norwend::Models {

using TopMenu = UIEquipSmithingTopMenu;
using CraftWindow = UIEquipSmithingCraftWindow;

static Ref<UINorwendFacilityEdit> FacilityEditor() {
    const auto editor = WindowManager::GetWindow<UINorwendFacilityEdit>();
    return editor && editor->IsOpen() ? editor : nullptr;
}
void EquipSmithingModel::ShowInventoryOverflow() {
    if (const auto editor = FacilityEditor())
        UIOverflowPopup::CreateOverflowPopup(editor->GetObject(), UIOverflowPopup::Type::EQUIP_CREATE);
}
void EquipSmithingModel::ForgetSelectedFacility() {
    if (const auto editor = FacilityEditor())
        editor->ClearSelectedFacilityObject();
}

void EquipSmithingModel::OpenEquipSmithingWindowFromMaterialDetail(const NorwendData::StackItem& itemData) {
    using Window = UIEquipSmithingFromMaterialSelectCharacterWindow;
    if (ValidateFacilityFunction(true))
        WindowManager::CreateAndOpen<Window>([&itemData](Window& window) { window.Setup(itemData); });
}

void EquipSmithingModel::OpenEquipSmithingWindow(const Callback<TopMenu&>& onTopWindowOpened) {
    if (ValidateFacilityFunction(true))
        WindowManager::CreateAndOpen<TopMenu>([onTopWindowOpened](TopMenu& menu) {
            menu.SetUp(true);
            onTopWindowOpened(menu);
        });
}

static void SetUp(CraftWindow& window, const EquipSmithingModel::Position& position, TopMenu& menu,
                  UIEquipSmithingCharacterSelectCell& cell) {
    window.Setup(position);
    window.onClickSelectFinished = {&cell, &UIEquipSmithingCharacterSelectCell::SetUpCell};
    window.onClickFinishedAsDuplictae = {&menu, &TopMenu::SetupDuplicateEquip};
}

void EquipSmithingModel::OpenAndSetupEquipSmithingCraftWindow(Position positionInfo,
                                                              const Callback<CraftWindow&>& onSetup,
                                                              std::optional<WindowIndex> previousWindow) {
    OpenEquipSmithingWindow({this, [=](TopMenu& menu) {
                                 const auto cell = menu.GetEmptyCharacterCell();
                                 if (!cell)
                                     return;
                                 cell->Clear();
                                 menu.UpdateCostTime();
                                 WindowManager::CreateAndOpen<CraftWindow>(
                                     [=, menu = Ref(menu)](CraftWindow& window) {
                                         SetUp(window, positionInfo, *menu, *cell);
                                         onSetup(window);
                                     },
                                     previousWindow);
                             }});
}

}  // namespace Norwend::Models
