/*
 * Places one part on the Norwend by casting a ray from the camera and standing the part on what it
 * hits. Begin takes over the part, the model and the camera; taps, slides and turns then change
 * the part directly in the scene until End. The rotation is kept in two pieces, the normal of the
 * surface as the Norwend has it and the player's own turns, so the part can be tilted to a new
 * surface without losing those turns. GetPartsEditInfo finally gives the place relative to a bone.
 */
#include "UINorwendPartsController.h"

#include <algorithm>

#include "core/LayerUtility.h"
#include "core/NetworkManager.h"
#include "core/input/InputControl.h"
#include "core/settings/Config.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Physics.h"
#include "engine/Rendering.h"
#include "engine/Toggle.h"
#include "sound/SoundManager.h"
#include "ui/widgets/UIUtility.h"
#include "world/objects/NorwendFieldData.h"

using namespace Norwend::Zoz;

COMPONENT(UINorwendPartsController);

void UINorwendPartsController::OnShown() {
    // The instance has to exist before the next line follows its event.
    InputControl::makeInstance();
    Follow(InputControl::GetInstance()->ScreenTapped, &UINorwendPartsController::OnScreenTapped);
}

void UINorwendPartsController::Begin(SceneObject& colliderObject, NorwendPartsFieldData& fieldData,
                                     SceneObject& norwendModel, Camera& targetCamera,
                                     const Callback<NorwendPartsFieldData&, bool>& operatingAction) {
    UIUtility::SetToggleValue(checkBoxForAllowedRotateParts,
                              Config::GetGameConfig().IsAllowedRotareNorwendPartsOnMove.value(), false);
    uiBack = colliderObject;
    FieldData = fieldData;
    norwendPartsCamera = targetCamera;
    OperatingAction = operatingAction;
    norwendModel_ = norwendModel;
    // The bones belong to the model of the last Begin. Without a skinned body the list stays
    // empty, and GetPartsEditInfo falls back on the part's stored place.
    CacheNorwendBone.clear();
    if (const auto* body = norwendModel.FindBelow<SkinnedRenderer>(true))
        for (SceneObject& bone : body->bones)
            CacheNorwendBone.emplace_back(bone);
    const auto own = std::find_if(CacheNorwendBone.begin(), CacheNorwendBone.end(), [&](const auto& bone) {
        // An empty name is ruled out because every string starts with it, which would pick the
        // first bone.
        return !fieldData.BoneName.empty() && bone->name.starts_with(fieldData.BoneName);
    });
    ClosestBone = own == CacheNorwendBone.end() ? nullptr : *own;
    IsInstallNorwendBody = fieldData.Movable != 0;
    const auto& part = fieldData.GetObject();
    normal_ = NorwendRotation().Inverse() * part.Up();
    // What remains of the rotation once the tilt is taken off, so that Standing(normal_) *
    // CurrentRotate gives the present rotation and the first move causes no jump. On an unturned
    // Norwend, a part on level ground turned by 30 degrees about its up axis leaves just those 30
    // degrees. normal_ must be set before.
    CurrentRotate = Standing(normal_).Inverse() * part.Rotation();
}

// Without FieldData, later touches, slides and turns do nothing. GetPartsEditInfo needs the part,
// so it has to be called before this.
void UINorwendPartsController::End() {
    OperatingAction = {};
    FieldData = nullptr;
}

// ---- Where it stands

// What begins on the background may as well be a gesture of the view, and the right button turns that.
void UINorwendPartsController::OnScreenTapped(SceneObject* ui, Vector2 positionOnScreen) {
    // The first check matters while no background is set: a tap on nothing would otherwise equal a
    // null uiBack.
    if (ui && uiBack == ui && Interface::pointer.finger != Pointer::kRightButton)
        MoveParts(positionOnScreen);
}
void UINorwendPartsController::MoveParts(Vector2 positionOnScreen) {
    if (norwendPartsCamera && Place(norwendPartsCamera->ScreenPointToRay(positionOnScreen)))
        SoundManager::OneShotSE(norwendPartsInstallSe);
}
void UINorwendPartsController::MoveParts(Vector3 vec) {
    if (!FieldData || !norwendPartsCamera)
        return;
    const Vector3 eye = norwendPartsCamera->GetObject().Position();
    // Moves the ray sideways and keeps its direction. With the eye at (0, 0, -10), the part at the
    // origin and vec (1, 0, 0), the ray starts at (1, 0, -10) and meets the surface near x = 1.
    // vec is in world axes.
    Place({eye + vec, (FieldData->GetObject().Position() - eye).Normalized()});
}
Quaternion UINorwendPartsController::NorwendRotation() const {
    return norwendModel_ ? norwendModel_->Rotation() : Quaternion();
}
Quaternion UINorwendPartsController::Standing(Vector3 normal) const {
    return NorwendRotation() * Quaternion::FromTo(Vector3::Up(), normal);
}

