#pragma once
#include <string>

// Looks a thousand times a second of its work which function the calling thread is in.
namespace Profiler {
void Begin();
std::string End();  // the functions by their share, the busiest first: "12.5% Scene::Frame()" in each line
bool IsRunning();
}  // namespace Profiler
