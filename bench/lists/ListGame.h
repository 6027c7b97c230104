#pragma once
#include <benchmark/benchmark.h>

#include "art/StandIns.h"
#include "core/Instances.h"
#include "devtools/GalleryWorld.h"
#include "engine/Interface.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/ScrollView.h"
#include "ui/windows/DefaultTemplates.h"
#include "ui/windows/WindowManager.h"

// A game whose windows have long lists. Twice as many entries may cost at most 2.2 times as much to open or to sort,
// and nothing more to scroll.
class ListGame {
public:
    ListGame() {
        static const bool once = (AddDefaultTemplates(), AddStandIns(), true);
        (void)once;
        ui_.Add<InterfaceRoot>();
        GalleryWorld::Require(scene_.Root());
    }
    ~ListGame() { Instances::ForgetAll(); }

    void Frames(int count) {
        while (count-- > 0)
            scene_.Frame(1 / 60.0f);
    }
    // To the end and back, a little with each frame.
    void Scroll(benchmark::State& state, ScrollView& scroll) {
        float direction = 1;
        for (auto _ : state) {
            scroll.MoveRelative({0, 40 * direction, 0});
            direction = scroll.DragAmount().y >= 1 ? -1 : scroll.DragAmount().y <= 0 ? 1 : direction;
            Frames(1);
        }
    }

private:
    Log::Capture log_;
    Scene scene_;
    SceneObject& ui_ = scene_.Root().AddChild("UIRoot");
};

// Of a game whose Open() gives the window: BENCHMARK(OpenList<ManyGoods>)->Arg(500)->Arg(1000);
template <class Game>
void OpenList(benchmark::State& state) {
    Game game(state.range(0));
    game.Open().Close();  // the first time also makes it
    game.Frames(30);
    for (auto _ : state) {
        auto& window = game.Open();
        state.PauseTiming();
        window.Close();
        game.Frames(30);
        state.ResumeTiming();
    }
}
template <class Game>
void ScrollList(benchmark::State& state) {
    Game game(state.range(0));
    game.Scroll(state, *game.Open().GetObject().template FindBelow<ScrollView>());
}
