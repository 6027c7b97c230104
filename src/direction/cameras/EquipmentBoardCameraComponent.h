#pragma once
#include "direction/cameras/CameraComponent.h"
#include "models/equipment/EquipmentInventoryInfo.h"

// Looks down on the model of an equipment board: a drag slides it, a pinch or the wheel brings it nearer, a tap chooses
// one of its places, whose colliders are called "Slot_" and their code. While it lies still, a window tells of the
// piece.
class EquipmentBoardCameraComponent : public CameraComponent {
public:
    using Equipment = Shared<Norwend::Models::EquipmentInventoryInfo>;
    void SetUp(Camera& viewCamera, SceneObject& cameraTargetObject, const Equipment& equipInfo);
    void AttachInputControlEvent();

    float HorizontalMoveSpeedRatio = 6, ZoomSpeedRatio = 1, ZoomLerpSpeed = 0.88f, PositionLerpSpeed = 0.05f;
    float Depth = 8, DepthMin = 1.6f, DepthMax = 16;
    float FieldOfView = 30, FieldOfViewMin = 24, FieldOfViewMax = 70;
    Vector2 CameraMoveToLimitX{-40.6f, 41.6f}, CameraMoveToLimitZ{-29.4f, 45.4f};
    std::uint32_t SlotCode = 0;  // tapped last; 0: none

private:
    void OnHidden() override;
    void OnLateFrame() override;
    void OnTapped(SceneObject* ui, Vector2 position);
    void OnDragged(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta, Vector2 position);
    void OnDragEnd();
    void OnPinched(SceneObject* startUi, Vector2 first, Vector2 second);
    void OnScrolled(SceneObject*, float amount) { Zoom(amount); }
    void Zoom(float amount);
    void ChooseSlot(std::uint32_t slotCode);
    void ShowPiece() const;

    Ref<Camera> viewCamera_;
    Ref<SceneObject> target_;
    Equipment equipInfo_;
    Vector3 moveTo_;
    Vector2 lastDrag_;
    float fieldOfViewSetTo_ = 30, pinched_ = 0;  // how far the fingers were apart
    bool isDragging_ = false;
};
