/*
 * Turns a press, a move and a release into the choice of one stamp on a wheel. OnPress begins a
 * press here, while TakeFinger and TakeMouse take over one that began elsewhere; they differ in
 * the point that directions count from. While it lasts, each frame enlarges the stamp that is
 * pointed at, and the release reports the same reckoning through onSelect.
 */
#include "SelectStampInput.h"

#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/Tween.h"

COMPONENT(SelectStampInput);

void SelectStampInput::OnShown() {
    from_ = {};
    isPressing_ = followsMouse_ = false;
    Grow(notSelectNum);
}
Vector3 SelectStampInput::Pointer() const {
    return followsMouse_ ? Interface::FromScreen(GetObject(), Input::MousePosition()) : Interface::TouchIn(GetObject());
}
void SelectStampInput::TakeFinger() {
    from_ = Pointer();
    isPressing_ = true;
}
void SelectStampInput::TakeMouse() {
    followsMouse_ = true;
    TakeFinger();
}
void SelectStampInput::OnPress(bool isDown) {
    if (isDown) {
        // Directions count from the origin of the object here, not from where the finger came
        // down.
        from_ = {};
        isPressing_ = true;
        onBegin();
    } else if (std::exchange(isPressing_, false)) {
        // The flag is cleared by the test itself, so a release without a press before it reports
        // nothing.
        onSelect(GetSelectNum());
    }
}
void SelectStampInput::OnFrame() {
    if (isPressing_)
        Grow(GetSelectNum());
}

int SelectStampInput::GetSelectNum() const {
    constexpr float NEED_SELECT_SQR_LENGTH = 2300;
    const Vector3 way = Pointer() - from_;
    const int count = static_cast<int>(stamps.size());
    // Compared as squares: the pointer must be about 48 units away before it means a stamp.
    if (!count || way.SquaredLength() < NEED_SELECT_SQR_LENGTH)
        return notSelectNum;
    const float width = 360 / static_cast<float>(count);
    const float angle = std::atan2(way.x, way.y) * Maths::kRadiansToDegrees;  // clockwise from the top
    // Half a width is added so that a stamp lies in the middle of its sector. With four stamps a
    // width is 90: an angle of 30 gives 75 / 90, stamp 0, and -50 gives 355 / 90, stamp 3.
    return static_cast<int>(Maths::Repeat(angle + width / 2, 360) / width) % count;
}

// The one that is meant is larger, and says what it means.
void SelectStampInput::Grow(int selected) {
    constexpr float targetScale = 1.2f, endTime = 0.2f;
    // notSelectNum passes even when it is repeated, so that OnShown can reset scales and texts in
    // any case.
    if (std::exchange(lastSelectNum_, selected) == selected && selected != notSelectNum)
        return;
    for (std::size_t i = 0; i < stamps.size(); ++i) {
        const bool isSelected = static_cast<int>(i) == selected;
        TweenScale::Begin(stamps[i], endTime, Vector3::One() * (isSelected ? targetScale : 1));
        if (auto* text = selectingTextObjects.Get(i))
            text->SetActive(isSelected);
    }
}
