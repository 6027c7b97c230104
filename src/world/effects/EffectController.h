#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class EffectTargetController;
class EffectTransformController;
class Playable;
struct EffectRequest;

// One running effect: all that plays on its object and below. It ends by itself, unless somebody waits for that. One
// that the root keeps (IsCashe) falls asleep and is woken for the next who wants its like: keep it in a HeldEffect,
// which knows when it has gone to somebody else.
class EffectController : public NorwendBehaviour {
public:
    // Causes that hide an effect, as bits: it is seen when there is none.
    static constexpr int HiddenWithTarget = 4, HiddenByDistance = 8, HiddenByAnything = 0x7FFFFFFF;

    int EffectId = 0;
    bool isSelfDestruct = true;
    Callback<EffectController&> OnFinished;  // once for each use, however it ends

    // It sleeps until its first use, whose speed and triggers are those of its file.
    void Initialize(int id);
    void Begin(bool loop);
    void RecycleInitialize(const EffectRequest& request);  // each further use: as new, whatever the last one has done
    void Set(const EffectRequest& request);                // its loop, speed and trigger
    int RecycleCount = 0;

    bool IsPlaying() const;
    void Pause();
    void Restart();  // after a pause
    void SetLoop(bool loop);
    void SetPlaySpeed(float speed);
    void KickTrigger(int trigger);  // leads to another part of the effect
    bool IsSetTriggerNumber() const { return triggerNumber_ > 0; }
    // Its loop ends with this trigger; without one it ends at once.
    void SetFinishKickTrigger(std::optional<int> trigger) { finishTrigger_ = trigger; }
    void SetEffectEnable(bool enable, int flags);

    void OnDormancy();     // its end: what has an ending of its own plays that first
    void Dormancy();       // at once
    void RequestDelete();  // for good
    bool IsDormancy() const { return isDormancy_; }
    bool IsDormancyRequest() const { return isDormancyRequest_; }  // it plays its ending
    bool IsCashe = false;
    std::uint64_t DormancyStartTime = 0, DormancyLimitTime = 0;  // milliseconds

    Ref<SceneObject> defaultParentTransform;  // where it sleeps
    Ref<EffectTransformController> myTransformCtrl;
    Ref<EffectTargetController> myTargetCtrl;

private:
    void OnFrame() override;
    void OnHidden() override;
    void OnRemoved() override;
    std::vector<Playable*> Parts() const;
    bool IsAnyPartPlaying() const;
    bool HasEnding() const;
    void SetClipSpeed(float speed);

    static constexpr int kFinishTrigger = 1;
    std::optional<int> finishTrigger_ = kFinishTrigger;
    int triggerNumber_ = 0, disableFlags_ = 0;
    float triggerTime_ = 0, endingTime_ = 0;  // seconds that are left; 0: there is no trigger
    bool loop_ = false, isPaused_ = false, isDormancy_ = false, isDormancyRequest_ = false;
    Pose unusedPose_;
    int unusedLayer_ = 0;
};
