#pragma once
#include <map>
#include <optional>

#include "masterdata/StackItem.h"
#include "models/character/CharacterInventoryInfo.h"
#include "protocol/equipment_product_queue_struct.h"
#include "protocol/stack_item_struct.h"

// What equipment is made of. A smith needs up to six kinds of material, so many of each; whichever item of a kind is
// taken, its points decide what becomes of it.

namespace Norwend::Models {

// A kind of material and how many of it are needed.
struct EquipSmithingMaterialInfo {
    EquipSmithingMaterialInfo(std::uint64_t type, std::uint32_t count);

    std::uint64_t MaterialType;
    std::uint32_t Amount;
    std::string MaterialTypeName;
    Ptr<const NorwendData::IconData> MaterialTypeIcon;
};

// A character at the smithy: what it needs, and what it can make of it.
class EquipSmithingCharacterPositionInfo {
public:
    explicit EquipSmithingCharacterPositionInfo(const CharacterInventoryInfo& characterinfo);
    explicit EquipSmithingCharacterPositionInfo(Ptr<const NorwendData::CharacterData> characterData);

    std::uint64_t CharacterBaseCode = 0;
    Ptr<const NorwendData::CharacterData> CharacterData;
    std::string DisplayName;
    Ptr<const NorwendData::EquipProductMaterialData> MaterialData;        // null for who makes nothing
    std::optional<std::vector<EquipSmithingMaterialInfo>> MaterialInfos;  // none in the same case
    NorwendData::List<NorwendData::EquipProductData> ProductDataList;
    Zoz::Rows<NorwendData::ItemData> ProducibleItemList;

    bool IsValid() const { return MaterialData && !ProductDataList.IsAbsent(); }
    std::vector<std::uint64_t> ProductCodeList() const;
    // The best that so many points are enough for.
    Ptr<const NorwendData::EquipProductData> GetEquipProductData(std::uint32_t materialPoint) const;
    bool IsCraftable(std::uint32_t materialPoint) const;
    bool Needs(std::uint64_t materialType) const;

private:
    void SetEquipSmithingCharacterPositionInfo(Ptr<const NorwendData::CharacterData> characterData);
};

// A material that the player has chosen, and how many of it.
struct MaterialAmountInfo {
    Ptr<const NorwendData::StackItem> item;
    std::uint32_t amount = 0;
    Network::mission_protocol::stack_item_struct GetStackItem() const { return {item->id, amount}; }
};

// One order that the smithy proposes, with its points before any bonus.
struct SmithingProductQueueInfo {
    Network::mission_protocol::equipment_product_queue_struct product;
    std::uint32_t materialPoint = 0;
};

// Up to which rarity the player gives away the materials of a kind.
struct MaterialTypeRarityInfo {
    explicit MaterialTypeRarityInfo(std::uint64_t materialType);

    std::uint64_t MaterialType;
    Ptr<const NorwendData::IconData> Icon;
    std::string TypeName;
    std::map<std::uint32_t, bool> RarityInfoDict;  // those that exist, and whether they are taken
    std::uint32_t CurrentRarity = 0;

    void SetupRarity(std::uint32_t rarity);
};

// The items of a kind, those with the most points first.
const Zoz::Rows<NorwendData::StackItem>& SmithingMaterialsOfType(std::uint64_t materialType);

}  // namespace Norwend::Models
