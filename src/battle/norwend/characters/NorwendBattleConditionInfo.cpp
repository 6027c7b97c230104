/*
 * Turns the condition codes that the server reports for one object into masterdata rows, and the
 * rows into one rate for each effect type. RequestUpdate replaces the record and rebuilds rows and
 * rates together, so they agree once it returns; IsActingCondition asks the rows, not the rates.
 */
#include "NorwendBattleConditionInfo.h"

#include <algorithm>

#include "masterdata/KVBConditionEffectData.h"
#include "masterdata/NorwendBattleConditionData.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/enum_norwendbattle_condition_effect_type.h"

using EffectType = Norwend::Network::mission_protocol::enum_norwendbattle_condition_effect_type;

bool NorwendBattleConditionInfo::RequestUpdate(Record conditions) {
    // Both lists are put in order by code, so the same conditions sent in another order don't
    // count as a change.
    for (auto* list : {&conditions.normal, &conditions.extra})
        std::stable_sort(list->begin(), list->end(), [](const auto& a, const auto& b) { return a.code < b.code; });
    // Before the first call conditions_ holds nothing and differs even from an empty record, so
    // the rates get filled then too.
    if (conditions_ == conditions)
        return false;
    conditions_ = std::move(conditions);
    actingConditionList.clear();
    for (const auto* list : {&conditions_->normal, &conditions_->extra})
        for (const auto& condition : *list)
            if (const auto row = Norwend::Zoz::NorwendBattleTableHelper::GetConditionData(condition.code))
                actingConditionList.push_back(row);
    WorkOutRates();
    return true;
}

void NorwendBattleConditionInfo::WorkOutRates() {
    for (std::int32_t type = EffectType::unusing; type < EffectType::end; ++type)
        CurrentConditionEffectRate[type] = 1;
    // Values add up instead of multiplying: 0.2 and 0.3 of one type give 1.5. A type outside the
    // map is passed over.
    for (const auto& condition : actingConditionList)
        for (const auto& effect : condition->conditionEffectList)
            if (const auto rate = CurrentConditionEffectRate.find(static_cast<std::int32_t>(effect.effectType));
                rate != CurrentConditionEffectRate.end())
                rate->second += effect.effectValue0;
}

bool NorwendBattleConditionInfo::IsActingCondition(std::int32_t effectType) const {
    return std::any_of(actingConditionList.begin(), actingConditionList.end(), [=](const auto& condition) {
        const auto& effects = condition->conditionEffectList;
        return std::any_of(effects.begin(), effects.end(), [=](const auto& effect) {
            return static_cast<std::int32_t>(effect.effectType) == effectType;
        });
    });
}
