#pragma once
#include "engine/Component.h"

// A small piece of world with a character and a wagon, seen by a camera that goes around them.
class WorldGallery : public Component {
    void OnWake() override;
    void OnFrame() override;
    Ref<SceneObject> eye_;
};
