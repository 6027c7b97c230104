#pragma once
#include "core/Instances.h"
#include "engine/Callback.h"
#include "world/effects/HeldEffect.h"

// Shows an effect at the place of its object, once that is shown.
class EffectPlayerBase : public NorwendBehaviour {
public:
    Setting<int> effectID{"effectID"}, triggerNumber{"triggerNumber"};
    Setting<bool> isLoop{"isLoop", true};
    Setting<float> triggerInvocationTime{"triggerInvocationTime"}, playSpeed{"playSpeed", 1},
        startDelayTime{"startDelayTime"};  // seconds

protected:
    void OnShown() override { creation_ = Start(CreateEffect()); }
    void OnHidden() override { creation_.Stop(); }
    void PlayIn(SceneObject& place);
    HeldEffect ctrl;

private:
    Routine CreateEffect();
    virtual void Create() = 0;
    RoutineHandle creation_;
};

// For as long as the object is shown.
class UIEffectPlayer : public EffectPlayerBase {
public:
private:
    void OnHidden() override;
    void Create() override;
};

// Until somebody switches it off.
class UIPartsEffectPlayer : public EffectPlayerBase {
public:
    void SetActive(bool active);  // it and its object; the effect outlasts whatever else hides them

private:
    void Create() override;
};

// Plays an effect of the interface for whoever only knows its number.
class UIEffectRoot : public ComponentInstance<UIEffectRoot> {
public:
    Callback<int, bool> PlayEffect;
    void Play(int effectID, bool loop) const { PlayEffect(effectID, loop); }

private:
    void OnWake() override { SetInstance(this); }
    void OnRemoved() override { RemoveInstance(); }
};
