#pragma once
#include "masterdata/Rows.h"
#include "protocol/individual_value_struct.h"

namespace Norwend::Models {

// The computed status of a character.
struct CharacterParameterInfo {
    std::uint32_t Level = 1;
    std::int32_t Hp = 0, PhysicsAttack = 0, PhysicsDefense = 0, MagicAttack = 0, MagicDefense = 0;
    float Speed = 0;
    std::int32_t Intellect = 0;
};

// A piece of equipment that a character wears.
struct EquipmentInventoryInfo {
    NorwendData::ArmorParam NowArmorParam;
};

// A character or beast that the player owns.
class CharacterInventoryInfo : public Tracked {
public:
    struct SkillSet {
        std::uint64_t defaultSkillCode = 0;
        std::vector<std::uint64_t> activeSkillCodeList;
        std::vector<std::uint32_t> passiveSkillCodeList;
    };

    std::uint32_t Serial = 0;
    std::uint64_t ItemCode = 0;
    std::string Name;
    std::uint32_t Level = 0;
    std::uint64_t Expericence = 0;
    Ptr<const NorwendData::CharacterData> Data;
    bool IsMonster = false;
    SkillSet Skill;
    Network::mission_protocol::individual_value_struct IndividualValue;

    std::uint32_t MaxStamina() const;
    // With equipment, passive skills and anima enhancement.
    Shared<const CharacterParameterInfo> AnimaEnhanceInvokedParameterInfo() const;
    std::vector<Shared<EquipmentInventoryInfo>> EquipmentInventoryInfos() const;
    Zoz::Rows<NorwendData::PassiveSkillData> GetPassiveSkillDataListAfterAnimaEnhance() const;
};

}  // namespace Norwend::Models
