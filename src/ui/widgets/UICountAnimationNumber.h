#pragma once
#include "core/NorwendBehaviour.h"

class Label;

// A number that counts up or down to its new value.
class UICountAnimationNumber : public NorwendBehaviour {
public:
    enum class NumberDisplayType { Number, Time };
    Bound<Label> NumberLabel{"NumberLabel", Absent};
    Setting<float> CountSpeed{"CountSpeed", 1};  // seconds of a run
    Setting<bool> IsPlayAnimation{"IsPlayAnimation", true};
    Setting<NumberDisplayType> DisplayType{"DisplayType"};

    void SetNumber(float start, float end);
    void SetNumber(float number);

private:
    void OnWake() override;
    void OnFrame() override;
    void UpdateLabel();
    float displayValue_ = 0, targetValue_ = 0, addValuePerSecond_ = 0;
};
