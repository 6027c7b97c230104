/*
 * Keeps the picture into which a cutscene is drawn and brings it to the screen. The drawing camera
 * gets it from BeginPicture, which also saves the last picture when SetupCrossFade has asked for
 * it. After its own empty drawing this camera lays down the film pass, the fade and the bars, in
 * that order. PartFor decides where the picture stands, and the buffer size and view angle are
 * derived from it, so these three must change together.
 */
#include "CutsceneScreenCamera.h"

#include <algorithm>

#include "direction/cameras/EffectLight.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"

COMPONENT(CutsceneScreenCamera);

static void Fill(const Color& color, const Rect& part = {0, 0, 1, 1}) {
    // One material serves all calls, so the colour has to be set before each pass.
    static const Shared<Material> quad = Material::FromText("shader SolidQuad");
    quad->Set("_BaseColor", color);
    onScreenPass.Raise({nullptr, nullptr, quad.get(), 0, part});
}

void CutsceneScreenCamera::OnWake() {
    auto& camera = GetObject().Require<Camera>();
    GetObject().Require<EffectLight>();
    camera.depth = 10;
    camera.layers = 0;  // sees nothing itself
    camera.keepsPicture = true;
    camera.onAfterDrawing.Add(this, &CutsceneScreenCamera::OnAfterDrawing);
    film_ = Material::FromText(R"(shader Vignette
_VignetteStrength 0.5
_ShoulderStrength 1
_LinearStrength 2
_LinearAngle 0.2
_ToeStrength 3.5
_ToeNumerator 0.05
_ToeDenominator 0.52
_LinearWhite 1.2)");
}

void CutsceneScreenCamera::SetFade(float FadeRate, const Color& FadeColor) {
    fade_ = {FadeColor.r, FadeColor.g, FadeColor.b, FadeRate};
}

// ---- Sizes

static bool IsUpright(Vector2 screen) {
    return screen.x < screen.y;
}

Vector2 CutsceneScreenCamera::PictureSizeFor(Vector2 screen) {
    if (IsUpright(screen))
        return {screen.x, std::floor(screen.y * PartFor(screen).height)};
    // The picture is never narrower than the screen or than 16:9. A screen of 1024 by 768 gets
    // 1365 by 768, which is then shrunk into its part; one of 2560 by 1080 gets its full width,
    // and the side bars cover what is too much.
    return {std::max(screen.x, std::floor(TargetAspect * screen.y)), screen.y};
}

// An upright screen is full of it, but for the room at the bottom where the words stand.
Rect CutsceneScreenCamera::PartFor(Vector2 screen) {
    constexpr float kWords = 0.4f;  // of the screen's width
    const float height = std::min(screen.x / TargetAspect / screen.y, 1.0f);
    // A screen of 1024 by 768 gives a height of 0.75 with 0.125 free above and below. An upright
    // one of 1080 by 1920 leaves 0.4 * 1080 / 1920 = 0.225 at the bottom and fills the other
    // 0.775.
    const float below = IsUpright(screen) ? std::min(kWords * screen.x / screen.y, 1 - height) : (1 - height) / 2;
    return {0, below, 1, IsUpright(screen) ? 1 - below : height};
}

// Whoever speaks stands near the middle: a little less at the sides brings him nearer.
float CutsceneScreenCamera::AngleFor(float fieldOfView, Vector2 screen) {
    constexpr float kSides = 0.7f;
    if (!IsUpright(screen))
        return fieldOfView;
    const Vector2 size = PictureSizeFor(screen);
    const float half = std::tan(fieldOfView / 2 * Maths::kDegreesToRadians);
    // Solves for the vertical angle that still shows kSides of the usual width. With 60 degrees on
    // 1080 by 1920 the picture is about 1488 high, and the angle grows to about 89. It never gets
    // smaller than the given one.
    return std::max(fieldOfView,
                    2 * std::atan(half * TargetAspect * kSides * size.y / size.x) * Maths::kRadiansToDegrees);
}

// ---- For the camera that draws

Shared<RenderTarget> CutsceneScreenCamera::BeginPicture() {
    // The player may have chosen fewer pixels for the world than the screen has.
    const Vector2 screen = Display::Size();
    const float chosen = GetRenderSettings().resolution.y;
    // A chosen height scales both sides but never enlarges: 720 on a screen of 1920 by 1080 gives
    // about 1280 by 720. Zero or less means the size of the screen.
    const Vector2 size = PictureSizeFor(chosen > 0 ? screen * std::min(chosen / screen.y, 1.0f) : screen);
    const int width = std::max(static_cast<int>(size.x), 1), height = std::max(static_cast<int>(size.y), 1);
    if (!ColorBufferTex || ColorBufferTex->Width() != width || ColorBufferTex->Height() != height) {
        ColorBufferTex = Shared<RenderTarget>::Make(width, height);
        CrossFadeBufferTex = Shared<RenderTarget>::Make(width, height);
        // The new buffer holds no earlier picture, so a running cross-fade is dropped with the old
        // one.
        CrossFadeRate = 0;
    } else if (isPictureWanted_) {
        static const Shared<Material> copy = Material::FromText("shader Copy");
        // ColorBufferTex still holds the last picture here. The camera draws over it as soon as
        // this returns, so the copy cannot wait.
        onScreenPass.Raise({ColorBufferTex, CrossFadeBufferTex, copy.get()});
    }
    isPictureWanted_ = false;
    return ColorBufferTex;
}

void CutsceneScreenCamera::DrawCrossFade() const {
    if (CrossFadeRate <= 0)
        return;
    static const Shared<Material> copy = Material::FromText("shader Copy");
    copy->Set("_BaseColor", Color{1, 1, 1, CrossFadeRate});
    onScreenPass.Raise({CrossFadeBufferTex, nullptr, copy.get()});
}

// ---- The screen

void CutsceneScreenCamera::OnAfterDrawing() {
    const Rect part = PartFor(Display::Size());
    if (ColorBufferTex) {
        film_->SetKeyword("ENABLE_GRAYSCALE", EnableGrayscale);
        film_->Set("_GrayscaleColor", GrayscaleColor);
        film_->Set("_GrayscaleColorBlendMode", static_cast<int>(GrayscaleColorBlendMode));
        film_->SetKeyword("ENABLE_NOISE", EnableNoise);
        if (EnableNoise)
            grain_.Renew(*film_);
        onScreenPass.Raise({ColorBufferTex, nullptr, film_.get(), 0, part});
    }
    // The fade covers the whole screen, but the bars come after it and stay black even when it is
    // white.
    if (fade_.a > 0)
        Fill(fade_);
    DrawLetterBox(part);
}

void CutsceneScreenCamera::DrawLetterBox(const Rect& part) const {
    const Vector2 screen = Display::Size();
    // Positive only where the screen is wider than 16:9: 2560 by 1080 gives bars of 0.125 on each
    // side. An upright picture reaches the top, so it has just the lower bar.
    const float side = (1 - screen.y * TargetAspect / screen.x) / 2;
    if (side > 0)
        for (const float x : {0.0f, 1 - side})
            Fill(Color::Black(), {x, 0, side, 1});
    const float top = part.y + part.height;
    if (part.y > 0)
        Fill(Color::Black(), {0, 0, 1, part.y});
    if (top < 1)
        Fill(Color::Black(), {0, top, 1, 1 - top});
}
