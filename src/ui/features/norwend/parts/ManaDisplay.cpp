/*
 * Turns the player's mana into texts about its recovery, where the empty string of TimeUntilFull
 * tells TellWhenFull that there is nothing to wait for.
 */
#include "ManaDisplay.h"

#include "core/GameTime.h"
#include "masterdata/TextOf.h"
#include "models/TheField.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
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
    // The comparison comes before the unsigned subtraction, which would wrap around once the end
    // has passed. A difference of 90500 gives ClockText 90.
    return end <= now || mana.IsMax() ? "" : ClockText((end - now) / 1000);
}

std::string TellWhenFull(const NorwendMana& mana) {
    const std::string time = TimeUntilFull(mana);
    // Without any collection per hour the time is dropped for a fixed text.
    return time.empty() ? ""
           : Norwend::Models::NorwendFacilityInstallModel::Get().ManaCollectionPerHour()
               ? TextOf("DIC_NORWEND_MENU_MANA_RECOVERY_INFO") + " " + time
               : TextOf("DIC_NORWEND_MENU_MANA_RECOVERY_NONE");
}
