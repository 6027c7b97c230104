#include "Curve.h"

float ValueAt(const Curve& curve, float time, float ofNone) {
    if (curve.empty())
        return ofNone;
    if (time <= curve.front().x)
        return curve.front().y;
    for (std::size_t i = 1; i < curve.size(); ++i)
        if (time <= curve[i].x) {
            const Vector2 a = curve[i - 1], b = curve[i];
            return a.y + (b.y - a.y) * Maths::InverseLerp(a.x, b.x, time);
        }
    return curve.back().y;
}
