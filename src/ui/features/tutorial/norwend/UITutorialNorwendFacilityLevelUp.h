#pragma once
#include "FacilityTutorial.h"

// The player has what a facility needs to be built up.
class UITutorialNorwendFacilityLevelUp : public FacilityTutorial {
public:
    UITutorialNorwendFacilityLevelUp();

private:
    Routine Teach() override;
    Routine BuildUp();
};
