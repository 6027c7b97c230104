#pragma once
// Only for the files of WorldPainter: what all of them draw with.
#include <optional>

#include "Camera.h"
#include "WorldPainter.h"

namespace WorldPaint {

inline constexpr int kTransparentQueue = 2500;
inline constexpr int kShadowUnit = 1;  // the picture of a surface has 0

inline Vector3 Squared(Vector4 c) {
    return {c.x * c.x, c.y * c.y, c.z * c.z};
}
inline Vector3 Plain(Vector4 v) {
    return {v.x, v.y, v.z};
}

// What the name of its shader says of a surface.
struct Kind {
    enum Type { Solid, Fading, Mark, Mirror, Water, Sky } type = Solid;
    bool isPlant = false, isInHouse = false;
};
const Kind& KindOf(const Material* material);
float OpacityOf(const Material* material);

struct SparkCorner {        // as the graphics card gets it
    Vector3 place, corner;  // and the shape
    std::uint8_t color[4];
};

}  // namespace WorldPaint

// Where a camera stands and what it sees.
struct WorldPainter::Eye {
    Vector3 place, right, up, forward;
    Vector2 slope;  // half of what is seen at distance 1, without perspective at any
    bool isFlat;    // without perspective
    Vector2 shift;  // of the middle, in such halves
    float near, far;
    int layers;
    std::optional<Camera::Mirror> mirror;

    Eye(const Camera& camera, float aspect, float fullSize = 1);
    std::array<float, 16> ToScreen() const;
    float DistanceOf(Vector3 point) const { return Dot(point - place, forward); }
    bool Sees(const Item& item, float around = 0) const;  // `around`: as many metres more on all sides
    bool Sees(int layer) const { return layers >> layer & 1; }
};

// The light that things are seen in.
struct WorldPainter::Mood {
    struct Sky {  // the light from above, from the side and from below
        Vector3 side, rise, fall;
        static Sky Even(Vector3 light) { return {light * 0.725f, light * 0.275f, light * 0.275f}; }
    };
    Vector3 toSun = Vector3::Up(), sun, fogColor, skyColor, shine = Vector3::One() * 4;
    Vector3 onEffects = Vector3::One();  // as the screen shows it
    Sky sky;
    Vector4 fog{0, 0, 1, 0};
    std::vector<Lamp> lamps;
    std::array<float, 16> toShadow{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 9, 9, 9, 1};  // nowhere on its map
    bool keepsPicture = false, hasSky = true, hasGlints = true;

    void SetFor(ShaderProgram& program, const Eye& eye) const;
    static void SetLight(ShaderProgram& program, Vector3 sun, const Sky& sky);
};

// A square of the world as the sun sees it.
struct WorldPainter::ShadowView {
    static constexpr float kDepth = 60;  // metres
    Vector3 toSun, focus;
    float reach = 0;  // to each side; 0: there is no picture yet
    Vector3 forward, right, up, middle;

    ShadowView() = default;
    ShadowView(Vector3 toSun, Vector3 focus, float reach, std::array<int, 2> size);
    std::array<float, 16> Matrix(float size, float shift) const;
    bool Sees(const Item& item) const;
    static bool Casts(const Item& item);
};

// What lies on the graphics card, but for meshes and pictures.
struct WorldPainter::Parts {
    ShaderProgram surface, hatched, rich, shadow, outline, mark, mirror, water, sky, sparks;
    unsigned empty = 0, sparkArray = 0, sparkBuffer = 0;
    unsigned shadowFrame = 0, shadowMap = 0, stillFrame = 0, stillMap = 0;  // of all, and of what stands still
    std::array<int, 2> shadowSize{};
    ShadowView view;  // that both maps show
    struct Moved {    // the pixels of the map that things cover which don't stand still
        std::array<int, 2> low{}, high{};
        void Include(const ShadowView& view, const Item& item, std::array<int, 2> size);
    } moved;
    std::uint64_t stillSum = 0;  // of what is on that of the still ones
    CanvasPicture *white, *clouds;

    Parts();
    ~Parts();
    void SetShadowSize(std::array<int, 2> size);

private:
    void MakeClouds();
};
