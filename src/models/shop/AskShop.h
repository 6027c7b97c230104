#pragma once
#include "models/Answer.h"

namespace Norwend::Models {

// Opens a shop. Its answer doesn't name it, and several may be asked at once: this one passes over those of others.
AnswerOf<std::uint32_t, const Network::mission_protocol::shop_struct&> AskShop(std::uint32_t shopCode);

}  // namespace Norwend::Models
