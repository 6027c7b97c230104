/*
 * Holds a weapon at the place and rotation of a socket without making it a child of it. Setting a
 * socket places the weapon at once, and each late frame does so again.
 */
#include "WeaponController.h"

#include "engine/ComponentType.h"

COMPONENT(WeaponController);
COMPONENT(AttachWeaponController);

void AttachWeaponController::SetParent(ObjectOrNull attachSocket, float scale) {
    weaponAttachSocket_ = attachSocket.Get();
    GetObject().SetLocalScale(Vector3::One() * scale);
    UpdateTransform();
}

void AttachWeaponController::ChangeParent(ObjectOrNull attachSocket, Vector3 angles, Vector3 position) {
    weaponAttachSocket_ = attachSocket.Get();
    // The grip goes onto the first child, as UpdateTransform overwrites the pose of the weapon
    // itself.
    if (const auto& children = GetObject().Children(); !children.empty()) {
        children[0]->SetLocalAngles(angles);
        children[0]->SetLocalPosition(position);
    }
    UpdateTransform();
}

void AttachWeaponController::UpdateTransform() {
    if (!weaponAttachSocket_)
        return;
    GetObject().SetPosition(weaponAttachSocket_->Position());
    GetObject().SetRotation(weaponAttachSocket_->Rotation());
}
