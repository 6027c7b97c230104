#pragma once
#include "ui/windows/PlainWindow.h"

// The arena's hub: the season, rankings, and the ways to all else.
class UIArenaTopMenu : public PlainWindow {
public:
    void SetupAsDefaultTop();  // for the current season
};
