#include "RayInto.h"

#include <algorithm>
#include <cmath>

namespace {

// The part of a straight line that lies in something, by distances along it; none: it passes by.
struct Stretch {
    float begin, end;
};
using Part = std::optional<Stretch>;
constexpr Stretch kWhole{-Physics::kEndless, Physics::kEndless};

Part Both(const Part& a, const Part& b) {
    if (!a || !b || std::max(a->begin, b->begin) > std::min(a->end, b->end))
        return std::nullopt;
    return Stretch{std::max(a->begin, b->begin), std::min(a->end, b->end)};
}
Part Either(const Part& a, const Part& b) {  // which touch each other
    return a && b ? Stretch{std::min(a->begin, b->begin), std::max(a->end, b->end)} : a ? a : b;
}

Part InLayer(float from, float direction, float half) {
    if (direction == 0)
        return std::abs(from) <= half ? Part(kWhole) : std::nullopt;
    const float one = (-half - from) / direction, other = (half - from) / direction;
    return Stretch{std::min(one, other), std::max(one, other)};
}
Part InBall(Vector3 from, Vector3 direction, float radius) {
    const float nearest = -Dot(from, direction);
    const float rest = radius * radius - (from + direction * nearest).SquaredLength();
    return rest < 0 ? Part() : Stretch{nearest - std::sqrt(rest), nearest + std::sqrt(rest)};
}
Part InPipe(Vector3 from, Vector3 direction, float radius) {  // along y
    const float slope = direction.Flat().Length();
    if (slope == 0)
        return from.Flat().Length() <= radius ? Part(kWhole) : std::nullopt;
    const Part part = InBall(from.Flat(), direction.Flat() / slope, radius);
    return part ? Stretch{part->begin / slope, part->end / slope} : part;
}

Part InBox(Vector3 from, Vector3 direction, Vector3 half) {
    return Both(InLayer(from.x, direction.x, half.x),
                Both(InLayer(from.y, direction.y, half.y), InLayer(from.z, direction.z, half.z)));
}
Part InCapsule(Vector3 from, Vector3 direction, float radius, float half) {
    const Vector3 end(0, half, 0);
    return Either(Both(InPipe(from, direction, radius), InLayer(from.y, direction.y, half)),
                  Either(InBall(from - end, direction, radius), InBall(from + end, direction, radius)));
}

// Of the side that the point lies on.
Vector3 NormalOfBox(Vector3 point, Vector3 half) {
    const Vector3 inside(half.x - std::abs(point.x), half.y - std::abs(point.y), half.z - std::abs(point.z));
    if (inside.x <= inside.y && inside.x <= inside.z)
        return {std::copysign(1.0f, point.x), 0, 0};
    return inside.y <= inside.z ? Vector3(0, std::copysign(1.0f, point.y), 0)
                                : Vector3(0, 0, std::copysign(1.0f, point.z));
}

}  // namespace

std::optional<RaycastHit> RayInto(const ColliderForm& form, const Ray& ray) {
    const Quaternion back = form.rotation.Inverse();
    const Vector3 from = back * (ray.origin - form.position), direction = back * ray.direction;
    const bool isBox = form.kind == ColliderForm::kBox;
    const float half = form.kind == ColliderForm::kCapsule ? form.size.y : 0;
    const Part part = isBox ? InBox(from, direction, form.size) : InCapsule(from, direction, form.size.x, half);
    if (!part || part->begin <= 0)
        return std::nullopt;
    const Vector3 point = from + direction * part->begin;
    const Vector3 normal = isBox ? NormalOfBox(point, form.size)
                                 : (point - Vector3(0, Maths::Clamp(point.y, -half, half), 0)).Normalized();
    return RaycastHit{ray.At(part->begin), form.rotation * normal, part->begin};
}
