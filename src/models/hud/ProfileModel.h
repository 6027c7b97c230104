#pragma once
#include "models/Answer.h"

namespace Norwend::Models {

// What the player wants to know of others and of himself. Who is looked at, and his own rank, the field hears.
struct ProfileModel {
    static void RequestPlayer(std::uint32_t accountId);
    static AnswerOf<std::uint32_t, const Network::mission_protocol::target_field_player_information_struct&> AskPlayer(
        std::uint32_t accountId);
    static AnswerOf<std::uint32_t, const std::string&> ChangeName(const std::string& name);
    static void RequestExplorerRank();
    static AnswerOf<std::uint32_t, std::uint32_t> ClaimExplorerRewards();  // the last rank with one, and the own
};

}  // namespace Norwend::Models
