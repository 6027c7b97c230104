/*
 * Carries one effect through its uses: it sleeps after Initialize, plays from Begin on, and then
 * sleeps again or is deleted. While it is awake, OnFrame counts down to its trigger and asks for
 * the end once nothing plays any more. OnDormancy lets a kept loop fade first, while Dormancy ends
 * it at once. The next user gets the same object, so Begin has to undo whatever a use may have
 * changed.
 */
#include "EffectController.h"

#include <algorithm>

#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Effects.h"
#include "engine/Time.h"
#include "engine/WallClock.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"
#include "world/effects/EffectTargetController.h"
#include "world/effects/EffectTransformController.h"

COMPONENT(EffectController);

void EffectLoadNotification::ResultController(Ref<EffectController> effect) const {
    // An empty owner_ means that nobody was named, and the effect plays on. If a named owner is
    // gone, the effect is put to sleep and the callback isn't run.
    if (owner_ != Life{} && !IsAlive(owner_)) {
        if (effect)
            effect->Dormancy();
        return;
    }
    onResult_(effect);
}

std::vector<Playable*> EffectController::Parts() const {
    return GetObject().FindAllBelow<Playable>();
}
bool EffectController::IsAnyPartPlaying() const {
    const auto parts = Parts();
    return std::any_of(parts.begin(), parts.end(), [](const Playable* part) { return part->IsPlaying(); });
}

// ---- Its beginnings

void EffectController::Initialize(int id) {
    SceneObject& object = GetObject();
    EffectId = id;
    isDormancy_ = true;
    // Parent, pose and layer are noted before any use can change them; Begin puts them back.
    defaultParentTransform = object.GetParent();
    unusedPose_ = object.LocalPose();
    unusedLayer_ = object.layer;
    myTransformCtrl = object.Find<EffectTransformController>();
    if (myTransformCtrl)
        myTransformCtrl->myEffectCtrl = this;
    myTargetCtrl = object.Find<EffectTargetController>();
    if (myTargetCtrl)
        myTargetCtrl->myEffectCtrl = this;
}

void EffectController::Begin(bool loop) {
    SceneObject& object = GetObject();
    isSelfDestruct = true;
    isPaused_ = isDormancy_ = isDormancyRequest_ = false;
    // Cleared before the new owner can subscribe, so that no callback of an earlier use hears of
    // this one.
    OnFinished = {};
    triggerNumber_ = 0;
    triggerTime_ = 0;
    finishTrigger_ = kFinishTrigger;
    if (defaultParentTransform && object.GetParent() != defaultParentTransform.Get())
        object.SetParent(*defaultParentTransform);
    object.SetLocalPose(unusedPose_);
    object.layer = unusedLayer_;
    // With all bits set SetEffectEnable is sure to see a change; going from 0 to 0 it would return
    // early and switch nothing on.
    disableFlags_ = HiddenByAnything;  // its last owner may have switched off what it shows by himself
    SetEffectEnable(true, HiddenByAnything);
    EffectPart::Show(object, 0);
    object.SetActive(true);
    SetLoop(loop);
    // RecycleInitialize has raised RecycleCount by now: the first use gets the limit for 0, the
    // second that for 1.
    DormancyLimitTime = EffectRootController::GetDormancyLimitTime(RecycleCount);
}

void EffectController::RecycleInitialize(const EffectRequest& request) {
    ++RecycleCount;
    Begin(request.loop);
    Set(request);
}

void EffectController::Set(const EffectRequest& request) {
    constexpr float kShortest = 0.1f;  // less means none
    SetLoop(request.loop);
    SetPlaySpeed(request.playSpeed);
    triggerNumber_ = request.triggerNumber;
    // Trigger 2 after 0.05 seconds gives 0, and OnFrame kicks nothing; after 0.5 seconds it counts
    // down from there, unless the effect loops.
    triggerTime_ =
        IsSetTriggerNumber() && request.triggerInvocationTime > kShortest ? request.triggerInvocationTime : 0;
}

// ---- Its course

void EffectController::SetLoop(bool loop) {
    loop_ = loop;
    for (auto* part : Parts())
        part->loop = loop;
}

void EffectController::SetClipSpeed(float speed) {
    for (auto* animation : GetObject().FindAllBelow<Animation>())
        for (const auto& clip : animation->ClipNames())
            animation->GetState(clip)->speed = speed;
}

void EffectController::SetPlaySpeed(float speed) {
    for (auto* part : GetObject().FindAllBelow<Playable>(true))  // also those that a trigger will show
        if (auto* effect = dynamic_cast<EffectInstance*>(part))
            effect->playSpeed = speed;
        else if (auto* particles = dynamic_cast<ParticleSystem*>(part))
            particles->simulationSpeed = speed;
    SetClipSpeed(speed);
}

