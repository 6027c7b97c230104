#pragma once
#include <optional>

#include "characters/actions/MotionLoader.h"
#include "core/constants/MOTION_ID.h"
#include "engine/Animation.h"
#include "engine/SceneObject.h"

// Moves the model that it stands on. Of what is asked for in a frame, the last motion begins with the next one.
class MotionController : public Component {
public:
    enum class eRequireMotion {  // where somebody turns who starts to run
        None,
        Run_Left_Front,
        Run_Right_Front,
        Run_Left_Back,
        Run_Right_Back,
        Run_Left,
        Run_Right
    };

    std::optional<Norwend::Zoz::MotionLoader> motionLoader;  // has the motions that the model lacks
    bool UseFineMotion = false;                              // runs begin and end with motions of their own
    eRequireMotion RequireMotion{};
    Event<MOTION_ID> OnPlayMotion;  // also for one that the model hasn't got

    void RequestMotion(MOTION_ID id, float animationSpeed = 1) { RequestMotion(id, animationSpeed, kFadeTime); }
    void RequestMotion(MOTION_ID id, float animationSpeed, float fadeTime);
    void PlayMotion(MOTION_ID id, float fadeTime, float animationSpeed = 1);             // now, from its beginning
    void InstantPlayMotion(MOTION_ID id, float fadeTime = 0, float animationSpeed = 1);  // and in its pose
    void ChangeAnimationSpeed(float animationSpeed);
    void PauseMotion(std::optional<float> time = {});  // there
    void RestartMotion();                              // after a pause

    bool IsNowPlayingMotion(MOTION_ID id);  // or will with the next frame
    bool IsAnimationPlaying();
    std::optional<MOTION_ID> NowMotion() const { return now_; }  // the one that was begun last

    bool RegisterMotion(MOTION_ID id);                 // false: nobody has it
    Routine LoadMotions(Norwend::Zoz::MotionIds ids);  // those that it lacks, from wherever they are
    bool IsExistMotionClip(MOTION_ID id) { return static_cast<bool>(GetAnimationState(id)); }
    Ref<AnimationState> GetAnimationState(MOTION_ID id);
    float GetMotionTime(MOTION_ID id);  // 0 for one that it lacks

private:
    static constexpr float kFadeTime = 0.2f, kFineFadeTime = 0.1f;
    struct Request {
        std::optional<MOTION_ID> id{};
        float fadeTime = 0, animationSpeed = 1;
    };
    void OnFrame() override;
    std::optional<MOTION_ID> FineMotion(MOTION_ID id, float& fadeTime) const;
    bool IsAtItsEnd() const;
    Animation& Clips() const { return GetObject().Require<Animation>(); }

    Request request_;
    std::optional<MOTION_ID> now_;
    Ref<AnimationState> state_;  // of that one
    float speed_ = 1;
};
