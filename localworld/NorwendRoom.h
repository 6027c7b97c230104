#pragma once
#include <string>
#include <vector>

#include "protocol/norwendbattle_room_struct.h"

namespace LocalWorld {

class Player;
class Players;
struct Resident;

// A room where players, and people whom nobody plays, meet before a battle between Norwends.
struct NorwendRoom {
    using Member = Norwend::Network::mission_protocol::norwendbattle_room_member_struct;

    NorwendRoom(std::uint32_t id, std::uint32_t gameCode, const std::string& name, std::uint32_t most);

    Norwend::Network::mission_protocol::norwendbattle_room_struct data{};
    std::vector<Player*> guests{};
    std::uint32_t asked = 0;     // who waits to be let in
    bool startsItself = false;   // once all are there: he who wants a quick match has waited enough
    std::uint64_t calledAt = 0;  // when its owner has asked everybody to come; 0: he doesn't any more

    Member* Find(std::uint32_t account);   // null for who isn't in it
    Player* Owner() const;                 // null: nobody plays him
    bool AsksFirst() const;                // he decides who comes in
    const Resident* NextResident() const;  // who could still come; null: all are there
    bool IsComplete() const;               // nobody else will come, and all are ready
    std::uint32_t WhyNot() const;          // its battle can't begin, as an enum_result_state; 0: it can
    std::string Call() const;              // as whoever is in the field has it in his chat
    void Say(std::uint32_t account, const std::string& message) const;

    static Member MemberFor(Player& player);
    static Member MemberFor(Players& players, const Resident& one);
};

}  // namespace LocalWorld
