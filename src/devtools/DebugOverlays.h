#pragma once
#include "ui/windows/WindowBase.h"

class Label;

// What the developers see above the game. DebugManager switches them.

struct AllocationStats {
    static void SetActive(bool active);  // how much memory the game uses
};

struct DebugConsole {
    static void SetActive(bool active);  // takes commands as text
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
