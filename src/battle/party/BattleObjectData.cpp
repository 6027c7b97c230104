#include "BattleObjectData.h"

#include "battle/party/BattleManager.h"

bool BattleObjectData::IsSelf() const {
    return PlayerID == BattleManager::SelfPlayerID();
}
bool BattleObjectData::IsEnemy() const {
    const auto manager = BattleManager::GetInstance();
    return TeamId != (manager ? manager->SelfTeamID : 0);
}
