#pragma once
#include "core/Instances.h"
#include "engine/Callback.h"
#include "world/effects/HeldEffect.h"

// Shows an effect for as long as its object is shown. The two below differ in where it is.
class EffectPlayerBase : public NorwendBehaviour {
public:
    Setting<int> effectID{"effectID"}, triggerNumber{"triggerNumber"};
    Setting<bool> isLoop{"isLoop", true};
    Setting<float> triggerInvocationTime{"triggerInvocationTime"}, playSpeed{"playSpeed", 1},
        startDelayTime{"startDelayTime"};  // seconds

protected:
    void OnShown() override { creation_ = Start(CreateEffect()); }
    void OnHidden() override { creation_.Stop(); }
    HeldEffect ctrl;

private:
    Routine CreateEffect();
    virtual void Create() = 0;
    RoutineHandle creation_;
};

// Over the interface, at the place of an element.
class UIEffectPlayer : public EffectPlayerBase {
public:
    Bound<SceneObject> root{"root", Absent};  // none: this one

private:
    void OnHidden() override;
    void Create() override;
    int use_ = 0;  // what was asked for in an earlier one comes too late
};

// Part of an element, as large as that.
class UIPartsEffectPlayer : public EffectPlayerBase {
public:
    void SetActive(bool active);  // it and its object; the effect outlasts whatever else hides them

private:
    void Create() override;
    void Attach(EffectController& effect);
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
