#include "TutorialTarget.h"

#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Widget.h"
#include "engine/WidgetBounds.h"
#include "ui/widgets/UIFingerNavigation.h"

COMPONENT(TutorialTarget);

void TutorialTarget::OnWake() {
    constexpr int kDepth = 10;
    UIFingerNavigation::LoadNavigation(kDepth, GetObject(), {});
}

void TutorialTarget::PointAt(Place place) {
    place_ = std::move(place);
    isPressed_ = false;
    GetObject().SetActive(true);
    Move();
}
void TutorialTarget::PointAt(const SceneObject& control) {
    PointAt([this, control = Ref(control)]() -> std::optional<Rect> {
        if (!control || !control->IsActiveInHierarchy())
            return std::nullopt;
        const Bounds seen = WidgetBounds(*GetObject().GetParent(), *control);
        return Rect{seen.Min().x, seen.Min().y, seen.Size().x, seen.Size().y};
    });
}
void TutorialTarget::Leave() {
    place_ = nullptr;
    isThere_ = false;
    GetObject().SetActive(false);
}

// Out of sight there is nothing to tap, but it goes on looking.
void TutorialTarget::Move() {
    const auto place = place_ ? place_() : std::nullopt;
    isThere_ = place.has_value();
    GetObject().Get<HitBox>().SetEnabled(isThere_);
    for (auto* child : GetObject().Children())
        child->SetActive(isThere_);
    if (!isThere_)
        return;
    rect_ = *place;
    GetObject().SetLocalPosition({rect_.x + rect_.width / 2, rect_.y + rect_.height / 2, 0});
    GetObject().Get<Widget>().SetSize(static_cast<int>(rect_.width), static_cast<int>(rect_.height));
    // Its tip touches the lower edge, so that the control can be read, unless the hand were off the screen.
    constexpr float kHand = 100, kInside = 12;
    const bool hasRoom = rect_.y - kHand > -InterfaceRoot::Above(GetObject())->Size().y / 2;
    tip_ = hasRoom ? std::min(kInside - rect_.height / 2, 0.0f) : 0;
    for (auto* child : GetObject().Children())
        child->SetLocalPosition({0, tip_, 0});
}

std::optional<Rect> TutorialTarget::Covered() const {
    if (!isThere_ || !GetObject().IsActiveInHierarchy())
        return std::nullopt;
    constexpr float kLeft = 50, kUp = 50, kRight = 90, kDown = 100;  // of the finger, from its tip
    const float x = rect_.x + rect_.width / 2, y = rect_.y + rect_.height / 2 + tip_;
    const float left = std::min(rect_.x, x - kLeft), low = std::min(rect_.y, y - kDown);
    return Rect{left, low, std::max(rect_.x + rect_.width, x + kRight) - left,
                std::max(rect_.y + rect_.height, y + kUp) - low};
}
