/*
 * Runs a number from a start to an end at a constant rate and writes it to a label. SetNumber
 * fixes the rate, OnFrame advances by the time passed, and a rate of 0 means that nothing runs.
 */
#include "UICountAnimationNumber.h"

#include "UIUtility.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"

COMPONENT(UICountAnimationNumber);

void UICountAnimationNumber::OnWake() {
    if (!NumberLabel)
        NumberLabel.Set(&GetObject());
}
void UICountAnimationNumber::SetNumber(float start, float end) {
    const bool runs = CountSpeed > 0 && IsPlayAnimation;
    displayValue_ = runs ? start : end;
    // From 100 to 40 in 2 seconds gives -30 a second.
    addValuePerSecond_ = runs ? (end - start) / CountSpeed : 0;
    targetValue_ = end;
    UpdateLabel();
}
void UICountAnimationNumber::SetNumber(float number) {
    displayValue_ = targetValue_ = number;
    addValuePerSecond_ = 0;
    UpdateLabel();
}
void UICountAnimationNumber::OnFrame() {
    if (addValuePerSecond_ == 0)
        return;
    displayValue_ += addValuePerSecond_ * Time::Delta();
    // The sign tells which side of the target lies past it. Ending through SetNumber shows the
    // exact target and stops the run.
    if (addValuePerSecond_ > 0 ? displayValue_ >= targetValue_ : displayValue_ <= targetValue_)
        SetNumber(targetValue_);
    else
        UpdateLabel();
}
void UICountAnimationNumber::UpdateLabel() {
    // The fraction is cut off: 125.9 becomes 125, which as a time is 2 minutes and 5 seconds.
    const int value = static_cast<int>(displayValue_);
    UIUtility::SetLabelText(NumberLabel, DisplayType == NumberDisplayType::Time
                                             ? FormatText("{0:d}:{1:d2}", value / 60, value % 60)
                                             : AmountText(value));
}
