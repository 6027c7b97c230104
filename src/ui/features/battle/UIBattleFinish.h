#pragma once
#include "battle/party/BattleResults.h"
#include "protocol/Enums.h"
#include "ui/windows/WindowBase.h"

// How a battle has ended. Each kind of battle has its own view; the battle waits while it moves.
class UIBattleFinish : public WindowBase {
public:
    using Items = DataResultWin::Items;

    void SetUpWin(const DataResultWin& result);
    void SetUpLose(const DataResultLose& result);
    void SetUpRaidBoss(std::uint32_t result);  // enum_raid_battle_result_type
    void SetUpBossChallenge(bool isWin, bool isTimeUp);
    void SetUpDailyBoss(std::uint64_t damagePoint, std::uint64_t highestdamagePoint, bool isWin, bool isTimeUp,
                        bool isLegendary);
    void SetUpTower(std::uint32_t towerCode, std::uint32_t floor,
                    const Norwend::Network::mission_protocol::towerbattle_result_struct& result, bool isWin);
    void SetUpWar(const DataWarBattleResult& result, bool isWin);
    void SetupArena(const DataArenaBattleResult& result, bool isWin);
    void SetUpAreaBoss(bool isWin, const Items& gotItems, const Items& overItems);
    void SetUpEscape();  // asks whether the player really wants to flee
    void EffectObjectDelete();

    bool IsMove = false;  // the player is still to see or to decide something
    bool IsWin = false;
    std::uint32_t Response = 0;  // to a defeat: enum_battle_lose_response
};
