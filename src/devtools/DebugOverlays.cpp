/*
 * Measures memory, frame times and the connection while the game runs, and writes the results to
 * labels or a file. Each component paces itself in OnFrame: memory is sampled every three seconds,
 * the frame rate and ping twice a second, and a profile runs over a fixed number of frames.
 */
#include "DebugOverlays.h"

#include <unistd.h>

#include <algorithm>
#include <fstream>

#include "app/FPSCounter.h"
#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "devtools/DebugManager.h"
#include "engine/AppFolders.h"
#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/Label.h"
#include "engine/Log.h"
#include "engine/Profiler.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"

COMPONENT(AllocationStats);
COMPONENT(DebugProfiling);
COMPONENT(FPSDisplay);

std::uint64_t AllocationStats::BytesInUse() {
    std::ifstream file("/proc/self/statm");  // in pages: all, and those in memory
    std::uint64_t all = 0, used = 0;
    file >> all >> used;
    // The second number counts resident pages: 50000 pages of 4096 bytes are 204.8 million bytes.
    // If the file can't be read, used stays 0.
    return used * static_cast<std::uint64_t>(sysconf(_SC_PAGESIZE));
}
void AllocationStats::OnFrame() {
    constexpr double kInterval = 3, kMega = 1'000'000;
    if (Time::UnscaledNow() < next_)
        return;
    next_ = Time::UnscaledNow() + kInterval;
    const std::uint64_t used = BytesInUse();
    // Growth is counted from sample to sample, so per three seconds; the first sample has nothing
    // to compare with and gives 0. A smaller value counts as memory given back.
    if (used >= last_) {
        grown_ = last_ ? used - last_ : 0;
    } else {
        // Both times lie the same three seconds ahead, which cancels out: drops seen at 10 and 22
        // are stored as 13 and 25, and give 12.
        sinceCollection_ = next_ - std::exchange(collectedAt_, next_);
        collected_ = last_;
        collectionFrame_ = Time::UnscaledDelta();
    }
    last_ = used;
    peak_ = std::max(peak_, used);
    const auto mega = [](std::uint64_t bytes) { return static_cast<double>(bytes) / kMega; };
    label->text = FormatText(
        "Currently allocated  {0:0}mb\nPeak allocated  {1:0}mb (last collect {2:0} mb)\nAllocation rate  {3:0.0}mb\n"
        "Collection frequency  {4:0.00}s\nLast collect delta  {5:0.000}s ({6:0.0})",
        mega(used), mega(peak_), mega(collected_), mega(grown_), sinceCollection_, collectionFrame_,
        collectionFrame_ > 0 ? 1 / collectionFrame_ : 0);
}

void DebugProfiling::Begin() {
    if (!profilingFrame)
        Profiler::Begin();
    // A recording that already runs goes on from its frame and isn't started over.
    profilingFrame = std::max(profilingFrame, 1);
}
void DebugProfiling::OnFrame() {
    constexpr int PROFILING_COUNT = 3, PROFILING_FRAME = 300;
    constexpr std::size_t kFingers = 9;
    shakeCount =
        Input::Touches().size() >= kFingers && DebugManager::IsMenuActive(DebugManager::OptionTypes::MemMonitor)
            ? shakeCount + 1
            : 0;
    // Three frames in a row are needed. Testing for equality keeps fingers that stay down from
    // starting it again.
    if (shakeCount == PROFILING_COUNT)
        Begin();
    if (!profilingFrame)
        return;
    // Begin sets 1, so NextFrame is called for 1 to 299, and at 300 the report is written.
    if (profilingFrame++ < PROFILING_FRAME)
        return Profiler::NextFrame();
    profilingFrame = 0;
    const auto file = AppFolders::Data() / "profiler.log";
    const std::string report = Profiler::End();
    Files::Write(file, report);
    Log::Info(report.substr(0, report.find('\n')) + ": " + file.string());
}
void DebugProfiling::OnRemoved() {
    // Ends the recording without writing a report.
    if (profilingFrame)
        Profiler::End();
}

void FPSDisplay::OnFrame() {
    constexpr double kInterval = 0.5;
    const auto counter = FPSCounter::GetInstance();
    if (!counter || Time::UnscaledNow() < nextUpdateTime_)
        return;
    nextUpdateTime_ = Time::UnscaledNow() + kInterval;
    fpsLabel->text = FormatText("FPS:{0:0.00}", counter->CurrentFps);
    fpsStatsLabel->text =
        FormatText("Max:{0:0.00} Min:{1:0.00} Avg:{2:0.00}", counter->MaxFps, counter->MinFps, counter->AverageFps());
    UpdatePingTime();
}

void FPSDisplay::UpdatePingTime() {
    const auto network = Norwend::Zoz::NetworkManager::GetInstance();
    if (!network)
        return;
    // From seconds to whole milliseconds, cut off and not rounded: 0.0456 becomes 45.
    pingLabel->text = FormatText("Ping(ms):{0}", static_cast<int>(network->ServerTime()->PingPongTime() * 1000));
    pingLabel->color = network->IsConnect() ? Color{0, 1, 0, 1} : Color{1, 0, 0, 1};
}
