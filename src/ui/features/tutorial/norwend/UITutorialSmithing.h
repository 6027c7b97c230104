#pragma once
#include "FacilityTutorial.h"

// The first workbench stands: the player orders equipment for his own figure.
class UITutorialSmithing : public FacilityTutorial {
public:
    UITutorialSmithing();
    void Open() override;

private:
    Routine Teach() override;
    Routine ChooseOwnFigure();
    Routine Order();
};
