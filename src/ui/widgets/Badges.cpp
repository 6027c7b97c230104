#include "Badges.h"

#include "UIUtility.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Time.h"

COMPONENT(UIBadgeHeartbeat);
COMPONENT(UIBadgeBase);
COMPONENT(UINotificationBadge);
COMPONENT(UINumberBadge);
COMPONENT(UIStringBadge);
COMPONENT(UIDisableBadge);
COMPONENT(UINotificationBadgeController);
COMPONENT(UINumberBadgeController);
COMPONENT(UIStringBadgeController);
COMPONENT(UIDisableBadgeController);

void UIBadgeHeartbeat::OnWake() {
    SetInstance(this);
    timeLeft_ = interval;
}
void UIBadgeHeartbeat::OnFrame() {
    timeLeft_ -= Time::Delta();
    if (timeLeft_ > 0)
        return;
    timeLeft_ = interval;
    OnTimer.Raise();
}

void UIBadgeBase::SetVisible(bool active) {
    GetObject().SetLocalScale(active ? Vector3::One() : Vector3());
}

// Joins the pulse that runs, or waits for the next one.
void UIBadgeBase::OnShown() {
    const auto heartbeat = UIBadgeHeartbeat::GetInstance();
    if (!heartbeat)
        return;
    Follow(heartbeat->OnTimer, &UIBadgeBase::StartAnimation);
    const auto state = anim ? anim->GetState({}) : nullptr;
    if (state && heartbeat->PlayTime() < state->Length()) {
        anim->Play();
        state->time = heartbeat->PlayTime();
    } else if (container) {
        container->SetAlpha(1);
    }
}
void UIBadgeBase::StartAnimation() {
    if (anim) {
        anim->Stop();
        anim->Play();
    }
    OnStartAnimation.Raise();
}

void UINotificationBadge::SetType(BadgeType type) {
    badgeSprite->spriteName = type == BadgeType::Special ? "feed_badge02" : "feed_badge01";
}
void UINumberBadge::SetNumber(int number) {
    number_ = number;
    label->text = std::to_string(number);
    SetVisible(number != 0);
}
void UIStringBadge::SetText(const std::string& text) {
    constexpr int kMargins = 20;
    label->text = text;
    if (auto* ground = GetObject().Find<Sprite>()) {  // no broader than its words, of what it covers
        const int words = static_cast<int>(label->SizeWithin(static_cast<float>(label->Width())).x);
        ground->SetWidth(std::min(label->Width(), std::max(words + kMargins, ground->Height())));
    }
    SetVisible(!text.empty());
}
void UIDisableBadge::SetText(const std::string& text) {
    UIUtility::SetLabelText(label, text);
}

template <class T>
void UIBadgeController<T>::OnWake() {
    SceneObject& target = targetWidget ? targetWidget->GetObject() : GetObject();
    T& badge = uiBadgeBase.Copy(target);
    badge_ = badge;
    UIUtility::SetLayer(badge, target.layer);
    badge.GetObject().SetLocalPosition({offset->x, offset->y, badge.GetObject().LocalPosition().z});
    badge.OnStartAnimation.Add(this, &UIBadgeController::InvokeOnStartAnimation);
    if (auto wish = std::exchange(wish_, nullptr))
        wish(badge);
    if (cleared_)
        badge.GetObject().SetActive(false);
}
