#include "ButtonPress.h"

#include <algorithm>

#include "devtools/ByName.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/PointerRouter.h"
#include "ui/widgets/GameButton.h"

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

// "volume/slider": the one below an object of the first name.
static bool Bears(const SceneObject& button, std::string_view name) {
    const auto slash = name.find('/');
    if (slash == name.npos)
        return button.name == name;
    bool isBelow = false;
    for (auto* above = button.GetParent(); above; above = above->GetParent())
        isBelow |= above->name == name.substr(0, slash);
    return isBelow && button.name == name.substr(slash + 1);
}

static bool IsMeant(const SceneObject& button, const Component& target, std::string_view name) {
    const bool isBelow = button.IsBelow(target.GetObject());
    if (!target.FindHandler(name))
        return isBelow && Bears(button, name);
    for (const auto* component : button.Components()) {
        if (const auto* game = dynamic_cast<const GameButton*>(component); game && game->m_functionName == name)
            return isBelow;
        for (const auto* member = component->Members(); member; member = member->next)
            if (member->kind == Member::kCalls)
                for (const auto& call : static_cast<const class Calls*>(member)->list)
                    if (call.target.component == &target && call.handler == name)
                        return true;
    }
    return false;
}

std::optional<Vector2> ButtonPress::FindPlace() {
    const std::string_view target = target_;
    const auto dot = target.rfind('.');
    const auto name = target.substr(dot + 1);
    std::string hindrance;
    std::optional<Vector2> place;
    const auto boxes = top_.FindAllBelow<HitBox>();
    for (const auto* component : ByName::AllShown(top_, target.substr(0, dot)))
        for (const auto* box : boxes)
            if (auto& object = box->GetObject(); !place && IsMeant(object, *component, name)) {
                place = FreePlace(*box, hindrance);
                button_ = object;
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
    hindrance = !box.IsEnabled()                   ? "is disabled"
                : from.x == to.x || from.y == to.y ? "lies outside of the screen"
                                                   : "can't be seen";
    if (hindrance != "can't be seen")
        return {};
    const SceneObject* above = nullptr;
    for (const Vector2 part : {Vector2{0.5f, 0.5f}, {0.1f, 0.5f}, {0.9f, 0.5f}, {0.5f, 0.1f}, {0.5f, 0.9f}}) {
        const Vector2 place{from.x + (to.x - from.x) * part.x, from.y + (to.y - from.y) * part.y};
        const auto* touched = PointerRouter::ObjectAt(place);
        if (touched == &object)
            return place;
        above = above ? above : touched;
    }
    if (above)
        hindrance = "lies under " + PathOf(*above);
    return {};
}
