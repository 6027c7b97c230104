/*
 * Answers what the player's accessory factory allows, from its level alone. That level is
 * optional: no value means that no factory is installed, which fails each rarity check and picks a
 * different message for the dialog.
 */
#include "AccessoryHelper.h"

#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringTableHelper.h"
#include "models/accessory/AccessoryInventoryInfo.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend;

static std::optional<std::uint32_t> FactoryLevel() {
    return Models::NorwendFacilityInstallModel::Get().AccessoryFactoryLevel();
}

bool AccessoryHelper::IsInstalledFacility() {
    return FactoryLevel().has_value();
}
bool AccessoryHelper::IsSatisfiedFacilityLevel(std::int32_t rarity) {
    const auto level = FactoryLevel();
    // Both sides are compared as 64-bit signed numbers, since a negative rarity would turn into a
    // huge unsigned one. Level 3 satisfies rarity 3 but not 4.
    return level && std::int64_t{*level} >= rarity;
}
bool AccessoryHelper::ValidateFacilityFunction(const Models::AccessoryInventoryInfo& info, bool isShowDialog) {
    const bool isSatisfied = IsSatisfiedFacilityLevel(info.Rarity());
    // The dialog only explains the refusal; the result is the same without it.
    if (!isSatisfied && isShowDialog)
        CommonDialogManager::Open_Ok(
            Zoz::StringTableHelper::Get(IsInstalledFacility() ? "DIC_ACCESSORIES_FACILITY_FUNCTION_NOT_SATISFIED_LEVEL"
                                                              : "DIC_ACCESSORIES_FACILITY_FUNCTION_NOT_INSTALLED"));
    return isSatisfied;
}
bool AccessoryHelper::ShouldRarityWarning(std::int32_t rarity) {
    return rarity >= static_cast<std::int64_t>(Zoz::GameSettingsHelper::AccessoryRemoveWarningRarity());
}
