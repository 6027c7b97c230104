#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Maths.h"

class Label;
class ProgressBar;
class Sprite;

// A bar that moves to its new value and shows more than its maximum as layers: what is left of the top one, the next
// one behind it, and how many there are.
class GaugeBase : public NorwendBehaviour {
public:
    Bound<Sprite> m_gaugeSprite{"m_gaugeSprite"};
    Bound<Sprite> m_backSprite{"m_backSprite", Absent};
    Bound<Label> m_gaugeCountLabel{"m_gaugeCountLabel", Absent};
    Bound<ProgressBar> m_gaugeProgress{"m_gaugeProgress"};
    Setting<std::string> m_frontSpriteName{"m_frontSpriteName", "btl_hp_pc"};  // of the top layer over another one
    Setting<bool> m_isLerpMove{"m_isLerpMove"};
    Setting<float> m_lerpRateSpeed{"m_lerpRateSpeed", 1};        // full bars a second
    Setting<std::vector<Color>> m_gaugeColors{"m_gaugeColors"};  // by layer, from the last one

    float MaxValue() const { return maxValue_; }  // of one layer
    void SetMaxValue(float value);
    float NextValue() const { return nextValue_; }
    void SetNextValue(float value);
    bool IsUpdate() const { return isUpdate_; }  // it still moves
    void SetIsUpdate(bool isUpdate);

protected:
    void OnFrame() override { UpdateGauge(); }
    virtual void OnUpdateGauge() {}             // after each change of the picture
    void Restart() { isInitialized_ = false; }  // the next value is there at once

private:
    void UpdateGauge();
    void Move();
    void ShowLayers();
    void Aim() { limitRate_ = nextValue_ / maxValue_; }

    float maxValue_ = 1, nextValue_ = 0;
    float lerpRate_ = 1, limitRate_ = 0;  // shown, and to be shown: 2.5 are two and a half bars
    bool isUpdate_ = false, isInitialized_ = false;
    std::string gaugeSpriteName_;
};
