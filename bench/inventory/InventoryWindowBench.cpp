#include <benchmark/benchmark.h>

#include "core/Instances.h"
#include "core/assets/StandIns.h"
#include "devtools/GalleryWorld.h"
#include "engine/Interface.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/ScrollView.h"
#include "masterdata/Rows.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/windows/DefaultTemplates.h"
#include "ui/windows/WindowManager.h"

// The inventory of a player with many things.

using namespace Norwend::Models;

namespace {

class ManyThings {
public:
    explicit ManyThings(std::int64_t count) {
        static const bool once = (AddDefaultTemplates(), AddStandIns(), true);
        (void)once;
        ui_.Add<InterfaceRoot>();
        GalleryWorld::Require(scene_.Root());
        const auto rows = Norwend::Zoz::AllRows(Norwend::Zoz::Tables().ItemTable);
        auto& owned = ItemInventoryModel::Get().EquipmentInventoryInfoDic;
        for (std::uint64_t i = 0; i < static_cast<std::uint64_t>(count); ++i) {
            owned[i] = Shared<EquipmentInventoryInfo>::Make(rows[i % rows.size()]->code, 1u);
        }
    }
    ~ManyThings() { Instances::ForgetAll(); }

    void Frames(int count) {
        while (count-- > 0)
            scene_.Frame(1 / 60.0f);
    }
    UIInventoryWindowBase& Open() {
        UIInventoryWindowBase::ShowInventory(InventoryTab::Category::Others, InventoryTabType::Equipment);
        Frames(30);
        return *WindowManager::GetOpenedInventoryWindow();
    }

private:
    Log::Capture log_;
    Scene scene_;
    SceneObject& ui_ = scene_.Root().AddChild("UIRoot");
};

void OpenInventory(benchmark::State& state) {
    ManyThings game(state.range(0));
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
void ListInventory(benchmark::State& state) {  // as after each change of the order or the filter
    ManyThings game(state.range(0));
    auto& window = game.Open();
    for (auto _ : state) {
        window.UpdateCurrentTabDisplay(true);
        game.Frames(1);
    }
}
void ScrollInventory(benchmark::State& state) {
    ManyThings game(state.range(0));
    auto& scroll = *game.Open().GetObject().FindBelow<ScrollView>();
    float direction = 1;
    for (auto _ : state) {
        scroll.MoveRelative({0, 40 * direction, 0});
        direction = scroll.DragAmount().y >= 1 ? -1 : scroll.DragAmount().y <= 0 ? 1 : direction;
        game.Frames(1);
    }
}
BENCHMARK(OpenInventory)->Arg(1000)->Arg(2000)->Unit(benchmark::kMillisecond);
BENCHMARK(ListInventory)->Arg(1000)->Arg(2000)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollInventory)->Arg(1000)->Arg(2000)->Unit(benchmark::kMillisecond);

}  // namespace
