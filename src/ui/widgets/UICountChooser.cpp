/*
 * Keeps one count within a range and shows it on a slider, in a text field and by two step
 * buttons. What the player does goes through Choose, which reports a changed count.
 */
#include "UICountChooser.h"

#include <algorithm>
#include <cmath>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/ParseText.h"
#include "engine/Slider.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICountChooser);

void UICountChooser::Setup(int least, int most, int count) {
    least_ = least;
    // std::clamp needs an ordered range, so a most below the least is raised to it.
    most_ = std::max(least, most);
    SetCount(count);
}
void UICountChooser::SetCount(int count) {
    count_ = std::clamp(count, least_, most_);
    input->SetValue(std::to_string(count_), false);
    // The bar starts at 0, not at least_: 5 of 20 stands at 0.25. The check avoids a division by
    // zero.
    slider->SetValue(most_ ? static_cast<float>(count_) / static_cast<float>(most_) : 0, false);
    UIUtility::EnableButton(lessButton, count_ > least_);
    UIUtility::EnableButton(moreButton, count_ < most_);
}

// Also when it is the same number: the text may say another one.
void UICountChooser::Choose(int count) {
    const int before = count_;
    SetCount(count);
    if (count_ != before)
        OnChange(count_);
}
void UICountChooser::OnSlide() {
    // At 0.26 of 20 this rounds 5.2 to 5, and SetCount then moves the bar to 0.25.
    Choose(static_cast<int>(std::nearbyint(slider->Value() * static_cast<float>(most_))));
}
void UICountChooser::OnType() {
    const std::string& text = input->Value();
    if (text.find_first_of("0123456789") == text.npos)
        return Choose(empty == Emptied::Most ? most_ : empty == Emptied::Same ? count_ : least_);
    // Digits that give no number fall to one end: the least after a leading minus, else the most.
    const int count = ParseNumber<std::int32_t>(text).value_or(text.starts_with('-') ? least_ : most_);
    Choose(zeroMeansOne && count == 0 ? 1 : count);
}