void EffectController::KickTrigger(int trigger) {
    EffectPart::Show(GetObject(), trigger);
}

void EffectController::SetEffectEnable(bool enable, int flags) {
    // Each cause changes only its own bit: with 4 and 8 set, enabling 4 leaves 8, and the
    // renderers stay off.
    const int before = std::exchange(disableFlags_, enable ? disableFlags_ & ~flags : disableFlags_ | flags);
    if (before == disableFlags_)
        return;
    for (auto* effect : GetObject().FindAllBelow<SeenEffect>(true))
        effect->SetEnable(enable, flags);
    for (auto* renderer : GetObject().FindAllBelow<Renderer>(true))
        renderer->SetEnabled(!disableFlags_);
}

bool EffectController::IsPlaying() const {
    // A pause or a loop counts as playing whatever the parts say; sleep overrules both.
    return !isDormancy_ && (isPaused_ || loop_ || IsAnyPartPlaying());
}

void EffectController::Pause() {
    if (std::exchange(isPaused_, true))
        return;
    for (auto* part : Parts())
        part->Pause();
    SetClipSpeed(0);
}

void EffectController::Restart() {
    if (!std::exchange(isPaused_, false))
        return;
    for (auto* part : Parts())
        part->UnPause();
    SetClipSpeed(1);
}

void EffectController::OnFrame() {
    if (isPaused_ || isDormancy_)
        return;
    // An ending is over when its parts stop or its time runs out; the trigger and isSelfDestruct
    // no longer count.
    if (isDormancyRequest_) {
        endingTime_ -= Time::Delta();
        if (endingTime_ <= 0 || !IsAnyPartPlaying())
            Dormancy();
        return;
    }
    // It is kicked once: triggerTime_ is then 0 or less, which means that there is no trigger.
    if (triggerTime_ > 0 && !loop_) {
        triggerTime_ -= Time::Delta();
        if (triggerTime_ <= 0)
            KickTrigger(triggerNumber_);
    }
    // With isSelfDestruct off, an effect that has played out stays awake until somebody ends it.
    if (isSelfDestruct && !IsPlaying())
        OnDormancy();
}

// ---- Its end

// Loops of composed effects fade: the one that is under way is the last.
bool EffectController::HasEnding() const {
    // An effect hidden with its target has no ending, but one hidden only by distance may still
    // have it.
    const auto* effect = GetObject().FindBelow<EffectInstance>();
    return loop_ && finishTrigger_ && effect && effect->HasStarted() && effect->IsPlaying() &&
           !(disableFlags_ & HiddenWithTarget);
}

void EffectController::OnDormancy() {
    constexpr float kLongestEnding = 5;
    // A second call during the ending changes nothing, so it can't start the five seconds again.
    if (isDormancy_ || isDormancyRequest_)
        return;
    if (!IsCashe || !HasEnding())
        return Dormancy();
    isDormancyRequest_ = true;
    endingTime_ = kLongestEnding;
    KickTrigger(*finishTrigger_);  // parts that are over now will loop again in its next use
    SetLoop(false);
    // The owner hears of the end when the fading begins, not when it is over.
    CallOnce(OnFinished, *this);
}

void EffectController::Dormancy() {
    SceneObject& object = GetObject();
    // Set before all else, so that another call, even one made while this one runs, does nothing.
    if (std::exchange(isDormancy_, true))
        return;
    isDormancyRequest_ = false;
    if (myTransformCtrl)
        myTransformCtrl->Detach();
    if (myTargetCtrl)
        myTargetCtrl->Detach();
    if (IsCashe) {
        // Under an inactive parent the object stays where it is; Begin takes it home before its
        // next use.
        if (defaultParentTransform && object.GetParent()->IsActiveInHierarchy())
            object.SetParent(*defaultParentTransform);
        object.SetActive(false);
        DormancyStartTime = static_cast<std::uint64_t>(WallClock::UtcNow().ToUnixMilliseconds());
    } else {
        DeleteThisObject();
    }
    // Comes last, so that the callback already finds IsDormancy true.
    CallOnce(OnFinished, *this);
}

void EffectController::RequestDelete() {
    // With IsCashe off, Dormancy deletes the effect instead of keeping it, and its owner is still
    // told.
    IsCashe = false;
    isDormancy_ ? DeleteThisObject() : Dormancy();
}

void EffectController::OnHidden() {
    // Hiding the object cuts only an ending short; an effect in ordinary use stays awake.
    if (isDormancyRequest_)
        Dormancy();
}

void EffectController::OnRemoved() {
    // This covers an object that is removed without passing through Dormancy: its owner hears of
    // the end all the same.
    isDormancy_ = true;
    CallOnce(OnFinished, *this);
}
