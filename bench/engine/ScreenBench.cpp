#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "art/StandIns.h"
#include "devtools/FieldGallery.h"
#include "devtools/WidgetGallery.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "engine/ScreenPainter.h"

// One frame after the other until it is on the screen, without the scene's own part of it.
template <class Shown>
static void Drawing(benchmark::State& state) {
    static const bool once = (AddStandIns(), true);
    (void)once;
    Scene scene;
    const Screen screen("bench", {1280, 720});
    auto& top = scene.Root().AddChild("UIRoot");
    top.Add<InterfaceRoot>();
    if (const Handler* day = Build<Shown>(top, "Shown").FindHandler("OnClickDay"))
        (*day)();  // which stands still
    ScreenPainter painter;
    for (auto _ : state) {
        state.PauseTiming();
        scene.Frame();
        painter.DrawAgain();
        state.ResumeTiming();
        painter.Draw(scene);
        glFinish();
    }
}
BENCHMARK(Drawing<FieldGallery>)->Unit(benchmark::kMillisecond);
BENCHMARK(Drawing<WidgetGallery>)->Unit(benchmark::kMillisecond);
