#pragma once
#include "ui/windows/PlainWindow.h"

// The goals of the adventurer guide, by species and character.
class UIAdventurerGuideWindow : public PlainWindow {
public:
    void UpdateAllSpeciesTabBadgesStatus();
};
