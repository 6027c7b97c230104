#pragma once
#include "engine/Routine.h"

namespace Norwend::Zoz {

// Whoever waits behind a loading screen for what is refused, or has stopped arriving, is asked whether to try again.
Routine WatchDownloads();

}  // namespace Norwend::Zoz
