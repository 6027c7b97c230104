// The world's light and shadows.
#include <algorithm>
#include <cmath>
#include <utility>

#include "LampStrength.h"
#include "Scene.h"
#include "WorldPainterParts.h"

using namespace WorldPaint;

static Vector3 Linear(const Color& c) {
    return {c.r * c.r, c.g * c.g, c.b * c.b};
}

// ---- Light

static Vector4 FogOf(const RenderSettings& settings) {
    constexpr float kLog2OfE = 1.442695f;
    const float density = settings.fogDensity;
    if (!settings.fog)
        return {0, 0, 1, 0};
    switch (settings.fogMode) {
        case RenderSettings::FogMode::Exponential:
            return {density * kLog2OfE, 0, 1, 0};
        case RenderSettings::FogMode::ExponentialSquared:
            return {0, density * density * kLog2OfE, 1, 0};
        case RenderSettings::FogMode::Linear:
            break;
    }
    const float depth = std::max(settings.fogEnd - settings.fogStart, 0.01f);
    return {0, 0, settings.fogEnd / depth, 1 / depth};
}

WorldPainter::Mood WorldPainter::MoodOfWorld() const {
    const RenderSettings& settings = GetRenderSettings();
    const ShaderValues& globals = settings.globals;
    Mood mood;
    const float ambient = settings.ambientIntensity * globals.Number("_AmbientIntensity", 1);
    const Vector3 above = Linear(settings.ambientLight) * ambient;
    mood.sky = Mood::Sky::Even(above);
    if (settings.ambientMode == RenderSettings::AmbientMode::Trilight) {
        mood.sky.side = Linear(settings.ambientEquator) * ambient;
        mood.sky.rise = above - mood.sky.side;
        mood.sky.fall = mood.sky.side - Linear(settings.ambientGround) * ambient;
    }
    mood.fogColor = Linear(settings.fogColor);
    mood.fog = FogOf(settings);
    mood.hasGlints = !globals.HasKeyword("SPECULAR_OFF");
    const float lampStrength = LampStrength();
    Vector3 sun;
    for (const Light* light : Light::AllShown()) {
        if (&light->GetObject().GetScene() != currentScene)
            continue;
        const Vector3 color = Linear(light->color) * light->intensity, place = light->GetObject().Position();
        if (light->range <= 0) {
            mood.toSun = -light->GetObject().Forward();
            mood.sun = color * globals.Number("_LightPower", 1);
            sun = Plain({light->color->r, light->color->g, light->color->b, 0});
        } else if (light->intensity > 0.02f) {
            mood.lamps.push_back({{place.x, place.y, place.z, light->range}, color * lampStrength});
        }
    }
    if (globals.Has("_FxLight")) {
        const Color& ambient = settings.ambientLight;
        const Vector3 light =
            sun * globals.Number("_FxLight") + Vector3{ambient.r, ambient.g, ambient.b} * globals.Number("_FxAmbient");
        mood.onEffects = {std::min(light.x, 1.0f), std::min(light.y, 1.0f), std::min(light.z, 1.0f)};
    }
    // Without a word from the weather, lamps and windows pale in the sun.
    const float day = globals.Has("_EmissiveColor") ? 0 : Maths::Clamp01(mood.sun.y - 0.3f);
    mood.shine = Squared(globals.Vector("_EmissiveColor", {1, 1, 1, 1})) *
                 (Maths::Lerp(4, 1.2f, day) * globals.Number("_BloomPower", 1));
    if (const Vector4 lamp = globals.Vector("_CutsceneFakePointLightPosition"); lamp.w > 0)
        mood.lamps.push_back({lamp, Squared(globals.Vector("_CutsceneFakePointLightColor"))});
    return mood;
}

// ---- Shadows

// What stands still has a map of its own, which is drawn anew only when the sun, the camera or the things have moved
// far enough. True when it was.
bool WorldPainter::DrawStillShadows(Vector3 toSun, Vector3 focus, float reach) {
    constexpr float kFarEnough = 3, kTurnedEnough = 0.99998f;  // metres, and the cosine of a third of a degree
    Parts& p = *parts_;
    ShadowView& view = p.view;
    const auto sumUp = [&] {
        std::uint64_t sum = 0;
        for (const Item& item : items_)
            if (item.isStill && view.Sees(item) && ShadowView::Casts(item))
                sum += (std::uint64_t{item.renderer->GetLife().slot} << 32 | item.renderer->GetLife().generation) *
                       0x9E3779B97F4A7C15u;
        return sum;
    };
    if (view.reach == reach && Dot(view.toSun, toSun) > kTurnedEnough && Distance(view.focus, focus) < kFarEnough &&
        sumUp() == p.stillSum)
        return false;
    view = ShadowView(toSun, focus, reach, p.shadowSize);
    p.stillSum = sumUp();
    p.shadow.Set("toScreen", view.Matrix(1, 0));
    glBindFramebuffer(GL_FRAMEBUFFER, p.stillFrame);
    glClear(GL_DEPTH_BUFFER_BIT);
    for (const Item& item : items_)
        if (item.isStill && view.Sees(item) && ShadowView::Casts(item))
            DrawItem(item, p.shadow.At("bones"));
    return true;
}

// Shadows lie around what the camera looks at.
void WorldPainter::DrawShadows(const Eye& eye, Mood& mood) {
    const ShadowSettings& wanted = GetRenderSettings().shadows;
    if (wanted.kind == ShadowSettings::Kind::None || mood.sun.SquaredLength() < 1e-4f)
        return;
    Parts& p = *parts_;
    // Walls that the sun passes along are narrow in its eyes, but as high as ever: the map is finer across.
    constexpr int kSizes[] = {512, 1024, 1440, 2048};
    const int size = kSizes[static_cast<std::size_t>(wanted.resolution)];
    p.SetShadowSize({2 * size, size});
    glViewport(0, 0, p.shadowSize[0], p.shadowSize[1]);
    glDisable(GL_SCISSOR_TEST);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(true);
    glDisable(GL_BLEND);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    p.shadow.Use();
    // There is one map: instead of further ones for what is far away, it covers more.
    const float mostReach = 14 + 14 * Maths::Clamp01(static_cast<float>(wanted.cascades - 1) / 3);
    const float reach = Maths::Clamp(wanted.distance * 0.5f, 14, mostReach);
    if (DrawStillShadows(mood.toSun, eye.place + eye.forward * (reach * 0.75f), reach))
        p.moved = {{0, 0}, p.shadowSize};
    mood.toShadow = p.view.Matrix(0.5f, 0.5f);
    // Where something moved in the last frame, there is now what stands still.
    const auto [low, high] = std::exchange(p.moved, {p.shadowSize, {0, 0}});
    if (low[0] < high[0] && low[1] < high[1]) {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, p.stillFrame);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, p.shadowFrame);
        glBlitFramebuffer(low[0], low[1], high[0], high[1], low[0], low[1], high[0], high[1], GL_DEPTH_BUFFER_BIT,
                          GL_NEAREST);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, p.shadowFrame);
    p.shadow.Set("toScreen", p.view.Matrix(1, 0));
    const float length = 2 / std::max(mood.toSun.y, 0.2f);  // of shadows, in radii
    for (const Item& item : items_)
        if (!item.isStill && p.view.Sees(item) && eye.Sees(item, length * item.radius) && ShadowView::Casts(item)) {
            DrawItem(item, p.shadow.At("bones"));
            p.moved.Include(p.view, item, p.shadowSize);
        }
    glDisable(GL_POLYGON_OFFSET_FILL);
}
