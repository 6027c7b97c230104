#pragma once
#include "ui/framework/PlainWindow.h"

// The goals of the adventurer guide, by species and character.
class UIAdventurerGuideWindow : public PlainWindow {
public:
    void UpdateAllSpeciesTabBadgesStatus();
};
