// Sparks of effects, and lines.
#include <algorithm>
#include <cmath>
#include <cstddef>

#include "SceneObject.h"
#include "WorldPainterParts.h"

using namespace WorldPaint;

static constexpr int kLineShape = 4;  // after those of sparks

struct WorldPainter::Quad {
    float distance;
    Vector3 middle, up;
    Vector3 across[2];  // half of its breadth at its beginning and its end
    Color colors[2];
    int shape;
};

// What hides something has no light of its own.
static Color Lit(const Color& c, Vector3 light) {
    const float strongest = std::max({c.r, c.g, c.b, c.a, 0.001f}), solid = c.a / strongest;
    const auto lit = [solid](float value, float light) { return value * (1 + (light - 1) * solid); };
    return {lit(c.r, light.x), lit(c.g, light.y), lit(c.b, light.z), c.a};
}

// Those behind come first.
std::vector<WorldPainter::Quad> WorldPainter::QuadsOf(const Eye& eye, const Mood& mood) const {
    std::vector<Quad> quads;
    const auto add = [&](Quad quad) {  // what would cover the eye fades before
        const float part = quad.shape == kLineShape ? 1 : Maths::Clamp01(quad.distance - 0.6f);
        for (Color& c : quad.colors)
            c = {c.r * part, c.g * part, c.b * part, c.a * part};
        if (quad.distance > eye.near && part > 0)
            quads.push_back(quad);
    };
    for (const auto& [spark, layer] : glows_) {
        if (!eye.Sees(layer))
            continue;
        const bool facesEye = spark.up.SquaredLength() == 0, isBar = !facesEye && spark.across.SquaredLength() == 0;
        const Vector3 across = facesEye ? eye.right
                               : isBar  ? Cross(spark.up, spark.place - eye.place).Normalized()
                                        : spark.across;
        const Color color = Lit(spark.color, mood.onEffects);
        add({eye.DistanceOf(spark.place),
             spark.place,
             (facesEye ? eye.up : spark.up) * spark.size,
             {across * spark.size, across * spark.size},
             {color, color},
             spark.shape});
    }
    for (const LineRenderer* line : lines_) {
        const auto& points = line->positions;
        const Material* material = line->ShownMaterial();
        const Vector4 tint = material ? material->Vector("_Color", {1, 1, 1, 1}) : Vector4{1, 1, 1, 1};
        const auto colorAt = [&](float part) -> Color {  // light by light, since sparks come so
            const Color c = Lerp(line->startColor.Get(), line->endColor.Get(), part);
            const float alpha = c.a * tint.w;
            return {c.r * tint.x * alpha, c.g * tint.y * alpha, c.b * tint.z * alpha, alpha};
        };
        // Its parts meet where it bends.
        const auto acrossAt = [&](std::size_t k) {
            const Vector3 before = points[k] - points[std::max<std::size_t>(k, 1) - 1],
                          after = points[std::min(k + 1, points.size() - 1)] - points[k];
            return Cross(before.Normalized() + after.Normalized(), points[k] - eye.place).Normalized();
        };
        const auto widthAt = [&](float part) { return Maths::Lerp(line->startWidth, line->endWidth, part) / 2; };
        for (std::size_t i = 1; i < points.size() && eye.Sees(line->GetObject().layer); ++i) {
            const auto partAt = [&](std::size_t k) {
                return static_cast<float>(k) / static_cast<float>(points.size() - 1);
            };
            const Vector3 middle = (points[i - 1] + points[i]) / 2, half = (points[i] - points[i - 1]) / 2;
            add({eye.DistanceOf(middle),
                 middle,
                 half,
                 {acrossAt(i - 1) * widthAt(partAt(i - 1)), acrossAt(i) * widthAt(partAt(i))},
                 {colorAt(partAt(i - 1)), colorAt(partAt(i))},
                 kLineShape});
        }
    }
    std::sort(quads.begin(), quads.end(), [](const Quad& a, const Quad& b) { return a.distance > b.distance; });
    return quads;
}

void WorldPainter::DrawSparks(const Eye& eye, const Mood& mood) {
    const std::vector<Quad> quads = QuadsOf(eye, mood);
    std::vector<SparkCorner> corners;
    corners.reserve(quads.size() * 6);
    for (const Quad& quad : quads)
        for (const Vector2 at : {Vector2{-1, -1}, {-1, 1}, {1, 1}, {-1, -1}, {1, 1}, {1, -1}}) {
            const auto byte = [](float f) { return static_cast<std::uint8_t>(Maths::Clamp01(f) * 255); };
            const std::size_t end = at.y > 0;
            const Color& c = quad.colors[end];
            corners.push_back({quad.middle + quad.across[end] * at.x + quad.up * at.y,
                               {at.x, at.y, static_cast<float>(quad.shape)},
                               {byte(c.r), byte(c.g), byte(c.b), byte(c.a)}});
        }
    if (corners.empty())
        return;
    parts_->sparks.Use();
    parts_->sparks.Set("toScreen", eye.ToScreen());
    glBindVertexArray(parts_->sparkArray);
    glBindBuffer(GL_ARRAY_BUFFER, parts_->sparkBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof corners[0]), corners.data(),
                 GL_STREAM_DRAW);
    glDisable(GL_CULL_FACE);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDrawArrays(GL_TRIANGLES, 0, static_cast<int>(corners.size()));
}
