#include "ShapeBuilder.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

float ShapeBuilder::Chance() {
    chance_ = chance_ * 1664525u + 1013904223u;
    return static_cast<float>(chance_ >> 16 & 255) / 255;
}

std::uint32_t ShapeBuilder::Mix(std::uint32_t a, std::uint32_t b, float part) {
    std::uint32_t mixed = a & 0xFF000000;
    for (const int shift : {0, 8, 16}) {
        const auto channel = [shift](std::uint32_t color) { return static_cast<float>(color >> shift & 255); };
        mixed |= static_cast<std::uint32_t>(Maths::Lerp(channel(a), channel(b), part)) << shift;
    }
    return mixed;
}

std::uint32_t ShapeBuilder::Shade(std::uint32_t color) {
    const float light = (Chance() - 0.5f) * 2 * unevenness;
    return Mix(color, light > 0 ? 0xFFFFFF : 0, std::abs(light));
}

void ShapeBuilder::Triangle(Vector3 a, Vector3 b, Vector3 c, std::uint32_t color) {
    const std::uint32_t shaded = Shade(color);
    const Quaternion turned = Quaternion::Euler(0, turn, 0);
    for (const Vector3 point : {a, b, c}) {
        triangles_.push_back(static_cast<int>(vertices_.size()));
        vertices_.push_back(shift + turned * (point * scale));
        look_.colors.push_back(shaded);
        look_.bones.push_back(bone);
        look_.pulls.emplace_back();
    }
}

void ShapeBuilder::PulledTriangle(const Places& from, const Pulled& one, const Pulled& other, std::uint32_t color) {
    if (Cross(from[1] - from[0], from[2] - from[0]).SquaredLength() < 1e-14f)
        return;
    Triangle(from[0], from[1], from[2], color);
    furtherPulls_.resize(vertices_.size());
    const Quaternion turned = Quaternion::Euler(0, turn, 0);
    const auto pull = [&](const Pulled& by, std::size_t k) {
        return Mesh::Look::Pull{turned * ((by.to[k] - from[k]) * scale), by.byBlendShape};
    };
    for (std::size_t k = 0; k < 3; ++k) {
        look_.pulls[vertices_.size() - 3 + k] = pull(one, k);
        furtherPulls_[vertices_.size() - 3 + k] = pull(other, k);
    }
}

float ShapeBuilder::FrontAt(float x, float y) const {
    float front = 0;
    for (std::size_t i = 0; i < vertices_.size(); i += 3) {
        const Vector3 a = vertices_[i], ab = vertices_[i + 1] - a, ac = vertices_[i + 2] - a;
        const float area = ab.x * ac.y - ab.y * ac.x;
        if (look_.bones[i] != bone || std::abs(area) < 1e-12f)
            continue;
        const float toB = ((x - a.x) * ac.y - (y - a.y) * ac.x) / area;
        const float toC = (ab.x * (y - a.y) - ab.y * (x - a.x)) / area;
        if (toB >= 0 && toC >= 0 && toB + toC <= 1)
            front = std::max(front, a.z + ab.z * toB + ac.z * toC);
    }
    return front;
}

void ShapeBuilder::Ground(Vector3 a, Vector3 b, Vector3 c, std::uint32_t color) {
    Triangle(a, b, c, color);
    look_.colors.end()[-3] = color;
}

void ShapeBuilder::AddFace(const Point& a, const Point& b, const Point& c, std::uint32_t color) {
    if (Cross(b.place - a.place, c.place - a.place).SquaredLength() < 1e-14f)
        return;
    Triangle(a.place, b.place, c.place, color);
    std::copy_n(std::array{a.bone, b.bone, c.bone}.begin(), 3, look_.bones.end() - 3);
}

void ShapeBuilder::AddPart(Vector3 middle, const std::vector<Point>& points, const std::vector<int>& triangles,
                           std::uint32_t color) {
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const auto at = [&](std::size_t k) { return points[static_cast<std::size_t>(triangles[i + k])]; };
        Point corners[] = {at(0), at(1), at(2)};
        const auto& [a, b, c] = corners;
        const Vector3 normal = Cross(b.place - a.place, c.place - a.place);
        if (normal.SquaredLength() < 1e-14f)
            continue;
        if (Dot(normal, (a.place + b.place + c.place) / 3 - middle) < 0)
            std::swap(corners[1], corners[2]);
        AddFace(a, b, c, color);
        for (std::size_t k = 0; k < 3 && stretch.blendShape >= 0; ++k) {
            const Vector3 place = corners[k].place;
            const float higher = (place.y - middle.y) * (stretch.height - 1) - stretch.lower;
            const float droops = std::abs(place.x) * stretch.droop;
            look_.pulls[vertices_.size() - 3 + k] = {{0, (higher - droops) * scale, 0}, stretch.blendShape};
        }
    }
}