// What meets neither the body nor a part changes nothing.
bool UINorwendPartsController::Place(const Ray& ray) {
    const auto hit = FieldData ? Physics::Raycast(ray, Physics::kEndless, LayerUtility::UiModel.Mask()) : std::nullopt;
    const auto* below = hit ? hit->GetObject().Find<NorwendPartsFieldData>() : nullptr;
    if (!hit || (!below && !hit->GetObject().Find<NorwendFieldData>()))
        return false;
    IsInstallNorwendBody = !below;
    ClosestBone = GetClosestBoneTransform(hit->point);
    // On another part, the bone of that part replaces the nearest one, so that both hang on the
    // same bone. If its name isn't among the bones, the nearest one stays.
    if (below)
        for (const auto& bone : CacheNorwendBone)
            if (bone && bone->name == below->BoneName)
                ClosestBone = bone;
    auto& part = FieldData->GetObject();
    part.SetPosition(hit->point);
    // Kept free of the Norwend's own rotation, so it still holds after the model has been turned.
    // It is stored even when the part isn't tilted now, for the switch to use later.
    normal_ = NorwendRotation().Inverse() * hit->normal;
    if (isAllowedRotatePartsOnMove())
        part.SetRotation(Standing(normal_) * CurrentRotate);
    // Comes last, so the listener finds the position, the rotation and the bone already up to
    // date.
    OperatingAction(*FieldData, IsInstallNorwendBody);
    return true;
}

// Gives null when there are no bones; of two equally near, the earlier one wins.
SceneObject* UINorwendPartsController::GetClosestBoneTransform(Vector3 hitPosition) const {
    SceneObject* closest = nullptr;
    for (const auto& bone : CacheNorwendBone)
        if (bone && (!closest || Distance(bone->Position(), hitPosition) < Distance(closest->Position(), hitPosition)))
            closest = bone.Get();
    return closest;
}

void UINorwendPartsController::TurnParts(Vector3 turn) {
    if (!FieldData)
        return;
    CurrentRotate = CurrentRotate * Quaternion::Euler(turn);
    auto& part = FieldData->GetObject();
    // Both products take the turn on the right, that is, about the part's own axes. CurrentRotate
    // therefore stays in step with the rotation on the screen.
    part.SetRotation(part.Rotation() * Quaternion::Euler(turn));
}

// Seen from its bone.
Norwend::Network::mission_protocol::norwen_parts_grid_struct UINorwendPartsController::GetPartsEditInfo() const {
    const auto& part = FieldData->GetObject();
    const Ref<SceneObject> bone = ClosestBone ? ClosestBone : GetClosestBoneTransform(part.Position());
    if (!bone)
        return FieldData->GetPartsGridStruct();
    // Undoes the bone's rotation: with the bone at 90 degrees and the part at 120 about the same
    // axis, 30 is given.
    return {NetworkManager::c4sVector(bone->Rotation().Inverse() * part.Rotation()),
            NetworkManager::c3sVector(bone->ToLocal(part.Position())), bone->name};
}

// ---- Whether it turns to what it stands on

bool UINorwendPartsController::isAllowedRotatePartsOnMove() const {
    // Where there is no checkbox, the part turns with the surface.
    return !checkBoxForAllowedRotateParts || checkBoxForAllowedRotateParts->IsOn();
}
void UINorwendPartsController::SwitchIsAllowedRotatePartsOnMove() {
    const bool isAllowed = isAllowedRotatePartsOnMove();
    Config::GetGameConfig().IsAllowedRotareNorwendPartsOnMove.SetValue(isAllowed);
    // Takes effect at once: on, the part tilts to the last surface it was put on; off, it stands
    // along the Norwend's own up. The player's turns are kept either way.
    if (FieldData)
        FieldData->GetObject().SetRotation(Standing(isAllowed ? normal_ : Vector3::Up()) * CurrentRotate);
}
