#pragma once
#include <map>

#include "battle/party/StackedCondition.h"
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "protocol/Forward.h"

// What the server has done to a fighter: stunned, poisoned, made faster. The strongest condition decides what it looks
// like; the states of conditions take their actions from here.
class ConditionController : public NorwendBehaviour {
public:
    using battle_condition_struct = Norwend::Network::mission_protocol::battle_condition_struct;
    Event<ConditionController&> OnUpdateActiveCondition, OnStackFluctuation;

    // Of the condition that is shown.
    bool hasAction = false;
    std::uint32_t startActionID = 0, loopActionID = 0, endActionID = 0;

    float AttackSpeed = 1, MoveSpeed = 1;  // of all conditions together

    void OnRecvUpdateCondition(const Norwend::Network::mission_protocol::battle_condition_notify_struct& notify);
    void InvokeCondition(
        const std::vector<Norwend::Network::mission_protocol::battle_baseinformation_condition_struct>& conditions);
    void InvokeCondition(const std::vector<battle_condition_struct>& conditions);
    void RevokeCondition(const std::vector<std::uint32_t>& types);
    void StackFluctuation(std::uint32_t type, int value);
    void ClearCondition();  // and all that they have done to the object
    void OnRecycleState() { ClearCondition(); }

    bool IsCondition(std::uint32_t type) const;
    int GetBadStatusPoints() const;
    // All that are in force, by type; those of one type are stacked.
    const std::map<std::uint32_t, Norwend::Zoz::StackedCondition>& StackedConditionDictionary() const {
        return stacked_;
    }

private:
    std::map<std::uint32_t, Norwend::Zoz::StackedCondition> stacked_;
};
