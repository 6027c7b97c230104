/*
 * Finds out whether a large battle object hides a watched character, by casting a box from its
 * middle away from the camera. SetupAndActive stores whom to watch and where to start before it
 * calls SwitchShader.
 */
#include "BattleTransmissionObjectController.h"

#include "core/LayerUtility.h"
#include "engine/Camera.h"
#include "engine/CharacterController.h"
#include "engine/ComponentType.h"
#include "engine/Physics.h"
#include "world/objects/NorwendObjectData.h"
#include "world/objects/Places.h"

COMPONENT(BattleTransmissionObjectController);

namespace Layers = Norwend::Zoz::LayerUtility;

void BattleTransmissionObjectController::SetupAndActive(int layerMask, bool backStepCheck) {
    overrideLayerMask_ = layerMask;
    backStepCheck_ = backStepCheck;
    SwitchShader();
}

// Whether somebody stands behind it, seen from the camera.
bool BattleTransmissionObjectController::HidesSomebody() const {
    const auto* camera = Camera::Main();
    if (!camera)
        return false;
    constexpr float rayDistance = 15, kMargin = 0.1f;
    const float height = objectData_->TransparentCameraHeight(), radius = objectData_->TransparentCameraBodyRadius();
    Vector3 centre = objectData_->CollisionRootTransform().Position() + Vector3(0, height / 2, 0);
    const Vector3 way = Places::Direction(camera->GetObject().Position(), centre);
    // Starts nearer to the camera by the collider's radius, so that the box also sweeps the space
    // within the object.
    if (backStepCheck_ && objectData_->CharacterCtrl)
        centre -= way * objectData_->CharacterCtrl->radius;
    const int watched = overrideLayerMask_ ? overrideLayerMask_ : Layers::MyCharacter.Mask() | Layers::Friend.Mask();
    // Half sizes: a height of 2 and a radius of 1 give (0.6, 1.1, 0.5).
    const Vector3 halfSize(radius / 2 + kMargin, height / 2 + kMargin, radius / 2);
    return Physics::BoxCast({centre, way}, halfSize, {}, rayDistance, watched).has_value();
}
