/*
 * Times a debug menu page that is filled with numbered rows. The constructor opens the window,
 * finds the list in it after ten frames and hands it the rows, so both benchmarks start with a
 * list already shown. One then changes the search text, the other scrolls.
 */
#include "bench/lists/ListGame.h"
#include "devtools/debugmenu/UIDebugList.h"
#include "engine/InputField.h"

// A page of the debug menu with many rows, in which somebody writes what he looks for.

namespace {

class ManyRows : public ListGame {
public:
    explicit ManyRows(std::int64_t count) {
        WindowManager::CreateAndOpen(WindowIndex::PreproDebug);
        Frames(10);
        list_ = WindowManager::GetWindow(WindowIndex::PreproDebug)->GetObject().FindBelow<UIDebugList>();
        std::vector<UIDebugList::Row> rows;
        for (std::int64_t i = 0; i < count; ++i)
            rows.push_back({"Hero " + std::to_string(i), static_cast<std::uint64_t>(i)});
        list_->Show(rows);
        Frames(2);
    }
    UIDebugList& List() { return *list_; }

private:
    Ref<UIDebugList> list_;
};

void SearchDebugList(benchmark::State& state) {
    ManyRows game(state.range(0));
    auto& search = *game.List().GetObject().FindBelow<InputField>();
    bool isWritten = false;
    for (auto _ : state) {
        // The flag flips before the choice, so the first pass writes "hero 9" and the two texts
        // alternate. Writing the same text twice might leave nothing to search.
        search.SetValue((isWritten ^= true) ? "hero 9" : "");
        game.Frames(1);
    }
}
void ScrollDebugList(benchmark::State& state) {
    ManyRows game(state.range(0));
    game.Scroll(state, *game.List().GetObject().FindBelow<ScrollView>());
}

}  // namespace

BENCHMARK(SearchDebugList)->Arg(2000)->Arg(4000);
BENCHMARK(ScrollDebugList)->Arg(2000)->Arg(4000);
