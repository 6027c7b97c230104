#include "Tween.h"

#include "ComponentType.h"
#include "Curve.h"
#include "Panel.h"
#include "Time.h"

static float Bounce(float t) {
    constexpr struct {
        float until, middle, height;
    } kHops[] = {
        {0.363636f, 0, 0}, {0.727272f, 0.545454f, 0.75f}, {0.909090f, 0.818181f, 0.9375f}, {2, 0.954545f, 0.984375f}};
    const auto* hop = kHops;
    while (t >= hop->until)
        ++hop;
    t -= hop->middle;
    return 7.5625f * t * t + hop->height;
}

static float Shape(Tween::Method method, float t) {
    switch (method) {
        case Tween::Method::Linear:
            return t;
        case Tween::Method::EaseIn:
            return 1 - std::cos(t * Maths::kPi / 2);
        case Tween::Method::EaseOut:
            return std::sin(t * Maths::kPi / 2);
        case Tween::Method::EaseInOut:
            return (1 - std::cos(t * Maths::kPi)) / 2;
        case Tween::Method::BounceIn:
            return 1 - Bounce(1 - t);
        case Tween::Method::BounceOut:
            return Bounce(t);
    }
    return t;
}

void Tween::Play(bool forward) {
    forward_ = forward;
    SetEnabled(true);
}

void Tween::Toggle() {
    Play(factor_ > 0 ? !forward_ : true);
}

void Tween::ResetToBeginning() {
    waited_ = 0;
    factor_ = forward_ ? 0 : 1;
    Sample(factor_, false);
}

void Tween::Restart(float newDuration) {
    duration = newDuration;
    style = Style::Once;
    forward_ = true;
    waited_ = 0;
    factor_ = 0;
    if (newDuration > 0) {
        SetEnabled(true);
    } else {
        factor_ = 1;
        Sample(1, true);
        SetEnabled(false);
    }
}

void Tween::Sample(float factor, bool isFinished) {
    const float shaped = Shape(method, Maths::Clamp01(factor));
    OnUpdate(ValueAt(curve, shaped, shaped), isFinished);
}

void Tween::CopySettings(const Tween& other) {
    method = other.method;
    curve = other.curve;
    style = other.style;
    delay = other.delay;
    duration = other.duration;
    ignoresTimeScale = other.ignoresTimeScale;
}

void Tween::OnFrame() {
    const float delta = ignoresTimeScale ? Time::UnscaledDelta() : Time::Delta();
    if (waited_ < delay) {
        waited_ += delta;
        if (waited_ < delay)
            return;
    }
    const float step = duration > 0 ? delta / duration : 1;
    factor_ += forward_ ? step : -step;
    if (style == Style::Loop) {
        factor_ -= std::floor(factor_);
    } else if (style == Style::PingPong && (factor_ > 1 || factor_ < 0)) {
        factor_ = Maths::Clamp01(factor_ > 1 ? 2 - factor_ : -factor_);
        forward_ = !forward_;
    } else if (style == Style::Once && (forward_ ? factor_ >= 1 : factor_ <= 0)) {
        End();
        return;
    }
    Sample(factor_, false);
}

void Tween::End() {
    factor_ = forward_ ? 1 : 0;
    Sample(factor_, true);
    SetEnabled(false);  // before the handlers, which may start it again
    const Delivering<Tween> marker(*this);
    onFinished();
}

// ---- The values

float Between(float from, float to, float factor) {
    return from * (1 - factor) + to * factor;
}

int Between(int from, int to, float factor) {
    return Maths::RoundToInt(Between(static_cast<float>(from), static_cast<float>(to), factor));
}

Color Between(const Color& from, const Color& to, float factor) {
    return {Between(from.r, to.r, factor), Between(from.g, to.g, factor), Between(from.b, to.b, factor),
            Between(from.a, to.a, factor)};
}

Vector3 Between(Vector3 from, Vector3 to, float factor) {
    return from * (1 - factor) + to * factor;
}

float TweenAlpha::Get() const {
    if (auto* panel = GetObject().Find<Panel>())
        return panel->alpha;
    auto* widget = GetObject().Find<Widget>();
    return widget ? widget->Alpha() : 1;
}

void TweenAlpha::Set(float alpha) {
    if (auto* panel = GetObject().Find<Panel>())
        panel->alpha = alpha;
    else if (auto* widget = GetObject().Find<Widget>())
        widget->SetAlpha(alpha);
}

Color TweenColor::Get() const {
    auto* widget = GetObject().Find<Widget>();
    return widget ? widget->color : Color::White();
}

void TweenColor::Set(const Color& color) {
    if (auto* widget = GetObject().Find<Widget>())
        widget->color = color;
}

int TweenWidth::Get() const {
    auto* widget = GetObject().Find<Widget>();
    return widget ? widget->Width() : 0;
}

void TweenWidth::Set(int width) {
    if (auto* widget = GetObject().Find<Widget>())
        widget->SetWidth(width);
}

int TweenHeight::Get() const {
    auto* widget = GetObject().Find<Widget>();
    return widget ? widget->Height() : 0;
}

void TweenHeight::Set(int height) {
    if (auto* widget = GetObject().Find<Widget>())
        widget->SetHeight(height);
}

COMPONENT(Tween);
COMPONENT(TweenAlpha);
COMPONENT(TweenColor);
COMPONENT(TweenPosition);
COMPONENT(TweenScale);
COMPONENT(TweenRotation);
COMPONENT(TweenWidth);
COMPONENT(TweenHeight);
