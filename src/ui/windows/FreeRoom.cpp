#include "FreeRoom.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <limits>
#include <span>

#include "WindowManager.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Scene.h"
#include "engine/ScreenOrder.h"
#include "engine/Sprite.h"

namespace FreeRoom {

Rect PlaceOf(const RectWidget& widget) {
    const auto corners = widget.WorldCorners();
    const Vector2 from(corners[0]), size = Vector2(corners[2]) - from;
    return {from.x, from.y, size.x, size.y};
}
Rect ScreenOf(const SceneObject& object, float inset) {
    const auto* root = InterfaceRoot::Above(object);
    const Vector2 size = root ? root->Size() : Display::Size();
    return {inset - size.x / 2, inset - size.y / 2, size.x - 2 * inset, size.y - 2 * inset};
}

static constexpr float kTouch = 0.1f;  // what stands right beside something

bool Overlap(const Rect& a, const Rect& b) {
    return a.x + kTouch < b.x + b.width && b.x + kTouch < a.x + a.width && a.y + kTouch < b.y + b.height &&
           b.y + kTouch < a.y + a.height;
}

// Labels are often larger than what stands in them.
static Rect PlaceOfText(const Label& label) {
    const Rect whole = PlaceOf(label);
    const Vector2 printed = label.PrintedSize(), fraction = FractionOf(label.pivot);
    const auto width = static_cast<float>(label.Width()), height = static_cast<float>(label.Height());
    if (width <= 0 || height <= 0 || printed.x <= 0)
        return {};
    const float side = label.alignment == Label::Alignment::Automatic
                           ? fraction.x
                           : static_cast<float>(label.alignment.Get()) / 2 - 0.5f;
    const Vector2 part{std::min(printed.x / width, 1.0f), std::min(printed.y / height, 1.0f)};
    return {whole.x + whole.width * (1 - part.x) * side, whole.y + whole.height * (1 - part.y) * (1 - fraction.y),
            whole.width * part.x, whole.height * part.y};
}

static bool IsInWorld(const SceneObject& object) {
    for (const auto* above = &object; above; above = above->GetParent())
        if (above->tag == "InWorld")
            return true;
    return false;
}

static bool Holds(const Rect& whole, const Rect& part) {
    return whole.x <= part.x && whole.y <= part.y && whole.x + whole.width >= part.x + part.width &&
           whole.y + whole.height >= part.y + part.height;
}

// Largest first, and without what lies on another one: the way around them is short.
static std::vector<Rect> Outlines(std::vector<Rect> places) {
    std::ranges::sort(places, std::greater(), [](const Rect& one) { return one.width * one.height; });
    std::vector<Rect> outlines;
    for (const Rect& place : places)
        if (std::ranges::none_of(outlines, [&](const Rect& other) { return Holds(other, place); }))
            outlines.push_back(place);
    return outlines;
}

static std::vector<Rect> CoveredBy(std::span<const SeenWidget> widgets, const InterfaceRoot* root) {
    constexpr float kGround = 0.4f;  // of the screen
    const float most = root ? root->Size().x * root->Size().y * kGround : 0;
    std::vector<Rect> covered;
    for (const SeenWidget& seen : widgets) {
        const auto* label = dynamic_cast<const Label*>(seen.widget);
        const bool isKeptFree = seen.widget->GetObject().tag == "KeptFree";
        if ((!label && !isKeptFree && !dynamic_cast<const Sprite*>(seen.widget)) ||
            seen.alpha * seen.widget->color->a <= kOpaque ||
            (seen.panel && !seen.panel->Covers(seen.widget->GetObject().Position())))
            continue;
        const Rect place = label ? PlaceOfText(*label) : PlaceOf(*seen.widget);
        if (place.width > 0 && place.height > 0 && place.width * place.height < most &&
            (isKeptFree || !IsInWorld(seen.widget->GetObject())))
            covered.push_back(place);
    }
    return Outlines(std::move(covered));
}
std::vector<Rect> CoveredBy(const SceneObject& top) {
    return CoveredBy(SeenWidgets(top), InterfaceRoot::Above(top));
}

static bool Darkens(const SeenWidget& seen, const Rect& screen) {  // also while it still fades in
    return dynamic_cast<const Sprite*>(seen.widget) && Holds(PlaceOf(*seen.widget), screen);
}

std::vector<Rect> CoveredInFront(const SceneObject& except) {
    auto widgets = SeenWidgets(except.GetScene().Root());
    std::erase_if(widgets, [&](const SeenWidget& seen) { return seen.widget->GetObject().IsBelow(except); });
    const Rect screen = ScreenOf(except);
    const auto darkens = [&](const SeenWidget& seen) { return Darkens(seen, screen); };
    const auto first = std::ranges::find_if(widgets.rbegin(), widgets.rend(), darkens).base();
    return CoveredBy({first, widgets.end()}, InterfaceRoot::Above(except));
}

template <class Look>
static std::vector<Rect> OfAllWindows(Look look) {
    std::vector<Rect> covered;
    constexpr WindowTags kAny = -1;
    WindowManager::GetOpenedWindows(kAny, {}, [&](WindowBase& window, WindowIndex) {
        if (!window.GetObject().IsActiveInHierarchy())
            return;
        const std::vector<Rect> places = look(window.GetObject());
        covered.insert(covered.end(), places.begin(), places.end());
    });
    return covered;
}
std::vector<Rect> CoveredByWindows(const SceneObject* except) {
    return OfAllWindows(
        [except](const SceneObject& window) { return &window == except ? std::vector<Rect>() : CoveredBy(window); });
}
std::vector<Rect> CoveredForTheWorld() {
    constexpr float kDark = 0.2f;  // which it is before the rest of its window has come: talks lie over a fainter sheet
    return OfAllWindows([](const SceneObject& window) {
        const Rect screen = ScreenOf(window);
        const auto widgets = SeenWidgets(window);
        const auto darkens = [&](const SeenWidget& seen) {
            return seen.alpha * seen.widget->color->a > kDark && Darkens(seen, screen);
        };
        const auto end = std::ranges::find_if(widgets, darkens);
        return CoveredBy({widgets.begin(), end}, InterfaceRoot::Above(window));
    });
}

static Rect Moved(const Rect& place, Vector2 way) {
    return {place.x + way.x, place.y + way.y, place.width, place.height};
}

static float WayInside(float from, float size, float least, float room) {
    return size > room ? least + (room - size) / 2 - from : std::clamp(from, least, least + room - size) - from;
}
Vector2 WayInside(const Rect& place, const Rect& screen) {
    return {WayInside(place.x, place.width, screen.x, screen.width),
            WayInside(place.y, place.height, screen.y, screen.height)};
}

static float CoveredPart(const Rect& place, const std::vector<Rect>& taken) {
    float covered = 0;
    for (const Rect& one : taken)
        if (Overlap(one, place))
            covered += (std::min(one.x + one.width, place.x + place.width) - std::max(one.x, place.x)) *
                       (std::min(one.y + one.height, place.y + place.height) - std::max(one.y, place.y));
    return covered;
}

// Goes on from the best place so far: out of what is in its way there, on each of the four sides.
Vector2 WayToRoom(const Rect& wanted, const Search& search) {
    constexpr float kLoyalty = 0.3f;
    const auto& screen = search.screen;
    const Vector2 start = WayInside(wanted, screen);
    const auto cost = [&](Vector2 way) {
        const Vector2 moved = way - start;
        return std::abs(moved.x) * search.beside + std::abs(moved.y) * (moved.y > 0 ? search.up : search.down) +
               (way - search.now).Length() * kLoyalty;
    };
    const auto isAllowed = [&](Vector2 way) {
        const Rect place = Moved(wanted, way);
        return (way - start).Length() <= search.most && place.x >= screen.x && place.y >= screen.y &&
               place.x + place.width <= screen.x + screen.width && place.y + place.height <= screen.y + screen.height;
    };
    std::vector<Vector2> open{start}, seen{start};
    const auto add = [&](Vector2 way) {
        const auto isSame = [&](Vector2 other) { return (other - way).Length() < kTouch; };  // both or none cover
        if (!isAllowed(way) || std::any_of(seen.begin(), seen.end(), isSame))
            return;
        open.push_back(way);
        seen.push_back(way);
    };
    add(search.now);
    constexpr float kCostOfWay = 20;  // a pixel of it is as bad as so many that are covered
    float least = std::numeric_limits<float>::max();
    Vector2 elsewhere = start;
    for (int i = 0; i < search.tries && !open.empty(); ++i) {
        const auto best =
            std::min_element(open.begin(), open.end(), [&](Vector2 a, Vector2 b) { return cost(a) < cost(b); });
        const Vector2 way = *best;
        open.erase(best);
        const Rect place = Moved(wanted, way);
        const auto other = std::find_if(search.taken.begin(), search.taken.end(),
                                        [&](const Rect& one) { return Overlap(one, place); });
        if (other == search.taken.end())
            return way;
        if (search.coversLeast)
            if (const float bad = CoveredPart(place, search.taken) + cost(way) * kCostOfWay; bad < least) {
                least = bad;
                elsewhere = way;
            }
        add({way.x, way.y + other->y + other->height - place.y});
        add({way.x, way.y + other->y - place.y - place.height});
        add({way.x + other->x + other->width - place.x, way.y});
        add({way.x + other->x - place.x - place.width, way.y});
    }
    return elsewhere;
}

}  // namespace FreeRoom
