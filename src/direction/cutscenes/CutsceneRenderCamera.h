#pragma once
#include "direction/cameras/ImageEffects.h"

class Camera;

// Draws the world of a cutscene into the picture of its CutsceneScreenCamera, with blur, glow and what is left of the
// shot before.
class CutsceneRenderCamera : public Component, ImageEffects::RestoreCameraRT {
public:
    Ref<SceneObject> DepthOfFieldFocalTarget;  // sharp alone; null: all is
    Setting<float> DepthOfFieldFocalSize{"DepthOfFieldFocalSize", 0.1f};
    bool EnableMotionBlur = false;

private:
    void OnWake() override;
    void OnBeforeDrawing(Camera& camera);
    void OnAfterDrawing(Camera& camera);
    void DrawTrail(const Shared<RenderTarget>& picture);
    void RestoreRT() override {}
    Shared<RenderTarget> trail_;
    float fieldOfView_ = 60;  // while it draws with another one
    Ref<class CutsceneScreenCamera> RefScreenCamera;
};
