/*
 * Checks what the installed facilities allow, opens the window that fits an item, and puts the
 * inventory into and out of the mode for picking materials. OpenSynthesisWindow with an item goes
 * by the type of its data; the paths run a facility check first, except the one to the ex
 * equipment window. CurrentItemSynthesisWindow links the rest: it names the window to open again,
 * the one whose limit the inventory mode takes over, and the one that ClearSynthesisWindow
 * empties.
 */
#include <algorithm>

#include "devtools/debugmenu/FeatureGallery.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/StackItem.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/norwend/parts/UINorwendPartsSynthesisWindow.h"
#include "ui/features/synthesis/UIAnimaSynthesisWindow.h"
#include "ui/features/synthesis/UICommonSynthesisSelectResultWindow.h"
#include "ui/features/synthesis/UIEquipmentSynthesisWindow.h"
#include "ui/features/synthesis/UIExEquipmentSynthesisWindow.h"
#include "ui/features/synthesis/UIItemSynthesisWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using NorwendData::INorwendItemData;
using Zoz::ItemTableHelper;

// ---- What the Norwend can do

std::int32_t SynthesisModel::GetItemSynthesisLimitLevel(WindowIndex window) {
    const auto facilities = NorwendFacilityInstallModel::GetInstalledFacilityDataList();
    // This comes before the next case, so without a facility even the ex equipment window has the
    // limit 0; with one, it has none.
    if (facilities.empty())
        return 0;
    if (window == WindowIndex::ExEquipmentSynthesisWindow)
        return std::numeric_limits<std::int32_t>::max();
    using Facility = NorwendData::NorwendFacilityData;
    // Takes the first facility in list order with this effect type and reads the given field. If
    // the first of type 28 has effectTime 3, equipment up to rarity 3 passes and rarity 4 doesn't;
    // a later one with 5 isn't looked at. No match gives 0.
    const auto first = [&](std::uint32_t effectType, auto Facility::*limit) {
        for (const auto& facility : facilities)
            if (static_cast<std::uint32_t>(facility->effectType) == effectType)
                return static_cast<std::int32_t>((*facility).*limit);
        return 0;
    };
    return window == WindowIndex::ItemSynthesisWindow           ? first(22, &Facility::level)
           : window == WindowIndex::EquipmentSynthesisWindow    ? first(28, &Facility::effectTime)
           : window == WindowIndex::NorwendPartsSynthesisWindow ? first(29, &Facility::effectTime)
                                                                : 0;
}

// Goes back from the item's group to the group it is converted from, and takes the rarity of the
// first entry there, equipment before stacked items. Returns -1 if there is no such group or it
// has no entries.
std::int32_t SynthesisModel::FindMaterialRarity(const NorwendData::StackItem& item) {
    const auto group = Zoz::StackedItemConvertTableHelper::GetIngoingId(item.groupId);
    if (!group)
        return -1;
    if (const auto equipment = ItemTableHelper::GetItemByGroupId(group); !equipment.empty())
        return equipment.front()->rarity;
    if (const auto items = Zoz::StackedItemTableHelper::GetStackItemsByGroupId(group); !items.empty())
        return static_cast<std::int32_t>(items.front()->rarity);
    return -1;
}

// Hands the condition through and, if it failed, can tell the player why. The callers join these
// with &&, so at most one dialog opens for each check.
static bool Pass(bool isPassed, const char* reason, bool showDialog) {
    if (!isPassed && showDialog)
        CommonDialogManager::Open_Ok(Zoz::StringTableHelper::Get(reason));
    return isPassed;
}
static const NorwendFacilityInstallModel::Grants& Granted() {
    return NorwendFacilityInstallModel::Get().Granted();
}

