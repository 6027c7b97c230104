#pragma once
#include <array>

#include "models/AccessoryInventoryInfo.h"
#include "models/Model.h"

namespace Norwend::Models {

// How the player has narrowed the lists of what there is. In most masks 0 is no condition and value v of its
// enumeration is bit v - 1.
class InventoryFilterModel : public Model<InventoryFilterModel> {
public:
    enum class eIconDisp { Attribute, Role, Party, Cost, Off };
    enum eAttributeFilter { AttributeNone, Fire, Water, Wind, Ground, Dark, Light, Origin };
    enum eRoleFilter { RoleNone, Tank, Attacker, MKnight, Shooter, Magic, Healer, Buffer, Jammer, Trick };
    enum eRaceFilter { RaceNone, Human, Ork, Dwarf, Elf, Gassy, Lizard, Ancient, Wajin, Beast };
    using EffectTypes = std::vector<std::uint32_t>;

    struct CharacterFilter {
        eIconDisp IconDisp = eIconDisp::Attribute;
        std::int32_t AttributeFilter = 0, RoleFilter = 0, RaceFilter = 0, RarityFilter = 0, GenderFilter = 0;
        bool IsChange = false;
        std::string NameFilter;
        std::int32_t LeaderSkillFilter = 0;  // a skill's code
        EffectTypes AbnormalConditionAttackFilter, AbnormalConditionResistanceFilter, PassiveSkillFilter;
        // Everything that a list names, or anything of it.
        bool IsAllAbnormalConditionAttackFilter = false, IsAllAbnormalConditionResistanceFilter = false,
             IsAllPassiveSkillFilter = false;
        std::int32_t RangeTypeFilter = 0, SkillHitTypeFilter = 0, DamageTypeFilter = 0, HitAttributeTypeFilter = 0;
        bool IsAllSkillDetailFilter = false;

        bool HasSkillDetails() const {
            return RangeTypeFilter || SkillHitTypeFilter || DamageTypeFilter || HitAttributeTypeFilter;
        }
    };
    struct EquipmentFilter {
        std::int32_t EquipTypeFilter = 0, RaceFilter = 0, RarityFilter = 0;
    };
    struct AccessoryFilter {
        std::int32_t MarkFilter = 0;
        std::string EquipmentFilter;  // the text of the choice: worn, stored, or empty
        std::vector<std::int32_t> EffectTypeFilter;
        std::int32_t RarityFilter = 0;
        std::int32_t ParameterFilter = 0;
        std::array<float, 4> ParameterNumFilters{0, 999, 0, 99.9f};  // from and to, for values and for rates
    };

    CharacterFilter Character;
    EquipmentFilter Equipment;
    AccessoryFilter Accessory;

    // The tables' own numbers as the filters count them.
    static eAttributeFilter ConvertEnumAttribute(std::int32_t attribute);
    static eRaceFilter ConvertEnumRace(std::int32_t race);
    static eRoleFilter ConvertEnumRole(std::uint32_t role);
    static std::int32_t ConvertEnumGender(std::int32_t gender);

    // True: hidden.
    static bool IsFilteringAttribute(std::int32_t flag, std::int32_t attribute);
    static bool IsFilteringRace(std::int32_t flag, std::int32_t race);
    static bool IsFilteringRole(std::int32_t flag, std::uint32_t role);
    static bool IsFilteringRarity(std::int32_t flag, std::int32_t rarity);
    static bool IsFilteringPartsCategory(std::int32_t flag, std::int32_t category);
    static bool IsFilteringAccessoryMark(std::int32_t filter, std::uint32_t sourceMark);
    static bool IsFilteringEquipment(const std::string& filter, bool isEquiped, const std::string& haveStr,
                                     const std::string& houseStr);
    static bool IsFilteringAbilityType(const std::vector<std::int32_t>& filter,
                                       const AccessoryInventoryAbilityModel::List& abilityies);
    static bool IsFilteringAccessoryParameter(std::int32_t flag, const std::array<float, 4>& parameters,
                                              const AccessoryInventoryAbilityModel::List& abilityies);

    // Those that pass, in their order.
    static std::vector<Shared<AccessoryInventoryInfo>> FilterAccessoryAbility(
        const AccessoryFilter& filter, const std::vector<Shared<AccessoryInventoryInfo>>& source);
};

}  // namespace Norwend::Models
