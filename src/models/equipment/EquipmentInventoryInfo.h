#pragma once
#include "masterdata/ArmorParam.h"
#include "models/equipment/EquipmentBoardInfo.h"
#include "models/inventory/ItemInventoryInfo.h"

namespace Norwend::Models {

class CharacterInventoryInfo;

// Equipment that the player owns, a count of each kind, or the piece that a character wears with all that was made of
// it.
class EquipmentInventoryInfo : public ItemInventoryInfo {
public:
    EquipmentInventoryInfo(std::uint64_t itemCode, std::uint32_t count) { Set(itemCode, count); }
    void Set(std::uint64_t itemCode, std::uint32_t count);
    std::int32_t ItemCodeToken() const override { return 1; }

    Ptr<const NorwendData::ItemData> Data;
    std::uint32_t Level = 0;  // steps of its limit break
    std::uint32_t EnhanceLevel = 0;
    std::uint32_t Count = 0;
    NorwendData::ArmorParam BaseArmorParam, NowArmorParam;  // now: with all of the following
    NorwendData::ArmorParam AuxiliaryArmorsParam, SlotEnhanceArmorParam;
    Shared<const EquipmentBoardInfo> equipmentBoardInfo;  // of a worn piece
    Ref<const CharacterInventoryInfo> CharacterInfo;      // who wears it

    void SetCharacterInfo(const CharacterInventoryInfo& character);
    void UpdateCharacterInfo();
    void UpdateEquipmentBoardInfo(std::uint32_t baseBoardCode, std::uint32_t extraBoardCode,
                                  std::uint32_t recommendation, const EquipmentBoardInfo::Bits& openslot,
                                  const EquipmentBoardInfo::Bits& extraslot);

    std::uint32_t MaxAwakeningValue() const;
    std::uint32_t CurrentAwakeningValue() const { return equipmentBoardInfo ? equipmentBoardInfo->AwakeCount : 0; }
    bool IsEquippableItem(Ptr<const NorwendData::CharacterData> character) const;
    bool IsEquippableItem(Ptr<const NorwendData::CharacterData> character, std::uint8_t slot) const;

    NorwendData::ArmorParam GetArmorParameter() const;
    static NorwendData::ArmorParam GetAuxiliaryArmorParameter(const std::vector<std::uint64_t>& codes);
    NorwendData::ArmorParam GetSlotEnhanceAromorParameter() const;
};

}  // namespace Norwend::Models
