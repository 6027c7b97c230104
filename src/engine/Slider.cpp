#include "Slider.h"

#include "ComponentType.h"
#include "DefaultLook.h"
#include "Interface.h"
#include "Sprite.h"

// ---- ProgressBar

void ProgressBar::OnDefaultBuild() {
    background.Set(&DefaultLook::AddPlate(GetObject(), "").GetObject());
    foreground.Set(&DefaultLook::AddPart(GetObject(), "foreground", 230, 24, 1).GetObject());
}

float ProgressBar::Value() const {
    if (numberOfSteps <= 1)
        return value_;
    const auto steps = static_cast<float>(numberOfSteps - 1);
    return std::round(value_ * steps) / steps;
}

void ProgressBar::SetValue(float value, bool notify) {
    const float before = Value();
    value_ = Maths::Clamp01(value);
    ShowValue();
    if (!notify || Value() == before)
        return;
    const Delivering<ProgressBar> marker(*this);
    onChange();
}

void ProgressBar::ShowValue() {
    const float value = Value();
    if (auto* sprite = dynamic_cast<Sprite*>(foreground.Get())) {
        if (sprite->type != Sprite::Type::Filled) {
            sprite->type = Sprite::Type::Filled;
            sprite->fillDirection = IsHorizontal() ? Sprite::Fill::Horizontal : Sprite::Fill::Vertical;
            sprite->invertFill = IsInverted();
        }
        sprite->fillAmount = value;
    }
    if (thumb && background) {
        const Rect rect = background->LocalRect();
        const float part = IsInverted() ? 1 - value : value;
        const Vector3 place = IsHorizontal() ? Vector3{rect.x + rect.width * part, rect.y + rect.height / 2}
                                             : Vector3{rect.x + rect.width / 2, rect.y + rect.height * part};
        thumb->SetPosition(background->GetObject().ToWorld(place));
    }
}

void ProgressBar::SetFromTouch() {
    const Widget* track = background ? background.Get() : GetObject().Find<Widget>();
    if (!track)
        return;
    const Rect rect = track->LocalRect();
    const Vector3 touch = Interface::TouchIn(track->GetObject());
    const float part = IsHorizontal() ? Maths::InverseLerp(rect.x, rect.x + rect.width, touch.x)
                                      : Maths::InverseLerp(rect.y, rect.y + rect.height, touch.y);
    SetValue(IsInverted() ? 1 - part : part);
}

// ---- Slider

void Slider::OnPress(bool down) {
    if (!IsShown())
        return;
    if (down)
        SetFromTouch();
    else
        onDragFinished.Raise();
}

void Slider::OnDrag(Vector2) {
    if (IsShown())
        SetFromTouch();
}

// ---- ScrollBar

void ScrollBar::SetBarSize(float size) {
    barSize_ = Maths::Clamp01(size);
    if (foreground)
        foreground->SetEnabled(barSize_ < 1);  // else there is nothing to scroll
    ShowValue();
}

void ScrollBar::ShowValue() {
    if (!background || !foreground)
        return;
    const Rect track = background->LocalRect();
    const float length = IsHorizontal() ? track.width : track.height;
    const float start = (IsInverted() ? 1 - Value() : Value()) * length * (1 - barSize_);
    const Vector3 middle = IsHorizontal() ? Vector3{track.x + start + length * barSize_ / 2, track.y + track.height / 2}
                                          : Vector3{track.x + track.width / 2, track.y + start + length * barSize_ / 2};
    if (IsHorizontal())
        foreground->SetWidth(Maths::RoundToInt(length * barSize_));
    else
        foreground->SetHeight(Maths::RoundToInt(length * barSize_));
    foreground->GetObject().SetPosition(background->GetObject().ToWorld(middle));
}

COMPONENT(ProgressBar);
COMPONENT(Slider);
COMPONENT(ScrollBar);
