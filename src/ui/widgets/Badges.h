#pragma once
#include "core/Instances.h"
#include "core/constants/UINotificationBadgeBadgeType.h"
#include "engine/Animation.h"
#include "engine/Callback.h"

class Label;
class Sprite;
class Widget;

// Small marks on widgets. A controller makes the badge when it wakes and is all that others talk to:
//
//     Bound<UINumberBadgeController> badge{"badge"};
//     badge->SetNumber(3);

// Lets all badges pulse together.
class UIBadgeHeartbeat : public ComponentInstance<UIBadgeHeartbeat> {
public:
    Setting<float> interval{"interval", 1};
    Event<> OnTimer;
    float PlayTime() const { return interval - timeLeft_; }  // since the last pulse

private:
    void OnWake() override;
    void OnRemoved() override { RemoveInstance(); }
    void OnFrame() override;
    float timeLeft_ = 0;
};

class UIBadgeBase : public NorwendBehaviour {
public:
    Bound<Animation> anim{"anim"};
    Bound<Widget> container{"container", Absent};
    Event<> OnStartAnimation;  // each pulse

    void SetVisible(bool active);  // stays active, and in step with the others
    bool IsVisible() const { return GetObject().LocalScale().x != 0; }

private:
    void OnShown() override;
    void StartAnimation();
};

class UINotificationBadge : public UIBadgeBase {
public:
    using BadgeType = UINotificationBadgeBadgeType;  // None, Normal, Special
    Bound<Sprite> badgeSprite{"badgeSprite"};
    void SetType(BadgeType type);
};

class UINumberBadge : public UIBadgeBase {
public:
    Bound<Label> label{"label"};
    int Number() const { return number_; }
    void SetNumber(int number);  // 0 hides it

private:
    int number_ = 0;
};

class UIStringBadge : public UIBadgeBase {
public:
    Bound<Label> label{"label"};
    void SetText(const std::string& text);  // nothing hides it
};

class UIDisableBadge : public UIBadgeBase {
public:
    Bound<Label> label{"label", Absent};
    void SetText(const std::string& text);
};

// What is asked before the badge is there waits for it, and the last wish wins; a controller that has never been shown
// forgets it.
template <class T>
class UIBadgeController : public NorwendBehaviour {
public:
    Bound<Widget> targetWidget{"targetWidget", Absent};  // else the controller's own object
    Setting<Vector2> offset{"offset"};
    Template<T> uiBadgeBase{"uiBadgeBase"};

    T* Badge() const { return badge_.Get(); }
    bool CanSetVisible() const { return badge_ || GetObject().IsActiveInHierarchy(); }
    void SetVisible(bool visible) {
        WhenThere([visible](T& badge) { badge.SetVisible(visible); });
    }
    void ClearBadge() {
        if (badge_)
            badge_->GetObject().SetActive(false);
        else
            cleared_ = true;
    }
    // From the next frame on the action runs with each pulse.
    void SetActionOnStartAnimation(const Callback<>& action) {
        if (action)
            Start(SetOnStartAnimationRoutine(action));
    }
    void ResetActionOnStartAnimation() { onStartAnimation_ = {}; }

protected:
    void WhenThere(std::function<void(T&)> wish) {
        if (badge_) {
            wish(*badge_);
        } else if (GetObject().IsActiveInHierarchy()) {
            wish_ = std::move(wish);
            cleared_ = false;
        }
    }

private:
    void OnWake() override;
    void InvokeOnStartAnimation() { onStartAnimation_(); }
    Routine SetOnStartAnimationRoutine(Callback<> action) {
        co_await NextFrame();
        onStartAnimation_ = action;
    }

    Ref<T> badge_;
    std::function<void(T&)> wish_;
    bool cleared_ = false;
    Callback<> onStartAnimation_;
};

class UINotificationBadgeController : public UIBadgeController<UINotificationBadge> {};
class UIDisableBadgeController : public UIBadgeController<UIDisableBadge> {};
class UINumberBadgeController : public UIBadgeController<UINumberBadge> {
public:
    void SetNumber(int number) {
        WhenThere([number](UINumberBadge& badge) { badge.SetNumber(number); });
    }
};
class UIStringBadgeController : public UIBadgeController<UIStringBadge> {
public:
    void SetText(const std::string& text) {
        WhenThere([text](UIStringBadge& badge) { badge.SetText(text); });
    }
};
