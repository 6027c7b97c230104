#pragma once
#include "FacilityTutorial.h"

// The chart table has reached the level at which it drives by itself.
class UITutorialAutopilot : public FacilityTutorial {
public:
    UITutorialAutopilot();

private:
    Routine Teach() override;
};
