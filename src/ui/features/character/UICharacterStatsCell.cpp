/*
 * Turns the slider's position between 0 and 1 into a whole number between two ends, and back. The
 * slider holds the choice, so Point computes it afresh whenever it is needed. The hold buttons
 * move it by one through Choose, and a slider change updates the label before the listener hears
 * of it.
 */
#include "UICharacterStatsCell.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/HoldPressButton.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICharacterStatsCell);

void UICharacterStatsCell::OnWake() {
    increasePressButton->SetActionHoldPress(this, &UICharacterStatsCell::Increase);
    decreasePressButton->SetActionHoldPress(this, &UICharacterStatsCell::Decrease);
}

void UICharacterStatsCell::SetUp(int minPoint, int maxPoint, int point, LabelType type) {
    minPoint_ = minPoint;
    // A maximum below the minimum is raised to it, which leaves one choice and disables the
    // slider.
    maxPoint_ = std::max(minPoint, maxPoint);
    labelType_ = type;
    onUpdateSliderPoint = {};
    // Both ends count: 1 to 5 makes five steps.
    slider->numberOfSteps = maxPoint_ - minPoint_ + 1;
    slider->SetEnabled(maxPoint_ > minPoint_);
    // At least 1, as equal ends would divide by zero.
    const float steps = static_cast<float>(std::max(maxPoint_ - minPoint_, 1));
    slider->SetValue(static_cast<float>(std::clamp(point, minPoint_, maxPoint_) - minPoint_) / steps, false);
    UpdateLabelText();
}

int UICharacterStatsCell::Point() const {
    // From 1 to 5, the middle position gives 4 * 0.5 + 1 = 3.
    return Maths::RoundToInt(static_cast<float>(maxPoint_ - minPoint_) * Maths::Clamp01(slider->Value())) + minPoint_;
}
void UICharacterStatsCell::Choose(int point) {
    // A number out of range is ignored, not clamped.
    if (point >= minPoint_ && point <= maxPoint_)
        slider->SetValue(static_cast<float>(point - minPoint_) /
                         static_cast<float>(std::max(maxPoint_ - minPoint_, 1)));
}
void UICharacterStatsCell::OnSliderValueChange() {
    UpdateLabelText();
    onUpdateSliderPoint(Point());
}

void UICharacterStatsCell::UpdateLabelText() {
    const int point = Point();
    valueLabel->text = labelType_ == LabelType::RARITY_FORMAT
                           ? FormatText(Norwend::Zoz::TextOf("DIC_LIBRARY_RARITY_FORMAT"), point)
                           : AmountText(point);
    UIUtility::EnableButton(increasePressButton->UiButton(), point < maxPoint_);
    UIUtility::EnableButton(decreasePressButton->UiButton(), point > minPoint_);
}
