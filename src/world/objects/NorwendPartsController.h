#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/OrNull.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

namespace NorwendData {
struct NorwendPartsData;
}

// Keeps a part of a Norwend on its mount, and turns it to what it shoots at. It goes with its mount.
class NorwendPartsController : public NorwendBehaviour {
public:
    using Row = Ptr<const NorwendData::NorwendPartsData>;

    // On the bone of that name; in the middle of the Norwend when it has none. In cutscenes weapons look where it
    // looks.
    void Mount(SceneObject& norwend, const std::string& bone, Vector3 diffPos, const Quaternion& diffQua, Row partsData,
               bool isCutScene = false);
    void Set(ObjectOrNull target, Vector3 diffPos, const Quaternion& diffQua, Row partsData) {
        SetCutscene(target, target, diffPos, diffQua, partsData);
    }
    void SetCutscene(ObjectOrNull positionTarget, ObjectOrNull rotationTarget, Vector3 diffPos,
                     const Quaternion& diffQua, Row partsData);
    void MoveTo(Vector3 point);  // it stays with the same mount
    void OnAttackAction(SceneObject& target);

private:
    void OnLateFrame() override;
    Quaternion RestingRotation() const { return quaternionTargetTransform_->Rotation() * diffQuaternion_; }
    Routine LookAtAttack(Ref<SceneObject> target);

    Row partsData_;
    bool isMounted_ = false;
    Ref<SceneObject> targetTransform_, quaternionTargetTransform_;
    Vector3 diffPosition_;       // seen from the first
    Quaternion diffQuaternion_;  // seen from the second
    RoutineHandle attack_;
};
