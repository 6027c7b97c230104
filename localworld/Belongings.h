#pragma once
#include "SampleTeams.h"
#include "masterdata/ItemCodes.h"
#include "protocol/field_self_norwend_information_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"

namespace LocalWorld {

using NorwendData::kCrystal;
using NorwendData::kGold;

// What a player owns, as clients are told of it. Topics change it as they like; the player hears of it by himself.
struct Belongings {
    Belongings();  // some of everything that the sample tables know

    using Flags = std::map<std::uint64_t, std::map<std::uint64_t, std::int64_t>>;  // by category and index

    Norwend::Network::mission_protocol::inventory_struct inventory;  // with the anima among the stacked items
    Norwend::Network::mission_protocol::field_self_norwend_information_struct wagon;
    Teams teams;
    Flags flags;

    std::vector<std::uint64_t> Codes() const;  // of all things, each once
    // What `sample` has of things that aren't `known`: somebody has added them to the tables.
    void AddNew(const Belongings& sample, const std::vector<std::uint64_t>& known);

    // ---- Anything, by its item code
    std::uint32_t CountOf(std::uint64_t itemCode) const;
    void Give(std::uint64_t itemCode, std::uint32_t count = 1);
    // False, and nothing is taken, when there isn't enough. Of things with a serial it takes the last ones.
    bool Take(std::uint64_t itemCode, std::uint32_t count = 1);
    bool HasAll(const std::vector<Norwend::Network::mission_protocol::stack_item_struct>& items) const;
    bool TakeAll(const std::vector<Norwend::Network::mission_protocol::stack_item_struct>& items);  // or nothing

    // ---- By serial; null for one that he hasn't
    Norwend::Network::mission_protocol::characterinformation_struct* FindCharacter(std::uint32_t serial);
    Norwend::Network::mission_protocol::card_struct* FindCard(std::uint32_t serial);
    Norwend::Network::mission_protocol::accessory_item_struct* FindAccessory(std::uint32_t serial);
    Norwend::Network::mission_protocol::norwend_parts_struct* FindPart(std::uint32_t serial);
    Norwend::Network::mission_protocol::item_struct* FindOther(std::uint32_t serial);  // a body or a facility
    bool Remove(std::uint64_t itemCode, std::uint32_t serial);                         // one thing with a serial
};

// What A2C_update_inventory tells: new and changed records, and what has gone.
struct InventoryChanges {
    InventoryChanges(const Norwend::Network::mission_protocol::inventory_struct& before,
                     const Norwend::Network::mission_protocol::inventory_struct& now);
    bool Exist() const { return changed.flag || !gone.empty(); }

    Norwend::Network::mission_protocol::inventory_struct changed;
    std::vector<Norwend::Network::mission_protocol::serial_item_struct> gone;
};

}  // namespace LocalWorld
