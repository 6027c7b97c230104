#include "ButtonPress.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/PointerRouter.h"
#include "ui/widgets/FindButton.h"

static constexpr int kFinger = 98;

ButtonPress::ButtonPress(const SceneObject& top, std::string_view target)
    : top_(top), target_(target), hindrance_("'" + target_ + "' isn't on the screen") {
    Interface::onTap.Add(this, &ButtonPress::OnTap);
}

ButtonPress::~ButtonPress() {
    if (touchFrames_)
        Input::TouchEnds(kFinger, true);
}

// Without an object it was that of the button, which has gone with its click.
void ButtonPress::OnTap(SceneObject* object) {
    isDone_ |= Interface::pointer.finger == kFinger && (!object || object == button_);
}

// A player's finger comes after a moment, and stays for one. What moves away or is covered meanwhile is tried again.
bool ButtonPress::IsDone() {
    constexpr int kStillFrames = 3, kTouchFrames = 3;
    if (isDone_) {
        touchFrames_ = 0;
    } else if (touchFrames_) {
        if (++touchFrames_ == kTouchFrames)
            Input::TouchEnds(kFinger);
        else if (touchFrames_ > kTouchFrames)
            stillFrames_ = touchFrames_ = 0;
    } else {
        const auto before = std::exchange(place_, FindPlace());
        stillFrames_ = place_ && place_ == before ? stillFrames_ + 1 : 0;
        if (stillFrames_ == kStillFrames) {
            Input::TouchBegins(kFinger, *place_);
            touchFrames_ = 1;
        }
    }
    return isDone_;
}

// ---- Where the button is

std::optional<Vector2> ButtonPress::FindPlace() {
    std::string hindrance;
    std::optional<Vector2> place;
    for (const auto* box : FindButtons(top_, target_))
        if (!place) {
            place = FreePlace(*box, hindrance);
            button_ = box->GetObject();
        }
    if (!hindrance.empty())  // else it has gone meanwhile, or never came
        hindrance_ = "'" + target_ + "' " + hindrance;
    return place;
}

static std::string PathOf(const SceneObject& object) {
    const auto* parent = object.GetParent();
    return parent && parent->GetParent() ? PathOf(*parent) + "/" + object.name : object.name;
}

// Its middle, or a side of it that is free.
std::optional<Vector2> ButtonPress::FreePlace(const HitBox& box, std::string& hindrance) {
    const auto& object = box.GetObject();
    const auto* root = InterfaceRoot::Above(object);
    const auto onScreen = [&](float x, float y) {
        const Vector2 place = root->ToScreen(Vector2(root->GetObject().ToLocal(object.ToWorld({x, y}))));
        return Vector2{Maths::Clamp(place.x, 0.0f, Display::Size().x), Maths::Clamp(place.y, 0.0f, Display::Size().y)};
    };
    const Rect rect = box.LocalRect();
    const Vector2 from = onScreen(rect.x, rect.y), to = onScreen(rect.x + rect.width, rect.y + rect.height);
    const auto* button = object.Find<Button>();  // one that is grey may have a place that tells why
    hindrance = !box.IsEnabled() || (button && !button->IsEnabled()) ? "is disabled"
                : from.x == to.x || from.y == to.y                   ? "lies outside of the screen"
                                                                     : "can't be seen";
    if (hindrance != "can't be seen")
        return {};
    const SceneObject* above = nullptr;
    for (const Vector2 part : {Vector2{0.5f, 0.5f}, {0.1f, 0.5f}, {0.9f, 0.5f}, {0.5f, 0.1f}, {0.5f, 0.9f}}) {
        const Vector2 place{from.x + (to.x - from.x) * part.x, from.y + (to.y - from.y) * part.y};
        const auto* touched = PointerRouter::ObjectAt(place);
        if (touched == &object) {
            hindrance = "moved away, or the game was too slow";  // unless a finger comes in time
            return place;
        }
        above = above ? above : touched;
    }
    if (above)
        hindrance = "lies under " + PathOf(*above);
    return {};
}
