/*
 * Defines CreateBullet, whose body consists of the NOT_BUILT macro alone.
 */
#include "BulletManager.h"

#include "engine/NotBuilt.h"

void BulletManager::CreateBullet(BattleObjectData&, Ptr<const NorwendData::SkillData>,
                                 const NorwendData::SkillActionData&, Ref<NorwendObjectData>, std::optional<Vector3>) {
    NOT_BUILT("BulletManager::CreateBullet");
}
