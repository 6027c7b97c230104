#pragma once
#include <functional>
#include <optional>

#include "core/NorwendBehaviour.h"
#include "direction/cameras/CameraAttributeHolder.h"

class FieldCameraControl;

// Brings the field's camera to the face of a character for a while. It stands beside a CameraComponent, and goes back
// by itself; a finger that turns the camera holds it there.
class CharacterZoomCamera : public NorwendBehaviour {
public:
    float Height = 1.6f, Distance = 0.8f;  // of the face, and from it
    float Timeout = 4;                     // seconds
    void SetPositionLerpSpeed(float speed);
    std::function<void()> OnReverted;  // the usual view is back

    void ZoomInUpShot() { ZoomTo(Distance); }
    void LookFrom(float angle);  // to the side of the face, until the usual view is back or a finger turns it
    void Stop();

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void ZoomTo(float depth);
    void Apply(const CameraAttributeHolder& view) const;
    void OnDragged(SceneObject* startUi);
    void OnDragEnd();
    FieldCameraControl* Control() const;  // null without one of that kind

    float positionLerpSpeed_ = 0.88f;
    std::optional<CameraAttributeHolder> origin_;  // before the zoom
    float left_ = 0;                               // seconds
    std::optional<float> draggedDepth_;            // comes back after the drag
    bool isBeside_ = false;
};
