#include "engine/ComponentType.h"
#include "engine/Widget.h"
#include "tests/GameTest.h"
#include "ui/widgets/UISelectList.h"

class NumberCell : public UISelectListCell<int> {
    void OnDefaultBuild() override { GetObject().Require<Widget>().SetSize(100, 50); }
    void Draw(const Row&) override {}
};
class NumberList : public UISelectList<int, NumberCell> {};
COMPONENT(NumberCell);
COMPONENT(NumberList);

class UISelectListTest : public GameTest, public Tracked {
protected:
    void Setup(std::size_t limit, std::optional<std::size_t> selected = {}) {
        list.Setup({10, 20, 30, 40}, limit, selected);
        Frames(2);
    }
    void Touch(int number) {
        for (auto* cell : list.GetObject().FindAllBelow<NumberCell>())
            if (cell->ShownRow() && cell->ShownRow()->Data == number)
                return cell->OnSelected(cell->ShownRow());
        ADD_FAILURE() << number;
    }
    NumberList& list = Open<NumberList>();
};

TEST_F(UISelectListTest, SeveralAreNumberedInTheirOrder) {
    Setup(3);
    for (const int number : {40, 10, 30, 20})  // one too many
        Touch(number);
    EXPECT_EQ(list.SelectingItems(), (std::vector<int>{40, 10, 30}));
    Touch(10);
    Touch(20);
    EXPECT_EQ(list.SelectingItems(), (std::vector<int>{40, 30, 20}));
}

TEST_F(UISelectListTest, OneTakesThePlaceOfAnother) {
    Setup(1, 1);
    EXPECT_EQ(list.SelectingItems(), (std::vector<int>{20}));
    list.CanSelect = {this, [](const int& number) { return number != 30; }};
    Touch(30);  // refused: the old choice stays
    EXPECT_EQ(list.SelectingItems(), (std::vector<int>{20}));
    Touch(40);
    EXPECT_EQ(list.SelectingItems(), (std::vector<int>{40}));
    Touch(40);
    EXPECT_TRUE(list.SelectingItems().empty());
}
