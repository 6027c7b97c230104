#pragma once
#include "models/Answer.h"

namespace Norwend::Models {

// What those aboard the player's Norwend, and its roulette, have for him once a day.
struct NorwendCrewModel {
    using Presents = std::vector<Network::mission_protocol::stack_item_struct>;
    using Prizes = std::vector<Network::mission_protocol::bought_lottery_pack_item>;
    static AnswerOf<const std::vector<std::uint64_t>&> AskGivers();  // the base codes of who has given something today
    static void EndTalk(std::uint64_t baseCode, std::uint32_t talk);
    static AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, const Presents&> TakePresent(std::uint32_t serial);
    static AnswerOf<std::uint32_t, std::uint64_t, const Prizes&, const Prizes&> TurnRoulette();
};

}  // namespace Norwend::Models
