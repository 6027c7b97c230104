#pragma once
#include <optional>

#include "core/Instances.h"

namespace Norwend::Zoz {

// A battle of cards, or the replay of one.
class ColosseumManager : public Game::Manager::ManagerBase<ColosseumManager> {
public:
    std::optional<std::uint64_t> ReplayTime;  // how far the replay has come, by the server's clock; none in a real one
};

}  // namespace Norwend::Zoz
