#pragma once
#include "ui/framework/WindowBase.h"

namespace Norwend::Models {
struct ArenaSeasonResultInfo;
}

// How the player did in the last season, and the reward.
class UIArenaSeasonResultWindow : public WindowBase {
public:
    void SetupData(const Norwend::Models::ArenaSeasonResultInfo& result);
};
