/*
 * Times the adventurer guide and the history of the book shelf, each with one table of the real
 * master data replaced by generated rows. Both game classes hand LoadWorld() an edit of the JSON
 * tables, which is compiled and loaded before any window opens. Their Open() methods then lead the
 * window to the page in question, with frames in between for it to settle. The loaded tables are
 * shared state, so each game loads its own world anew.
 */
#include <nlohmann/json.hpp>

#include "bench/lists/ListGame.h"
#include "engine/AppFolders.h"
#include "engine/Toggle.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/TableCompiler.h"
#include "models/library/CharacterLibraryManager.h"
#include "ui/features/guide/UIAdventurerGuideWindow.h"
#include "ui/features/story/UIBookShelfMainWindow.h"

// A world with many goals in its guide, and a long history.

namespace {

using Json = nlohmann::ordered_json;

// The edit works on the JSON tables during compilation, so the generated rows pass through the
// same compiler as the others. The library model is initialized last, when the new tables are in
// place.
void LoadWorld(const NorwendData::TableEdit& edit) {
    const auto world = NorwendData::CompileTables(AppFolders::Content() / "masterdata", edit);
    Norwend::Zoz::DatabaseAsset::GetInstance().Deserialize(world.norwendData, world.norwendData2);
    Norwend::Zoz::CharacterLibraryManager::GetInstance()->LibraryModel.Initialize();
}

class ManyGoals : public ListGame {
public:
    explicit ManyGoals(std::int64_t count) {
        LoadWorld([count](Json& tables) {
            // Assigning an empty array drops the rows the table had, so exactly count goals
            // remain.
            auto& goals = tables["PartialData"]["AdventurerGuideTable"] = Json::array();
            // Index and bit position split i by 64, so no two goals share a reward bit: goal 63
            // has index 0 and bit 63, goal 64 has index 1 and bit 0. The sort value has only seven
            // possibilities, so many goals tie on it.
            for (std::int64_t i = 1; i <= count; ++i)
                goals.push_back({{"code", i},
                                 {"category", 1},
                                 {"shortTitle", "Ten Iron Ores"},
                                 {"sort", i % 7},
                                 {"conditionCode", 2'000'000'001},
                                 {"conditionValue", 10},
                                 {"rewardCode", 1},
                                 {"rewardIndex", i / 64},
                                 {"rewardBitPosition", i % 64}});
        });
    }
    UIAdventurerGuideWindow& Open() {
        UIAdventurerGuideWindow::OpenAdventureGuideWindow();
        Frames(10);
        auto& window = *WindowManager::GetWindow<UIAdventurerGuideWindow>(WindowIndex::AdventurerGuideWindow);
        // The tab can be chosen only when the window exists, hence the frames before; those after
        // let the page build its list.
        window.otherPageTab->Set(true);
        Frames(20);
        return window;
    }
};

class LongHistory : public ListGame {
public:
    explicit LongHistory(std::int64_t count) {
        LoadWorld([count](Json& tables) {
            auto& entries = tables["BookshelfHistoryTable"] = Json::array();
            // Eight entries in a row share a time code, one for each species: entries 0 to 7 have
            // time 1 and species 1 to 8, entry 8 has time 2 and species 1. Every fifth entry, from
            // 0 on, has play data type 1, the others 4.
            for (std::int64_t i = 0; i < count; ++i)
                entries.push_back({{"code", i + 1},
                                   {"species", i % 8 + 1},
                                   {"timeCode", i / 8 + 1},
                                   {"enabledText", "Something happened"},
                                   {"playDataType", i % 5 ? 4 : 1}});
        });
    }
    UIBookShelfMainWindow& Open() {
        UIBookShelfMainWindow::OpenMain();
        Frames(10);
        auto& window = *WindowManager::GetWindow<UIBookShelfMainWindow>(WindowIndex::BookShelfMainWindow);
        window.OnClickHistory();
        Frames(20);
        return window;
    }
};

void SortGoals(benchmark::State& state) {  // as after each reward
    ManyGoals game(state.range(0));
    // Found once before the loop, so the search is not timed. The reference relies on the window
    // keeping its handler while the loop runs.
    const auto& chooseTab = *game.Open().FindHandler("OtherTab");
    for (auto _ : state) {
        chooseTab();
        game.Frames(1);
    }
}
void ScrollGoals(benchmark::State& state) {
    ManyGoals game(state.range(0));
    auto* list = game.Open().GetObject().FindDescendant("listPage");
    game.Scroll(state, *list->FindBelow<ScrollView>());
}
void ScrollHistory(benchmark::State& state) {
    LongHistory game(state.range(0));
    auto* chart = game.Open().GetObject().FindDescendant("historyWindow");
    // Here the named object itself carries the scroll view, so Get() is used instead of a search
    // below it.
    game.Scroll(state, chart->FindDescendant("centerScrollView")->Get<ScrollView>());
}
BENCHMARK(OpenList<ManyGoals>)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(SortGoals)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollGoals)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenList<LongHistory>)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollHistory)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);

}  // namespace
