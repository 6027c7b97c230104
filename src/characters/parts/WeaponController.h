#pragma once
#include "engine/OrNull.h"

namespace Norwend {
enum class SlotSwitchType;
}

// Stands on a weapon: in which hand it is, and which one it is.
class WeaponController : public Component {
public:
    Norwend::SlotSwitchType SwitchType{};
    std::uint32_t ModelId = 0;
};

// One that follows a socket of the character's model, without being a part of it.
class AttachWeaponController : public WeaponController {
public:
    void SetParent(ObjectOrNull attachSocket, float scale);
    void ChangeParent(ObjectOrNull attachSocket, Vector3 angles, Vector3 position);  // held in another way
    void UpdateTransform();

private:
    void OnLateFrame() override { UpdateTransform(); }
    Ref<SceneObject> weaponAttachSocket_;
};
