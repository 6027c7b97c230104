// Questions and ways out that several features share.
#include <fmt/format.h>

#include "core/settings/PlatformConfigs.h"
#include "engine/Device.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/TheField.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/shop/UIPurchaseWindow.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using Norwend::Models::NorwendFacilityInstallModel;
using Norwend::Models::OwnedNorwend;
using Norwend::Zoz::GameSettingsHelper;
using Norwend::Zoz::TextOf;

// ---- A letter to the makers

static std::string ReachabilityName(Device::Reachability reachability) {
    // The enum's value is the index, so the order here has to follow Device::Reachability, and a
    // new value there needs its name here.
    static constexpr const char* kNames[] = {"NotReachable", "ReachableViaCarrierDataNetwork",
                                             "ReachableViaLocalAreaNetwork"};
    return kNames[static_cast<int>(reachability)];
}

// What may not stand in an address as it is.
static std::string Escaped(std::string_view address) {
    // Works byte by byte: a space becomes %20, and an "é" in UTF-8 becomes %C3%A9. The percent
    // sign itself passes unchanged, so what the form has already escaped isn't escaped twice. The
    // cast to unsigned char keeps high bytes at two digits where char is signed.
    std::string escaped;
    for (const char c : address)
        if (c > ' ' && c < 127 && std::string_view("\"<>\\^`{|}").find(c) == std::string_view::npos)
            escaped += c;
        else
            escaped += fmt::format("%{:02X}", static_cast<unsigned char>(c));
    return escaped;
}

void CommonDialogManager::Open_OfficialMailForm() {
    const std::string form = GameSettingsHelper::OfficialMailForm();
    if (form.empty())  // a world in maintenance hasn't told it yet
        return Open_Ok(TextOf("DIC_ERROR_COMMUNICATION"), {}, true);
    const auto& device = Device::Now();
    // The form's places are filled in this order: model, reachability, platform, system. Escaping
    // comes after the filling, because a device's model or system may hold spaces.
    Device::OpenUrl(Escaped(FormatText(form, device.model, ReachabilityName(device.reachability),
                                       PlatformConfigs::PlatformName, device.system)));
}

// ---- Stones that are short

void CommonDialogManager::Open_StoneCharge(const std::string& text, const ResultAction& yes_action,
                                           const ResultAction& no_action, bool isDisplayCommonLayer, bool isFromLottery,
                                           bool useScroll) {
    // Without a manager no question is asked, and neither yes_action nor no_action is called.
    auto* manager = GetInstance().Get();
    if (!manager)
        return;
    ResultAction buy(manager, [isFromLottery] {
        UIPurchaseWindow::OpenPurchaseWindow(UIPurchaseWindow::PurchaseLineupType::Stone, true, {}, isFromLottery);
    });
    // The purchase and the caller's yes_action are joined into one action, so a single Yes serves
    // both. An empty text falls back to the common question about missing stones.
    Open_YesNo(text.empty() ? TextOf("DIC_CMN_STONE_NOT_ENOUGH_CHARGE") : text, buy += yes_action, no_action,
               isDisplayCommonLayer, {}, {}, useScroll);
}

// ---- The way to a facility

void CommonDialogManager::CheckInstalledNorwendFacility(std::uint64_t facilityID, const Callback<>& onInstalled,
                                                        const Callback<>& onHasInventory,
                                                        const Callback<>& onReleasable,
                                                        const Callback<>& onCantRelease) {
    // Goes through four cases in turn: in use, owned, not yet released, and for sale. Each ends in
    // exactly one of the four callbacks, so a caller can rely on one answer. The order matters: an
    // owned facility leads to the inventory even if the player's level would be too low to buy it.
    if (NorwendFacilityInstallModel::Get().Granted().EquipmentLimitBreak) {
        onInstalled();
        return;
    }
    const std::string why = TextOf("DIC_EQUIP_BOARD_TRAINING_FACILITY_ERROR_MSG");
    const auto owned = NorwendFacilityInstallModel::GetFacilityInventory();
    const auto manager = GetInstance();
    if (std::any_of(owned.begin(), owned.end(), [&](const auto& item) { return item->ItemCode == facilityID; })) {
        using Inventory = UIInventoryWindowBase;
        // The inventory opens even without a manager, but then the statuses aren't refreshed
        // through OnPreSetup.
        ShowInventoryOptions options{.showItemCode = facilityID};
        if (manager)
            options.onPreSetup = {manager.Get(), &CommonDialogManager::OnPreSetup};
        // The reason isn't among the options, so it has to be left here before ShowInventory is
        // called.
        Inventory::Wishes.NeededFor = why;
        Inventory::ShowInventory(Inventory::InventoryWindowCategory::Norwend,
                                 Inventory::InventoryTabType::NorwendFacility, options);
        // Called right after the request to show the inventory; it doesn't wait for the player to
        // install anything.
        onHasInventory();
        return;
    }
    const auto facility = Norwend::Zoz::NorwendFacilityTableHelper::GetItem(facilityID);
    const auto self = Norwend::Models::TheField::Self();
    // Without a player the level counts as 0. If the facility needs level 5, then 4 gets the
    // dialog and 5 goes on to the shop. A facility without a master row skips this check.
    const std::uint64_t level = self ? self->NorwendLevel : 0;
    if (facility && level < facility->evolitionUnlockNorwendLevel) {
        Open_Ok(
            FormatText(TextOf("DIC_CMN_NOT_RELEASED_FACILITY"), facility->evolitionUnlockNorwendLevel, facility->name));
        onCantRelease();
        return;
    }
    constexpr std::uint32_t kFacilities = 90;
    UIShopWindow::OpenShopWindow(GameSettingsHelper::NorwendCoreShopCode(), kFacilities, {}, {}, true, facilityID, why);
    onReleasable();
}

// Refreshes once at once, since the listener only hears of later changes of mode.
void CommonDialogManager::OnPreSetup(UIInventoryWindowBase& inventoryWindowBase) {
    inventoryWindowBase.OnChangedInventoryMode.Add(this, &CommonDialogManager::ChangeInventoryMode);
    ChangeInventoryMode();
}

// Both windows show what is installed now.
void CommonDialogManager::ChangeInventoryMode() {
    OwnedNorwend::UpdateAllNorwendEquipmentStatuses();
}
