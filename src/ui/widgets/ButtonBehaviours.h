#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "engine/Signal.h"

class Button;
class EffectController;

// Parts of templates that give buttons and touch areas another way to be used.

// Repeats its action while it is held.
class HoldPressButton : public NorwendBehaviour {
public:
    Setting<float> intervalAction{"intervalAction", 0.8f};  // real seconds
    Setting<bool> callActionFirstPress{"callActionFirstPress"};
    Setting<float> toleranceLength{"toleranceLength", 0.1f};  // moved further, with its list, it lets go
    Event<> actionHoldPress;
    bool pressed = false;

    Button* UiButton() const;
    template <class O, class B>
    void SetActionHoldPress(O* owner, void (B::*action)()) {  // in place of all others
        ClearHoldPressAction();
        actionHoldPress.Add(owner, action);
    }
    void ClearHoldPressAction() { actionHoldPress.Clear(); }
    void OnPress(bool isPressed) override;
    void OnDrag(Vector2 delta) override;

private:
    void OnFrame() override;
    void OnHidden() override { pressed = false; }
    double nextTime_ = 0;
    Vector3 startPosition_;
};

class UILongTapComponent : public NorwendBehaviour {
public:
    Setting<float> longTapThreshold{"longTapThreshold", 0.8f};
    Event<bool> Pressed;
    Event<> LongTapped;  // once a hold
    void OnLongTap() { LongTapped.Raise(); }

    void OnPress(bool isPressed) override;

private:
    void OnFrame() override;
    void OnHidden() override { isPressing_ = false; }
    float longTapTimer_ = 0;
    bool isPressing_ = false;
};

// Lets a button work once, until a time has passed or it is shown again.
class InterruptConsecutiveInputHelper : public Component {
public:
    Bound<Button> button{"button", Absent};
    Setting<bool> isButtonDisableOnClick{"isButtonDisableOnClick"};
    Setting<float> timeout{"timeout"};  // 0: none

    void OnClick() override;

private:
    void OnShown() override;
    void OnHidden() override { Revert(); }
    Routine Block();
    void Revert();
    bool isBlocked_ = false, wasEnabled_ = true;
};

// The click sound and effect of a plain button.
class UINorwendButtonEvent : public NorwendBehaviour {
public:
    enum class EffectPlayPoint { Click, AllWay };
    Setting<int> SeID{"seID", 10010};
    Setting<float> seVolume{"seVolume", 1};
    Setting<EffectPlayPoint> effectPlayPoint{"effectPlayPoint"};
    Setting<int> effectID{"effectID"};
    Setting<Vector3> effectPosition{"effectPosition"};

    void ChangeSe(int seId) { SeID = seId; }
    void SetEffect(int effectId, EffectPlayPoint point);
    void PlaySE() const;
    void PlayEffect(bool loop);
    void OnClick() override;

private:
    void OnShown() override;
    void OnHidden() override;
    void OnRemoved() override { DeleteEffect(); }
    void DeleteEffect();
    void OnEffect(Ref<EffectController> effect);
    bool IsEffectValid() const;
    Ref<EffectController> effect_;
};

// Turns an object with the finger, and back home when asked.
class SweepGesture : public NorwendBehaviour {
public:
    enum class ROTATELOCK { NONE, AXIS_X, AXIS_Y };  // the axis that may not turn
    Bound<SceneObject> m_RotateObject{"m_RotateObject"};
    Setting<ROTATELOCK> m_LockRotate{"m_LockRotate", ROTATELOCK::AXIS_X};
    Setting<float> m_moveSpeed{"m_moveSpeed", 1};    // degrees a pixel
    Setting<float> m_resetSpeed{"m_resetSpeed", 1};  // seconds of the way home
    Setting<Vector3> m_rotateOffset{"m_rotateOffset", {0, 180, 0}};

    void RotateReset();
    void OnPress(bool isPressed) override;

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnHidden() override { isPressed_ = false; }
    void Turn();
    void SwingBack();
    bool isPressed_ = false, isResetRotate_ = false;
    Vector2 lastPosition_;
    Vector3 from_;
    float swung_ = 0;
};
