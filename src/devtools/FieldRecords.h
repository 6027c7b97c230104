#pragma once
#include "engine/Maths.h"
#include "protocol/blockobject_struct.h"
#include "protocol/field_another_playerinformation_struct.h"
#include "protocol/field_self_playerinformation_struct.h"

// What a server tells of a small piece of field: the player and his Norwend, another player with a servant, a villager
// and monsters. Galleries make objects of it; a server of ours may send the same. All of it is in the sample tables.
struct FieldRecords {
    explicit FieldRecords(Vector3 middle);

    Norwend::Network::mission_protocol::field_self_playerinformation_struct self;
    Norwend::Network::mission_protocol::field_another_playerinformation_struct another;
    std::vector<Norwend::Network::mission_protocol::blockobject_struct> villagers, monsters;
};
