#pragma once
#include "core/NorwendBehaviour.h"

// A part of an editor that slides onto the screen while it is wanted, by the TweenPosition beside it, and is hidden
// otherwise.
class SlidingPanel : public NorwendBehaviour {
public:
    void Slide(bool in);  // nothing where it is there, or on its way there
    void PutAway();       // at once
    bool IsIn() const { return isIn_; }
    bool IsClosed() const { return !isIn_ && !GetObject().IsActive(); }

private:
    void OnWake() override;
    void OnMoveEnd();
    void Place(bool in);
    bool isIn_ = false;
};
