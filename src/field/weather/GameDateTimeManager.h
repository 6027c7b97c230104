#pragma once
#include "core/Instances.h"

namespace Norwend::Zoz {

// The clock of the game's world.
class GameDateTimeManager : public Game::Manager::ManagerBase<GameDateTimeManager> {
public:
    void InitializeManager();
    void FinalizeManager();
    void OnFrame();
    std::uint64_t MilliSeconds() const;  // since its calendar began
    int NowHour() const;                 // 0 to 23
};

}  // namespace Norwend::Zoz
