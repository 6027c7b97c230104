#include <benchmark/benchmark.h>

#include "art/StandIns.h"
#include "core/Instances.h"
#include "devtools/WayPointEditor.h"
#include "engine/Interface.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "ui/windows/DefaultTemplates.h"

using Norwend::Zoz::WayPointSystem;

// Twice as many way points may cost at most 2.2 times as much.

// Rows of twenty on a plain, five metres from each other, each joined to those around it.
static std::vector<WayPointSystem::WayPointInfo> Plain(int count) {
    constexpr int kRow = 20;
    std::vector<WayPointSystem::WayPointInfo> points;
    for (int i = 0; i < count; ++i) {
        WayPointSystem::WayPointInfo point;
        point.Index = i;
        point.Point = Vector3(static_cast<float>(i % kRow), 0, static_cast<float>(i / kRow)) * 5;
        for (const int other : {i - kRow, i % kRow ? i - 1 : -1, (i + 1) % kRow ? i + 1 : -1, i + kRow})
            if (other >= 0 && other < count)
                point.AddConnectionIndex(other);
        points.push_back(point);
    }
    return points;
}

// A frame of the editor in which they change, as they do while one is dragged.
static void EditWayPoints(benchmark::State& state) {
    static const bool once = (AddDefaultTemplates(), AddStandIns(), true);
    (void)once;
    {
        const Log::Capture log;
        Scene scene;
        auto& top = scene.Root().AddChild("UIRoot");
        top.Add<InterfaceRoot>();
        auto& editor = MakeBuiltIn<WayPointEditor>(top, "UI/Gallery/WayPointEditor.prefab");
        WayPointSystem ways;
        ways.SetPoints(Plain(static_cast<int>(state.range(0))));
        scene.Frame();
        for (auto _ : state) {
            editor.Show(ways.DataDic());
            scene.Frame();
        }
    }
    Instances::ForgetAll();
}
// What the autopilot asks once for each way, from one end of the map to the other.
static void FindLongRoute(benchmark::State& state) {
    const Scene scene;
    const auto points = Plain(static_cast<int>(state.range(0)));
    WayPointSystem ways;
    ways.SetPoints(points);
    for (auto _ : state)
        benchmark::DoNotOptimize(ways.FindRoute(points.front().Point, points.back().Point, {}));
}
BENCHMARK(EditWayPoints)->Arg(1000)->Arg(2000)->Unit(benchmark::kMicrosecond);
BENCHMARK(FindLongRoute)->Arg(1000)->Arg(2000)->Unit(benchmark::kMicrosecond);
