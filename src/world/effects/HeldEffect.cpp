#include "HeldEffect.h"

#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

// What lasts from one request to the end of what came of it. The effect itself may play for others before and after.
struct HeldEffect::Use : Tracked {
    Ref<EffectRootController> root;  // an end of the scene is the end of what it has still to bring
    Ref<SceneObject> place;          // of the interface: what opens over its window hides the effect, too
    Ref<EffectController> effect;
    int count = 0;  // the effect's, while it was ours
    bool isPending = true;
    Callback<EffectController&> onArrived;
    Callback<> onEnd;

    EffectController* Mine() const {
        const bool isOurs = effect && effect->RecycleCount == count;
        return isOurs && !effect->IsDormancy() && !effect->IsDormancyRequest() ? effect.Get() : nullptr;
    }

    void Take(Ref<EffectController> arrived) {
        isPending = false;
        effect = arrived;
        if (!effect)
            return CallOnce(onEnd);
        count = effect->RecycleCount;
        effect->OnFinished += Callback<EffectController&>(this, [this](EffectController&) { CallOnce(onEnd); });
        if (place) {
            effect->GetObject().SetParent(*place, false);
            effect->GetObject().SetLocalPosition({});
        }
        onArrived(*effect);
    }
};

HeldEffect::HeldEffect() = default;
HeldEffect::HeldEffect(HeldEffect&&) noexcept = default;
HeldEffect::~HeldEffect() {
    End();
}
HeldEffect& HeldEffect::operator=(HeldEffect&& other) noexcept {
    End();
    use_ = std::move(other.use_);
    return *this;
}

void HeldEffect::Start(Kind kind, const EffectRequest& request, const Callback<EffectController&>& onArrived,
                       const Callback<>& onEnd) {
    End();
    use_ = std::make_unique<Use>();
    use_->onArrived = onArrived;
    use_->onEnd = onEnd;
    const auto root = EffectRootController::FindEffectRoot();
    use_->root = root;
    if (!root)
        return use_->Take(nullptr);
    const EffectLoadNotification notify(use_.get(), &Use::Take);
    if (kind == Kind::Screen) {
        use_->place = request.target;
        root->CreateOneShotUIEffect(request.id, request.loop, request.triggerInvocationTime, request.triggerNumber,
                                    request.playSpeed, notify);
    } else if (kind == Kind::Transform)
        root->CreateTransformEffectToController(request, notify);
    else
        root->CreateEffectToController(request, notify);
}

void HeldEffect::Play(const EffectRequest& request, const Callback<EffectController&>& onArrived,
                      const Callback<>& onEnd) {
    Start(Kind::Normal, request, onArrived, onEnd);
}
void HeldEffect::PlayOn(const EffectRequest& request, const Callback<EffectController&>& onArrived,
                        const Callback<>& onEnd) {
    Start(Kind::Transform, request, onArrived, onEnd);
}
void HeldEffect::PlayOnScreen(const EffectRequest& request, const Callback<EffectController&>& onArrived,
                              const Callback<>& onEnd) {
    Start(Kind::Screen, request, onArrived, onEnd);
}

void HeldEffect::Hold(EffectController& effect) {
    End();
    use_ = std::make_unique<Use>();
    use_->Take(effect);
}

void HeldEffect::End() {
    const auto ended = std::exchange(use_, nullptr);
    EffectController* effect = ended ? ended->Mine() : nullptr;
    if (!effect)
        return;
    ended->onEnd = {};
    if (!effect->IsSetTriggerNumber())
        return effect->OnDormancy();
    effect->KickTrigger(1);  // its ending
    effect->SetLoop(false);
    effect->isSelfDestruct = true;
}

EffectController* HeldEffect::Get() const {
    return use_ ? use_->Mine() : nullptr;
}
bool HeldEffect::IsPending() const {
    return use_ && use_->isPending && use_->root;
}
