#pragma once
#include "models/Answer.h"

namespace Norwend::Models {

// What the windows of events ask of the server.
struct EventRequests {
    using Codes = std::vector<std::uint32_t>;
    static AnswerOf<const Codes&> AskGpsGifts();  // that the player has had
    static bool ClaimGpsGift(float latitude, float longitude);
    // The player's score in a challenge, that of his world, and that of all.
    static AnswerOf<std::uint32_t, std::uint64_t, std::uint64_t, std::uint64_t> AskWorldChallenge(std::uint32_t code);

    // ---- The member portal: the player's number there, the token that tells it who he is, and his rewards
    using Rewards = std::vector<std::uint64_t>;
    static AnswerOf<const std::string&, const std::string&, const Rewards&> AskPortal();
    static AnswerOf<std::uint32_t, const Rewards&> ClaimPortalRewards(const Rewards& rewards);
};

}  // namespace Norwend::Models
