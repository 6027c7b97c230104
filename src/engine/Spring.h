#pragma once
#include "Callback.h"
#include "SceneObject.h"

// Moves its object towards a place, fast at first, and disables itself there.
class Spring : public Component {
public:
    Vector3 target;
    float strength = 10;
    Callback<> onFinished;
    bool isHeld = false;  // by a finger; it goes on afterwards

protected:
    void Restart(Vector3 newTarget, float newStrength);
    virtual void MoveTo(Vector3 position) = 0;

private:
    void OnFrame() override;
};

class SpringPosition : public Spring {
public:
    static SpringPosition& Begin(SceneObject& object, Vector3 target, float strength);

private:
    void MoveTo(Vector3 position) override;
};

// The same for a panel, whose clip region stays where it is on the screen: its content scrolls.
class SpringPanel : public Spring {
public:
    static SpringPanel& Begin(SceneObject& object, Vector3 target, float strength);

private:
    void MoveTo(Vector3 position) override;
};
