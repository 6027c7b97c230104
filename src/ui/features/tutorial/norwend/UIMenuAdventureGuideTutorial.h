#pragma once
#include "FacilityTutorial.h"

// The scholar aboard has a guide book for new adventurers, page by page.
class UIMenuAdventureGuideTutorial : public FacilityTutorial {
public:
    UIMenuAdventureGuideTutorial();

private:
    Routine Teach() override;
    Routine Read();
};
