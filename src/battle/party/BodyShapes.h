#pragma once
#include "core/NorwendBehaviour.h"

class Mesh;

// A fighter's body as hits count it, for developers. It goes with its target, whose size it is given.
class BodyShape : public NorwendBehaviour {
public:
    Ref<SceneObject> target;
    Vector3 offset;  // turns with the target
    Color color = Color::White();

private:
    virtual Shared<Mesh> MakeShape() const = 0;
    void OnFirstFrame() override;
    void OnFrame() override;
};

class BoxController : public BodyShape {  // one metre high, wide and deep
    Shared<Mesh> MakeShape() const override;
};
class CapsuleController : public BodyShape {  // the same
    Shared<Mesh> MakeShape() const override;
};
