/*
 * Eases a target's scale as the pointer presses, enters and leaves it, by factors on the scale
 * that it had at the first frame. The hover flag decides whether a release goes back to the hover
 * size or the resting one.
 */
#include "UIButtonCustomizedScale.h"

#include "engine/ComponentType.h"
#include "engine/Tween.h"

COMPONENT(UIButtonCustomizedScale);

SceneObject& UIButtonCustomizedScale::Target() const {
    return tweenTarget ? *tweenTarget : GetObject();
}
void UIButtonCustomizedScale::OnFirstFrame() {
    started_ = true;
    scale_ = Target().LocalScale();
}
void UIButtonCustomizedScale::ScaleTo(Vector3 factor) {
    // An event may come before the first frame; the resting scale has to be read before it is
    // multiplied.
    if (!started_)
        OnFirstFrame();
    TweenScale::Begin(Target(), duration, {scale_.x * factor.x, scale_.y * factor.y, scale_.z * factor.z}).method =
        Tween::Method::EaseInOut;
}
void UIButtonCustomizedScale::OnPress(bool isPressed) {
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
    if (auto* tween = started_ ? Target().Find<TweenScale>() : nullptr) {
        // Without this a tween cut short by hiding would leave a size in between.
        tween->Set(scale_);
        tween->SetEnabled(false);
    }
}
