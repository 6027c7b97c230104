/*
 * Scrolls lists of numbers through a table that keeps only a few cells and checks that they look
 * like the whole list. SetItems fills the controller with 0 to count - 1, so a value is also its
 * index; the controller then makes or refreshes cells, and OnRefresh writes the value into the
 * cell's Number. Seen reads these back from the cells in view, which ties what is shown to where
 * it stands. The view is 400 high and a cell 100 unless a test resizes it, so four rows fit
 * exactly.
 */
#include "engine/Grid.h"
#include "engine/Panel.h"
#include "engine/Random.h"
#include "engine/ScrollView.h"
#include "tests/models/story/StoryTest.h"
#include "ui/widgets/CarouselTableController.h"

namespace {

class Number : public Component {  // shows one item
public:
    int value = 0;
};

class CarouselTableTest : public StoryTest, public Tracked {
protected:
    CarouselTableTest() {
        source.SetActive(false);
        source.Add<Widget>().SetSize(100, 100);
        source.Add<Number>();
        controller = Shared<CarouselTableController<int>>::Make(view, source);
        controller->OnInitializeTableCell.Add(this, &CarouselTableTest::OnNew);
        controller->OnRefreshTableCell.Add(this, &CarouselTableTest::OnRefresh);
        controller->OnTableInitialized.Add(this, &CarouselTableTest::OnInitialized);
        view.AttachController(controller.get());
    }
    void OnNew() { ++made; }
    void OnRefresh(const int& item, SceneObject* cell) {
        cell->Get<Number>().value = item;
        ++refreshed;
    }
    void OnInitialized() { ++initialized; }

    void SetItems(int count) {
        std::vector<int> items;
        for (int i = 0; i < count; ++i)
            items.push_back(i);
        controller->SetData(std::move(items));
        scene.Frame();
    }
    // What stands in the rows and columns that are seen, from the top.
    std::vector<int> Seen() {
        const Rect region = scroll.GetPanel().ClipRegion();
        std::vector<int> seen;
        // Children without a Number, such as spacers, are passed over. A cell reaches 50 to each
        // side of its centre, so a margin of 49 takes in rows that are partly seen and leaves out
        // those that only touch the edge: with an edge at 200, a centre at 250 is out and one at
        // 240 is in.
        for (auto* object : view.Table().ChildList())
            if (auto* number = object->Find<Number>())
                if (const float y = object->LocalPosition().y; y < region.y + region.height + 49 && y > region.y - 49)
                    seen.push_back(number->value);
        return seen;
    }
    void ScrollTo(float amount) {
        // The amount is read once and then stepped here, so the loop ends even if the view reports
        // something slightly different. With 100 rows a step of 0.01 moves 96 units, less than one
        // row, as a slow drag would.
        for (float at = scroll.DragAmount().y; std::abs(at - amount) > 0.0001f;) {
            at = Maths::MoveTowards(at, amount, 0.01f);
            scroll.SetDragAmount(0, at, false);
            scene.Frame();
            scene.Frame();
        }
    }

    SceneObject& source = root.AddChild("cell");
    int made = 0, initialized = 0, refreshed = 0;
    CarouselTableView& view = Build<CarouselTableView>(root, "list");  // 600 by 400
    ScrollView& scroll = view.GetObject().Get<ScrollView>();
    Shared<CarouselTableController<int>> controller;
};

}  // namespace
COMPONENT(Number);

TEST_F(CarouselTableTest, AFewCellsShowALongList) {
    SetItems(100);
    EXPECT_EQ(initialized, 1);
    // Four rows fill the view and a fifth covers the moment when two rows are cut by its edges.
    EXPECT_EQ(made, 5);
    EXPECT_NEAR(scroll.ContentBounds().Size().y, 10000, 1);
    EXPECT_EQ(Seen(), (std::vector{0, 1, 2, 3}));
    ScrollTo(0.5f);
    EXPECT_EQ(made, 5);
    EXPECT_NEAR(scroll.ContentBounds().Size().y, 10000, 1);
    // Of 10000 units 400 are in view, so half the way is 4800 units and 48 is the first row.
    EXPECT_EQ(Seen(), (std::vector{48, 49, 50, 51}));
    ScrollTo(1);
    EXPECT_EQ(Seen(), (std::vector{96, 97, 98, 99}));
    ScrollTo(0);
    EXPECT_EQ(Seen(), (std::vector{0, 1, 2, 3}));
}

TEST_F(CarouselTableTest, EveryItemStaysInItsColumn) {
    view.SetColumns(3);
    SetItems(100);
    EXPECT_EQ(made, 15);
    ScrollTo(1);
    const auto last = Seen();
    ASSERT_FALSE(last.empty());
    EXPECT_EQ(last.back(), 99);
    // Three columns of 100 stand at -100, 0 and 100, which gives 0, 1 and 2. Item 99 is alone in
    // its row and must still be in column 0.
    for (auto* cell : controller->ActiveTableCells())
        EXPECT_EQ(Maths::RoundToInt(cell->LocalPosition().x / 100) + 1, cell->Get<Number>().value % 3);
    ScrollTo(0);
    EXPECT_EQ(Seen()[0], 0);
    for (auto* cell : controller->ActiveTableCells())
        EXPECT_EQ(Maths::RoundToInt(cell->LocalPosition().x / 100) + 1, cell->Get<Number>().value % 3);
}

