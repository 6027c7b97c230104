#pragma once
#include <string>

// Looks a thousand times a second where the calling thread is, whether it works or waits, and who has called that.
namespace Profiler {
void Begin();
void NextFrame();
std::string End();  // how long the longest frame took, then who took how much of it, and of all frames
}  // namespace Profiler
