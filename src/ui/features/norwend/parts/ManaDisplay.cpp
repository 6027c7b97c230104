#include "ManaDisplay.h"

#include "core/GameTime.h"
#include "field/scene/FieldManager.h"
#include "ui/widgets/UIRemainingTime.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

NorwendMana SelfMana() {
    static const Norwend::Network::mission_protocol::norwend_mana_struct kNone;
    const auto field = FieldManager::GetInstance();
    return field && field->Self ? field->Self->GetMana() : NorwendMana{kNone};
}

std::string TimeUntilFull(const NorwendMana& mana) {
    const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime(), end = mana.data.recovery_time;
    return end <= now || mana.IsMax() ? "" : ClockText((end - now) / 1000);
}
