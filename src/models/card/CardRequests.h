#pragma once
#include "models/Answer.h"

namespace Norwend::Models {

// What windows ask of the server about cards. The answers tell what a card is afterwards.
struct CardRequests {
    using Changed = AnswerOf<std::uint32_t, const Network::mission_protocol::card_struct&>;
    static Changed Refine(std::uint32_t serial, const std::vector<std::uint32_t>& materials);
    static Changed RaiseRarity(std::uint32_t serial);
};

}  // namespace Norwend::Models
