#pragma once
#include "engine/Routine.h"

// Loads the effects of all skills that may be used in a battle, so that nothing halts when they are.
namespace ActionPreloader {

Routine PreloadActionData();  // waits for them some seconds at the most
void Stop();                  // the battle doesn't begin

}  // namespace ActionPreloader