// While the ex equipment window is selecting, neither the facility nor its level is asked for.
bool SynthesisModel::ValidateEuipmentSynthesisFacilityFunction(const INorwendItemData& item, bool showDialog) {
    return UIExEquipmentSynthesisWindow::IsSelecting ||
           (Pass(Granted().ItemEquipmentSynthesis, "DIC_EQUIPMENT_SYNTHESIS_NO_EXIST_FACILITY", showDialog) &&
            Pass(item.Rarity <= GetItemSynthesisLimitLevel(WindowIndex::EquipmentSynthesisWindow),
                 "DIC_EQUIPMENT_SYNTHESIS_NO_ENOUGH_FACILITY_LEVEL", showDialog));
}
bool SynthesisModel::ValidateNorwendPartsSynthesisFacilityFunction(const NorwendData::NorwendPartsData& parts,
                                                                   bool showDialog) {
    const auto rarity = static_cast<std::int32_t>(parts.rarity);
    return Pass(Granted().NorwendPartsSynthesis, "DIC_PARTS_SYNTHESIS_NO_EXIST_FACILITY", showDialog) &&
           Pass(rarity <= GetItemSynthesisLimitLevel(WindowIndex::NorwendPartsSynthesisWindow),
                "DIC_PARTS_SYNTHESIS_NO_ENOUGH_FACILITY_LEVEL", showDialog);
}
bool SynthesisModel::ValidateItemSynthesisFacilityFunction(const NorwendData::StackItem& item, bool isGenerate,
                                                           bool showDialog) {
    if (!Pass(Granted().ItemSynthesis, "DIC_INVENTORY_CELL_BUTTON_MERGE_NEED_FACILITY_DIALOG", showDialog))
        return false;
    // For generating, the material's rarity counts instead of the item's own.
    const auto rarity = isGenerate ? FindMaterialRarity(item) : static_cast<std::int32_t>(item.rarity);
    // An unknown rarity of -1 fails here without a dialog; compared with the limit alone it would
    // pass, as -1 is below any limit from 0 up.
    return rarity >= 0 && Pass(rarity <= GetItemSynthesisLimitLevel(WindowIndex::ItemSynthesisWindow),
                               "DIC_INVENTORY_CELL_BUTTON_MERGE_NEED_FACILITY_LEVEL_DIALOG", showDialog);
}
bool SynthesisModel::ValidateAnimaSynthesisFacilityFunction(bool showDialog) {
    return Pass(Granted().AnimaSynthesis, "DIC_ANIMA_SYNTHESIS_NO_EXIST_FACILITY", showDialog);
}

// ---- Opening

void SynthesisModel::OpenSynthesisWindow() {
    if (CurrentItemSynthesisWindow)
        WindowManager::Open(*CurrentItemSynthesisWindow);
}

bool SynthesisModel::OpenSynthesisWindow(const INorwendItemData& item, Window previousWindow, std::uint32_t serial) {
    if (const auto equipment = item.As<NorwendData::ItemData>()) {
        // The plain window is taken only if nothing is being selected for the ex one and the
        // equipment has no conversion data. In the other cases the ex window opens, and the result
        // is true because no check can refuse it.
        if (!UIExEquipmentSynthesisWindow::IsSelecting &&
            !ItemTableHelper::GetConversionEquipmentData(equipment->conversionEquipmentId))
            return OpenEquipmentSynthesisWindow(item);
        OpenExEquipmentWindow(*equipment);
        return true;
    }
    if (const auto parts = item.As<NorwendData::NorwendPartsData>())
        return OpenNorwendPartsSynthesisWindow(*parts, serial);
    constexpr std::uint32_t kStandsForEquipment = 91;
    const auto stack = item.As<NorwendData::StackItem>();
    // Stacked items with this effect type are treated as equipment; an item of none of the types
    // gives false.
    return stack && (stack->effectType == kStandsForEquipment ? OpenEquipmentSynthesisWindow(item)
                                                              : OpenItemSynthesisWindow(*stack, previousWindow));
}

bool SynthesisModel::OpenEquipmentSynthesisWindow(const INorwendItemData& item) {
    using Window = UIEquipmentSynthesisWindow;
    if (!ValidateEuipmentSynthesisFacilityFunction(item, true))
        return false;
    WindowManager::CreateAndOpen<Window>([item](Window& window) { window.AddMaterialCell(item); });
    return true;
}
void SynthesisModel::OpenExEquipmentWindow(const NorwendData::ItemData& item) {
    using Window = UIExEquipmentSynthesisWindow;
    WindowManager::CreateAndOpen<Window>([&item](Window& window) { window.Set(item); });
}
bool SynthesisModel::OpenNorwendPartsSynthesisWindow(const NorwendData::NorwendPartsData& parts, std::uint32_t serial) {
    using Window = UINorwendPartsSynthesisWindow;
    if (!ValidateNorwendPartsSynthesisFacilityFunction(parts, true))
        return false;
    WindowManager::CreateAndOpen<Window>(
        [&parts, serial](Window& window) { window.Setup(serial, parts, parts.code, 1); });
    return true;
}
bool SynthesisModel::OpenItemSynthesisWindow(const NorwendData::StackItem& item, Window previousWindow) {
    if (!ValidateItemSynthesisFacilityFunction(item, false, true))
        return false;
    WindowManager::CreateAndOpen<UIItemSynthesisWindow>(
        [=, code = item.id](UIItemSynthesisWindow& window) { window.SetupUpward(code, previousWindow); });
    return true;
}
void SynthesisModel::OpenItemSynthesisWindowFromGenerate(const StackItemInventoryInfo& item, Window previousWindow) {
    if (item.Data && ValidateItemSynthesisFacilityFunction(*item.Data, true, true))
        WindowManager::CreateAndOpen<UIItemSynthesisWindow>(
            [=, code = item.ItemCode](UIItemSynthesisWindow& window) { window.SetupGenerate(code, previousWindow); });
}

// ---- Animas: first the result is chosen, then what it is made of

