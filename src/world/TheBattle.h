#pragma once
#include "core/GameTime.h"
#include "engine/Ptr.h"
#include "engine/Ref.h"
#include "masterdata/Forward.h"

class BattleObjectData;
namespace NorwendData {
struct BattleTableData;
}

// What the world asks of the battle that is fought in it. That stands above the world and answers in
// battle/party/TheBattle.cpp; while there is none, nobody takes part in it.
namespace Norwend::TheBattle {

Ptr<const NorwendData::BattleTableData> Row();  // of the last one between battles
std::uint32_t StaminaCost();                    // for each who takes part
bool HasBegun();                                // everybody is there
bool IsResultShown();
GameTime Now();  // of the replay that is shown, else the server's

std::uint32_t SelfPlayerId();
std::uint32_t SelfTeamId();
Ref<BattleObjectData> Find(std::uint32_t objectId);

}  // namespace Norwend::TheBattle
