#pragma once
#include "ui/features/tutorial/UITutorialMenuBase.h"

// The first part for the outside of the Norwend: bought at its core, and put in its place.
class UITutorialNorwendExterior : public UITutorialMenuBase {
public:
    UITutorialNorwendExterior();

private:
    Routine Teach() override;
    Routine BuyPart();
    Routine UntilShown();
    Routine PutInPlace();
    Setting<std::uint32_t> shopItemCode{"shopItemCode"};
    Setting<Vector3> settingPosition{"settingPosition", {50, 50, 0}};  // on the screen, from its middle
};
