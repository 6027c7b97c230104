/*
 * Keeps an object at a stored offset from one target and at a stored turn from another. Mount
 * looks up the targets by name and passes them to SetCutscene, which stores the differences;
 * OnLateFrame applies them each frame until a target is gone, and then the object deletes itself.
 * While an attack routine runs, the rotation belongs to it and OnLateFrame sets only the position.
 */
#include "NorwendPartsController.h"

#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "masterdata/NorwendPartsData.h"

COMPONENT(NorwendPartsController);

void NorwendPartsController::Mount(SceneObject& norwend, const std::string& bone, Vector3 diffPos,
                                   const Quaternion& diffQua, Row partsData, bool isCutScene) {
    auto* mount = norwend.FindDescendant(bone);
    GetObject().SetParent(norwend);
    GetObject().SetLocalPose({});
    SetEnabled(mount);
    if (!mount)
        return;
    const bool isWeapon =
        bone.starts_with("X_F_Weapon") || bone.starts_with("X_B_Weapon") || bone.starts_with("X_S_Weapon");
    auto* head = isCutScene && isWeapon ? norwend.FindDescendant("Head") : nullptr;
    SetCutscene(mount, head ? head : mount, diffPos, diffQua, partsData);
}

void NorwendPartsController::SetCutscene(ObjectOrNull positionTarget, ObjectOrNull rotationTarget, Vector3 diffPos,
                                         const Quaternion& diffQua, Row partsData) {
    if (!positionTarget || !rotationTarget)
        return DeleteThisObject();
    // A routine left from an earlier mount would go on writing the rotation.
    attack_.Stop();
    partsData_ = partsData;
    targetTransform_ = *positionTarget;
    quaternionTargetTransform_ = *rotationTarget;
    diffPosition_ = diffPos;
    // Makes RestingRotation equal the position target's rotation times diffQua at this moment;
    // later it follows the rotation target alone. With both on one object this is just diffQua.
    diffQuaternion_ = rotationTarget->Rotation().Inverse() * positionTarget->Rotation() * diffQua;
    isMounted_ = true;
    OnLateFrame();  // nobody sees it elsewhere
}

void NorwendPartsController::MoveTo(Vector3 point) {
    if (!targetTransform_)
        return;
    // Kept in the mount's own space, or the next late frame would pull the part back.
    diffPosition_ = targetTransform_->ToLocal(point);
    GetObject().SetPosition(point);
}

void NorwendPartsController::OnLateFrame() {
    if (!isMounted_)
        return;
    if (!targetTransform_ || !quaternionTargetTransform_)
        return DeleteThisObject();
    if (!attack_.IsRunning())
        GetObject().SetRotation(RestingRotation());
    GetObject().SetPosition(targetTransform_->ToWorld(diffPosition_));
}

// ---- Shooting

void NorwendPartsController::OnAttackAction(SceneObject& target) {
    enum PartsAction : std::uint32_t { None, LookAt };
    attack_.Stop();
    if (isMounted_ && OrEmpty(partsData_).attackAction == LookAt)
        attack_ = Start(LookAtAttack(target));
}

Routine NorwendPartsController::LookAtAttack(Ref<SceneObject> target) {
    constexpr float reverberationTime = 1, lerpTime = 3;
    // A target that vanishes ends the aiming early, and the way back starts from the last
    // rotation.
    for (float time = 0; time < reverberationTime && target; time += Time::Delta()) {
        GetObject().LookAt(target->Position());
        co_await NextFrame();
    }
    const Quaternion aimed = GetObject().Rotation();
    for (float time = 0; time < lerpTime && quaternionTargetTransform_; time += Time::Delta()) {
        // The resting rotation is read anew each frame, so it also meets a mount that turns
        // meanwhile; after 1.5 of 3 seconds it is halfway.
        GetObject().SetRotation(Slerp(aimed, RestingRotation(), time / lerpTime));
        co_await NextFrame();
    }
}
