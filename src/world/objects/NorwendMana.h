#pragma once
#include "protocol/norwend_mana_struct.h"

namespace Norwend::Zoz {

// The mana of the player's Norwend, which comes back by and by.
struct NorwendMana {
    const Network::mission_protocol::norwend_mana_struct& data;

    std::uint32_t Now() const { return data.mana + RecoveryValue(); }
    std::uint32_t RecoveryValue() const;  // since the server has told of it
    std::uint32_t Max() const { return data.maxmana; }
    bool IsMax() const { return Now() >= Max(); }
    std::uint32_t RecoveryCount() const { return data.mana_recovery_count; }  // times that the player has paid for it
    static std::uint32_t RecoveryCountLimit();
};

}  // namespace Norwend::Zoz
