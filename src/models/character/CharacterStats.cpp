/*
 * Turns the stat items of a character into names, texts and numbers for windows. One table,
 * indexed by the item's number, says which text names an item and where its value lies: in the
 * parameters, in a summon's texts or in an equipment status. Items without a parameter fall back
 * to the character's own data, and Speed is handled apart because it is a float. An item outside
 * the table gives "Unknown" or 0.
 */
#include "CharacterStats.h"

#include "engine/AmountText.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/CharacterData.h"
#include "masterdata/STATUS.h"
#include "masterdata/TextOf.h"
#include "models/character/CharacterInventoryInfo.h"

namespace Norwend::Zoz {

namespace {

using Item = CharacterStats::AbilityItems;
using Parameters = Models::CharacterParameterInfo;
using NorwendData::STATUS;

using Summons = SummonsParameterInfo;

// A null pointer or an empty optional marks a source that the item doesn't have; the functions
// below test for it before they read.
struct StatRow {
    const char* nameKey;
    std::string Summons::*ofSummons = nullptr;      // not all are told
    // Points to 32-bit integer members alone, so Speed can't be entered here and its row leaves
    // this null.
    std::int32_t Parameters::*parameter = nullptr;  // for the items that are one
    std::optional<STATUS> ofEquipment = {};
};

// In the order of the items.
const StatRow kRows[] = {
    {"DIC_PARAM_HP", &Summons::HP, &Parameters::Hp, STATUS::MAX_HP},
    {"DIC_PARAM_PHYSICS_ATTACK", &Summons::PhysicalAttack, &Parameters::PhysicsAttack, STATUS::ATK},
    {"DIC_PARAM_MAGIC_ATTACK", &Summons::MagicAttack, &Parameters::MagicAttack, STATUS::MATK},
    {"DIC_PARAM_PHYSICS_DEFENSE", &Summons::PhysicalDefense, &Parameters::PhysicsDefense, STATUS::DEF},
    {"DIC_PARAM_MAGIC_DEFENSE", &Summons::MagicDefense, &Parameters::MagicDefense, STATUS::MDEF},
    {"DIC_PARAM_MOVEMENT", &Summons::Speed},
    {"DIC_PARAM_INTELLIGENCE", &Summons::Intelligence, &Parameters::Intellect, STATUS::INT},
    {"DIC_PARAM_GAVE_DAMAGE_RATE", nullptr, nullptr, STATUS::GAVE_DAMAGE_RATE},
    {"DIC_PARAM_DAMAGE_RATE", nullptr, nullptr, STATUS::DAMAGE_RATE},
    {"DIC_PARAM_STAMINA", &Summons::Stamina},
    {"DIC_PARAM_COST", &Summons::DuelCost},
    {"DIC_PARAM_DECK_COST"},
    {"DIC_PARAM_SUMMON_STATUS_UP_RATE", nullptr, nullptr, STATUS::SUMMON_STATUS_UP_RATE},
    {"DIC_PARAM_AI_TARGET", &Summons::AiTarget},
    {"DIC_PARAM_ELIXIR_TARGET", &Summons::ElixirTarget},
    {"DIC_PARAM_ELIXIR_NUM", &Summons::ElixirNum},
};

constexpr const char* kUnknown = "Unknown";

const StatRow* StatsOf(Item item) {
    // The item's value is the row number, so table and enum must be changed together: Intelligence
    // is 6 and finds the seventh row. NumOfAbilityItems is 16, one past the last row, and gives
    // null, as does a negative number, which turns into a huge index.
    const auto index = static_cast<std::size_t>(item);
    return index < std::size(kRows) ? &kRows[index] : nullptr;
}

std::string Description(const char* key, std::uint32_t number) {
    // The number ends the key: 2 after DIC_PARAM_AI_TARGET_DESC_ looks up
    // DIC_PARAM_AI_TARGET_DESC_2.
    return TextOf(key + std::to_string(number));
}

// The items that don't depend on parameters.
std::string FixedValue(Item item, const Models::CharacterInventoryInfo& character) {
    const auto& data = OrEmpty(character.Data);
    switch (item) {
        case Item::Stamina:
            return std::to_string(character.MaxStamina());
        case Item::DuelCost:
            return std::to_string(data.colosseumCost);
        case Item::DeckCost:
            return std::to_string(data.deckCost);
        case Item::AiTarget:
            return Description("DIC_PARAM_AI_TARGET_DESC_", data.aiTargetType);
        case Item::FluctuatElixirTraget:
            return Description("DIC_PARAM_ELIXIR_TARGET_DESC_", data.fluctuatCostTarget);
        case Item::FluctuatElixirNum:
            return std::to_string(data.fluctuatCostNum);
        default:
            // Also reached by items that have a row but no parameter and no case here, such as
            // DamageIncrease.
            return kUnknown;
    }
}

template <class T>
CharacterStatsExtensions::DisplayStats Capped(T value, T limit) {
    // A value equal to the limit isn't marked: 1000 against 1000 gives false, while 1200 against
    // 1000 shows 1000 and gives true.
    return {AmountText(std::min(value, limit)), value > limit};
}

}  // namespace

std::string CharacterStatsExtensions::ToDisplayName(Item item) {
    const StatRow* row = StatsOf(item);
    return row ? TextOf(row->nameKey) : kUnknown;
}

std::string CharacterStatsExtensions::ToDisplayValue(Item item, const Models::CharacterInventoryInfo& characterInfo,
                                                     const Parameters& parameterInfo) {
    // Must come before the table lookup: the row of Speed has no parameter, so FixedValue would
    // answer "Unknown".
    if (item == Item::Speed)
        return AmountText(parameterInfo.Speed);
    const StatRow* row = StatsOf(item);
    return row && row->parameter ? AmountText(parameterInfo.*row->parameter) : FixedValue(item, characterInfo);
}

std::string CharacterStatsExtensions::ToDisplayValue(Item item, const SummonsParameterInfo& info) {
    const StatRow* row = StatsOf(item);
    // A row without a summon text, such as that of DeckCost, gives an empty string; "Unknown" is
    // kept for items without a row.
    return !row ? kUnknown : row->ofSummons ? info.*row->ofSummons : "";
}

CharacterStatsExtensions::DisplayStats CharacterStatsExtensions::LimitToDisplayValue(
    Item item, const Models::CharacterInventoryInfo& characterInfo, const Parameters& limitParameter) {
    const StatRow* row = StatsOf(item);
    // Items without a parameter have no limit, so isLimit stays false. Past this check row is
    // valid and has a parameter, unless the item is Speed, which doesn't use it.
    if (item != Item::Speed && !(row && row->parameter))
        return {FixedValue(item, characterInfo)};
    const auto current = characterInfo.AnimaEnhanceInvokedParameterInfo();
    return item == Item::Speed ? Capped(current->Speed, limitParameter.Speed)
                               : Capped((*current).*row->parameter, limitParameter.*row->parameter);
}

// Five stats alone have an individual value; the others, Speed and Intelligence among them, give
// 0.
int CharacterStatsExtensions::ToIndividualValue(Item item, const Models::CharacterInventoryInfo& characterInfo) {
    const auto& value = characterInfo.IndividualValue;
    switch (item) {
        case Item::HP:
            return static_cast<int>(value.hp);
        case Item::PhysicalAttack:
            return static_cast<int>(value.physics_attack);
        case Item::MagicAttack:
            return static_cast<int>(value.magic_attack);
        case Item::PhysicalDefense:
            return static_cast<int>(value.physics_defense);
        case Item::MagicDefense:
            return static_cast<int>(value.magic_defense);
        default:
            return 0;
    }
}

float CharacterStatsExtensions::ToValue(Item item, const Parameters& parameterInfo) {
    if (item == Item::Speed)
        return parameterInfo.Speed;
    const StatRow* row = StatsOf(item);
    // A float holds whole numbers exactly up to 16777216; larger ones may be rounded.
    return row && row->parameter ? static_cast<float>(parameterInfo.*row->parameter) : 0;
}
int CharacterStatsExtensions::ToValue(Item item, const NorwendData::ArmorParam& armorParam) {
    const StatRow* row = StatsOf(item);
    // Items without an equipment status in the table, such as Speed and Stamina, give 0.
    return row && row->ofEquipment ? armorParam.Get(*row->ofEquipment) : 0;
}

}  // namespace Norwend::Zoz
