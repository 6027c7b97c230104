#pragma once
#include <algorithm>
#include <chrono>

#include "protocol/stamina_struct.h"

namespace LocalWorld {

using Stamina = Norwend::Network::mission_protocol::stamina_struct;

inline std::uint64_t UnixNow() {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return static_cast<std::uint64_t>(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}
// With what has come back since. Whoever has eaten well has more than his maximum.
inline std::uint64_t StaminaNow(const Stamina& stamina) {
    const std::uint64_t steps =
        stamina.recovery_interval ? (UnixNow() - stamina.based_at) / stamina.recovery_interval : 0;
    const std::uint64_t recovered = stamina.stamina + steps * stamina.recovery_stamina;
    return std::max<std::uint64_t>(stamina.stamina, std::min<std::uint64_t>(stamina.maxstamina, recovered));
}
inline void SetStamina(Stamina& stamina, std::uint64_t value) {
    stamina.stamina = static_cast<std::uint32_t>(value);
    stamina.based_at = UnixNow();
}
// As far as its maximum.
inline void RestoreStamina(Stamina& stamina, std::uint64_t value) {
    const std::uint64_t now = StaminaNow(stamina);
    SetStamina(stamina, std::max(now, std::min<std::uint64_t>(stamina.maxstamina, now + value)));
}

}  // namespace LocalWorld
