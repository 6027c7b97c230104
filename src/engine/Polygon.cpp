#include "Polygon.h"

#include "ComponentType.h"
#include "Painter.h"

void Polygon::Paint(Painter& painter) const {
    constexpr Rect kAsTheyAre{0, 0, 1, 1};
    painter.DrawSprite({}, {}, kAsTheyAre, points, color);
}

COMPONENT(Polygon);