void ShapeBuilder::Box(Vector3 center, Vector3 size, std::uint32_t color, float top) {
    std::vector<Point> points;
    for (int i = 0; i < 8; ++i) {
        const float half = i & 2 ? top / 2 : 0.5f;
        points.push_back({center + Vector3{size.x * (i & 1 ? half : -half), size.y * (i & 2 ? 0.5f : -0.5f),
                                           size.z * (i & 4 ? half : -half)},
                          bone});
    }
    AddPart(center, points, {0, 1, 3, 0, 3, 2, 4, 5, 7, 4, 7, 6, 0, 1, 5, 0, 5, 4,
                             2, 3, 7, 2, 7, 6, 0, 2, 6, 0, 6, 4, 1, 3, 7, 1, 7, 5},
            color);
}

void ShapeBuilder::Roof(Vector3 center, Vector3 size, std::uint32_t color) {
    const Vector3 half = size / 2;
    std::vector<Point> points;
    for (const float z : {-half.z, half.z})
        for (const Vector2 p : {Vector2{-half.x, -half.y}, {half.x, -half.y}, {0, half.y}})
            points.push_back({center + Vector3{p.x, p.y, z}, bone});
    AddPart(center - Vector3{0, size.y / 6, 0}, points,
            {0, 1, 2, 3, 4, 5, 0, 2, 5, 0, 5, 3, 1, 2, 5, 1, 5, 4, 0, 1, 4, 0, 4, 3}, color);
}

void ShapeBuilder::Tube(Vector3 from, Vector3 to, float fromRadius, float toRadius, int sides, std::uint32_t color,
                        int toBone) {
    const Quaternion way = Quaternion::FromTo(Vector3::Up(), (to - from).Normalized());
    const std::uint8_t farBone = toBone < 0 ? bone : static_cast<std::uint8_t>(toBone);
    std::vector<Point> points{{from, bone}, {to, farBone}};
    std::vector<int> triangles;
    for (int i = 0; i < sides; ++i) {
        const float angle = (static_cast<float>(i) + 0.5f) / static_cast<float>(sides) * 2 * Maths::kPi;
        const Vector3 side = way * Vector3{std::cos(angle), 0, std::sin(angle)};
        points.push_back({from + side * fromRadius, bone});
        points.push_back({to + side * toRadius, farBone});
        const int a = 2 + i * 2, b = 2 + (i + 1) % sides * 2;
        triangles.insert(triangles.end(), {a, b, b + 1});
        if (toRadius > 0.005f)  // else it ends in a point
            triangles.insert(triangles.end(), {a, b + 1, a + 1, 1, a + 1, b + 1});
        if (fromRadius > 0.005f)
            triangles.insert(triangles.end(), {0, a, b});
    }
    AddPart((from + to) / 2, points, triangles, color);
}

