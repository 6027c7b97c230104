#pragma once
#include "engine/AnimationClip.h"
#include "engine/SceneObject.h"

class Animation;
class Camera;

// The camera of scenes, which one clip at a time may move.
class EventCameraComponent : public Component {
public:
    static constexpr const char* SingleAnimationName = "SingleAnimation";
    Bound<Animation> cameraAnim{"cameraAnim", Absent};

    Ref<Camera> EventCamera() const;  // of the child with its tag
    void SyncMainCamera();            // goes where the normal one is

    void SetSingleAnimation(const Shared<AnimationClip>& clip);
    void RemoveSingleAnimation() { RemoveAnimationClip(SingleAnimationName); }
    void RemoveAnimationClip(const std::string& name);
    void PlaySingleAnimation();
    bool IsAnimationPlaying() const;
    Routine InitializeCameraForSingleAnimationHead(Shared<AnimationClip> clip);  // stands where the clip begins
    Routine WaitForAnimation();
};
