#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class Slider;

// A whole number between two others, which the player sets by a slider.
class UIOptionSettingSlider : public NorwendBehaviour {
public:
    Bound<Label> label{"label", Absent};
    Bound<Slider> slider{"slider"};
    Setting<int> minPoint{"minPoint", 0}, maxPoint{"maxPoint", 100};

    float Value() const;  // where the slider stands, 0 to 1
    void SetValue(float value);
    int PointValue() const { return SliderValueToPoint(Value(), minPoint, maxPoint); }
    void SetPointValue(int point) { SetValue(PointToSliderValue(point, minPoint, maxPoint)); }

    static int SliderValueToPoint(float sliderValue, int min, int max);
    static float PointToSliderValue(int point, int min, int max);

private:
    void OnSliderValueChange();
    Handler onSliderValueChange_{"OnSliderValueChange", this, &UIOptionSettingSlider::OnSliderValueChange, Absent};
};