void ShapeBuilder::Ball(Vector3 center, Vector3 radii, std::uint32_t color, int detail, float lumps) {
    constexpr float t = 1.618034f;  // twenty triangles, each of which becomes four in each step of the detail
    std::vector<Vector3> points{{-1, t, 0},  {1, t, 0},  {-1, -t, 0}, {1, -t, 0}, {0, -1, t},  {0, 1, t},
                                {0, -1, -t}, {0, 1, -t}, {t, 0, -1},  {t, 0, 1},  {-t, 0, -1}, {-t, 0, 1}};
    std::vector<int> faces{0, 11, 5,  0, 5,  1, 0, 1, 7, 0, 7,  10, 0, 10, 11, 1, 5, 9, 5, 11,
                           4, 11, 10, 2, 10, 7, 6, 7, 1, 8, 3,  9,  4, 3,  4,  2, 3, 2, 6, 3,
                           6, 8,  3,  8, 9,  4, 9, 5, 2, 4, 11, 6,  2, 10, 8,  6, 7, 9, 8, 1};
    for (int step = 0; step < detail; ++step) {
        std::map<std::pair<int, int>, int> middles;
        std::vector<int> finer;
        const auto middle = [&](int a, int b) {
            const auto [entry, isNew] = middles.try_emplace(std::minmax(a, b), static_cast<int>(points.size()));
            const auto onBall = [&](int point) { return points[static_cast<std::size_t>(point)].Normalized(); };
            if (isNew)
                points.push_back((onBall(a) + onBall(b)) / 2);
            return entry->second;
        };
        for (std::size_t i = 0; i < faces.size(); i += 3) {
            const int a = faces[i], b = faces[i + 1], c = faces[i + 2];
            const int ab = middle(a, b), bc = middle(b, c), ca = middle(c, a);
            finer.insert(finer.end(), {a, ab, ca, b, bc, ab, c, ca, bc, ab, bc, ca});
        }
        faces = std::move(finer);
    }
    std::vector<Point> placed;
    for (const Vector3 point : points)
        placed.push_back({center + Scale(point.Normalized(), radii) * (1 + lumps * (Chance() - 0.5f)), bone});
    AddPart(center, placed, faces, color);
}

void ShapeBuilder::Disc(Vector3 center, float wide, float high, std::uint32_t color, int sides, float slope) {
    std::vector<Point> points{{center, bone}};
    std::vector<int> triangles;
    for (int i = 0; i < sides; ++i) {
        const float angle = static_cast<float>(i) / static_cast<float>(sides) * 2 * Maths::kPi;
        const float x = std::sin(angle) * wide;
        points.push_back({center + Vector3{x, std::cos(angle) * high, x * slope}, bone});
        triangles.insert(triangles.end(), {0, 1 + i, 1 + (i + 1) % sides});
    }
    AddPart(center - Vector3::Forward(), points, triangles, color);
}

void ShapeBuilder::Hull(const std::vector<Ring>& rings, int sides, bool isClosed) {
    const auto boneOf = [this](int own) { return own < 0 ? bone : static_cast<std::uint8_t>(own); };
    const auto point = [&](const Ring& ring, int i) {
        const float angle = (static_cast<float>(i) + 0.5f) / static_cast<float>(sides) * 2 * Maths::kPi;
        const float x = std::cos(angle);
        return Point{ring.center + Vector3{x * ring.wide, 0, std::sin(angle) * ring.deep},
                     boneOf(x < 0 && ring.leftBone >= 0 ? ring.leftBone : ring.bone)};
    };
    const Ring &bottom = rings.front(), &top = rings.back();
    for (int i = 0; i < sides; ++i) {
        if (isClosed) {
            AddFace({bottom.center, boneOf(bottom.bone)}, point(bottom, i), point(bottom, i + 1), bottom.color);
            AddFace({top.center, boneOf(top.bone)}, point(top, i + 1), point(top, i), rings[rings.size() - 2].color);
        }
        for (std::size_t r = 0; r + 1 < rings.size(); ++r) {
            const Point a = point(rings[r], i), b = point(rings[r + 1], i);
            const Point c = point(rings[r], i + 1), d = point(rings[r + 1], i + 1);
            AddFace(a, b, c, rings[r].color);
            AddFace(c, b, d, rings[r].color);
        }
    }
}

void ShapeBuilder::NextMaterial() {
    look_.parts.push_back(static_cast<int>(triangles_.size() / 3));
}

Shared<Mesh> ShapeBuilder::Make(std::vector<Vector3> bonePlaces) {
    const auto isPulled = [](const Mesh::Look::Pull& pull) { return pull.way.SquaredLength() > 0; };
    if (!furtherPulls_.empty()) {
        furtherPulls_.resize(vertices_.size());
        look_.pulls.insert(look_.pulls.end(), furtherPulls_.begin(), furtherPulls_.end());
    }
    if (std::none_of(look_.pulls.begin(), look_.pulls.end(), isPulled))
        look_.pulls.clear();
    if (bonePlaces.empty())
        look_.bones.clear();
    if (!look_.parts.empty())
        look_.texturePlaces.assign(vertices_.size(), {0.5f, 0.5f});
    look_.bonePlaces = std::move(bonePlaces);
    return std::make_shared<Mesh>(std::move(vertices_), std::move(triangles_), std::move(look_));
}
