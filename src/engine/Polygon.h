#pragma once
#include "Widget.h"

// A filled shape of the interface, such as a chart, out of points in its own space. It is seen whole from the first
// one.
class Polygon : public Widget {
public:
    std::vector<Vector2> points;

    void Paint(Painter& painter) const override;
};
