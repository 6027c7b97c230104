#pragma once
#include <vector>

#include "ui/windows/PlainWindow.h"

namespace Norwend::Models {
struct ArenaOpponentDeckInfo;
}

// The teams that may be attacked.
class UIArenaOpponentWindow : public PlainWindow {
public:
    void Setup(const std::vector<Norwend::Models::ArenaOpponentDeckInfo>& opponents);
    void StartUpdateTimeLeftLabelRoutine();  // until there may be new ones
};
