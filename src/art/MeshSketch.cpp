#include "MeshSketch.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

constexpr int kFiner = 3;  // rows and columns for each pixel of the picture

Vector3 Squared(std::uint32_t color) {
    const auto part = [color](int shift) {
        const float f = static_cast<float>(color >> shift & 255) / 255;
        return f * f;
    };
    return {part(16), part(8), part(0)};
}

struct Layer {  // what is seen at a place, and how much of it
    Vector3 color;
    float cover = 0;
};

std::uint32_t Pixel(const Layer& layer) {
    const auto byte = [&](float square) {
        const float plain = std::sqrt(Maths::Clamp01(layer.cover > 0 ? square / layer.cover : 0));
        return static_cast<std::uint32_t>(plain * 255 + 0.5f);
    };
    return static_cast<std::uint32_t>(Maths::Clamp01(layer.cover) * 255 + 0.5f) << 24 | byte(layer.color.x) << 16 |
           byte(layer.color.y) << 8 | byte(layer.color.z);
}

// How much of a plate with round corners covers a point, 0 to 1 across; and whether that is its border.
float Plate(float x, float y, bool isRound, float inset) {
    const float radius = isRound ? 0.5f - inset : 0.16f;
    const float dx = std::max(std::abs(x - 0.5f) - (0.5f - inset - radius), 0.0f);
    const float dy = std::max(std::abs(y - 0.5f) - (0.5f - inset - radius), 0.0f);
    return Maths::Clamp01((radius - std::hypot(dx, dy)) * 100);
}

}  // namespace

void MeshSketch::Add(const Mesh& mesh, Vector3 place, float size) {
    for (const int index : mesh.triangles) {
        const auto vertex = static_cast<std::size_t>(index);
        const std::uint32_t color = mesh.look.colors.empty() ? 0xFFB0A890 : mesh.look.colors[vertex];
        corners_.push_back(
            {mesh.vertices[vertex] * size + place, Squared(color), 1 - static_cast<float>(color >> 24) / 255});
    }
}

