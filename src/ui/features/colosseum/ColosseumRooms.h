#pragma once
#include <optional>

#include "battle/colosseum/ColosseumManager.h"

class InputField;

// What the windows of duel rooms share. Which kind of room is meant tells the colosseum's menu, from where they open.
namespace ColosseumRooms {

using Room = Norwend::Zoz::ColosseumManager::Room;

bool HasLimits();  // the deck has to fit, and the server is told it
struct Cost {
    std::uint64_t deck = 0, limit = 0;
};
std::optional<Cost> CostOfDeck();  // none without a season of such rooms

// With its password, and the deck where it has limits. None when that isn't enough: the player is told. Who opens one
// only to watch brings his deck as it is, who joins to watch none.
std::optional<Room> Make(const InputField& password, bool isWatcher, bool isOwn);

}  // namespace ColosseumRooms