TEST_F(CarouselTableTest, CellsFillTheViewAlsoBetweenTwoRows) {
    for (const int height : {110, 150, 199, 390, 500}) {
        controller->Dispose();
        source.Get<Widget>().SetSize(100, height);
        SetItems(50);
        for (int way = 0; way < 60; ++way) {
            scroll.SetDragAmount(0, static_cast<float>(way) / 59, false);
            for (int frame = 0; frame < 12; ++frame)
                scene.Frame();
            // Both start on the wrong side, so a table without active cells fails the two checks
            // below.
            float top = -10000, bottom = 10000;
            for (const auto* cell : controller->ActiveTableCells()) {
                top = std::max(top, cell->LocalPosition().y + static_cast<float>(height) / 2);
                bottom = std::min(bottom, cell->LocalPosition().y - static_cast<float>(height) / 2);
            }
            const Rect region = scroll.GetPanel().ClipRegion();
            EXPECT_GE(top, region.y + region.height - 1) << height << " at " << way;
            EXPECT_LE(bottom, region.y + 1) << height << " at " << way;
        }
    }
}

TEST_F(CarouselTableTest, ShortListsHaveNoSpacers) {
    SetItems(3);
    EXPECT_EQ(view.Table().ChildList().size(), 3u);
    SetItems(50);
    SetItems(2);  // the cells come out of the pool
    // Three cells came with the first list and two more with the list of 50; the last list needs
    // no new one.
    EXPECT_EQ(made, 5);
    EXPECT_EQ(view.Table().ChildList().size(), 2u);
    EXPECT_EQ(Seen(), (std::vector{0, 1}));
    controller->Dispose();
    EXPECT_TRUE(view.Table().ChildList().empty());
}

TEST_F(CarouselTableTest, KnowsWhereAnItemIs) {
    SetItems(10);
    EXPECT_EQ(view.GetScrollPosition(1000, 400, 0), 0);
    // The item is brought to the middle of the view: its centre is at 550, less half the view is
    // 350, out of 600 that can be scrolled. Items 0 and 9 would fall outside and are held at 0 and
    // 1. With nothing to scroll the answer is 0, where a division would have 0 below the line.
    EXPECT_NEAR(view.GetScrollPosition(1000, 400, 5), 350 / 600.0f, 0.0001f);
    EXPECT_EQ(view.GetScrollPosition(1000, 400, 9), 1);
    EXPECT_EQ(view.GetScrollPosition(400, 400, 5), 0);
}

TEST_F(CarouselTableTest, ALongWayTakesNoLongerThanAShortOne) {
    for (const int columns : {1, 3, 1}) {
        view.SetColumns(columns);
        SetItems(10000);
        const int rows = (10000 + columns - 1) / columns;
        const float length = scroll.ContentBounds().Size().y;
        for (const float amount : {0.5f, 1.0f, 0.25f, 0.24f, 0.0f}) {
            scroll.SetDragAmount(0, amount, false);
            const int told = refreshed;
            for (int frame = 0; frame < 5; ++frame)
                scene.Frame();
            const auto seen = Seen();
            ASSERT_FALSE(seen.empty()) << amount;
            // Four rows stay in view at the end, so only rows - 4 can pass the top. In one column
            // 0.5 gives 0.5 * 9996 = 4998; two rows either way are allowed.
            EXPECT_NEAR(seen[0], amount * static_cast<float>(rows - 4) * static_cast<float>(columns), 2 * columns);
            for (std::size_t i = 1; i < seen.size(); ++i)
                EXPECT_EQ(seen[i], seen[0] + static_cast<int>(i));
            // A jump from 0 to 0.5 passes thousands of rows. Refreshing fewer than 40 rows' worth
            // of cells shows that they aren't walked through one by one.
            EXPECT_LT(refreshed - told, 40 * columns) << amount;
            EXPECT_NEAR(scroll.ContentBounds().Size().y, length, 1);
        }
    }
}

TEST_F(CarouselTableTest, WhereverItIsScrolledTheItemsFollowEachOther) {
    Random::Seed(5);
    for (int list = 0; list < 60; ++list) {
        const int columns = Random::Range(1, 5), count = Random::Range(1, 400);
        view.SetColumns(columns);
        SetItems(count);
        for (int move = 0; move < 12; ++move) {
            // A draw of 0 takes one of the two ends exactly, which random amounts would hardly
            // hit.
            const float amount = Random::Range(0, 3) ? Random::Range(0.0f, 1.0f) : static_cast<float>(move % 2);
            scroll.SetDragAmount(0, amount, false);
            for (int frame = 0; frame < 12; ++frame)
                scene.Frame();
            const auto seen = Seen();
            SCOPED_TRACE(std::to_string(count) + " in " + std::to_string(columns) + " at " + std::to_string(amount));
            // Only the last row may be partly filled, so three full rows are the least a long list
            // shows.
            ASSERT_GE(static_cast<int>(seen.size()), std::min(count, 3 * columns));
            for (std::size_t i = 0; i < seen.size(); ++i)
                ASSERT_EQ(seen[i], seen[0] + static_cast<int>(i));
            ASSERT_LT(seen.back(), count);
            // Rows are centred on the columns in use: four columns stand at -150, -50, 50 and 150,
            // but two items in four columns at -50 and 50. Active cells outside the seen range
            // aren't checked.
            for (auto* cell : controller->ActiveTableCells())
                if (const int value = cell->Get<Number>().value; value >= seen[0] && value <= seen.back())
                    ASSERT_NEAR(cell->LocalPosition().x, 100 * (value % columns) - 50 * (std::min(columns, count) - 1),
                                1)
                        << value;
            if (amount == 1 || amount == 0)
                ASSERT_EQ(amount == 1 ? seen.back() : seen[0], amount == 1 ? count - 1 : 0);
        }
    }
}
