#pragma once
#include "battle/party/BattleObjectData.h"
#include "core/Instances.h"
#include "protocol/battle_playerinformation_struct.h"
#include "world/objects/ObjectRegistry.h"

namespace NorwendData {
struct BattleTableData;
}

// The party battle that is fought now. Its clock is GameTime::battleTimeScale.
class BattleManager : public Game::Manager::ManagerBase<BattleManager>, public ObjectRegistry<BattleObjectData> {
public:
    Ptr<const NorwendData::BattleTableData> TableData;  // its row, none outside of battles
    Event<SceneObject&> ResetTransformCallback;         // the object is put somewhere else: it doesn't move any more
    bool IsBattleInitializeFinished = false;
    bool IsBattleResult = false;  // it is shown

    Norwend::Network::mission_protocol::battle_playerinformation_struct SelfPlayerInfo;
    std::uint32_t SelfTeamID = 0;
    static std::uint32_t SelfPlayerID() { return GetInstance() ? GetInstance()->SelfPlayerInfo.playerid : 0; }
    static bool IsNoNeedStaminaBattle();
    static std::uint32_t CostBattleStamina();

    void OnClearGameCaches();
    Ref<BattleObjectData> GetBattleData(std::uint32_t objectId) const { return FindCharacter(objectId); }
};
