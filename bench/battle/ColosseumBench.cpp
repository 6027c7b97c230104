#include <benchmark/benchmark.h>

#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "bench/battle/BattleScene.h"
#include "protocol/DispatcherClient.h"
#include "protocol/colosseum_create_character_struct.h"

using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::colosseum_create_character_struct;

// Both sides of a battle of cards, each with name, gauge and the time that it waits.
static void FrameOfACardBattle(benchmark::State& state) {
    BattleScene place;
    ColosseumManager::SetInstance(Shared<ColosseumManager>::Make());
    const auto manager = ColosseumManager::GetInstance();
    manager->InitializeManager();
    manager->Setup();
    std::vector<colosseum_create_character_struct> all;
    for (std::uint32_t i = 0; i < static_cast<std::uint32_t>(state.range(0)); ++i) {
        colosseum_create_character_struct one{.slot_id = i % 10 + 1, .objectid = 10 + i, .teamid = i % 2 + 1};
        one.character.code = 60000000103;
        one.character.hp = 100;
        one.position = {static_cast<float>(i % 8) * 2 - 7, 0, static_cast<float>(i / 8) * 2 - 4, 0};
        all.push_back(one);
    }
    NetworkManager::GetInstance()->GetReceiver().B2C_colosseum_create_characters.Raise(all);
    const auto frame = [&] {
        place.scene.Frame();
        manager->OnUpdate();
    };
    for (int i = 0; i < 300; ++i)
        frame();
    for (auto _ : state)
        frame();
    ColosseumManager::SetInstance(nullptr);
}
BENCHMARK(FrameOfACardBattle)->Arg(20)->Arg(40)->Unit(benchmark::kMillisecond)->Iterations(600);
