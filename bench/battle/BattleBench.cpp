#include <benchmark/benchmark.h>

#include "battle/party/Active3DUIRoot.h"
#include "battle/party/BattleManager.h"
#include "battle/party/Fighters.h"
#include "bench/SampleWorld.h"
#include "core/LayerUtility.h"
#include "devtools/BattleRecords.h"
#include "engine/Collider.h"
#include "engine/Interface.h"
#include "engine/Scene.h"
#include "field/blocks/BlockManager.h"
#include "masterdata/lookups/Battles.h"
#include "ui/features/battle/UIBattleMarks.h"
#include "ui/windows/DefaultTemplates.h"
#include "world/effects/EffectRootController.h"

using namespace Norwend::Zoz;

namespace {

// Heroes and monsters, each with its gauge.
class Battle {
public:
    explicit Battle(int count) : records(6, count - 6) {
        LoadSampleWorld();
        AddDefaultTemplates();
        Display::SetSize({1920, 1080});
        scene.Root().AddChild("Effects").Add<EffectRootController>();
        auto& ui = scene.Root().AddChild("UIRoot");
        ui.Add<InterfaceRoot>();
        UIBattleMarks::Create(ui.AddChild("Marks").Add<Active3DUIRoot>().GetObject());
        auto& ground = scene.Root().AddChild("Ground");
        ground.layer = LayerUtility::MapHit.Layer();
        ground.SetPosition({0, -1, 0});
        ground.Add<BoxCollider>().size = Vector3(100, 2, 100);
        BlockManager::SetInstance(Shared<BlockManager>::Make());
        BattleManager::SetInstance(Shared<BattleManager>::Make());
        BattleManager::GetInstance()->InitializeManager();
    }
    ~Battle() {
        BattleManager::SetInstance(nullptr);
        BlockManager::SetInstance(nullptr);
    }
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

    Scene scene;
    const BattleRecords records;
};

}  // namespace

static void FrameOfABattle(benchmark::State& state) {
    Battle battle(static_cast<int>(state.range(0)));
    battle.Begin();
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
