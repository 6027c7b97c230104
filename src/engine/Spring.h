#pragma once
#include "Callback.h"
#include "SceneObject.h"

// Moves its object towards a place, fast at first, and disables itself there.
class SpringPosition : public Component {
public:
    Vector3 target;
    float strength = 10;
    Callback<> onFinished;

    static SpringPosition& Begin(SceneObject& object, Vector3 target, float strength);

private:
    void OnFrame() override;
};

// The same for a panel, whose clip region stays where it is on the screen: its content scrolls.
class SpringPanel : public Component {
public:
    Vector3 target;
    float strength = 10;
    Callback<> onFinished;

    static SpringPanel& Begin(SceneObject& object, Vector3 target, float strength);

private:
    void OnFrame() override;
};
