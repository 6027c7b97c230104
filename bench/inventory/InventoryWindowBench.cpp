/*
 * Times the equipment tab of the inventory window with entries put straight into the shared model.
 * The constructor fills the dictionary before Open() shows the window and lets 30 frames pass. The
 * opening and scrolling templates call that Open(), while the third benchmark keeps one window and
 * refreshes its tab.
 */
#include "bench/lists/ListGame.h"
#include "masterdata/ItemData.h"
#include "masterdata/Rows.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"

// The inventory of a player with many things.

using namespace Norwend::Models;

namespace {

class ManyThings : public ListGame {
public:
    explicit ManyThings(std::int64_t count) {
        const auto rows = Norwend::Zoz::AllRows(Norwend::Zoz::Tables().ItemTable);
        auto& owned = ItemInventoryModel::Get().EquipmentInventoryInfoDic;
        for (std::uint64_t i = 0; i < static_cast<std::uint64_t>(count); ++i) {
            // The key i stays distinct while the item rows repeat: with 300 rows, entry 301 takes
            // row 1 again. The table must have at least one row.
            owned[i] = Shared<EquipmentInventoryInfo>::Make(rows[i % rows.size()]->code, 1u);
        }
    }
    UIInventoryWindowBase& Open() {
        UIInventoryWindowBase::ShowInventory(InventoryTab::Category::Others, InventoryTabType::Equipment);
        Frames(30);
        return *WindowManager::GetOpenedInventoryWindow();
    }
};

void ListInventory(benchmark::State& state) {  // as after each change of the order or the filter
    ManyThings game(state.range(0));
    auto& window = game.Open();
    for (auto _ : state) {
        window.UpdateCurrentTabDisplay(true);
        // The frame is timed too, so work that the refresh leaves to it is counted.
        game.Frames(1);
    }
}
BENCHMARK(OpenList<ManyThings>)->Arg(1000)->Arg(2000)->Unit(benchmark::kMillisecond);
BENCHMARK(ListInventory)->Arg(1000)->Arg(2000)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollList<ManyThings>)->Arg(1000)->Arg(2000)->Unit(benchmark::kMillisecond);

}  // namespace
