/*
 * Shows values and states on widgets that windows fill in. Buttons scale by tweening from a
 * resting size, and pairs of buttons or icons are switched by showing one and hiding the other.
 * The cost view keeps both numbers and recolours the cost whenever one is set. A counting number
 * gets a rate from SetNumber, which OnFrame applies until the target is reached and the rate falls
 * to 0. Star rows show as many stars as the rarity says.
 */
#include "ValueWidgets.h"

#include "UIUtility.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Toggle.h"
#include "engine/Tween.h"

COMPONENT(UIButtonCustomizedScale);
COMPONENT(UICheckBox);
COMPONENT(UIFavoriteButton);
COMPONENT(UIFilterButton);
COMPONENT(UICostView);
COMPONENT(UICountAnimationNumber);
COMPONENT(UIRarityStarsTable);
COMPONENT(UIRarityStarsGrid);

// ---- Buttons

SceneObject& UIButtonCustomizedScale::Target() const {
    return tweenTarget ? *tweenTarget : GetObject();
}
void UIButtonCustomizedScale::OnFirstFrame() {
    started_ = true;
    // All factors multiply this size, so it must be read before a tween alters it.
    scale_ = Target().LocalScale();
}
void UIButtonCustomizedScale::ScaleTo(Vector3 factor) {
    if (!started_)
        OnFirstFrame();
    TweenScale::Begin(Target(), duration, {scale_.x * factor.x, scale_.y * factor.y, scale_.z * factor.z}).method =
        Tween::Method::EaseInOut;
}
void UIButtonCustomizedScale::OnPress(bool isPressed) {
    // Letting go over the button returns to the hover size, elsewhere to the resting one.
    ScaleTo(isPressed ? pressed.Get() : over_ ? hover.Get() : Vector3::One());
}
void UIButtonCustomizedScale::OnHover(bool isOver) {
    over_ = isOver;
    ScaleTo(isOver ? hover.Get() : Vector3::One());
}
// There is no key or pad to select it with: it can only lose a selection.
void UIButtonCustomizedScale::OnSelect(bool isSelected) {
    if (!isSelected)
        ScaleTo(Vector3::One());
}
void UIButtonCustomizedScale::OnHidden() {
    over_ = false;
    // Hiding may cut a tween short, so the resting size is set directly. Before the start there's
    // nothing to restore, as scale_ hasn't been read.
    if (auto* tween = started_ ? Target().Find<TweenScale>() : nullptr) {
        tween->Set(scale_);
        tween->SetEnabled(false);
    }
}

void UIButtonExtentions::EnabledButton(Button& button, bool isEnabled) {
    button.SetState(isEnabled ? Button::State::Normal : Button::State::Disabled, false);
}

void UIButtonExtentions::IsEnableWithOption(Button& button, bool enable, bool instantUpdateColor) {
    button.SetClickable(enable, instantUpdateColor);
}

void UIToggleExtensions::SetValueWithOptions(Toggle& toggle, bool isOn, bool instantUpdateColor, bool notify) {
    std::vector<std::pair<Toggle*, bool>> changed;
    // Switching a toggle on can switch off others in its group, so their tweens must be instant
    // too. Without a group, or when switching off, only this one is touched.
    if (instantUpdateColor)
        for (auto* other : Toggle::Shown())
            if (other == &toggle || (isOn && toggle.group && other->group == toggle.group))
                changed.emplace_back(other, other->instantTween);
    for (const auto& [other, before] : changed)
        other->instantTween = true;
    toggle.Set(isOn, notify);
    for (const auto& [other, before] : changed)
        other->instantTween = before;
}

void UICheckBox::Check(bool check) {
    checkSprite->GetObject().SetActive(check);
}
void UICheckBox::Toggle() {
    // The sprite's activity is the only record of the state, so it's read before Check changes it.
    const bool check = !checkSprite->GetObject().IsActive();
    Check(check);
    OnToggle.Raise(check);
}

