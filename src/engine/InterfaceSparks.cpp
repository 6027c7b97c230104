/*
 * Turns the sparks of an effect into textured quads in screen pixels and hands them to `add` one
 * by one. The shapes are computed into one picture at the first spark, which later calls reuse.
 * That picture is white with the light in its alpha, so the corners' colour does the tinting and
 * their u picks the shape.
 */
#include "InterfaceSparks.h"

#include <algorithm>
#include <cmath>

#include "Interface.h"
#include "Scene.h"

namespace {

constexpr int kSize = 64, kShapes = 4;

// How bright a shape is there, from -1 to 1 each way. WorldShaders has the same for the world.
float LightAt(int shape, float x, float y) {
    const float far = std::sqrt(x * x + y * y);
    switch (shape) {
        case Spark::Circle:
            // A ring, brightest at 0.86 and gone 0.125 to either side.
            return 1 - std::abs(far - 0.86f) * 8;
        case Spark::Arc:
            // The upper half of a ring whose thickness shrinks with y, so it tapers towards both
            // ends.
            return y > 0 ? 1 - std::abs(far - 0.8f) / (0.2f * std::max(y, 0.001f)) : 0;
        case Spark::Bar:
            // Fades sideways from the middle line, and lengthwise only in the last quarter at each
            // end.
            return (1 - x * x) * std::min((1 - std::abs(y)) * 4, 1.0f);
        default:
            return far < 1 ? (1 - far * far) * (1 - far * far) : 0;
    }
}

CanvasPicture* DrawShapes() {
    std::vector<std::uint32_t> pixels;
    for (int y = 0; y < kSize; ++y)
        for (int x = 0; x < kSize * kShapes; ++x) {
            // The centre of a pixel, starting over with each shape: 0 gives about -0.99 and 63
            // about 0.99. Rows run downwards, hence the minus for y.
            const auto middle = [](int i) { return (static_cast<float>(i % kSize) + 0.5f) / kSize * 2 - 1; };
            const float light = Maths::Clamp01(LightAt(x / kSize, middle(x), -middle(y)));
            pixels.push_back(static_cast<std::uint32_t>(light * 255) << 24 | 0xFFFFFF);
        }
    auto* picture = Canvas::NewPicture(kSize * kShapes, kSize, true);
    Canvas::Update(*picture, nullptr, pixels.data(), kSize * kShapes * 4);
    return picture;
}

// Widgets have no light that only adds: the brighter it is, the more it covers.
SDL_Color ColorOf(const Color& color, float alpha) {
    // The strongest part becomes the cover and the others are scaled up to it: (0.5, 0.25, 0, 0.5)
    // at alpha 1 gives (255, 127, 0, 127). The 0.001 keeps black from dividing by zero.
    const float light = std::max({color.r, color.g, color.b, color.a, 0.001f});
    const auto byte = [](float part) { return static_cast<Uint8>(Maths::Clamp01(part) * 255); };
    return {byte(color.r / light), byte(color.g / light), byte(color.b / light), byte(light * alpha)};
}

}  // namespace

bool InterfaceSparks::Add(const SeenEffect& effect, float alpha,
                          const std::function<void(CanvasPicture*, const std::vector<SDL_Vertex>&)>& add) {
    constexpr float kMetre = 0.2f;  // of what effects of an interface are enlarged by
    const InterfaceRoot& root = *effect.Interface();
    Pose pose = effect.GetObject().WorldPose();
    pose.rotation = Quaternion::Euler(-25, 0, 0);  // what lies on the ground is seen from above
    pose.scale = pose.scale * kMetre;
    std::vector<Spark> sparks;
    effect.AddSparks(sparks, pose);
    for (const Spark& spark : sparks) {
        // A zero `up` means a spark that faces the eye; a zero `across` alone means a bar, whose
        // width direction is `up` turned by a quarter and normalized, so that a long `up`
        // stretches only its length.
        const bool facesEye = spark.up.SquaredLength() == 0, isBar = !facesEye && spark.across.SquaredLength() == 0;
        const Vector3 up = facesEye ? Vector3::Up() : spark.up;
        const Vector3 across = facesEye ? Vector3::Right()
                               : isBar  ? Vector3{up.y, -up.x, 0}.Normalized()
                                        : spark.across;
        std::vector<SDL_Vertex> corners;
        for (const Vector2 at : {Vector2{-1, -1}, {-1, 1}, {1, 1}, {1, -1}}) {
            const Vector3 place = spark.place + (across * at.x + up * at.y) * spark.size;
            const Vector2 pixels = root.ToScreen(Vector2(root.GetObject().ToLocal(place)));
            // 0.49 instead of 0.5 stays just inside the shape's quarter, away from its neighbours:
            // shape 1 runs from 0.2525 to 0.4975.
            const float u = (static_cast<float>(spark.shape) + 0.5f + at.x * 0.49f) / kShapes;
            corners.push_back(
                {{pixels.x, Display::Size().y - pixels.y}, ColorOf(spark.color, alpha), {u, 0.5f - at.y * 0.49f}});
        }
        if (!shapes_)
            shapes_ = DrawShapes();
        add(shapes_, corners);
    }
    return !sparks.empty();
}
