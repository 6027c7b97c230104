#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

class Button;

// Repeats its action while it is held, which is no click any more then.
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
