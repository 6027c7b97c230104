/*
 * Sets up a battle that tests can steer as the server. The constructor lays out the ground and the
 * wall, replaces the shared manager and fills `field` with two teams of two. AddPlayer and
 * AddMonster only write into `field`, so they belong before Begin, which hands it to the manager,
 * creates the characters and starts the round. From then on Step moves time, and Find and PlaceOf
 * look at the characters.
 */
#pragma once
#include <functional>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFighters.h"
#include "core/LayerUtility.h"
#include "engine/Collider.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/login/UserInfoModel.h"
#include "protocol/norwendbattle_battlefield_initialize_struct.h"
#include "tests/ServerGame.h"

// A battle between Norwends on a plain, without its display: the player and a friend in the south, two others in the
// north, and a wall between them that leaves the west open. The server is the test:
//
//     AddMonster(kMonster, 10, {5, 1, 0, 0});
//     Begin();
//     server.sender.T2C_norwendbattle_removeobject({7});
class NorwendBattleGame : public ServerGame {
protected:
    static constexpr std::uint32_t kGame = 50100001, kBossGame = 50200001, kAccount = 7;
    static constexpr std::uint32_t kSelf = 100, kFriend = 101, kEnemy = 102, kOtherEnemy = 103;  // objects
    static constexpr std::uint32_t kMonster = 200;

    NorwendBattleGame() : ServerGame(kSampleWorld) {
        // A solid's place is its middle, so the ground's top lies at y 0. The wall covers x from 0
        // to 30 and z from -1 to 1, and whoever passes at a negative x has a free way.
        AddSolid("Ground", {0, -1, 0}, {400, 2, 400});
        AddSolid("Wall", {15, 5, 0}, {30, 10, 2});
        // The account decides which of the players is this client's own: kSelf is owned by
        // kAccount, the others by 8, 9 and 10.
        Norwend::Models::UserInfoModel::Get().AccountId = kAccount;
        NorwendBattleManager::SetInstance(Shared<NorwendBattleManager>::Make());
        battle = NorwendBattleManager::GetInstance();
        field.gamecode = kGame;
        field.teams = {{1, kAccount, "South"}, {2, 9, "North"}};
        AddPlayer(kSelf, kAccount, 1, {0, 1, -20, 0});
        AddPlayer(kFriend, 8, 1, {-8, 1, -20, 0});
        AddPlayer(kEnemy, 9, 2, {0, 1, 20, 180});
        AddPlayer(kOtherEnemy, 10, 2, {-8, 1, 20, 180});
    }
    // Runs before `battle`, `field` and the scene of the base class go, so the round ends while
    // all it refers to is still there.
    ~NorwendBattleGame() override { battle->OnRoundEnd(true); }

    using Place = Norwend::Network::mission_protocol::vector4_struct;  // w: where it looks, in degrees
    void AddPlayer(std::uint32_t object, std::uint32_t account, std::uint32_t team, Place place) {
        // Each wagon comes with a player of its own; the account and the team are written to both
        // and have to agree.
        field.players.push_back(
            {.worldid = 1001, .accountid = account, .name = "Player " + std::to_string(account), .teamid = team});
        auto& norwend = field.norwends.emplace_back();
        norwend.rolecode = 3002000201;
        norwend.bodycode = 20000000001;
        norwend.covercode = 23000100101;
        norwend.parts = {{.slotid = 0, .code = 21000000001}, {.slotid = 1, .code = 21000000002}};
        norwend.baseinformation.objectid = object;
        norwend.baseinformation.teamid = team;
        norwend.baseinformation.owner_accountid = account;
        norwend.baseinformation.position = place;
        norwend.baseinformation.hp = norwend.baseinformation.maxhp = 1000;
    }
    // Of the second team; `controller`: whose client drives it. It stands and waits for orders.
    void AddMonster(std::uint32_t object, std::uint32_t aiCode, Place place, std::uint32_t controller = kAccount,
                    std::uint32_t attribute = 0) {
        auto& info = field.npcs.emplace_back().baseinformation;
        // The AI part carries the object's id a second time, and both have to name the same
        // monster.
        info.objectid = info.ai_information.objectid = object;
        info.teamid = 2;
        info.attributetype = attribute;
        info.ai_information.ai_charactercode = aiCode;
        info.ai_information.ai_controller = controller;
        info.ai_information.order = "[ordertype]:8";
        info.position = place;
        info.hp = info.maxhp = 300;
    }

    // All of them are there, and the round goes on. `meanwhile`: what happens before they are.
    void Begin(bool isVisitor = false, const std::function<void()>& meanwhile = {}) {
        // The result is used without a check, so `field.gamecode` has to be in the sample world's
        // table.
        const auto game = Norwend::Zoz::NorwendBattleTableHelper::GetNorwendBattleGameData(field.gamecode);
        battle->InitializeNorwendBattle(*game, "key", field, isVisitor);
        // By now the battle knows the field but has no wagons or monsters yet, which is the time
        // for messages that arrive too early.
        if (meanwhile)
            meanwhile();
        Run(battle->Fighters->CreateAllNorwend({}));
        Run(battle->Fighters->CreateAllMobs({}));
        battle->OnVisitStart();
        Step(0.3f);
    }
    void AddSolid(const char* name, Vector3 place, Vector3 size) {
        auto& solid = scene.Root().AddChild(name);
        solid.layer = Norwend::Zoz::LayerUtility::MapHit.Layer();
        solid.SetPosition(place);
        solid.Add<BoxCollider>().size = size;
    }
    // Drives a routine to its end, one step and one frame at a time. After 600 frames it gives up
    // and the test fails, rather than hanging on a routine that waits for something that never
    // comes.
    void Run(Routine routine) {
        HeldRoutine run(std::move(routine));
        for (int frames = 0; run.Step() && frames < 600; ++frames)
            Frames();
        EXPECT_FALSE(run.IsRunning());
    }
    // The manager is updated by hand after each frame, so a battle only goes on through Step;
    // Frames or Wait alone would leave it behind. The default is a single frame, and 0.5 makes
    // about 30.
    void Step(float seconds = 1.0f / 60) {
        for (float time = 0; time < seconds; time += 1.0f / 60) {
            Frames();
            battle->OnUpdate();
        }
    }
    Ref<NorwendBattleFieldCharacterBase> Find(std::uint32_t object) const { return battle->GetFieldCharacter(object); }
    // Only for objects that are there, since what Find returns is used unchecked.
    Vector3 PlaceOf(std::uint32_t object) const { return Find(object)->BattleData->GetObject().Position(); }

    Ref<NorwendBattleManager> battle;
    Norwend::Network::mission_protocol::norwendbattle_battlefield_initialize_struct field;
};