void UIFavoriteButton::ApplyLockSprite(bool favorite) {
    UIUtility::SetActive(LockButton, favorite);
    UIUtility::SetActive(UnLockButton, !favorite);
}

void UIFilterButton::UpdateButtonView(bool isFiltering) {
    UIUtility::SetActive(usingButton, isFiltering);
    UIUtility::SetActive(defaultButton, !isFiltering);
}
void UIFilterButton::SetActiveAll(bool active) {
    UIUtility::SetActive(usingButton, active);
    UIUtility::SetActive(defaultButton, active);
}
void UIFilterButton::SetButtonState(bool enable) {
    // The hidden button gets the state too and is right when UpdateButtonView shows it.
    UIUtility::EnableButton(usingButton, enable);
    UIUtility::EnableButton(defaultButton, enable);
}

// ---- Numbers

void UICostView::SetPossessionIcon(Ptr<const NorwendData::IconData> icon, bool isPaymentOnly) {
    possessionIcon->Set(icon);
    UIUtility::SetActive(possessionIconPaymentRoot, isPaymentOnly);
}
void UICostView::SetCostIcon(Ptr<const NorwendData::IconData> icon, bool isPaymentOnly) {
    costIcon->Set(icon);
    UIUtility::SetActive(costIconPaymentRoot, isPaymentOnly);
}
void UICostView::SetPossessionNum(int number) {
    possessionNum_ = number;
    possessionLabel->text = std::to_string(number);
    UpdateCostColor();
}
void UICostView::SetCostNum(int number) {
    costNum_ = number;
    costLabel->text = std::to_string(number);
    UpdateCostColor();
}
void UICostView::UpdateCostColor() {
    // Having exactly the price is enough: 100 of 100 keeps the default colour, 99 doesn't.
    costLabel->color = costNum_ > possessionNum_ ? lackLabelColor : defaultLabelColor;
}

void UICountAnimationNumber::OnWake() {
    if (!NumberLabel)
        NumberLabel.Set(&GetObject());
}
void UICountAnimationNumber::SetNumber(float start, float end) {
    // Without a run the end shows at once, and a CountSpeed of 0 never reaches the division. From
    // 100 to 400 in 2 seconds the rate is 150.
    const bool runs = CountSpeed > 0 && IsPlayAnimation;
    displayValue_ = runs ? start : end;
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
    // The test follows the direction of counting. A step past the target ends exactly on it, as
    // the one-number SetNumber also clears the rate.
    if (addValuePerSecond_ > 0 ? displayValue_ >= targetValue_ : displayValue_ <= targetValue_)
        SetNumber(targetValue_);
    else
        UpdateLabel();
}
void UICountAnimationNumber::UpdateLabel() {
    // Fractions are cut off, not rounded; as a time, 125 becomes 2:05.
    const int value = static_cast<int>(displayValue_);
    UIUtility::SetLabelText(NumberLabel, DisplayType == NumberDisplayType::Time
                                             ? FormatText("{0:d}:{1:d2}", value / 60, value % 60)
                                             : std::to_string(value));
}

// ---- Stars

void UIRarityStarsTable::SetRarity(int rarity) {
    // Rarity 3 shows indexes 0 to 2. Comparing as int lets a negative rarity hide every star.
    for (std::size_t i = 0; i < raritySprites.size(); ++i)
        UIUtility::SetActive(raritySprites.Get(i), static_cast<int>(i) < rarity);
}
void UIRarityStarsTable::SetDepth(int startDepth) {
    for (Sprite& sprite : raritySprites)
        sprite.depth = startDepth++;
}

void UIRarityStarsGrid::SetRarity(int rarity) {
    rarity_ = rarity;
    const auto& stars = GetObject().Children();
    for (std::size_t i = 0; i < stars.size(); ++i)
        stars[i]->SetActive(static_cast<int>(i) < rarity);
}
