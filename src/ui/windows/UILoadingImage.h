#pragma once
#include "core/assets/ResourcesManager.h"

class TextureWidget;

// One of the pictures for loading screens, by its number.
class UILoadingImage : public NorwendBehaviour {
public:
    Bound<TextureWidget> sprite{"sprite"};
    void SetupPicture(int picture_id);

private:
    void OnLoaded(Shared<Texture> picture);
    Game::NewResources::LoadHandle<Texture> loadNotification_;
};

// Turns over something whose picture is on its way.
class UIIconLoading : public NorwendBehaviour {
public:
    Bound<SceneObject> filterSprite{"filterSprite"};
    static UIIconLoading* SetupLoading(SceneObject& source, SceneObject& parent,
                                       std::optional<Vector3> filter_scale = {});
    void SetFilterScale(Vector3 scale) { filterSprite->SetLocalScale(scale); }
};
