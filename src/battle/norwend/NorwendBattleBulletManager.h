/*
 * Declares a manager whose CreateBullet takes the shooter's battle data and the state of a shot.
 */
#pragma once
#include "core/Instances.h"

// A forward declaration is enough, as CreateBullet takes it by reference.
class NorwendBattleBattleData;
namespace Norwend::ObjectState {
struct NorwendBattleObjectStateAdditionSkill;
}

// What flies through the battle between Norwends.
class NorwendBattleBulletManager : public Game::Manager::ManagerBase<NorwendBattleBulletManager> {
public:
    void CreateBullet(NorwendBattleBattleData& owner,
                      const Norwend::ObjectState::NorwendBattleObjectStateAdditionSkill& shot);
};
