#pragma once
#include "core/GameTime.h"
#include "masterdata/Forward.h"

namespace Norwend::Zoz {

// What weakens or strengthens a character of a battle at the moment.
struct StackedCondition {
    std::uint32_t StackNumber = 1;
    GameTime BeginTime = nullptr, EndTime = nullptr;  // none: until it is taken away
    Ptr<const NorwendData::ConditionEffectData> ConditionEffect;

    bool operator==(const StackedCondition&) const = default;
};

}  // namespace Norwend::Zoz
