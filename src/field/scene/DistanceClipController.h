#pragma once
#include "engine/Rendering.h"

namespace Norwend::Zoz {

// Scenery that is seen from near alone. It stands still.
class DistanceClipObject : public Component {
public:
    Setting<float> ClipDistance{"ClipDistance", 150};

    void Initialize();
    bool SetShown(bool isShown);  // whether that is new
    bool IsShow() const { return isShown_; }
    Vector3 Position() const { return position_; }

private:
    Vector3 position_;
    bool isShown_ = true;
};

// Hides what is too far away from the main camera, a few objects a frame, as the player's graphics settings ask for.
class DistanceClipController : public Component {
public:
    Setting<int> OneFrameStepCount{"OneFrameStepCount", 100};
    BoundList<DistanceClipObject> TargetObjects{"TargetObjects", 0};

    void Refresh();  // all of them now: the camera is somewhere else
    void ShowAll();

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnShown() override;
    void UpdateDistanceClip(std::size_t stepCount);
    std::size_t next_ = 0;
};

}  // namespace Norwend::Zoz
