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

struct Spot {
    float depth = -1e9f;
    Vector3 color;
    bool isSeen = false;
};

// Everything that is seen, in a square of spots that are finer than pixels.
class Spots {
public:
    explicit Spots(int size) : size_(size), spots_(static_cast<std::size_t>(size * size)) {}
    int Size() const { return size_; }
    const Spot& At(int x, int y) const { return spots_[static_cast<std::size_t>(y * size_ + x)]; }
    bool IsSeen(int x, int y) const { return x >= 0 && y >= 0 && x < size_ && y < size_ && At(x, y).isSeen; }
    bool IsBeside(int x, int y, int distance) const {
        return IsSeen(x + distance, y) || IsSeen(x - distance, y) || IsSeen(x, y + distance) || IsSeen(x, y - distance);
    }
    // `p` are places among the spots; what is nearer to the eye hides the rest.
    void Fill(const std::array<Vector2, 3>& p, Vector3 depths, Vector3 color);

private:
    const int size_;
    std::vector<Spot> spots_;
};

void Spots::Fill(const std::array<Vector2, 3>& p, Vector3 depths, Vector3 color) {
    const auto edge = [](Vector2 a, Vector2 b, Vector2 at) {
        return (b.x - a.x) * (at.y - a.y) - (b.y - a.y) * (at.x - a.x);
    };
    const float area = edge(p[0], p[1], p[2]);
    if (std::abs(area) < 1e-6f)
        return;
    const auto limit = [this](float f) { return std::clamp(static_cast<int>(f), 0, size_ - 1); };
    const int left = limit(std::min({p[0].x, p[1].x, p[2].x})), right = limit(std::max({p[0].x, p[1].x, p[2].x}) + 1);
    const int top = limit(std::min({p[0].y, p[1].y, p[2].y})), bottom = limit(std::max({p[0].y, p[1].y, p[2].y}) + 1);
    for (int y = top; y <= bottom; ++y)
        for (int x = left; x <= right; ++x) {
            const Vector2 at{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
            const float a = edge(p[1], p[2], at) / area, b = edge(p[2], p[0], at) / area, c = 1 - a - b;
            if (a < 0 || b < 0 || c < 0)
                continue;
            Spot& spot = spots_[static_cast<std::size_t>(y * size_ + x)];
            const float depth = a * depths.x + b * depths.y + c * depths.z;
            if (depth > spot.depth)
                spot = {depth, color, true};
        }
}

// What the picture shows. Whoever looks sees the fronts of things: x goes to the left, and near is what has a large z.
struct Frame {
    Vector2 middle;
    float height;
};

Bounds BoundsOf(const std::vector<Vector3>& places) {
    Bounds bounds = Bounds::Between(places[0], places[0]);
    for (const Vector3 place : places)
        bounds.Include(place);
    return bounds;
}

// All of it. What is long and thin may be laid across the picture before.
Frame FitIn(std::vector<Vector3>& places, bool tiltsLong) {
    Bounds bounds = BoundsOf(places);
    if (tiltsLong && bounds.extents.y > 2.2f * bounds.extents.x) {
        const float broader = std::min(bounds.extents.y / bounds.extents.x / 2.2f, 1.8f);  // or it would be a line
        for (Vector3& place : places)
            place = Quaternion::Euler(0, 0, 45) * Vector3{place.x * broader, place.y, place.z * broader};
        bounds = BoundsOf(places);
    }
    return {Vector2(bounds.center), std::max(bounds.extents.x, bounds.extents.y) * 2 * 1.22f};
}

// Things, a dark line around them, so that they are told from their plate at any size, and the plate.
Layer LayerAt(const Spots& spots, int x, int y, int line, const MeshSketch::Ground& ground) {
    const auto part = [&](int at) { return (static_cast<float>(at) + 0.5f) / static_cast<float>(spots.Size()); };
    const float u = part(x), v = part(y);
    const bool hasPlate = ground.top >> 24;
    Layer layer;
    if (spots.IsSeen(x, y)) {
        layer = {spots.At(x, y).color, 1};
    } else if (spots.IsBeside(x, y, line)) {
        layer = {Vector3{0.012f, 0.01f, 0.02f}, 1};
    } else if (hasPlate) {
        const bool isBorder = Plate(u, v, ground.isRound, 0.05f) < 0.5f;
        layer = {Lerp(Squared(ground.top), Squared(ground.bottom), v) * (isBorder ? 0.45f : 1.0f), 1};
    }
    const float cover = layer.cover * (hasPlate ? Plate(u, v, ground.isRound, 0.01f) : 1);
    return {{std::min(layer.color.x, 1.0f), std::min(layer.color.y, 1.0f), std::min(layer.color.z, 1.0f)}, cover};
}

// Many spots make a pixel.
std::vector<std::uint32_t> Shrink(const Spots& spots, int line, const MeshSketch::Ground& ground) {
    const int size = spots.Size() / kFiner;
    std::vector<std::uint32_t> pixels;
    pixels.reserve(static_cast<std::size_t>(size * size));
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            Layer sum;
            for (int i = 0; i < kFiner * kFiner; ++i) {
                const Layer layer = LayerAt(spots, x * kFiner + i % kFiner, y * kFiner + i / kFiner, line, ground);
                sum.color += layer.color * (layer.cover / (kFiner * kFiner));
                sum.cover += layer.cover / (kFiner * kFiner);
            }
            pixels.push_back(Pixel(sum));
        }
    return pixels;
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
    const Quaternion turn = Quaternion::Euler(view.angles).Inverse();
    std::vector<Vector3> places;
    places.reserve(corners_.size());
    for (const Corner& corner : corners_)
        places.push_back(turn * (corner.place - view.middle));
    const Frame frame = view.height > 0 || places.empty() ? Frame{{}, view.height} : FitIn(places, view.tiltsLong);

    Spots spots(size * kFiner);
    const float fine = static_cast<float>(spots.Size()), unit = fine / std::max(frame.height, 1e-4f);
    const auto spotOf = [&](Vector3 place) -> Vector2 {
        return {(frame.middle.x - place.x) * unit + fine / 2, (frame.middle.y - place.y) * unit + fine / 2};
    };
    const Vector3 sun = Vector3{0.45f, 0.75f, 0.6f}.Normalized();
    for (std::size_t i = 0; i + 2 < places.size(); i += 3) {
        const Vector3 a = places[i], b = places[i + 1], c = places[i + 2], cross = Cross(b - a, c - a);
        const Vector3 normal = cross / std::max(cross.Length(), 1e-12f);  // also of what is very thin
        if (normal.z <= 0)
            continue;
        const float light = 0.46f * (0.75f + 0.25f * normal.y) + 0.85f * std::max(Dot(normal, sun), 0.0f) +
                            0.25f * std::pow(1 - normal.z, 3.0f) + corners_[i].shine * 1.5f;
        spots.Fill({spotOf(a), spotOf(b), spotOf(c)}, {a.z, b.z, c.z}, corners_[i].color * light);
    }
    return Shrink(spots, std::max(spots.Size() / view.line, 1), ground);
}
