#pragma once
#include "core/Instances.h"

// The top of the name plates and marks over the objects of the world; its panel fades them all.
class Active3DUIRoot : public ComponentInstance<Active3DUIRoot> {
private:
    void OnWake() override { SetInstance(this); }
    void OnRemoved() override { RemoveInstance(); }
};
