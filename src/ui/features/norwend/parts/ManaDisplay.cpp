#include "ManaDisplay.h"

#include "core/GameTime.h"
#include "models/TheField.h"
#include "ui/widgets/UIRemainingTime.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

NorwendMana SelfMana() {
    static const Norwend::Network::mission_protocol::norwend_mana_struct kNone;
    const auto self = Norwend::Models::TheField::Self();
    return self ? self->GetMana() : NorwendMana{kNone};
}

std::string TimeUntilFull(const NorwendMana& mana) {
    const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime(), end = mana.data.recovery_time;
    return end <= now || mana.IsMax() ? "" : ClockText((end - now) / 1000);
}
