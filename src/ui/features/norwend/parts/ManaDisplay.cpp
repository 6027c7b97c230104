#include "ManaDisplay.h"

#include "core/GameTime.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

NorwendMana SelfMana() {
    static const Norwend::Network::mission_protocol::norwend_mana_struct kNone;
    const auto field = FieldManager::GetInstance();
    return field && field->Self ? field->Self->GetMana() : NorwendMana{kNone};
}

std::string TimeUntilFull(const NorwendMana& mana) {
    const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime(), end = mana.data.recovery_time;
    if (end <= now || mana.IsMax())
        return "";
    const std::uint64_t seconds = (end - now) / 1000, hours = seconds / 3600;
    return (hours ? std::to_string(hours) + ":" : "") + FormatText("{0:d2}:{1:d2}", seconds / 60 % 60, seconds % 60);
}
