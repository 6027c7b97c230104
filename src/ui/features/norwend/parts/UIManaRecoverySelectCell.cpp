/*
 * Fills a cell that offers mana for stones with the number of recoveries left.
 */
#include "UIManaRecoverySelectCell.h"

#include <algorithm>

#include "ManaDisplay.h"
#include "engine/ComponentType.h"
#include "protocol/enum_stackeditem_effect_type.h"

COMPONENT(UIManaRecoverySelectCell);

std::uint32_t UIManaRecoverySelectCell::RecoveriesLeft() {
    const std::uint32_t limit = Norwend::Zoz::NorwendMana::RecoveryCountLimit();
    // Clamping keeps the unsigned difference from wrapping: a limit of 5 and a count of 7 give 0.
    return limit - std::min(limit, SelfMana().RecoveryCount());
}

void UIManaRecoverySelectCell::OnShown() {
    SetStone(Norwend::Network::mission_protocol::enum_stackeditem_effect_type::mana_recovery, RecoveriesLeft(), 0);
}
