/*
 * Reckons how much mana has come back by now, in a straight line between based_at and
 * recovery_time, and leaves the data itself untouched.
 */
#include "NorwendMana.h"

#include <algorithm>

#include "core/GameTime.h"
#include "masterdata/GameSettingsHelper.h"

namespace Norwend::Zoz {

std::uint32_t NorwendMana::RecoveryValue() const {
    if (data.mana >= data.maxmana)
        return 0;
    const std::uint32_t deficit = data.maxmana - data.mana;
    const GameTime now = GameTime::Now(), start(data.based_at), end(data.recovery_time);
    if (data.recovery_time == 0 || now >= end)
        return deficit;
    if (now <= start || end <= start)
        return 0;
    // Cut to whole points: 40 of 100, half the time gone, gives 30.
    return static_cast<std::uint32_t>(static_cast<double>(now - start) / static_cast<double>(end - start) * deficit);
}
std::uint32_t NorwendMana::RecoveryCountLimit() {
    return GameSettingsHelper::ManaRecoveryCountLimit();
}

}  // namespace Norwend::Zoz
