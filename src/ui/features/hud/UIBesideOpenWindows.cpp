#include <algorithm>
#include <optional>
#include <utility>

#include "core/NorwendBehaviour.h"
#include "engine/ComponentType.h"
#include "engine/ScreenOrder.h"
#include "engine/Time.h"
#include "ui/windows/FreeRoom.h"
#include "ui/windows/InTheWay.h"
#include "ui/windows/WindowManager.h"

// What the field tells makes room for the chat, the gestures and unfolded buttons, beside which the player reads it, or
// for all that is on the screen.
class UIBesideOpenWindows : public NorwendBehaviour {
private:
    void OnFrame() override;
    std::optional<Rect> Shown() const;
    Vector2 WayFor(const Rect& shown);
    void LookAtWindows();
    Setting<bool> besideAll{"besideAll"};
    Bound<SceneObject> alsoBeside{"alsoBeside", Absent};  // a part of its own window that comes and goes
    std::vector<Rect> taken_;
    double nextLook_ = 0;
    bool wasShown_ = false;
};
COMPONENT(UIBesideOpenWindows);

void UIBesideOpenWindows::OnFrame() {
    const auto shown = Shown();
    const bool isLaidOut = std::exchange(wasShown_, shown.has_value());  // what has just come isn't yet
    GetObject().SetLocalPosition(shown && isLaidOut ? WayFor(*shown) : Vector2());
}

// Where all of it is, or would be without this.
std::optional<Rect> UIBesideOpenWindows::Shown() const {
    std::optional<Rect> all;
    const Vector2 way(GetObject().LocalPosition());
    for (const SeenWidget& seen : SeenWidgets(GetObject())) {
        const Rect place = FreeRoom::PlaceOf(*seen.widget);
        if (seen.alpha * seen.widget->color->a <= 0 || place.width <= 0 || place.height <= 0)
            continue;
        const Rect now = all.value_or(Rect{place.x - way.x, place.y - way.y, place.width, place.height});
        const float x = std::min(now.x, place.x - way.x), y = std::min(now.y, place.y - way.y);
        all = Rect{x, y, std::max(now.x + now.width, place.x - way.x + place.width) - x,
                   std::max(now.y + now.height, place.y - way.y + place.height) - y};
    }
    return all;
}
void UIBesideOpenWindows::LookAtWindows() {
    constexpr double kPause = 0.25;  // all of them take too long for each frame
    if (besideAll && Time::UnscaledNow() < nextLook_)
        return;
    nextLook_ = Time::UnscaledNow() + kPause;
    taken_.clear();
    if (besideAll) {
        const auto* own = GetObject().FindAbove<WindowBase>();
        taken_ = FreeRoom::CoveredByWindows(own ? &own->GetObject() : nullptr);
        return;
    }
    const auto makeRoomFor = [this](const SceneObject& object) {
        const auto places = FreeRoom::CoveredBy(object);
        taken_.insert(taken_.end(), places.begin(), places.end());
    };
    for (const WindowIndex index : kBesideTheField)
        if (const auto window = WindowManager::GetWindow(index); window && window->IsOpen())
            makeRoomFor(window->GetObject());
    if (alsoBeside && alsoBeside->IsActiveInHierarchy())
        makeRoomFor(*alsoBeside);
}
Vector2 UIBesideOpenWindows::WayFor(const Rect& shown) {
    constexpr float kInset = 16, kGap = 12, kMost = 1000;
    constexpr int kTries = 200;  // whole pages are full of words
    LookAtWindows();
    if (taken_.empty())
        return {};
    const Rect wanted{shown.x - kGap, shown.y - kGap, shown.width + 2 * kGap, shown.height + 2 * kGap};
    return FreeRoom::WayToRoom(wanted, {.taken = taken_,
                                        .screen = FreeRoom::ScreenOf(GetObject(), kInset - kGap),
                                        .most = kMost,
                                        .tries = kTries,
                                        .now = Vector2(GetObject().LocalPosition()),
                                        .coversLeast = besideAll});
}
