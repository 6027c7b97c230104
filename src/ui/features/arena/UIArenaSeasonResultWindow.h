#pragma once
#include "ui/windows/PlainWindow.h"

namespace Norwend::Models {
struct ArenaSeasonResultInfo;
}

// How the player did in the last season, and the reward.
class UIArenaSeasonResultWindow : public PlainWindow {
public:
    void SetupData(const Norwend::Models::ArenaSeasonResultInfo& result);
};
