#pragma once
#include "core/NorwendBehaviour.h"
#include "core/constants/MOTION_ID.h"

class MotionController;

// On a character that is looked at in the collection: it stands there for a while, then does something, and so on.
class LibraryDetailRandomMotionChanger : public NorwendBehaviour {
public:
    void Initialize(MotionController& motion, bool isPlayMotionMode);
    void SwitchRandomMotionRoutine(bool isPlayMotionMode);  // false: it stands still

private:
    void OnShown() override;
    Routine LoadMotions();
    Routine RandomMotion();
    void PlayIdleMotion();

    Ref<MotionController> motion_;
    std::vector<MOTION_ID> playMotions_;  // that the model has
    bool isPlayMotionMode_ = false;
    RoutineHandle random_;
};
