/*
 * Tells a long hold from a short press; a drag or being hidden ends the hold before it counts.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

class UILongTapComponent : public NorwendBehaviour {
public:
    Setting<float> longTapThreshold{"longTapThreshold", 0.8f};
    Event<bool> Pressed;
    Event<> LongTapped;  // once a hold
    // Raises the event directly, without a hold or the timer.
    void OnLongTap() { LongTapped.Raise(); }

    void OnPress(bool isPressed) override;
    void OnDragStart() override { isPressing_ = false; }  // the player scrolls

private:
    void OnFrame() override;
    void OnHidden() override { isPressing_ = false; }
    float longTapTimer_ = 0;
    bool isPressing_ = false;
};
