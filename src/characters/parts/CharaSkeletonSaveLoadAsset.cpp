/*
 * Turns the swing and foot settings of a skeleton into JSON text and back. The lists tell
 * StoredJson which members belong to each struct; Read and Write hand it the whole asset.
 */
#include "CharaSkeletonSaveLoadAsset.h"

#include "core/settings/StoredJson.h"

using Asset = CharaSkeletonSaveLoadAsset;

// Info and RandomWindow contain a Vector3, so it needs a list as well. The names must match the
// members letter for letter, HasColloder included.
STORED_MEMBERS(Vector3, x, y, z)
STORED_MEMBERS(Asset::Info, Name, HasColloder, Collider_Radius, HasBone, Bone_Radius, Bone_IsUseEachBoneForceSettings,
               Bone_StiffnessForce, Bone_DragForce, Bone_SpringForce, Bone_Colliders, Bone_Threshold)
STORED_MEMBERS(Asset::SpringManager, DynamicRatio, StiffnessForce, DragForce, SpringBones)
STORED_MEMBERS(Asset::RandomWindow, IsActive, Direction)
STORED_MEMBERS(Asset::GrounderIK, maxStep, heightOffset, footSpeed, footRadius, prediction, footRotationWeight,
               footRotationSpeed, maxFootRotationAngle, rotateSolver, pelvisSpeed, pelvisDamper, lowerPelvisWeight,
               liftPelvisWeight, rootSphereCastRadius)
STORED_MEMBERS(Asset, Children, HasSpringManager, SpringMgr, HasRandomWindow, RandomWnd, HasGrounderIK, GroundIK)

CharaSkeletonSaveLoadAsset CharaSkeletonSaveLoadAsset::Read(const std::string& text) {
    return StoredJson::ReadOrEmpty<CharaSkeletonSaveLoadAsset>(text);
}
std::string CharaSkeletonSaveLoadAsset::Write() const {
    return StoredJson::Write(StoredJson::TypeOf<CharaSkeletonSaveLoadAsset>::value, this);
}
