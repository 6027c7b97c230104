#pragma once
#include "ui/framework/WindowBase.h"

// The arena's hub: the season, rankings, and the ways to all else.
class UIArenaTopMenu : public WindowBase {
public:
    void SetupAsDefaultTop();  // for the current season
};
