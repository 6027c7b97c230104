/*
 * Defines CreateBullet, whose body is a NOT_BUILT marker that carries the method's name.
 */
#include "NorwendBattleBulletManager.h"

#include "engine/NotBuilt.h"

void NorwendBattleBulletManager::CreateBullet(NorwendBattleBattleData&,
                                              const Norwend::ObjectState::NorwendBattleObjectStateAdditionSkill&) {
    NOT_BUILT("NorwendBattleBulletManager::CreateBullet");
}
