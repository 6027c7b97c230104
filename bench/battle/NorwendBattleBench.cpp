#include <benchmark/benchmark.h>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFighters.h"
#include "bench/battle/BattleScene.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/login/UserInfoModel.h"
#include "protocol/norwendbattle_battlefield_initialize_struct.h"

using namespace Norwend::Zoz;

namespace {

// Monsters that drive about; this client runs every other one.
class NorwendBattle : BattleScene {
public:
    explicit NorwendBattle(std::uint32_t count) {
        constexpr std::uint32_t kAccount = 7, kFox = 10, kGame = 50200001;
        Norwend::Models::UserInfoModel::Get().AccountId = kAccount;
        NorwendBattleManager::SetInstance(Shared<NorwendBattleManager>::Make());
        NorwendBattleManager::Field field;
        for (std::uint32_t i = 0; i < count; ++i) {
            auto& info = field.npcs.emplace_back().baseinformation;
            info.objectid = 100 + i;
            info.teamid = 1 + i % 2;
            info.ai_information.ai_charactercode = kFox;
            info.ai_information.ai_controller = i % 2 ? kAccount : 0;
            info.position = {static_cast<float>(i % 10) * 9 - 45, 1, static_cast<float>(i / 10) * 9 - 45, 0};
            info.hp = info.maxhp = 300;
        }
        auto& battle = *NorwendBattleManager::GetInstance();
        battle.InitializeNorwendBattle(*NorwendBattleTableHelper::GetNorwendBattleGameData(kGame), "", field, true);
        for (HeldRoutine all(battle.Fighters->CreateAllMobs({})); all.Step();)
            scene.Frame();
        battle.OnVisitStart();
    }
    ~NorwendBattle() { NorwendBattleManager::GetInstance()->FinalizeManager(); }
    void Frame() {
        auto& battle = *NorwendBattleManager::GetInstance();
        for (const auto& [id, one] : battle.FieldAICharacters)
            if (one->IsLocalCharacter) {
                one->BattleCharacterController->OnAddInputForce(1, 0, false);
                one->BattleCharacterController->RequestHorizonalRotate(90);
            }
        scene.Frame();
        battle.OnUpdate();
    }
};

}  // namespace

static void FrameOfANorwendBattle(benchmark::State& state) {
    NorwendBattle battle(static_cast<std::uint32_t>(state.range(0)));
    for (int i = 0; i < 60; ++i)
        battle.Frame();
    for (auto _ : state)
        battle.Frame();
}
BENCHMARK(FrameOfANorwendBattle)->Arg(40)->Arg(80)->Unit(benchmark::kMillisecond)->Iterations(300);
