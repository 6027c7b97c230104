#include "bench/lists/ListGame.h"
#include "masterdata/CharacterData.h"
#include "masterdata/Rows.h"
#include "models/character/DummyCharacter.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"

// The window of a player with many characters.

using namespace Norwend::Models;

namespace {

class ManyCharacters : public ListGame {
public:
    explicit ManyCharacters(std::int64_t count) {
        const auto rows = Norwend::Zoz::AllRows(Norwend::Zoz::Tables().CharacterTable);
        auto& owned = ItemInventoryModel::Get().CharacterInventoryInfoDic;
        for (std::uint32_t serial = 1; serial <= static_cast<std::uint32_t>(count); ++serial) {
            auto record = MakeDummyCharacter(rows[serial % rows.size()]->code, 0);
            record.serial = serial;
            owned[serial] = Shared<CharacterInventoryInfo>::Make(record);
        }
    }
    CharacterWindow& Open() {
        WindowManager::ShowCharacterWindow([](CharacterWindow& window) {
            window.lists->ToggleToCharacterListView();
            window.ToggleToStatsTab();
        });
        Frames(30);
        return *WindowManager::GetWindow<CharacterWindow>(WindowIndex::CharacterWindow);
    }
};

void SortCharacters(benchmark::State& state) {
    ManyCharacters game(state.range(0));
    auto& window = game.Open();
    for (auto _ : state) {
        window.lists->ResetCells();
        game.Frames(1);
    }
}
BENCHMARK(OpenList<ManyCharacters>)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(SortCharacters)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollList<ManyCharacters>)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);

}  // namespace
