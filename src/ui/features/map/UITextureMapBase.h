#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

class Prefab;
class TextureWidget;
class Widget;

namespace Game::NewResources {
template <class T>
class LoadNotification;
}

// What all maps have in common: a picture with a scale, which fades in and out, and the sign of the player's wagon.
class UITextureMapBase : public NorwendBehaviour {
public:
    enum class MapType { Field, Area, World, EliteDungeon, EventMap };
    static constexpr float fadeTime = 0.5f;
    static constexpr Vector3 MinScale{1.3f, 1.3f, 1};  // at which the whole map is seen

    explicit UITextureMapBase(MapType type = MapType::Field) : mapType_(type) {}

    Event<UITextureMapBase&> OnFadeOutFinish, OnFadeInFinish;

    MapType Type() const { return mapType_; }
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

    // What lies on the picture, hidden ones too.
    template <class T>
    std::vector<T*> Points() const {
        return PictureObject().FindAllBelow<T>(true);
    }
    void ShowNorwendIcon(SceneObject& parent, float scale);
    void HideNorwendIcon();

private:
    const MapType mapType_;
    SceneObject& PictureObject() const;
    void Fade(float alpha, float durationTime);
    void OnFinishedFade(float alpha);
    void OnNorwendIcon(Shared<Prefab> icon);
    void PlaceNorwendIcon();

    Bound<TextureWidget> mapTexture{"mapTexture"};
    Bound<Widget> rootWidget{"rootWidget"};
    Vector3 scale_ = Vector3::One();
    bool isTransitioning_ = false;

    Ref<SceneObject> norwendIcon_, norwendPlace_;  // where it is wanted; null: nowhere
    float norwendScale_ = 1;
    std::uint32_t norwendBody_ = 0;  // the model that the icon shows, or that is being loaded
    Shared<Game::NewResources::LoadNotification<Prefab>> norwendLoad_;
};
