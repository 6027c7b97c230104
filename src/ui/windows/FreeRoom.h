#pragma once
#include <vector>

#include "engine/Widget.h"

// Finds room on the screen for what must not lie over something else. Places are in the world of the interface.
namespace FreeRoom {

constexpr float kOpaque = 0.4f;  // what is fainter covers nothing

Rect PlaceOf(const RectWidget& widget);
Rect ScreenOf(const SceneObject& object, float inset = 0);  // on which it is seen, but for so much at its edges
bool Overlap(const Rect& a, const Rect& b);

// Where something of it has to be seen: texts, and pictures that let little through. What fills most of the screen is
// only a ground, and what hangs over the world gives way itself: its parent in the layout has the tag "InWorld". An
// empty widget with the tag "KeptFree" stands for what is seen behind it.
std::vector<Rect> CoveredBy(const SceneObject& top);
std::vector<Rect> CoveredByWindows(const SceneObject* except = nullptr);  // by all that are open
std::vector<Rect> CoveredForTheWorld();  // but for windows that darken it: what hangs there isn't read meanwhile
std::vector<Rect> CoveredInFront(const SceneObject& except);  // by all but what lies behind a darkened screen

Vector2 WayInside(const Rect& place, const Rect& screen);  // how far it has to move to be seen whole

struct Search {
    const std::vector<Rect>& taken;
    Rect screen;
    float up = 1, beside = 1, down = 1;  // how unwelcome a virtual pixel of each way is
    float most = 300;                    // virtual pixels
    int tries = 60;                      // until there is no room: what has far to go needs more
    Vector2 now{};                       // the way that it has gone already, and keeps where another is little better
    bool coversLeast = false;            // where there is no room, it goes to where it covers least
};
// How far something has to move to be seen whole and to cover nothing. Where there is no such room, it only comes onto
// the screen, unless it covers least elsewhere.
Vector2 WayToRoom(const Rect& wanted, const Search& search);

}  // namespace FreeRoom
