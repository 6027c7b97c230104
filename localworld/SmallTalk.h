#pragma once
#include <cstddef>
#include <string>

#include "protocol/chatmessagedata_struct.h"

namespace LocalWorld {

class Player;
class Players;

// In the chat, as clients hear it now.
Norwend::Network::mission_protocol::chatmessage_icon_struct IconOf(Players& players, std::uint32_t account);
Norwend::Network::mission_protocol::chatmessagedata_struct LineOf(Players& players, std::uint32_t account,
                                                                  std::uint32_t type, const std::string& message);

// What somebody answers whom nobody plays: to what `name` has asked for, if anybody knows a word of it, else what one
// says to a stranger, or to whom he travels with, each time something else.
std::string AnswerTo(const std::string& message, const std::string& name, std::size_t turn, bool isFellow = false);

// One whom nobody plays says it to the player in whose party he is.
void SayToFellow(Players& players, Player& player, std::uint32_t resident, const std::string& message);

}  // namespace LocalWorld
