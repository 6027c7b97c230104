#include <benchmark/benchmark.h>

#include "core/Instances.h"
#include "core/assets/StandIns.h"
#include "devtools/GalleryWorld.h"
#include "engine/Interface.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/ScrollView.h"
#include "masterdata/Rows.h"
#include "models/character/DummyCharacter.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/windows/DefaultTemplates.h"
#include "ui/windows/WindowManager.h"

// The window of a player with many characters.

using namespace Norwend::Models;

namespace {

class ManyCharacters {
public:
    explicit ManyCharacters(std::int64_t count) {
        static const bool once = (AddDefaultTemplates(), AddStandIns(), true);
        (void)once;
        ui_.Add<InterfaceRoot>();
        GalleryWorld::Require(scene_.Root());
        const auto rows = Norwend::Zoz::AllRows(Norwend::Zoz::Tables().CharacterTable);
        auto& owned = ItemInventoryModel::Get().CharacterInventoryInfoDic;
        for (std::uint32_t serial = 1; serial <= static_cast<std::uint32_t>(count); ++serial) {
            auto record = MakeDummyCharacter(rows[serial % rows.size()]->code, 0);
            record.serial = serial;
            owned[serial] = Shared<CharacterInventoryInfo>::Make(record);
        }
    }
    ~ManyCharacters() { Instances::ForgetAll(); }

    void Frames(int count) {
        while (count-- > 0)
            scene_.Frame(1 / 60.0f);
    }
    CharacterWindow& Open() {
        WindowManager::ShowCharacterWindow([](CharacterWindow& window) {
            window.lists->ToggleToCharacterListView();
            window.ToggleToStatsTab();
        });
        Frames(30);
        return *WindowManager::GetWindow<CharacterWindow>(WindowIndex::CharacterWindow);
    }

private:
    Log::Capture log_;
    Scene scene_;
    SceneObject& ui_ = scene_.Root().AddChild("UIRoot");
};

void OpenCharacters(benchmark::State& state) {
    ManyCharacters game(state.range(0));
    game.Open().Close();
    game.Frames(30);
    for (auto _ : state) {
        auto& window = game.Open();
        state.PauseTiming();
        window.Close();
        game.Frames(30);
        state.ResumeTiming();
    }
}
void SortCharacters(benchmark::State& state) {
    ManyCharacters game(state.range(0));
    auto& window = game.Open();
    for (auto _ : state) {
        window.lists->ResetCells();
        game.Frames(1);
    }
}
void ScrollCharacters(benchmark::State& state) {
    ManyCharacters game(state.range(0));
    auto& scroll = *game.Open().GetObject().FindBelow<ScrollView>();
    float direction = 1;
    for (auto _ : state) {
        scroll.MoveRelative({0, 40 * direction, 0});
        direction = scroll.DragAmount().y >= 1 ? -1 : scroll.DragAmount().y <= 0 ? 1 : direction;
        game.Frames(1);
    }
}
BENCHMARK(OpenCharacters)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(SortCharacters)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollCharacters)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);

}  // namespace
