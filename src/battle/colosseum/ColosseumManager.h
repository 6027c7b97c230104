#pragma once
#include <optional>

#include "core/Instances.h"

class BattleObjectData;

namespace Norwend::Zoz {

// A battle of cards, or the replay of one.
class ColosseumManager : public Game::Manager::ManagerBase<ColosseumManager> {
public:
    // The menu of an enum_colosseum_type, or why it isn't open yet.
    static void RequestOpenMenu(std::int32_t type);
    static void RemoveCreatedCharacter(std::uint32_t objectId);
    static Ref<BattleObjectData> GetCreatedObjectDataMatchingObjectID(std::uint32_t objectId);
    std::optional<std::uint64_t> ReplayTime;  // how far the replay has come, by the server's clock; none in a real one
};

}  // namespace Norwend::Zoz
