#include "EffectController.h"

#include <algorithm>

#include "core/Instances.h"
#include "core/assets/ResourcesManager.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Effects.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/lookups/Effects.h"
#include "ui/windows/WindowManager.h"

COMPONENT(EffectController);
COMPONENT(EffectRootController);

// ---- An effect

std::vector<Playable*> EffectController::Parts() const {
    return GetObject().FindAllBelow<Playable>();
}

void EffectController::Begin(bool loop, float playSpeed) {
    for (auto* part : Parts()) {
        part->loop = loop;
        if (auto* effect = dynamic_cast<EffectInstance*>(part))
            effect->playSpeed = playSpeed;
        else if (auto* particles = dynamic_cast<ParticleSystem*>(part))
            particles->simulationSpeed = playSpeed;
    }
}

void EffectController::KickTriggerLater(int trigger, float seconds) {
    constexpr float kShortest = 0.1f;  // less means none
    if (trigger > 0 && seconds > kShortest)
        Start(KickTrigger(trigger, seconds));
}

Routine EffectController::KickTrigger(int trigger, float seconds) {
    co_await Seconds(seconds);
    for (auto* effect : GetObject().FindAllBelow<EffectInstance>())
        effect->KickTrigger(trigger);
}

bool EffectController::IsPlaying() const {
    const auto parts = Parts();
    return !isOver_ && (isPaused_ || std::any_of(parts.begin(), parts.end(),
                                                 [](const Playable* part) { return part->IsPlaying(); }));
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

void EffectController::OnDormancy() {
    if (isOver_)
        return;
    RequestDelete();
    CallOnce(OnFinished, *this);
}

void EffectController::RequestDelete() {
    if (!std::exchange(isOver_, true))
        DeleteThisObject();
}

// ---- All effects

static Ref<EffectRootController>& Root() {  // of the newest scene
    static auto& root = Instances::Slot<Ref<EffectRootController>>();
    return root;
}

void EffectRootController::OnWake() {
    Root() = this;
}

Ref<EffectRootController> EffectRootController::FindEffectRoot() {
    return Root();
}

// The player may do without the lesser ones.
static bool IsWanted(int id) {
    const auto option =
        Norwend::Zoz::DatabaseAsset::Initialized() ? Norwend::Zoz::EffectOptionTableHelper::Get(id) : nullptr;
    return !option || Norwend::Zoz::Config::GetGameConfig().CanInstantiateEffect(*option);
}

void EffectRootController::CreateOneShotUIEffect(int id, bool loop, float triggerInvocationTime, int triggerNumber,
                                                 float playSpeed, const Callback<Ref<EffectController>>& onResult) {
    const auto windows = WindowManager::GetInstance();
    if (!id || !windows || !IsWanted(id))
        return onResult(nullptr);
    const auto place = [=](const Shared<Prefab>& prefab) {
        if (!prefab || !windows)
            return onResult(nullptr);
        constexpr float kPixelsOfAMetre = 1000;
        auto& object = prefab->Make(windows->GetObject());
        object.SetLocalPosition({0, 0, 1});
        object.SetLocalAngles({0, 180, 0});
        object.SetLocalScale(Vector3::One() * kPixelsOfAMetre);
        auto& effect = object.Add<EffectController>();
        effect.EffectId = id;
        effect.Begin(loop, playSpeed);
        effect.KickTriggerLater(triggerNumber, triggerInvocationTime);
        onResult(effect);
    };
    Game::NewResources::ResourcesManager::GetInstance().LoadEffect(id, Callback<Shared<Prefab>>(this, place));
}
