#pragma once
#include "core/Instances.h"

namespace Norwend::Zoz {

// Weather and light of the field, and the music that goes with them.
class WeatherManager : public Game::Manager::ManagerBase<WeatherManager> {
public:
    bool IsForceUpdateBGM = false;  // the music is chosen anew with the next update
    bool IsBGMEnable = true;        // false while somebody else chooses the area's music
};

}  // namespace Norwend::Zoz
