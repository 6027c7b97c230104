#pragma once
#include <vector>

#include "engine/Ref.h"
#include "engine/SceneObject.h"

// Keeps a control, with all that is below it, on a higher layer of the screen for as long as it lives.
class InFront {
public:
    InFront(SceneObject& control, int layer);
    InFront(const InFront&) = delete;
    ~InFront();

private:
    struct Part {
        Ref<SceneObject> object;
        int layer;
    };
    void Lift(SceneObject& object);

    const Ref<SceneObject> control_;
    const int layer_, before_;
    std::vector<Part> parts_;
};
