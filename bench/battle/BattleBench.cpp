#include <benchmark/benchmark.h>

#include "battle/party/BattleManager.h"
#include "battle/party/Fighters.h"
#include "bench/battle/BattleScene.h"
#include "devtools/BattleRecords.h"
#include "masterdata/lookups/Battles.h"

using namespace Norwend::Zoz;

namespace {

// Heroes and monsters, each with its gauge.
class Battle : BattleScene {
public:
    explicit Battle(int count) : records(6, count - 6) {
        BattleManager::SetInstance(Shared<BattleManager>::Make());
        BattleManager::GetInstance()->InitializeManager();
    }
    ~Battle() { BattleManager::SetInstance(nullptr); }
    void Begin() {
        auto& battle = *BattleManager::GetInstance();
        battle.OnInitializeBattleImmediatelyFollowing(records.self, records.battle,
                                                      BattleTableHelper::GetBattleTableData(records.battle.battlecode));
        for (HeldRoutine people(battle.Objects->CreateBattleBlockCharacter(records.battle.objects.characters));
             people.Step();)
            Frame();
        for (HeldRoutine people(battle.Objects->CreateBattleBlockMob(records.battle.objects.monsters)); people.Step();)
            Frame();
        battle.OnFinishInitializeBattle();
    }
    void Frame() {
        scene.Frame();
        BattleManager::GetInstance()->OnUpdate();
    }

    const BattleRecords records;
};

}  // namespace

static void FrameOfABattle(benchmark::State& state) {
    Battle battle(static_cast<int>(state.range(0)));
    battle.Begin();
    for (const auto& [id, one] : BattleManager::GetInstance()->CharacterList)
        one->SetNowHp(one->MaxHp / 3);  // so that each shows all that it has
    for (int i = 0; i < 60; ++i)
        battle.Frame();
    for (auto _ : state)
        battle.Frame();
}
BENCHMARK(FrameOfABattle)->Arg(20)->Arg(40)->Unit(benchmark::kMillisecond)->Iterations(600);

// The second one takes the monsters of the first.
static void ABattleIsBuilt(benchmark::State& state) {
    Battle battle(40);
    if (state.range(0) == 2)
        battle.Begin();
    for (auto _ : state)
        battle.Begin();
}
BENCHMARK(ABattleIsBuilt)->Arg(1)->Arg(2)->Unit(benchmark::kMillisecond)->Iterations(1);
