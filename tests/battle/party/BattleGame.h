/*
 * Runs a party battle against the test's own server, as the base for the tests that follow. The
 * constructor installs fresh block and battle managers, so no test inherits another's state.
 * Begin() loads sample records, lets heroes and then monsters be created to the end, and finishes
 * the start; it can be called again for a further battle. After that, tests send server messages,
 * let time pass with Step() and look fighters up with Find().
 */
#pragma once
#include "battle/party/BattleManager.h"
#include "battle/party/Fighters.h"
#include "devtools/BattleRecords.h"
#include "engine/Physics.h"
#include "field/blocks/BlockManager.h"
#include "masterdata/lookups/Battles.h"
#include "protocol/battle_move_speed_struct.h"
#include "tests/ServerGame.h"
#include "tests/world/InWorld.h"

// A battle on a plain, without its display. The server is the test:
//
//     Begin(3, 1);
//     server.sender.A2C_battle_deadobject({BattleRecords::kMonster});
class BattleGame : public ServerGame {
protected:
    BattleGame() : ServerGame(kSampleWorld) {
        LayGround();
        Norwend::Zoz::BlockManager::SetInstance(Shared<Norwend::Zoz::BlockManager>::Make());
        BattleManager::SetInstance(Shared<BattleManager>::Make());
        battle = BattleManager::GetInstance();
        battle->InitializeManager();
    }
    void Begin(int heroes, int monsters) {
        const BattleRecords records(heroes, monsters);
        const auto& objects = records.battle.objects;
        battle->OnInitializeBattleImmediatelyFollowing(
            records.self, records.battle,
            Norwend::Zoz::BattleTableHelper::GetBattleTableData(records.battle.battlecode));
        Run(battle->Objects->CreateBattleBlockCharacter(objects.characters));
        Run(battle->Objects->CreateBattleBlockMob(objects.monsters));
        battle->OnFinishInitializeBattle();
        Step();
    }
    // Steps the battle between the routine's own steps, since creation may wait for frames. After
    // 600 frames, ten seconds, it gives up and the test fails instead of hanging.
    void Run(Routine routine) {
        HeldRoutine run(std::move(routine));
        for (int frames = 0; run.Step() && frames < 600; ++frames)
            Step();
        EXPECT_FALSE(run.IsRunning());
    }
    void Step(float seconds = 1.0f / 60) {
        for (float time = 0; time < seconds; time += 1.0f / 60) {
            Frames();
            battle->OnUpdate();
        }
    }
    // Null when nobody with this id is in the battle.
    BattleObjectData* Find(std::uint32_t id) { return battle->GetBattleData(id).Get(); }

    Ref<BattleManager> battle;
};
