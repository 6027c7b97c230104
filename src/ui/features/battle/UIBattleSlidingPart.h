#pragma once
#include "core/NorwendBehaviour.h"

class Tween;
class TweenPosition;

// A part of the battle's display that comes in from a side and goes there again, on the way that its layout tells.
class UIBattleSlidingPart : public NorwendBehaviour {
public:
    void PlayIn();
    void PlayOut();
    void Stand();  // in its place
    void Hide() { GetObject().SetActive(false); }
    bool IsMoving() const;

protected:
    static void Rewind(Tween& tween);
    static void Play(Tween& tween);

private:
    Bound<TweenPosition> tweenIn{"tweenIn"}, tweenOut{"tweenOut"};
};
