#include "EffectController.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Effects.h"
#include "world/effects/EffectRequest.h"

COMPONENT(EffectController);

void EffectLoadNotification::ResultController(Ref<EffectController> effect) const {
    if (owner_ != Life{} && !IsAlive(owner_)) {
        if (effect)
            effect->OnDormancy();
        return;
    }
    onResult_(effect);
}

std::vector<Playable*> EffectController::Parts() const {
    return GetObject().FindAllBelow<Playable>();
}

// ---- Its beginnings

void EffectController::Begin(const EffectRequest& request) {
    EffectId = request.id;
    Set(request);
}

void EffectController::RecycleInitialize(const EffectRequest& request) {
    ++RecycleCount;
    isSelfDestruct = true;
    isPaused_ = isDormancy_ = isDormancyRequest_ = false;
    OnFinished = {};
    StopRoutines();
    GetObject().SetActive(true);
    SetEffectEnable(true, HiddenByAnything);
    Set(request);
}

void EffectController::Set(const EffectRequest& request) {
    constexpr float kShortest = 0.1f;  // less means none
    SetLoop(request.loop);
    SetPlaySpeed(request.playSpeed);
    triggerNumber_ = request.triggerNumber;
    if (IsSetTriggerNumber() && !loop_ && request.triggerInvocationTime > kShortest)
        Start(KickTriggerLater(triggerNumber_, request.triggerInvocationTime));
}

Routine EffectController::KickTriggerLater(int trigger, float seconds) {
    co_await Seconds(seconds);
    KickTrigger(trigger);
}

// ---- Its course

void EffectController::SetLoop(bool loop) {
    loop_ = loop;
    for (auto* part : Parts())
        part->loop = loop;
}

void EffectController::SetPlaySpeed(float speed) {
    for (auto* part : Parts())
        if (auto* effect = dynamic_cast<EffectInstance*>(part))
            effect->playSpeed = speed;
        else if (auto* particles = dynamic_cast<ParticleSystem*>(part))
            particles->simulationSpeed = speed;
}

void EffectController::KickTrigger(int trigger) {
    for (auto* effect : GetObject().FindAllBelow<EffectInstance>())
        effect->KickTrigger(trigger);
}

void EffectController::SetEffectEnable(bool enable, int flags) {
    for (auto* effect : GetObject().FindAllBelow<EffectInstance>())
        effect->SetEnable(enable, flags);
}

bool EffectController::IsPlaying() const {
    if (isDormancy_)
        return false;
    const auto parts = Parts();
    return isPaused_ ||
           std::any_of(parts.begin(), parts.end(), [](const Playable* part) { return part->IsPlaying(); });
}

void EffectController::Pause() {
    if (std::exchange(isPaused_, true))
        return;
    for (auto* part : Parts())
        part->Pause();
}

void EffectController::Restart() {
    if (!std::exchange(isPaused_, false))
        return;
    for (auto* part : Parts())
        part->UnPause();
}

void EffectController::OnFrame() {
    if (isSelfDestruct && !IsPlaying())
        OnDormancy();
}

// ---- Its end

void EffectController::OnDormancy() {
    if (!isDormancy_)
        Dormancy();
}

void EffectController::Dormancy() {
    if (std::exchange(isDormancy_, true))
        return;
    if (IsCashe)
        GetObject().SetActive(false);
    else
        DeleteThisObject();
    CallOnce(OnFinished, *this);
}

void EffectController::RequestDelete() {
    IsCashe = false;
    isDormancy_ ? DeleteThisObject() : Dormancy();
}

void EffectController::OnRemoved() {
    isDormancy_ = true;
    CallOnce(OnFinished, *this);
}
