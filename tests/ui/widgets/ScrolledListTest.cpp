#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ShortAbsence.h"
#include "engine/Sprite.h"
#include "tests/GameTest.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/TableRows.h"

namespace {

// The same things in lists of each kind.
class ScrolledLists : public NorwendBehaviour {
public:
    void Show(int count) {
        std::vector<int> things;
        for (int i = 1; i <= count; ++i)
            things.push_back(i);
        const auto draw = [](Sprite& row, int thing) {
            row.GetObject().FindBelow<Label>(true)->text = std::to_string(thing);
        };
        rows_.Show(*table, cell, things, draw, ListOf(tab));
        cells_.Show(column, cell, things, draw);
        tiles_.Show(grid, cell, things, draw);
    }
    int tab = 0;
    Bound<CarouselTableView> table{"table"};
    Bound<SceneObject> column{"column"}, grid{"grid"};

private:
    Template<Sprite> cell{"cell"};
    TableRows<int, Sprite> rows_;
    CellList<Sprite> cells_, tiles_;
};

class ScrolledListTest : public GameTest {
protected:
    void Show(int count) {
        lists.Show(count);
        Wait(0.2f);
    }
    // What can be read of a list now, from the top.
    static std::string Read(const ScrollView& view) {
        const Rect seen = view.GetPanel().ClipRegion();
        std::map<float, std::string> texts;
        for (const auto* label : view.GetObject().FindAllBelow<Label>()) {
            const float y = view.GetObject().ToLocal(label->GetObject().Position()).y;
            if (y > seen.y && y < seen.y + seen.height)
                texts[-y] = label->text;
        }
        std::string words;
        for (const auto& [place, text] : texts)
            words += text + " ";
        return words;
    }

    ScrolledLists& lists = LoadLayout(ui, "test", R"(Window title=Numbers width=900 height=$tall
  : ScrolledLists
  Row grow=1/1
    table = List
    Scroll
      column = Column
    Scroll
      grid = Object
        : Grid maxPerLine=1 cellHeight=100
  cell = Cell height=96
    Label
)")
                               .Get<ScrolledLists>();
};

}  // namespace
COMPONENT(ScrolledLists);

TEST_F(ScrolledListTest, WhoHasScrolledDownStillSeesWhatIsLeft) {
    for (SceneObject* list : {&lists.table->GetObject(), lists.column.Get(), lists.grid.Get()}) {
        auto& view = *list->FindAbove<ScrollView>();
        Show(50);
        view.SetDragAmount(0, 1, true);
        Wait(0.2f);
        EXPECT_TRUE(Read(view).ends_with("49 50 ")) << Read(view);
        Show(20);
        EXPECT_TRUE(Read(view).ends_with("19 20 ")) << Read(view);
        EXPECT_NEAR(view.verticalScrollBar->Value(), 1, 0.01f);
        Show(2);
        EXPECT_EQ(Read(view), "1 2 ");
        EXPECT_EQ(view.verticalScrollBar->BarSize(), 1);
    }
}

TEST_F(ScrolledListTest, AHigherScreenHasMoreRows) {
    Show(50);
    EXPECT_EQ(Read(*lists.table->GetObject().FindAbove<ScrollView>()), "1 2 3 4 5 6 7 8 9 ");
    Display::SetSize({1080, 1920});
    Wait(0.2f);
    EXPECT_EQ(Read(*lists.table->GetObject().FindAbove<ScrollView>()), "1 2 3 4 5 6 7 8 9 10 11 12 13 14 ");
}

TEST_F(ScrolledListTest, NewsLeaveThePlayerWhereHeIs) {
    auto& view = *lists.table->GetObject().FindAbove<ScrollView>();
    auto& window = lists.GetObject();
    const auto after = [&](auto happens) {
        view.SetDragAmount(0, 1, true);
        Wait(0.2f);
        happens();
        Show(50);
        return Read(view).substr(0, 4) == "1 2 " ? "start" : "same";
    };
    Show(50);
    EXPECT_STREQ(after([] {}), "same");
    EXPECT_STREQ(after([&] {
                     const ShortAbsence leaves(window);
                     window.SetActive(false);
                     const ShortAbsence returns(window, true);
                     window.SetActive(true);
                 }),
                 "same");
    EXPECT_STREQ(after([&] {
                     window.SetActive(false);
                     ListPlace::ComeBack(window);
                     window.SetActive(true);
                 }),
                 "same");
    EXPECT_STREQ(after([&] { ++lists.tab; }), "start");
    EXPECT_STREQ(after([&] {
                     window.SetActive(false);
                     window.SetActive(true);
                 }),
                 "start");
}
