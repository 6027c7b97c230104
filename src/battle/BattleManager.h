#pragma once
#include "core/Instances.h"
#include "engine/Ptr.h"

namespace NorwendData {
struct BattleTableData;
}

// The party battle that is fought now.
class BattleManager : public Game::Manager::ManagerBase<BattleManager> {
public:
    Ptr<const NorwendData::BattleTableData> TableData;  // its row, none outside of battles
};
