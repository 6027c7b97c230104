#pragma once
#include <string>

#include "masterdata/Forward.h"

namespace NorwendData {
struct ArmorParam;
}
namespace Norwend::Models {
class CharacterInventoryInfo;
struct CharacterParameterInfo;
}  // namespace Norwend::Models

// The stat items of a character as windows list them.

struct CharacterStats {
    enum class AbilityItems {
        HP,
        PhysicalAttack,
        MagicAttack,
        PhysicalDefense,
        MagicDefense,
        Speed,
        Intelligence,
        DamageIncrease,
        DamageDecrease,
        Stamina,
        DuelCost,
        DeckCost,
        SummonStatusUp,
        AiTarget,
        FluctuatElixirTraget,
        FluctuatElixirNum,
        NumOfAbilityItems
    };
    enum class EquipmentType { MAIN, SUB };
};

// What a window tells of somebody whom a skill summons.
struct SummonsParameterInfo {
    std::string HP, PhysicalAttack, MagicAttack, PhysicalDefense, MagicDefense, Speed, Intelligence, Stamina, DuelCost,
        AiTarget, ElixirTarget, ElixirNum;
};

namespace Norwend::Zoz {

struct CharacterStatsExtensions {
    using Item = CharacterStats::AbilityItems;
    struct DisplayStats {
        std::string displayText;
        bool isLimit = false;  // the text shows the limit, since the value is above it
    };

    static std::string ToDisplayName(Item item);
    static std::string ToDisplayValue(Item item, const Models::CharacterInventoryInfo& characterInfo,
                                      const Models::CharacterParameterInfo& parameterInfo);
    static std::string ToDisplayValue(Item item, const SummonsParameterInfo& info);
    // The character's own value, or the limit when it is lower.
    static DisplayStats LimitToDisplayValue(Item item, const Models::CharacterInventoryInfo& characterInfo,
                                            const Models::CharacterParameterInfo& limitParameter);
    static int ToIndividualValue(Item item, const Models::CharacterInventoryInfo& characterInfo);
    static float ToValue(Item item, const Models::CharacterParameterInfo& parameterInfo);  // 0 where it is none of them
    static int ToValue(Item item, const NorwendData::ArmorParam& armorParam);              // what equipment adds
};

}  // namespace Norwend::Zoz
