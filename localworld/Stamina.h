#pragma once
#include <algorithm>

#include "Clock.h"
#include "protocol/stamina_struct.h"

namespace LocalWorld {

using Stamina = Norwend::Network::mission_protocol::stamina_struct;

// With what has come back since. Whoever has eaten well has more than his maximum.
inline std::uint64_t StaminaNow(const Stamina& stamina) {
    const std::uint64_t steps = stamina.recovery_interval ? (Now() - stamina.based_at) / stamina.recovery_interval : 0;
    const std::uint64_t recovered = stamina.stamina + steps * stamina.recovery_stamina;
    return std::max<std::uint64_t>(stamina.stamina, std::min<std::uint64_t>(stamina.maxstamina, recovered));
}
inline void SetStamina(Stamina& stamina, std::uint64_t value) {
    stamina.stamina = static_cast<std::uint32_t>(value);
    stamina.based_at = Now();
}
// As far as its maximum.
inline void RestoreStamina(Stamina& stamina, std::uint64_t value) {
    const std::uint64_t now = StaminaNow(stamina);
    SetStamina(stamina, std::max(now, std::min<std::uint64_t>(stamina.maxstamina, now + value)));
}

}  // namespace LocalWorld
