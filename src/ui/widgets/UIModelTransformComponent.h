#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Maths.h"
#include "masterdata/Forward.h"

class Camera;
namespace NorwendData {
struct PersonTableData;
}

// Turns a model under the finger and zooms its camera, by pinch or wheel. While it is near, a drag also moves it up and
// down. What the player has chosen outlives the model.
class UIModelTransformComponent : public NorwendBehaviour {
public:
    enum class RotateAxisType { TargetAxis, WorldAxis };
    Setting<float> RotationLerpSpeed{"RotationLerpSpeed", 0.88f}, ZoomLerpSpeed{"ZoomLerpSpeed", 0.33f};  // a frame
    Setting<float> ZoomScaleMax{"ZoomScaleMax", 3.5f}, ZoomScaleMin{"ZoomScaleMin", 0.85f};
    Setting<bool> enableRotationGesture{"enableRotationGesture"};
    Setting<bool> enablePinchZoom{"enablePinchZoom", true}, enableScrollZoom{"enableScrollZoom", true};
    Setting<float> ScrollFactor{"ScrollFactor", 0.5f};                  // degrees a pixel
    Setting<float> roateDiffElipsonWorld{"roateDiffElipsonWorld", 10};  // pixels that don't count for `WorldAxis`
    Setting<float> multiTouchElpson{"multiTouchElpson", 1};             // pixels or degrees that don't count
    Setting<float> multiZoomCoeficient{"multiZoomCoeficient", 0.05f};
    Setting<float> multiRotateCoeficient{"multiRotateCoeficient", 4};
    Setting<float> singleVerticalMoveCoeficient{"singleVerticalMoveCoeficient", 0.0015f};
    Setting<float> upLimit{"upLimit", 0.5f}, underLimit{"underLimit", 0.4f};  // parts of its height
    Setting<float> mouseScrollCoeficient{"mouseScrollCoeficient", 4};
    Setting<bool> FreezeRotationX{"FreezeRotationX"}, FreezeRotationY{"FreezeRotationY"};
    Setting<RotateAxisType> RotateAxis{"rotateAxis"};

    // Without a reset the model takes the pose of the one before.
    void SetUp(SceneObject& target, Camera& camera, bool reset);
    void ResetCam(float verticalPosition, float fieldOfView, const Quaternion& rotation);
    void SetFovToDefault();
    void SetInputActive(bool active);
    void SetVerticalMovableRange(const NorwendData::PersonTableData& person);
    float minFov() const { return defaultFov_ / ZoomScaleMax; }
    float maxFov() const { return defaultFov_ / ZoomScaleMin; }

private:
    void OnWake() override;
    void OnShown() override;
    void OnFrame() override;
    void OnDrag(Vector2 delta) override;
    void OnDragEnd() override { lastPinchDistance_ = lastPinchAngle_ = 0; }
    void OnScrolled(SceneObject* ui, float amount);
    void HandleSingleTouch(Vector2 delta);
    void HandleSingleVerticalMove(float delta);
    void HandleMultiTouch(Vector2 first, Vector2 second);
    void ZoomBy(float degrees);
    Quaternion AboutOwnAxis(Vector2 delta) const;
    Quaternion AboutWorldAxis(Vector2 delta) const;

    Ref<SceneObject> target_;
    Ref<Camera> viewCamera_;
    Quaternion rotation_;
    float defaultFov_ = 0, zoomFov_ = 0, posY_ = 0, defaultLocalPositionY_ = 0;
    float downwardScrollLimit_ = 0, upwardScrollLimit_ = 0;
    float lastPinchDistance_ = 0, lastPinchAngle_ = 0;
    bool canInput_ = false;
};