std::vector<std::uint32_t> MeshSketch::Draw(int size, View view, const Ground& ground) const {
    const int fine = size * kFiner;
    const Quaternion turn = Quaternion::Euler(view.angles).Inverse();
    std::vector<Vector3> places;
    places.reserve(corners_.size());
    for (const Corner& corner : corners_)
        places.push_back(turn * (corner.place - view.middle));

    // Whoever looks sees the fronts of things: x goes to the left, and near is what has a large z.
    Vector2 middle;
    float height = view.height;
    if (height <= 0 && !places.empty()) {
        const auto boundsOf = [&] {
            Bounds bounds = Bounds::Between(places[0], places[0]);
            for (const Vector3 place : places)
                bounds.Include(place);
            return bounds;
        };
        Bounds bounds = boundsOf();
        if (view.tiltsLong && bounds.extents.y > 2.2f * bounds.extents.x) {
            const float broader = std::min(bounds.extents.y / bounds.extents.x / 2.2f, 1.8f);  // or it would be a line
            for (Vector3& place : places)
                place = Quaternion::Euler(0, 0, 45) * Vector3{place.x * broader, place.y, place.z * broader};
            bounds = boundsOf();
        }
        middle = Vector2(bounds.center);
        height = std::max(bounds.extents.x, bounds.extents.y) * 2 * 1.22f;
    }

    struct Spot {
        float depth = -1e9f;
        Vector3 color;
        bool isSeen = false;
    };
    std::vector<Spot> spots(static_cast<std::size_t>(fine * fine));
    const Vector3 sun = Vector3{0.45f, 0.75f, 0.6f}.Normalized();
    const float unit = static_cast<float>(fine) / std::max(height, 1e-4f);
    for (std::size_t i = 0; i + 2 < places.size(); i += 3) {
        const Vector3 normal = Cross(places[i + 1] - places[i], places[i + 2] - places[i]).Normalized();
        if (normal.z <= 0)
            continue;
        std::array<Vector2, 3> p;
        for (std::size_t k = 0; k < 3; ++k)
            p[k] = {(middle.x - places[i + k].x) * unit + static_cast<float>(fine) / 2,
                    (middle.y - places[i + k].y) * unit + static_cast<float>(fine) / 2};
        const float light = 0.46f * (0.75f + 0.25f * normal.y) + 0.85f * std::max(Dot(normal, sun), 0.0f) +
                            0.25f * std::pow(1 - normal.z, 3.0f) + corners_[i].shine * 1.5f;
        const Vector3 color = corners_[i].color * light;
        const auto edge = [](Vector2 a, Vector2 b, Vector2 at) {
            return (b.x - a.x) * (at.y - a.y) - (b.y - a.y) * (at.x - a.x);
        };
        const float area = edge(p[0], p[1], p[2]);
        if (std::abs(area) < 1e-6f)
            continue;
        const auto limit = [fine](float f) { return std::clamp(static_cast<int>(f), 0, fine - 1); };
        const int left = limit(std::min({p[0].x, p[1].x, p[2].x})),
                  right = limit(std::max({p[0].x, p[1].x, p[2].x}) + 1);
        const int top = limit(std::min({p[0].y, p[1].y, p[2].y})),
                  bottom = limit(std::max({p[0].y, p[1].y, p[2].y}) + 1);
        for (int y = top; y <= bottom; ++y)
            for (int x = left; x <= right; ++x) {
                const Vector2 at{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
                const float a = edge(p[1], p[2], at) / area, b = edge(p[2], p[0], at) / area, c = 1 - a - b;
                if (a < 0 || b < 0 || c < 0)
                    continue;
                Spot& spot = spots[static_cast<std::size_t>(y * fine + x)];
                const float depth = a * places[i].z + b * places[i + 1].z + c * places[i + 2].z;
                if (depth > spot.depth)
                    spot = {depth, color, true};
            }
    }

    // A dark line around it: it is told from its plate at any size.
    const int line = std::max(fine / view.line, 1);
    const auto isSeen = [&](int x, int y) {
        return x >= 0 && y >= 0 && x < fine && y < fine && spots[static_cast<std::size_t>(y * fine + x)].isSeen;
    };
    const Vector3 above = Squared(ground.top), below = Squared(ground.bottom);
    std::vector<std::uint32_t> pixels;
    pixels.reserve(static_cast<std::size_t>(size * size));
    for (int py = 0; py < size; ++py)
        for (int px = 0; px < size; ++px) {
            Layer sum;
            for (int i = 0; i < kFiner * kFiner; ++i) {
                const int x = px * kFiner + i % kFiner, y = py * kFiner + i / kFiner;
                const float u = (static_cast<float>(x) + 0.5f) / static_cast<float>(fine);
                const float v = (static_cast<float>(y) + 0.5f) / static_cast<float>(fine);
                const float plate = ground.top >> 24 ? Plate(u, v, ground.isRound, 0.01f) : 1;
                Layer layer;
                if (isSeen(x, y)) {
                    layer = {spots[static_cast<std::size_t>(y * fine + x)].color, 1};
                } else if (isSeen(x + line, y) || isSeen(x - line, y) || isSeen(x, y + line) || isSeen(x, y - line)) {
                    layer = {Vector3{0.012f, 0.01f, 0.02f}, 1};
                } else if (ground.top >> 24) {
                    const bool isBorder = Plate(u, v, ground.isRound, 0.05f) < 0.5f;
                    layer = {Lerp(above, below, v) * (isBorder ? 0.45f : 1.0f), 1};
                }
                const Vector3 seen{std::min(layer.color.x, 1.0f), std::min(layer.color.y, 1.0f),
                                   std::min(layer.color.z, 1.0f)};
                sum.color += seen * (layer.cover * plate / (kFiner * kFiner));
                sum.cover += layer.cover * plate / (kFiner * kFiner);
            }
            pixels.push_back(Pixel(sum));
        }
    return pixels;
}
