#pragma once
#include "engine/SceneObject.h"

// Every icon that the sample world's tables name, with what it stands for: ./run --show IconGallery
class IconGallery : public Component {
    void OnWake() override;
    void OnFirstFrame() override;

    Bound<SceneObject> icons{"icons"};
};
