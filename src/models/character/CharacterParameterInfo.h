#pragma once
#include <map>
#include <span>

#include "masterdata/Rows.h"
#include "models/character/CharacterStats.h"

namespace Norwend::Models {

class EquipmentInventoryInfo;

// What equipment, skills and the like bring to each value: something to add, or a factor.
struct AddCharacterParameterInfo {
    float Hp, PhysicsAttack, PhysicsDefense, MagicAttack, MagicDefense, Speed, Intellect;
};
struct CharacterParameterAdderInfo : AddCharacterParameterInfo {
    CharacterParameterAdderInfo() : AddCharacterParameterInfo{} {}
};
struct CharacterParameterMultiplierInfo : AddCharacterParameterInfo {
    CharacterParameterMultiplierInfo() : AddCharacterParameterInfo{1, 1, 1, 1, 1, 1, 1} {}
};
struct PassiveSkillParameterInfo {
    CharacterParameterAdderInfo Adder;
    CharacterParameterMultiplierInfo Multiplier;
};

// The status values of a character. The server takes them as the client works them out: in single precision, step by
// step, as written.
struct CharacterParameterInfo {
    static constexpr float RARITY_UP_STATUS_INCREASE_RATE = 1.5f;

    std::uint32_t Level = 1;
    std::int32_t Hp = 0, PhysicsAttack = 0, PhysicsDefense = 0, MagicAttack = 0, MagicDefense = 0;
    float Speed = 0;
    std::int32_t Intellect = 0;
    std::uint32_t ExpCode = 0;

    Ptr<const NorwendData::CharacterExpData> ExpData() const;

    // By growth alone; null for a level to which the character doesn't grow.
    static Shared<const CharacterParameterInfo> GetCharacterParameterInfo(const NorwendData::CharacterData& data,
                                                                          std::uint32_t level);
    static Shared<const CharacterParameterInfo> GetCharacterParameterInfo(const CharacterInventoryInfo& info);
    static Shared<const CharacterParameterInfo> GetCharacterParameterInfo(const CharacterInventoryInfo& info,
                                                                          std::uint32_t level);

    using Adders = std::span<const CharacterParameterAdderInfo>;
    using Multipliers = std::span<const CharacterParameterMultiplierInfo>;
    static CharacterParameterInfo Add(const CharacterParameterInfo& info, Adders adderList);
    static CharacterParameterInfo Add(const CharacterParameterInfo& info, const CharacterParameterAdderInfo& adder) {
        return Add(info, Adders(&adder, 1));
    }
    // Rates add up: twice 10 % more is 20 % more.
    static CharacterParameterInfo Multiply(const CharacterParameterInfo& info, Multipliers multiplierList);
    static constexpr float ConvertToMultiplieValue(float percent) { return percent / 100 + 1; }

    static CharacterParameterAdderInfo GetEquipmentParameterAdderInfo(const EquipmentInventoryInfo& equipment);
    static PassiveSkillParameterInfo GetPassiveSkillParameterInfo(std::uint32_t passiveSkillCode);
    static PassiveSkillParameterInfo GetPassiveSkillParameterInfo(std::uint32_t type, float effectValue);

    // What has risen, as windows write it.
    using Rises = std::map<CharacterStats::AbilityItems, std::string>;
    friend Rises operator-(const CharacterParameterInfo& after, const CharacterParameterInfo& before);

    // Some battles let nobody be stronger than a character of one rarity and level. Null where there is no such limit.
    static Shared<const CharacterParameterInfo> GetParameterLimitInfo(Ptr<const CharacterInventoryInfo> info,
                                                                      const NorwendData::ParameterLimit& limit);
    static bool IsParameterLimit(Ptr<const CharacterInventoryInfo> info, const NorwendData::ParameterLimit& limit);
};

}  // namespace Norwend::Models
