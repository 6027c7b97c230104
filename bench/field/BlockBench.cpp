#include <benchmark/benchmark.h>

#include "bench/SampleWorld.h"
#include "engine/Routine.h"
#include "engine/Scene.h"
#include "field/blocks/BlockArt.h"
#include "world/effects/EffectRootController.h"

using namespace Norwend::Zoz;

// Two thousand things, as an area has them. The time is that of the longest frame until they stand.
static void LongestFrameWhileABlockIsBuilt(benchmark::State& state) {
    LoadSampleWorld();
    for (auto _ : state) {
        Scene scene;
        scene.Root().AddChild("Effects").Add<EffectRootController>();
        for (int i = 0; i < 30; ++i)
            scene.Frame();
        BlockArt art;
        using Clock = std::chrono::steady_clock;
        double longest = 0, frames = 0;
        HeldRoutine build(art.Reload(BlockArt::Paths(5, "Field/Map001/Field"), std::nullopt));
        for (bool isOver = false; !isOver; ++frames) {
            const auto begin = Clock::now();
            isOver = !build.Step();
            scene.Frame();
            longest = std::max(longest, std::chrono::duration<double>(Clock::now() - begin).count());
        }
        state.SetIterationTime(longest);
        state.counters["frames"] = frames;
    }
}
BENCHMARK(LongestFrameWhileABlockIsBuilt)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(3);
