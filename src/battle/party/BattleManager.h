#pragma once
#include "core/Instances.h"
#include "engine/Ptr.h"
#include "models/OrderedMap.h"
#include "protocol/battle_playerinformation_struct.h"

namespace NorwendData {
struct BattleTableData;
}
class BattleObjectData;

// The party battle that is fought now.
class BattleManager : public Game::Manager::ManagerBase<BattleManager> {
public:
    Ptr<const NorwendData::BattleTableData> TableData;               // its row, none outside of battles
    OrderedMap<std::uint32_t, Ref<BattleObjectData>> CharacterList;  // everything that takes part, by object id

    Norwend::Network::mission_protocol::battle_playerinformation_struct SelfPlayerInfo;
    std::uint32_t SelfTeamID = 0;
    static std::uint32_t SelfPlayerID() { return GetInstance() ? GetInstance()->SelfPlayerInfo.playerid : 0; }

    void OnClearGameCaches();
    Ref<BattleObjectData> GetBattleData(std::uint32_t objectId) const;  // null for what doesn't take part
};