static void OpenAnimaSynthesis(std::uint64_t group, UIAnimaSynthesisWindow::eSynthesisType type) {
    using SelectWindow = UICommonSynthesisSelectResultWindow;
    using Window = UIAnimaSynthesisWindow;
    WindowManager::CreateAndOpen<SelectWindow>([=](SelectWindow& select) {
        // Set along with the choice of results, so the OpenSynthesisWindow without parameters
        // leads to the anima window from then on.
        SynthesisModel::Get().CurrentItemSynthesisWindow = WindowIndex::AnimaSynthesisWindow;
        select.Setup(0, group, {});
        select.OnSelectItemNotify = {&select, [type](const INorwendItemData& item) {
                                         // The chosen item is only the destination. The source is
                                         // 0, which UIAnimaSynthesisWindow takes as no material
                                         // yet.
                                         WindowManager::CreateAndOpen<Window>(
                                             [code = item.Code, type](Window& window) { window.Setup(0, code, type); });
                                     }};
    });
}
// The three openers differ in group and type only. Closing the anima window calls the one for its
// type, so the facility is checked anew each time.
void SynthesisModel::OpenAnimaSynthesisWindowForLegend() {
    if (ValidateAnimaSynthesisFacilityFunction(true))
        OpenAnimaSynthesis(1, UIAnimaSynthesisWindow::eSynthesisType::Legend);
}
// The row holds a pointer to the opener below, so opening from there goes through the same
// facility check.
static const FeatureGallery::Row kNormal{"Better anima", &SynthesisModel::OpenAnimaSynthesisWindowForNormal};

void SynthesisModel::OpenAnimaSynthesisWindowForNormal() {
    if (ValidateAnimaSynthesisFacilityFunction(true))
        OpenAnimaSynthesis(2, UIAnimaSynthesisWindow::eSynthesisType::Normal);
}
void SynthesisModel::OpenAnimaSynthesisWindowForConvert() {
    if (ValidateAnimaSynthesisFacilityFunction(true))
        OpenAnimaSynthesis(3, UIAnimaSynthesisWindow::eSynthesisType::Convert);
}

void SynthesisModel::StartInventorySynthesisMode(UIInventoryWindowBase& inventory, std::uint64_t groupId,
                                                 const Codes& itemCodes) {
    // Off first, so the mode stays off if all codes are 0. With {0, 0, 57} it goes on again and 57
    // decides the tab; with {0, 0} the current tab is just shown again.
    SetInventorySynthesisMode(false);
    if (CurrentItemSynthesisWindow)
        ItemSynthesisLimitLevel = GetItemSynthesisLimitLevel(*CurrentItemSynthesisWindow);
    ItemSynthesisItemCodes = itemCodes;
    if (std::any_of(itemCodes.begin(), itemCodes.end(), [](std::uint64_t code) { return code != 0; })) {
        SetInventorySynthesisMode(true);
        SynthesisGroupId = groupId;
        const Tab tab = GetInventoryTabBySynthesisItemCode(itemCodes);
        // Either the tab is toggled or the current one is shown again, never both. The mode, group
        // and codes are written before either call, so the inventory finds the new ones.
        if (tab != Tab::None && tab != inventory.CurrentTabType()) {
            inventory.ToggleTab(tab, true);
            return;
        }
    }
    inventory.ShowInventoryByTab(inventory.CurrentTabType(), true);
}

void SynthesisModel::EndInventorySynthesisMode() {
    // The mode goes off before the tabs are shown again, while the codes are cleared last, also
    // when no inventory is open.
    SetInventorySynthesisMode(false);
    const auto inventory = WindowManager::GetOpenedInventoryWindow();
    if (inventory && inventory->CurrentTabType() != Tab::None) {
        ItemInventoryModel::Get().Refresh();
        inventory->ShowAllTabs(inventory->CurrentCategory());
    }
    ItemSynthesisItemCodes.clear();
}

void SynthesisModel::ClearSynthesisWindow() {
    const Window index = CurrentItemSynthesisWindow;
    if (!index)
        return;
    // The index alone doesn't tell the type, so the types are tried in turn and the first that
    // fits is emptied. A window of another type, such as the anima window, is left as it is.
    if (const auto items = WindowManager::GetWindow<UIItemSynthesisWindow>(*index))
        items->Leave();
    else if (const auto equipment = WindowManager::GetWindow<UIEquipmentSynthesisWindow>(*index))
        equipment->ClearAll();
    else if (const auto conversion = WindowManager::GetWindow<UIExEquipmentSynthesisWindow>(*index))
        conversion->Clear();
    else if (const auto parts = WindowManager::GetWindow<UINorwendPartsSynthesisWindow>(*index))
        parts->ClearAll();
}

// The first place that isn't empty decides.
SynthesisModel::Tab SynthesisModel::GetInventoryTabBySynthesisItemCode(const Codes& itemCodes) {
    const auto first = std::find_if(itemCodes.begin(), itemCodes.end(), [](std::uint64_t code) { return code != 0; });
    return first == itemCodes.end() ? Tab::None : UIInventoryWindowBase::CodeToBelongTab(*first);
}

}  // namespace Norwend::Models
