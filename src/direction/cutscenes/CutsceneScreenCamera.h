#pragma once
#include "direction/cameras/FilmGrain.h"
#include "engine/EnumNames.h"
#include "engine/Rendering.h"

// Shows the picture that the cameras of a cutscene draw: always in the same shape, with black bars where the screen has
// another one, in the colours of a film, faded or gray. Upright screens have a higher picture, which shows more above
// and below.
class CutsceneScreenCamera : public Component {
public:
    enum class ColorBlendMode { Multiply, Screen, Overlay };
    static constexpr float TargetAspect = 16.0f / 9;

    void SetFade(float FadeRate, const Color& FadeColor);  // 1: it covers everything
    bool EnableGrayscale = false, EnableNoise = false;
    Color GrayscaleColor;  // its alpha: how gray
    ColorBlendMode GrayscaleColorBlendMode{};

    void SetupCrossFade() { isPictureWanted_ = true; }  // keeps the last picture
    float CrossFadeRate = 0;                            // how much of that is seen

    // For the camera that draws.
    Shared<RenderTarget> BeginPicture();
    void DrawCrossFade() const;

    // The place of the picture on a screen of that size, in parts of it.
    static Rect PartFor(Vector2 screen);
    static Vector2 PictureSizeFor(Vector2 screen);
    static float AngleFor(float fieldOfView, Vector2 screen);  // of a camera that has that one in the usual shape

private:
    void OnWake() override;
    void OnAfterDrawing();
    void DrawLetterBox(const Rect& part) const;

    Shared<RenderTarget> ColorBufferTex, CrossFadeBufferTex;
    Shared<Material> film_;
    FilmGrain grain_;
    Color fade_ = Color::Clear();
    bool isPictureWanted_ = false;
};

inline bool ParseSetting(CutsceneScreenCamera::ColorBlendMode& value, std::string_view text) {
    return EnumNames::Parse(value, text);
}
