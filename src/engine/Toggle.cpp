#include "Toggle.h"

#include "ComponentType.h"
#include "Sprite.h"
#include "Tween.h"

static std::vector<Toggle*> shownToggles;

const std::vector<Toggle*>& Toggle::Shown() {
    return shownToggles;
}

Toggle* Toggle::ActiveOne(int group) {
    for (auto* toggle : shownToggles)
        if (toggle->group == group && toggle->IsOn())
            return toggle;
    return nullptr;
}

void Toggle::OnShown() {
    shownToggles.push_back(this);
}

void Toggle::OnHidden() {
    std::erase(shownToggles, this);
}

void Toggle::OnFirstFrame() {
    if (started_)
        return;
    started_ = true;
    on_ = startsActive;
    Change(startsActive, true);
}

void Toggle::Set(bool on, bool notify) {
    if (!started_)
        startsActive = on;
    if (!started_ && !notify) {  // that is its beginning, of which nobody wants to hear
        started_ = true;
        return Change(on, false);
    }
    if (on_ == on)
        return;
    if (started_)
        Change(on, notify);
    else
        on_ = on;
}

bool Toggle::Excludes(const Toggle& other) const {
    return &other != this && group == other.group &&
           (group != kNeighbours || GetObject().GetParent() == other.GetObject().GetParent());
}

void Toggle::Change(bool on, bool notify) {
    if (on && group != 0) {
        std::vector<Ref<Toggle>> others(shownToggles.begin(), shownToggles.end());  // handlers may show and hide some
        if (const auto* parent = GetObject().GetParent())
            for (auto* object : parent->Children())  // those beside it would come back switched on
                if (auto* other = object->Find<Toggle>(); other && !other->IsShown())
                    others.emplace_back(other);
        for (const auto& other : others)
            if (other && Excludes(*other))
                other->Set(false, notify);
    }
    on_ = on;
    ShowState(instantTween || !IsShown());
    if (!notify)
        return;
    const Delivering<Toggle> marker(*this);
    onChange();
}

void Toggle::ShowState(bool instant) {
    constexpr float kFadeSeconds = 0.15f;
    if (activeSprite)
        TweenAlpha::Begin(activeSprite->GetObject(), instant ? 0 : kFadeSeconds, on_ ? 1 : 0);
}

void Toggle::OnClick() {
    if (IsShown() && (!on_ || group == 0 || canBeNone))
        Set(!on_);
}

COMPONENT(Toggle);
