#pragma once
#include <array>

#include "core/GameTime.h"
#include "engine/Maths.h"
#include "protocol/stamina_struct.h"

namespace Norwend::Models {

// A character's stamina. The server tells it for one moment, with the rule by which it comes back; from there on it
// follows the server's clock.
class CharacterStamina {
public:
    enum class Status { Empty, VeryLow, Low, Normal };
    static const std::array<Color, 4> StatusColor;  // of gauges, by status

    CharacterStamina() = default;
    explicit CharacterStamina(const Network::mission_protocol::stamina_struct& record) : data(record) {}

    std::uint32_t Now() const { return data.stamina + RecoveryValue(); }
    std::uint32_t Max() const { return data.maxstamina; }
    bool IsMax() const;
    float NormalizedStamina() const;  // 0 to 1; more when the character has eaten

    std::uint32_t RecoveryCount() const { return data.stamina_recoverycount; }
    static std::uint32_t RecoveryCountLimit();
    bool IsRecoverable() const { return RecoveryCount() < RecoveryCountLimit(); }

    GameTime RecoveryStartTime() const { return GameTime::ConvertFromServer(data.based_at); }
    std::uint64_t RecoveryInterval() const { return data.recovery_interval; }  // in milliseconds, as are all spans here
    std::int64_t RestInterval() const;                                         // until the next step
    std::uint32_t RecoveryUnit() const { return static_cast<std::uint32_t>(data.recovery_stamina); }
    float NormalizedRecoveryUnit() const;
    std::uint32_t RequiredRecoveryIntervalCount() const;  // steps to the maximum
    std::uint32_t RecoveredIntervalCount() const;         // steps since the start

private:
    std::uint32_t RecoveryValue() const;

    Network::mission_protocol::stamina_struct data;
};

}  // namespace Norwend::Models
