#pragma once
#include "core/NorwendBehaviour.h"

class Label;

namespace Norwend::Models {
class SphereGrowth;
}

// A character's values as they are, and as a growth sphere makes them.
class UISphereGrowth : public NorwendBehaviour {
public:
    void Setup(const Norwend::Models::SphereGrowth& growth, bool isChosen = true);  // else only as they are

private:
    struct Value {
        Bound<Label> beforeLabel{"beforeLabel"}, afterLabel{"afterLabel"};
        Bound<SceneObject> arrow{"arrow", Absent};
    };
    GroupList<Value, 14> values{"values"};       // by enum_zuzerevova_effect_target
    Setting<bool> marksUseless{"marksUseless"};  // what the sphere says, but doesn't raise
};
