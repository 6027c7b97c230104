#pragma once
#include "engine/Rendering.h"

// Houses and the like let the player be seen when they come between him and the camera.

// On a map: from then on the camera minds what stands in its view.
class MapCamFadeBegin : public Component {
    void OnFirstFrame() override;
};

class MapCamFadeAnimation;

// Along the view of the camera, as far as what it looks at.
class MapCamFadeCall : public Component {
    void OnFrame() override;
    void OnHidden() override;
    void OnTriggerBegin(Collider& other) override;
    void OnTriggerEnd(Collider& other) override;
    std::vector<Ref<MapCamFadeAnimation>> faded_;
};

// On what can fade. It needs a material of its own, or it is drawn together with its surroundings.
class MapCamFadeAnimation : public Component {
public:
    Setting<float> alpha{"alpha", 0.3f};  // what is left of it
    void FadeOut();
    void FadeIn();

private:
    void OnFrame() override;
    float shown_ = 1, wanted_ = 1;
};
