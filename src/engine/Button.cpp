#include "Button.h"

#include "ComponentType.h"
#include "Sprite.h"
#include "Tween.h"

static constexpr float kNotTaken = -1;

Widget* Button::Target() const {
    const auto* object = tweenTarget ? tweenTarget.Get() : &GetObject();
    return object->Find<Widget>();
}

void Button::OnWake() {
    if (state_ != State::Normal)  // the copy of a button that was pressed or greyed out
        Apply(true);
}

void Button::OnHidden() {
    over_ = false;
    if (state_ != State::Disabled)
        SetState(State::Normal, true);
}

Color Button::DefaultColor() const {
    if (defaultColor_->a != kNotTaken)
        return defaultColor_;
    auto* target = Target();
    return target ? target->color : Color::White();
}

void Button::SetDefaultColor(const Color& color) {
    defaultColor_ = color;
    UpdateColor(true);
}

std::string Button::NormalSprite() const {
    if (!normalSprite_->empty())
        return normalSprite_;
    auto* sprite = dynamic_cast<Sprite*>(Target());
    return sprite ? sprite->spriteName : std::string();
}

// Of its state; empty: the normal one.
static std::string OwnSprite(const Button& button) {
    const std::string names[] = {"", button.hoverSprite, button.pressedSprite, button.disabledSprite};
    return names[static_cast<int>(button.GetState())];
}

void Button::SetNormalSprite(const std::string& name) {
    normalSprite_ = name;
    auto* sprite = dynamic_cast<Sprite*>(Target());
    if (sprite && OwnSprite(*this).empty())
        sprite->spriteName = name;
}

void Button::SetState(State state, bool immediate) {
    if (state_ == state)
        return;
    defaultColor_ = DefaultColor();  // before the look of another state hides them
    normalSprite_ = NormalSprite();
    state_ = state;
    Apply(immediate);
}

Color Button::Darker(const Color& wanted, float strength) const {
    const Color& own = defaultColor_;
    return wanted == kDarker ? Color{own.r * strength, own.g * strength, own.b * strength, own.a} : wanted;
}
void Button::UpdateColor(bool immediate) {
    auto* target = Target();
    if (!target)
        return;
    defaultColor_ = DefaultColor();
    const Color colors[] = {defaultColor_, Darker(hover, 0.9f), Darker(pressed, 0.7f), disabledColor};
    TweenColor::Begin(target->GetObject(), immediate ? 0 : duration, colors[static_cast<int>(state_.Get())]);
}

void Button::Apply(bool immediate) {
    UpdateColor(immediate);
    auto* sprite = dynamic_cast<Sprite*>(Target());
    if (!sprite || (hoverSprite->empty() && pressedSprite->empty() && disabledSprite->empty()))
        return;  // somebody else may change it meanwhile
    const std::string name = OwnSprite(*this);
    sprite->spriteName = name.empty() ? normalSprite_.Get() : name;
}

bool Button::IsClickable() const {
    auto* box = GetObject().Find<HitBox>();
    return IsEnabled() && (!box || box->IsEnabled());
}

void Button::SetClickable(bool on, bool immediate) {
    if (auto* box = GetObject().Find<HitBox>())
        box->SetEnabled(on);
    else
        SetEnabled(on);
    SetState(on ? State::Normal : State::Disabled, immediate);
}

void Button::OnClick() {
    if (!IsShown())
        return;
    const Delivering<Button> marker(*this);
    onClick();
}

void Button::OnPress(bool down) {
    if (IsShown() && CanChangeState && state_ != State::Disabled)
        SetState(down ? State::Pressed : over_ ? State::Hover : State::Normal, false);
}

void Button::OnHover(bool over) {
    over_ = over;
    if (IsShown() && CanChangeState && state_ != State::Disabled)
        SetState(over ? State::Hover : State::Normal, false);
}

COMPONENT(Button);
