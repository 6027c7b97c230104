#pragma once
#include "ui/framework/WindowBase.h"

// The goals of the adventurer guide, by species and character.
class UIAdventurerGuideWindow : public WindowBase {
public:
    void UpdateAllSpeciesTabBadgesStatus();
};
