#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/InventoryFilterModel.h"

namespace Norwend::Models {

// Which characters pass the player's filter, and what is known of them for it.
struct CharacterFiltering {
    using Filter = InventoryFilterModel::CharacterFilter;
    using EffectTypes = std::vector<std::uint32_t>;
    using SkillCodes = std::vector<std::uint64_t>;

    static bool IsFilteringCharacter(const CharacterInventoryInfo& character, const Filter& filter);  // true: it passes
    static bool IsExistFilteringCharacter(Ptr<const Filter> filter);  // the player owns one that does
    // Of what a character is and has now, or (`isAll`) of all that it could have.
    static EffectTypes GetAbnormalConditionSkillEffectTypes(bool isAll, const CharacterInventoryInfo& character);
    static EffectTypes GetAbnormalConditionrResistanceEffectTypes(bool isAll, const CharacterInventoryInfo& character);
    static EffectTypes GetPossenssionCostumeEffectType(bool isAll, const CharacterInventoryInfo& character);
    static EffectTypes GetCostumeEffectType(const Zoz::Rows<NorwendData::CostumeTableData>& costumes);
    static EffectTypes GetPassiveSkillEffectType(bool isAll, const CharacterInventoryInfo& character);
    static SkillCodes GetCurrentCharacterSkillActionCodes(const CharacterInventoryInfo& character);
    static SkillCodes GetAllCharacterSkillActionCodes(std::uint64_t baseCharacterCode);
    // Some skill has one of the chosen ranges, numbers of hits, kinds of damage or attributes.
    static bool IsSkillDetailFiltering(const Filter& filter, const CharacterInventoryInfo& character);
    static constexpr std::uint32_t AbnormalConditionResistanceEffectTypeBit = 2;
};

}  // namespace Norwend::Models
