#pragma once
#include <cstddef>
#include <string>

#include "protocol/chatmessagedata_struct.h"

namespace LocalWorld {

class Players;

// In the chat, as clients hear it now.
Norwend::Network::mission_protocol::chatmessage_icon_struct IconOf(Players& players, std::uint32_t account);
Norwend::Network::mission_protocol::chatmessagedata_struct LineOf(Players& players, std::uint32_t account,
                                                                  std::uint32_t type, const std::string& message);

// What somebody answers whom nobody plays: to what `name` has asked for, if anybody knows a word of it, else what one
// says to a stranger, each time something else.
std::string AnswerTo(const std::string& message, const std::string& name, std::size_t turn);

}  // namespace LocalWorld
