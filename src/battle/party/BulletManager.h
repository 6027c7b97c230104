/*
 * Declares one static call for a shooter's skill action, aimed by a target object, an optional
 * position or both; callers need no BulletManager object.
 */
#pragma once
#include <optional>

#include "engine/Maths.h"
#include "engine/Ptr.h"

class BattleObjectData;
class NorwendObjectData;
namespace NorwendData {
struct SkillActionData;
struct SkillData;
}  // namespace NorwendData

// What flies through a battle.
struct BulletManager {
    static void CreateBullet(BattleObjectData& shooter, Ptr<const NorwendData::SkillData> skill,
                             const NorwendData::SkillActionData& action, Ref<NorwendObjectData> target,
                             std::optional<Vector3> targetPosition);
};
