#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

class TextureWidget;
class Widget;

// What all maps have in common: a picture with a scale, which fades in and out.
class UITextureMapBase : public NorwendBehaviour {
public:
    enum class MapType { Field, Area, World, EliteDungeon, EventMap };
    static constexpr float fadeTime = 0.5f;
    static constexpr Vector3 MinScale{1.3f, 1.3f, 1};  // at which the whole map is seen

    Event<UITextureMapBase&> OnFadeOutFinish, OnFadeInFinish;

    MapType Type() const { return mapType; }
    TextureWidget& GetMapTexture() const { return *mapTexture; }
    Vector2 TextureSize() const;
    Vector3 Scale() const { return scale_; }
    void SetScale(Vector3 scale);

    void Show() { GetObject().SetActive(true); }
    void Hide() { GetObject().SetActive(false); }
    bool IsTransitioning() const { return isTransitioning_; }
    void StartFadeOut(float durationTime) { Fade(0, durationTime); }
    void StartFadeIn(float durationTime) { Fade(1, durationTime); }

protected:
    void OnHidden() override;

private:
    void Fade(float alpha, float durationTime);
    void OnFinishedFade(float alpha);

    Bound<TextureWidget> mapTexture{"mapTexture"};
    Bound<Widget> rootWidget{"rootWidget"};
    Setting<MapType> mapType{"mapType"};
    Vector3 scale_ = Vector3::One();
    bool isTransitioning_ = false;
};
