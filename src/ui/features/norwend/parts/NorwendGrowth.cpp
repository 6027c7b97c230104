/*
 * Chooses which installed facility to tell the player about. TellHowToGrow first looks for an
 * upgrade that runs or is done, and without one falls back on TellOfUpgrade, which picks the best
 * candidate among the others. Both go from the installed entry to the owned item and on to its
 * table row, and pass over an entry where a step finds nothing.
 */
#include "NorwendGrowth.h"

#include <algorithm>
#include <tuple>

#include "core/GameTime.h"
#include "engine/TextFormat.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "models/TheField.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/norwend_facility_struct.h"
#include "world/objects/SelfPlayerFieldData.h"

using Norwend::GameTime;
using Norwend::Models::NorwendFacilityInstallModel;
using Norwend::Zoz::TextOf;

std::string TellOfUpgrade(const char* key) {
    const auto self = Norwend::Models::TheField::Self();
    // Without a player the level is 0, so only upgrades that ask for level 0 pass.
    const std::uint32_t level = self ? self->NorwendLevel : 0;
    Ptr<const NorwendData::NorwendFacilityData> found;
    std::tuple<std::uint64_t, std::uint32_t> best;
    for (const auto& installed : NorwendFacilityInstallModel::GetInstalledFacilityList()) {
        const auto owned = NorwendFacilityInstallModel::GetFacilityInfo(installed.serial);
        if (owned && owned->EvolutionExpirdAt)
            continue;
        const auto row = owned ? NorwendFacilityInstallModel::GetFacilityData(owned->ItemCode) : nullptr;
        const auto next =
            row && row->evolutionCode ? NorwendFacilityInstallModel::GetFacilityData(row->evolutionCode) : nullptr;
        if (!next || next->evolitionUnlockNorwendLevel > level)
            continue;
        // Tuples compare the level first and the floor second: (3, 2) beats (4, 1), and (3, 1)
        // beats (3, 2). On a tie the earlier entry stays.
        const std::tuple place(next->evolitionUnlockNorwendLevel, installed.grid.floor);
        if (!found || place < best) {
            found = row;
            best = place;
        }
    }
    if (!found)
        return "";
    // The level goes into the name only if the same base facility is also installed at another
    // level, where the name alone may not tell them apart.
    const bool hasOther =
        std::ranges::any_of(NorwendFacilityInstallModel::GetInstalledFacilityDataList(), [&](const auto& other) {
            return other->baseFacilityCode == found->baseFacilityCode && other->level != found->level;
        });
    const std::string name =
        hasOther ? FormatText(TextOf("DIC_NORWEND_MENU_SELECTED_PARTS_NAME_FORMAT"), found->name, found->level)
                 : found->name.Str();
    return FormatText(TextOf(key), name);
}

std::string TellHowToGrow() {
    for (const auto& installed : NorwendFacilityInstallModel::GetInstalledFacilityList()) {
        const auto owned = NorwendFacilityInstallModel::GetFacilityInfo(installed.serial);
        const auto row = owned ? NorwendFacilityInstallModel::GetFacilityData(owned->ItemCode) : nullptr;
        // A set end time marks an upgrade. The first one in the list decides, and an end equal to
        // now counts as done.
        if (row && owned->EvolutionExpirdAt)
            return FormatText(
                TextOf(GameTime(owned->EvolutionExpirdAt) <= GameTime::Now() ? "DIC_NORWEND_MENU_UPGRADE_DONE"
                                                                             : "DIC_NORWEND_MENU_UPGRADE_RUNS"),
                row->name);
    }
    return TellOfUpgrade("DIC_NORWEND_MENU_LEVEL_RISES");
}
