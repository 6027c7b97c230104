#pragma once
#include "direction/cameras/CameraControl.h"
#include "engine/Collider.h"

// The camera of the open field: it follows the player's character, turns under a finger on the right half of the
// screen, zooms by pinch and wheel, and keeps in front of walls. Whoever stands before its lens isn't seen meanwhile.
class FieldCameraControl : public CameraControl {
public:
    using CameraControl::CameraControl;
    ~FieldCameraControl() override { ShowHiddenCharacters(); }

    void OnUpdate() override;
    bool LoadCameraData(const CameraAttributeHolder& attributes) override;
    void FinalizeCameraControl() override;
    void AttachInputControlEvent() override;
    void DetachInputControlEvent() override;
    void AttachCollider(SphereCollider& collider) override;
    void DetachCollider() override;
    void OnTriggerBegin(Collider& other) override;
    void OnTriggerStay(Collider& other) override;
    void ShowHiddenCharacters();

    // ---- At once
    void InitializeCameraPosition() override;  // behind the target, as near as the player likes it
    void RestoreCameraPosition();              // the same from where it looks now
    void InitializeCameraPositionToFace();

    // ---- Step by step, until the player turns it. Turns up to the culling angle aren't worth it; 0: all are.
    void ResetCameraTransform(float cullingAngle, bool resetVertical, bool resetFOV);  // behind the target
    void MoveCameraWithAngle(float angle, float cullingAngle, bool resetVertical, bool resetFOV);
    // So that the target stands between the camera and the point.
    void MoveCameraWithTargetPosition(Vector3 point, float cullingAngle, bool resetVertical, bool resetFOV);
    // So that the point is seen beside the target, with nothing before either of them where that can be.
    void MoveCameraBesideTarget(Vector3 point);
    void MoveCameraPast(Vector3 other);  // the same, only if somebody there hides the target
    void MoveCameraPastOthers();         // whoever it is
    void MoveCameraToTargetFace(float depth);
    void CancelResetCameraTransform();
    bool IsTurnedByPlayer() const { return IsDragging; }

    void SetVerticalAngle(float angle);
    void SetHorizontalAngle(float angle);
    float GetHorizontalCameraAngleBehindTargetObject() const;
    float CurrentDepth() const;  // along the ground
    bool IsPhotoMode = false;    // the player takes a picture

private:
    void OnPressed(SceneObject* ui, bool pressed, Vector2 position) override;
    void OnDragged(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta, Vector2 position) override;
    void OnDraggedMouseRightButton(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta,
                                   Vector2 position) override;
    void OnDragEnd() override;
    void OnPinched(SceneObject* startUi, Vector2 first, Vector2 second) override;
    void OnScrolled(SceneObject* ui, float amount) override;
    void DragTo(Vector2 position);
    void UpdateAngle(Vector2 delta);
    void Zoom(float amount);
    void SaveZoom() const;
    void LoadZoom();
    void TurnAtOnceIfTracing();

    float FacingOfTarget() const;
    Vector3 PlaceAround(Vector3 target, Vector3 direction, float heightOffset) const;
    void Place();
    struct Way {
        Vector3 to;
        float part;  // of it that is gone in this frame
    };
    Way KeepInFrontOfWalls(Vector3 lookAt, Vector3 wanted, float radius, const Way& usual);
    struct Room {
        Vector3 place;
        bool isAside;
    };
    std::optional<Room> FindRoom(Vector3 lookAt, Vector3 wanted, bool mayGoAside) const;
    void KeepDirectionOfStick(Vector3 target);
    void Follow(Vector3 target, const Way& way);
    void HideCharactersNearby(float radius, std::optional<Vector3> inTheWayOf);

    struct Hidden {
        Ref<Collider> collider;
        std::vector<Ref<SceneObject>> shapes;  // that it has hidden
    };
    std::vector<Hidden> hidden_;
    Ref<SphereCollider> collider_;
    Vector3 colliderOffset_;  // away from the walls that it touches
    bool hasData_ = false, isAngleMoving_ = false, isTracing_ = false;
    bool isAside_ = false;  // since there is a wall where it wants to be
    float horizontalAngleMoveTo_ = 0, verticalAngleMoveTo_ = 0;
    Vector2 draggedScrollDelta_;              // still to be turned, in pixels
    std::optional<int> draggedTouch_;         // the finger that may turn it
    std::optional<Vector2> draggedPosition_;  // where it was
};
