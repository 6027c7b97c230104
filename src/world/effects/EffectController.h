#pragma once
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
    static constexpr int HiddenWithTarget = 4, HiddenByAnything = 0x7FFFFFFF;

    int EffectId = 0;
    bool isSelfDestruct = true;
    Callback<EffectController&> OnFinished;  // once for each use, however it ends

    void Begin(const EffectRequest& request);              // the first time
    void RecycleInitialize(const EffectRequest& request);  // each further time, out of its sleep
    int RecycleCount = 0;

    bool IsPlaying() const;
    void Pause();
    void Restart();  // after a pause
    void SetLoop(bool loop);
    void SetPlaySpeed(float speed);
    void KickTrigger(int trigger);  // leads to another part of the effect
    bool IsSetTriggerNumber() const { return triggerNumber_ > 0; }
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
    void OnRemoved() override;
    void Set(const EffectRequest& request);
    Routine KickTriggerLater(int trigger, float seconds);
    std::vector<Playable*> Parts() const;
    int triggerNumber_ = 0;
    bool loop_ = false, isPaused_ = false, isDormancy_ = false, isDormancyRequest_ = false;
};
