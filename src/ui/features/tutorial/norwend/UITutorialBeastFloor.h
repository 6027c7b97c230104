#pragma once
#include "FacilityTutorial.h"

// Somebody who looks after beasts has come aboard: they get a floor of their own.
class UITutorialBeastFloor : public FacilityTutorial {
public:
    UITutorialBeastFloor();

private:
    Routine Teach() override;
    Routine BuildFloor();
};
