#pragma once
#include <map>
#include <optional>

#include "masterdata/Rows.h"
#include "protocol/norwendbattle_object_condition_struct.h"

// What helps and hinders an object of the battle between Norwends.
class NorwendBattleConditionInfo {
public:
    using Record = Norwend::Network::mission_protocol::norwendbattle_object_condition_struct;

    // By enum_norwendbattle_condition_effect_type; 1 changes nothing. Empty before the first update.
    std::map<std::int32_t, float> CurrentConditionEffectRate;
    Norwend::Zoz::Rows<NorwendData::NorwendBattleConditionData> actingConditionList;

    bool RequestUpdate(Record conditions);  // false when nothing has changed
    bool IsActingCondition(std::int32_t effectType) const;

private:
    void WorkOutRates();
    std::optional<Record> conditions_;  // both lists by code
};
