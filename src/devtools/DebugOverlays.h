#pragma once
#include "devtools/DebugOverlay.h"
#include "ui/windows/WindowBase.h"

class Label;

// What the developers see above the game. DebugManager switches them.

// How much memory the game uses, and when it has last given some back.
class AllocationStats : public DebugOverlay<AllocationStats> {
public:
    static std::uint64_t BytesInUse();  // 0 where the machine doesn't tell

private:
    void OnFrame() override;
    Bound<Label> label{"label"};
    std::uint64_t last_ = 0, peak_ = 0, grown_ = 0, collected_ = 0;  // the latter: before it gave some back
    double next_ = 0, collectedAt_ = 0, sinceCollection_ = 0;
    float collectionFrame_ = 0;
};

// Writes into profiler.log where the time of 300 frames goes, and that of the longest: when nine fingers touch the
// screen while the memory is shown, or when the console is told "profile".
class DebugProfiling : public Component {
public:
    void Begin();

private:
    void OnFrame() override;
    void OnRemoved() override;
    int profilingFrame = 0;  // 0: none is being written
    int shakeCount = 0;
};

// Frames a second and the way to the server and back.
class FPSDisplay : public WindowBase {
public:
    Bound<Label> fpsLabel{"fpsLabel"}, fpsStatsLabel{"fpsStatsLabel"}, pingLabel{"pingLabel"};

private:
    void OnFrame() override;
    void UpdatePingTime();
    double nextUpdateTime_ = 0;
};
