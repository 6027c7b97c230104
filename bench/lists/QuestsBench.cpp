/*
 * Times the quest window on its sub-quest category, with quests written straight into the shared
 * quest model. The constructor fills that model before a window opens. Sorting calls the window's
 * Setup() on one open window, and scrolling works on the list inside it.
 */
#include "bench/lists/ListGame.h"
#include "masterdata/lookups/Quests.h"
#include "ui/features/quest/UIQuestList.h"
#include "ui/features/quest/UIQuestWindow.h"

// A player with many quests.

using namespace Norwend::Models;

namespace {

class ManyQuests : public ListGame {
public:
    explicit ManyQuests(std::int64_t count) {
        const auto rows = Norwend::Zoz::QuestTableHelper::GetAllQuest();
        for (std::uint32_t i = 0; i < static_cast<std::uint32_t>(count); ++i) {
            QuestInfo::Record record;
            record.code = i;
            // Alternates between 1 and 2: quest 0 gets 1, quest 1 gets 2, quest 2 gets 1 again.
            record.stateflag = 1 + i % 2;
            // The key equals the record's code, but the table row is merely borrowed: with 200
            // rows, quest 200 uses row 0 again.
            QuestModel::Get().InfoDict[i] = Shared<QuestInfo>::Make(record, *rows[i % rows.size()]);
        }
    }
    UIQuestWindow& Open() {
        UIQuestWindow::OpenFor(UIQuestWindow::CategoriesSubQuest);
        Frames(30);
        return *WindowManager::GetWindow<UIQuestWindow>(WindowIndex::QuestList);
    }
};

void SortQuests(benchmark::State& state) {  // as after each change of the order, the filter or the server's list
    ManyQuests game(state.range(0));
    auto& window = game.Open();
    for (auto _ : state) {
        window.Setup(UIQuestWindow::CategoriesSubQuest, true, false);
        game.Frames(1);
    }
}
void ScrollQuests(benchmark::State& state) {
    ManyQuests game(state.range(0));
    // Goes through the quest list first, so that a scroll view elsewhere in the window is not
    // taken instead.
    game.Scroll(state, *game.Open().GetObject().FindBelow<UIQuestList>()->GetObject().FindBelow<ScrollView>());
}
BENCHMARK(OpenList<ManyQuests>)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(SortQuests)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollQuests)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);

}  // namespace
