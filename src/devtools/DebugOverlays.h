#pragma once
#include "ui/windows/WindowBase.h"

class Label;

// What the developers see above the game. DebugManager switches them.

// How much memory the game uses.
class AllocationStats : public NorwendBehaviour {
public:
    static void SetActive(bool active);
    static std::uint64_t BytesInUse();  // 0 where the machine doesn't tell

private:
    void OnFrame() override;
    Bound<Label> label{"label"};
    std::uint64_t last_ = 0, peak_ = 0, grown_ = 0;
    double next_ = 0;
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
