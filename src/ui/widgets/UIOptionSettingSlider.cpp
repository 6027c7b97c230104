/*
 * Turns a slider's 0 to 1 into a whole number between two bounds and back, and writes that number
 * on the label.
 */
#include "UIOptionSettingSlider.h"

#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"

COMPONENT(UIOptionSettingSlider);

float UIOptionSettingSlider::Value() const {
    return slider->Value();
}
void UIOptionSettingSlider::SetValue(float value) {
    slider->SetValue(value);
    OnSliderValueChange();  // also where nothing has changed
}

int UIOptionSettingSlider::SliderValueToPoint(float sliderValue, int min, int max) {
    const auto from = static_cast<float>(min), to = static_cast<float>(max);
    // Halfway from 0 to 5 is 2.5 and gives 2; halfway from 0 to 3 is 1.5 and gives 2 as well.
    const double point = std::clamp(sliderValue, 0.0f, 1.0f) * (to - from) + from;
    return static_cast<int>(std::clamp(std::nearbyint(point), -2147483648.0, 2147483647.0));  // halves to even
}

float UIOptionSettingSlider::PointToSliderValue(int point, int min, int max) {
    // Equal bounds would make the division below one by zero.
    if (min == max)
        return 0;
    const auto from = static_cast<float>(min);
    return std::clamp((static_cast<float>(point) - from) / (static_cast<float>(max) - from), 0.0f, 1.0f);
}

void UIOptionSettingSlider::OnSliderValueChange() {
    if (slider && label)
        label->text = std::to_string(PointValue());
}
