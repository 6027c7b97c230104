#include <benchmark/benchmark.h>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/bullets/NorwendBattleBulletManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "battle/norwend/characters/NorwendBattleFighters.h"
#include "bench/battle/BattleScene.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/login/UserInfoModel.h"
#include "protocol/norwendbattle_battlefield_initialize_struct.h"

using namespace Norwend::Zoz;

namespace {

// Monsters that drive about and fire; this client runs every other one. There are always as many shots in the air.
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
        constexpr std::uint64_t kSignalShot = 1;
        auto& battle = *NorwendBattleManager::GetInstance();
        auto& bullets = *NorwendBattleBulletManager::GetInstance();
        const auto skill = NorwendBattleTableHelper::GetNorwendBattleSkillData(kSignalShot);
        for (const auto& [id, one] : battle.FieldAICharacters) {
            if (bullets.Bullets().size() >= battle.FieldAICharacters.size() * 5 / 2)
                break;
            const Vector3 from = one->BattleData->GetMobFrontFirePos(), way = one->BattleData->GetObject().Forward();
            bullets.CreateBullet(*one->BattleData, {.skillData = skill,
                                                    .startPosition = from,
                                                    .direction = way,
                                                    .targetPosition = from + way * 50,
                                                    .IsLocal = one->IsLocalCharacter});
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
