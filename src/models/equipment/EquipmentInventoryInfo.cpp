/*
 * Works out the stats of one kind of equipment, alone or as worn by a character. Set looks the
 * item up by its code and starts both parameter sets from its plain values. SetCharacterInfo then
 * notes the wearer, and UpdateCharacterInfo copies the levels of the worn piece and rebuilds the
 * bonuses. The sum ends up in NowArmorParam, which UpdateEquipmentBoardInfo puts together last,
 * since it needs the other parts to be ready.
 */
#include "EquipmentInventoryInfo.h"

#include <cmath>

#include "masterdata/CharacterData.h"
#include "masterdata/ItemData.h"
#include "masterdata/lookups/Equipment.h"
#include "masterdata/lookups/Items.h"
#include "models/character/CharacterInventoryInfo.h"

namespace Norwend::Models {

using NorwendData::ArmorParam;
using Zoz::ItemTableHelper;

void EquipmentInventoryInfo::Set(std::uint64_t itemCode, std::uint32_t count) {
    ItemCode = itemCode;
    Data = ItemTableHelper::GetEquipment(itemCode);
    Level = EnhanceLevel = 0;
    Count = count;
    // GetArmorParameter reads Data, so the lookup has to come first; without Data both sets are
    // empty.
    BaseArmorParam = NowArmorParam = GetArmorParameter();
}

// ---- On a character

void EquipmentInventoryInfo::SetCharacterInfo(const CharacterInventoryInfo& character) {
    CharacterInfo = &character;
    UpdateCharacterInfo();
}

void EquipmentInventoryInfo::UpdateCharacterInfo() {
    if (!CharacterInfo)
        return;
    const auto& worn = CharacterInfo->Equipments;
    const auto piece =
        std::find_if(worn.begin(), worn.end(), [this](const auto& equipped) { return equipped.itemcode == ItemCode; });
    // A piece that the character doesn't wear keeps the levels and parameters it had.
    if (piece == worn.end())
        return;
    Level = piece->limitbreakcount;
    EnhanceLevel = piece->enhance_level;
    BaseArmorParam = GetArmorParameter();
    std::vector<std::uint64_t> auxiliaries;
    for (const auto& auxiliary : piece->aux_equipment)
        auxiliaries.push_back(auxiliary.itemcode);
    AuxiliaryArmorsParam = GetAuxiliaryArmorParameter(auxiliaries);
    // This reads EnhanceLevel and BaseArmorParam, so both have to be refreshed before it runs.
    SlotEnhanceArmorParam = GetSlotEnhanceAromorParameter();
    const auto& enhance = Zoz::OrEmpty(Zoz::OrEmpty(Data).enhance);
    UpdateEquipmentBoardInfo(enhance.equipmentBoardCode, piece->boardcode, enhance.recommendation,
                             piece->openslot.normal, piece->openslot.extra);
}

void EquipmentInventoryInfo::UpdateEquipmentBoardInfo(std::uint32_t baseBoardCode, std::uint32_t extraBoardCode,
                                                      std::uint32_t recommendation,
                                                      const EquipmentBoardInfo::Bits& openslot,
                                                      const EquipmentBoardInfo::Bits& extraslot) {
    equipmentBoardInfo =
        Shared<const EquipmentBoardInfo>::Make(baseBoardCode, extraBoardCode, recommendation, openslot, extraslot);
    // Starting again from the base keeps repeated updates from piling the same bonuses on top of
    // each other.
    NowArmorParam = BaseArmorParam;
    for (const ArmorParam& more : {SlotEnhanceArmorParam, AuxiliaryArmorsParam, equipmentBoardInfo->armorParam})
        NowArmorParam = ItemTableHelper::AddArmorParam(NowArmorParam, more);
}

std::uint32_t EquipmentInventoryInfo::MaxAwakeningValue() const {
    // Without a wearer the extra count is 0. An extra of 2, a Level of 3 and a default of 1 give
    // 6.
    const std::int32_t extra = CharacterInfo ? CharacterInfo->ExtraEquipmentLimitBreakCount : 0;
    return static_cast<std::uint32_t>(extra) + Level + Zoz::OrEmpty(Data).defaultAwakeLevel;
}

// ---- Parameters

ArmorParam EquipmentInventoryInfo::GetArmorParameter() const {
    return Data ? ItemTableHelper::GetTotalArmorParam(*Data) : ArmorParam();
}

ArmorParam EquipmentInventoryInfo::GetAuxiliaryArmorParameter(const std::vector<std::uint64_t>& codes) {
    ArmorParam total;
    // Codes of 0 and codes with no equipment behind them add nothing, so an empty list gives empty
    // parameters.
    for (const std::uint64_t code : codes)
        if (const auto item = code ? ItemTableHelper::GetEquipment(code) : nullptr)
            total = ItemTableHelper::AddArmorParam(total, ItemTableHelper::GetAuxiliaryArmorParam(*item));
    return total;
}

ArmorParam EquipmentInventoryInfo::GetSlotEnhanceAromorParameter() const {
    ArmorParam bonus;
    if (!Data)
        return bonus;
    const float rate = Zoz::EquipmentSlotEnhanceTableHelper::GetEnhanceRate(Data->equipBaseCharacterCode,
                                                                            Data->equipSlot, EnhanceLevel);
    // Only these five stats are raised; the rest of the bonus stays as constructed.
    for (auto value :
         {&ArmorParam::vitality, &ArmorParam::atk, &ArmorParam::def, &ArmorParam::matk, &ArmorParam::mdef}) {
        // The share comes from the base value alone, and the cast below drops what is left of the
        // fraction: a rate of 0.25 on a base of 50 gives 12.5, which counts as 12.
        const float raised = rate * static_cast<float>(BaseArmorParam.*value);
        // Rounded to five decimal places first: 52.999996 counts as 53.
        bonus.*value = static_cast<std::int32_t>(std::nearbyint(static_cast<double>(raised) * 1e5) / 1e5);
    }
    return bonus;
}

// ---- Who may wear it

bool EquipmentInventoryInfo::IsEquippableItem(Ptr<const NorwendData::CharacterData> character) const {
    return character && ItemTableHelper::IsEquippableItem(Data, character->baseCharacterCode);
}
bool EquipmentInventoryInfo::IsEquippableItem(Ptr<const NorwendData::CharacterData> character,
                                              std::uint8_t slot) const {
    return character && ItemTableHelper::IsEquippableItem(Data, character->baseCharacterCode, slot);
}

}  // namespace Norwend::Models
