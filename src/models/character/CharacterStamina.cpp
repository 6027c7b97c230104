/*
 * Works out a character's present stamina from the server's record and the time that has passed
 * since, without changing the record. Whole recovery steps are counted from the start time, and
 * the gain is capped at what is missing. The gauge values are shares of the maximum.
 */
#include "CharacterStamina.h"

#include <algorithm>

#include "masterdata/GameSettingsHelper.h"

namespace Norwend::Models {

const std::array<Color, 4> CharacterStamina::StatusColor{
    Color{0, 0, 0, 0.5f}, {1, 0, 0, 0.5f}, {1, 0.5f, 0, 0.5f}, {1, 1, 1, 0}};

std::uint32_t CharacterStamina::RecoveryCountLimit() {
    return Zoz::GameSettingsHelper::StaminaRecoveryCountLimit();
}

std::uint32_t CharacterStamina::RecoveredIntervalCount() const {
    if (!data.recovery_interval)
        return 0;
    const std::int64_t elapsed = std::max<std::int64_t>(GameTime::Now() - RecoveryStartTime(), 0);  // of a late clock
    return static_cast<std::uint32_t>(elapsed / static_cast<std::int64_t>(data.recovery_interval));
}
std::uint32_t CharacterStamina::RequiredRecoveryIntervalCount() const {
    // Rounds up: 25 missing at 10 a step take 3 steps. The subtraction is unsigned, so
    // RecoveryValue and IsMax first make sure that stamina is below the maximum.
    const std::uint32_t missing = data.maxstamina - data.stamina, unit = RecoveryUnit();
    return unit ? missing / unit + (missing % unit != 0) : missing != 0;
}

std::uint32_t CharacterStamina::RecoveryValue() const {
    if (data.stamina >= data.maxstamina)
        return 0;
    const std::uint32_t steps = RecoveredIntervalCount();
    // Once enough steps have passed, exactly the missing amount comes back: at 95 of 100 with 10 a
    // step, one step gives 5.
    return steps >= RequiredRecoveryIntervalCount() ? data.maxstamina - data.stamina : steps * RecoveryUnit();
}
bool CharacterStamina::IsMax() const {
    return !data.based_at || data.stamina >= data.maxstamina ||
           RecoveredIntervalCount() >= RequiredRecoveryIntervalCount();
}

std::int64_t CharacterStamina::RestInterval() const {
    // With steps of 1000 and 2500 gone, two are complete, so 3000 - 2500 leaves 500.
    const auto end = static_cast<std::int64_t>(data.recovery_interval * (RecoveredIntervalCount() + std::uint64_t{1}));
    return end - (GameTime::Now() - RecoveryStartTime());
}

static float Share(std::uint64_t value, std::uint32_t maximum) {
    return maximum ? static_cast<float>(value) / static_cast<float>(maximum) : 0;
}
float CharacterStamina::NormalizedStamina() const {
    return Share(Now(), data.maxstamina);
}
float CharacterStamina::NormalizedRecoveryUnit() const {
    return Share(data.recovery_stamina, data.maxstamina);
}

}  // namespace Norwend::Models
