#pragma once
#include "models/inventory/EvolutionMaterials.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

// What the player's Norwend is built of, and what it could be built of.
struct OwnedNorwend {
    using Parts = ItemInventoryModel::List<NorwendPartsInventoryInfo>;

    static void UpdateAllNorwendEquipmentStatuses();  // what is in use now
    static Parts FindNorwendIdleParts();
    // Of a category, but those that are fitted.
    static Parts FindNorwendPartsByCategoryWithIdleParts(
        std::uint32_t category, const std::vector<Network::mission_protocol::equip_norwend_parts_struct>& fitted);
    // The first of each code, by code.
    static OrderedMap<std::uint64_t, Shared<NorwendPartsInventoryInfo>>
    GetNorwendPartsItemInventoryInfoDictionaryByGroupId(std::uint64_t groupId);
    static bool NorwendPartsInstalledCheck(const NorwendPartsInventoryInfo& part);
    static bool IsEquipmentParts(std::uint32_t serial);
    static bool IsEquipmentPartsKVB(std::uint32_t serial);
    static bool CanEquipParts(std::uint64_t partCode);  // a place for its category is free
    // Parts that nobody would miss.
    static std::vector<std::uint32_t> GetMaterialSerialList(std::uint64_t itemCode);
    static std::int32_t GetMaterialCount(std::uint64_t itemCode) {
        return static_cast<std::int32_t>(GetMaterialSerialList(itemCode).size());
    }
    static bool IsReinforceNorwendParts();                      // something of it evolves now
    static bool IsReinForceNorwendParts(std::uint32_t serial);  // or a facility
    // Reports what it takes, and whether the player has all of it.
    static bool IsCanEvolutionNorwendParts(std::uint32_t evolutionCostCode, std::uint32_t serial,
                                           std::uint32_t applicableCrystalRate, const EvolutionMaterials& report = {});
};

}  // namespace Norwend::Models
