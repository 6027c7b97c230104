#pragma once
#include <stdexcept>

#include "core/NetworkManager.h"

namespace Norwend::Zoz {

// How one kind of ranking is asked for: by positions, or by the ids of those who are wanted. `Key` says whose ranking
// it is, such as that of a tower. The server sends `option` back, by which the answer finds its list.
template <class... Key>
struct RankingSender {
    using Ids = std::vector<std::uint32_t>;
    using Sender = Network::mission_protocol::SenderClient;
    using Range = void (Sender::*)(Key..., std::uint32_t option, std::uint32_t begin, std::uint32_t end);
    using Select = void (Sender::*)(Key..., std::uint32_t option, const Ids& ids);

    Range range;
    Select select;  // null: nobody can be picked from it

    void RequestRanking(Key... key, auto option, std::uint32_t beginPosition, std::uint32_t endPosition) const {
        NetworkManager::SenderCL([&](Sender& sender) {
            (sender.*range)(key..., static_cast<std::uint32_t>(option), beginPosition, endPosition);
        });
    }
    void RequestRanking(Key... key, auto option, const Ids& ids) const {
        if (select)
            NetworkManager::SenderCL(
                [&](Sender& sender) { (sender.*select)(key..., static_cast<std::uint32_t>(option), ids); });
    }
};

[[noreturn]] inline void ThrowNoRankingType() {
    throw std::invalid_argument("Not set RankingType");
}

template <class Row>
bool CompareByRank(const Row& a, const Row& b) {
    return a.Rank < b.Rank;
}

}  // namespace Norwend::Zoz
