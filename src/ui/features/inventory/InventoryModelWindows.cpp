/*
 * Holds those methods of the inventory's models that reach into the user interface: they open
 * result windows, refresh or notify windows that exist, and choose the tabs of the inventory. Most
 * of them hand a setup function to the window manager, with the values it needs captured by copy.
 * An evolved facility starts a chain: closing its window calls TellWarpLevel, which for a warp
 * facility opens a dialog and hands it StartWarpTutorial. Windows that are looked up may be
 * absent, so each is tested before use.
 */
#include "core/constants/UserFlagKey.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Norwend.h"
#include "models/accessory/AccessorySynthesisModel.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/AutoSellModel.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "protocol/stack_item_struct.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/anima/UIAnimaConverterCompleteWindow.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/equipment/UIRuneReductionWindow.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/norwend/parts/UIEvolutedNorwendPartsInfo.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Tab = InventoryTabType;

void InventoryRequests::ShowEvolvedPart(std::uint64_t itemCode, std::uint32_t serial) {
    using Window = UIEvolutedNorwendPartsInfo;
    // The window is filled by item code, whereas the badge below is checked off by the serial of
    // the single part.
    WindowManager::CreateAndOpen<Window>([itemCode](Window& window) { window.Set(itemCode); });
    Zoz::BadgeManager::CheckNorwendPart(serial);
    BattlePowerNotificationModel::Get().NotifyNorwendDelayed();
}

// A new level of the warp facility opens new ways; the first ones have a tutorial.
static void StartWarpTutorial() {
    constexpr std::uint32_t warp = enum_norwendfacility_effect_type::world_map;
    const auto editor = WindowManager::GetWindow<UINorwendFacilityEdit>();
    // The tutorial plays in the facility editor, so nothing starts unless that is open and holds a
    // warp facility.
    if (!editor || !editor->IsOpen() || !editor->HasFacilityObject(warp))
        return;
    const std::uint32_t level = NorwendFacilityInstallModel::Get().WarpFacilityLevel();
    // The levels are compared for equality, so each tutorial belongs to one exact level. If the
    // setting were 3, level 4 would not start this one. Should both settings be equal, this first
    // case wins.
    if (level == Zoz::GameSettingsHelper::EnableEliteDungeonWarpLv()) {
        // Selected before the tutorial starts, so that the editor already shows the facility.
        editor->SelectFacilityObject(warp);
        Zoz::TutorialManager::StartMenuTutorial(UserFlagKey::IndexTutorialWarpFaclityLevelUp);
    } else if (level == Zoz::GameSettingsHelper::EnableAutopilotWarpLv()) {
        Zoz::TutorialManager::StartMenuTutorial(UserFlagKey::IndexTutorialAutopilot);
    }
}
static void TellWarpLevel(WindowBase& window) {
    // The cast to a reference throws for any other window, so this function may be set as the
    // closing action of UIEvolutedNorwendPartsInfo alone. The item code comes from the window
    // because a plain function can't capture it.
    const auto& shown = dynamic_cast<UIEvolutedNorwendPartsInfo&>(window);
    const auto facility = Zoz::NorwendFacilityTableHelper::GetItem(shown.ItemCode);
    // Parts, facilities unknown to the table and those with another effect close without further
    // news.
    if (!facility || facility->effectType != enum_norwendfacility_effect_type::world_map)
        return;
    // The level is part of the text's key: level 3 looks up DIC_NORWEND_FACILITY_WARP_LV_3. If
    // that text is empty, the facility's description is shown instead.
    const std::string news =
        Zoz::StringTableHelper::Get("DIC_NORWEND_FACILITY_WARP_LV_" + std::to_string(facility->level));
    CommonDialogManager::Open_Ok(news.empty() ? facility->description.Str() : news, &StartWarpTutorial);
}
void InventoryRequests::ShowEvolvedFacility(std::uint64_t itemCode, std::uint32_t serial) {
    using Window = UIEvolutedNorwendPartsInfo;
    WindowManager::CreateAndOpen<Window>([itemCode](Window& window) {
        window.Set(itemCode);
        // Set on this window alone, so an evolved part, which uses the same class, brings no news
        // of warp levels.
        window.ActionOnClosed = &TellWarpLevel;
    });
    Zoz::BadgeManager::CheckNorwendFacility(serial);
}

// Runes that come back are shown; one code may be named twice.
void InventoryRequests::OpenRuneReductionWindow(const StackRecords& runeItems) {
    if (runeItems.empty())
        return;
    // Counts of the same code are added up: 2 and 3 of one rune become a single entry of 5. The
    // map also puts the entries in order of their codes.
    std::map<std::uint64_t, std::uint32_t> counts;
    for (const auto& rune : runeItems)
        counts[rune.itemcode] += rune.count;
    WindowManager::CreateAndOpen<UIRuneReductionWindow>(
        [counts](UIRuneReductionWindow& window) { window.Setup(counts); });
}
void InventoryRequests::ShowDismantled(std::uint64_t gotten, std::uint32_t count, bool areParts) {
    using Window = UIAnimaConverterCompleteWindow;
    // Both setup methods take the same arguments, so a pointer to member picks one of them for a
    // single call.
    WindowManager::CreateAndOpen<Window>([=](Window& window) {
        (window.*(areParts ? &Window::SetUpDismantleNorwendParts : &Window::SetupDismantleItem))(
            gotten, static_cast<std::int32_t>(count));
    });
}

void InventoryFilterModel::ResetCharacterFilter() {
    // The filters are cleared even if the character window doesn't exist; its cells are reset only
    // if it does.
    Character.AttributeFilter = Character.RoleFilter = Character.RaceFilter = Character.RarityFilter = 0;
    if (const auto window = WindowManager::GetWindow<CharacterWindow>())
        window->lists->ResetCellsByNameFilter();
}

void AutoSellModel::TellOfFullPurse() {
    // Without a field menu the notification is dropped, not kept for later.
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>())
        menu->CreateFailureAutoSellNotification();
}

void AccessorySynthesisModel::OpenInventoryWindow() const {
    // An open synthesis window is closed before the inventory opens in its place.
    if (const auto window = WindowManager::GetWindow(WindowIndex::AccessorySynthesisWindow); window && window->IsOpen())
        window->Close();
    // The tabs are worked out here and copied into the setup function, which therefore doesn't
    // depend on this model when it runs.
    const Tabs tabs = IsSynthesisMode() ? GetInventoryTabs() : GetIncludingSyntheicTabs();
    WindowManager::CreateAndOpen<UIInventoryWindowBase>(WindowIndex::AdvancedInventoryWindow, {},
                                                        [tabs](UIInventoryWindowBase& inventory) {
                                                            // The accessory page is chosen first, and then the
                                                            // buttons are narrowed down to the given tabs.
                                                            inventory.ShowInventoryByTab(Tab::Accessory, true);
                                                            inventory.ShowOnlySpecifiedTab(tabs);
                                                        });
}
void AccessorySynthesisModel::UpdateInventoryTabs(UIInventoryWindowBase& inventory) const {
    // Outside a synthesis all tabs of the category now shown come back, so the player isn't moved
    // to another category.
    if (IsSynthesisMode())
        inventory.ShowOnlySpecifiedTab(GetInventoryTabs());
    else
        inventory.ShowAllTabs(inventory.CurrentCategory());
}

}  // namespace Norwend::Models
