#include "engine/Sprite.h"
#include "tests/GameTest.h"
#include "ui/widgets/UILineUp.h"

namespace {

class UILineUpTest : public GameTest {
protected:
    UILineUpItem& Item(int width, int height, int index) {
        auto& item = line.GetObject().AddChild("item").Add<UILineUpItem>();
        item.SetUp(width, height, index, 0);
        return item;
    }
    std::string Places() {
        line.Reposition();
        std::string places;
        for (const auto* item : line.GetObject().Children()) {
            const Vector3 place = item->LocalPosition();
            places += std::to_string(static_cast<int>(place.x)) + "," + std::to_string(static_cast<int>(place.y)) + " ";
        }
        return places;
    }
    UILineUp& line = ui.AddChild("line").Add<UILineUp>();
};

}  // namespace

TEST_F(UILineUpTest, StandsItemsInARow) {
    for (int i = 0; i < 3; ++i)
        Item(100, 50, -i);  // sorted by their index, not as they were made
    line.m_itemSpaceX = 10;
    EXPECT_EQ(Places(), "275,0 165,0 55,0 ");
    EXPECT_EQ(line.Width(), 330);
    line.m_centeringX = true;
    EXPECT_EQ(Places(), "110,0 0,0 -110,0 ");
    line.m_centeringX = false;
    auto& sprite = Build<Sprite>(ui, "plate");
    sprite.SetSize(240, 10);
    line.targetSprite.Set(&sprite.GetObject());
    line.autoAdjustToFit = true;
    EXPECT_EQ(Places(), "200,0 120,0 40,0 ");
    EXPECT_EQ(line.Width(), 240);
}

TEST_F(UILineUpTest, BreaksLinesInEveryDirection) {
    for (int i = 0; i < 3; ++i)
        Item(100, i == 1 ? 80 : 40, i);
    line.m_maxPerLine = 2;
    using enum UILineUp::Arrangement;
    const std::pair<UILineUp::Arrangement, const char*> cases[] = {
        {Right_Down, "50,0 150,0 50,-80 "}, {Right_Up, "50,0 150,0 50,80 "},      {Left_Down, "-50,0 -150,0 -50,-80 "},
        {Left_Up, "-50,0 -150,0 -50,80 "},  {Down_Right, "0,-20 0,-80 100,-20 "}, {Down_Left, "0,-20 0,-80 -100,-20 "},
        {Up_Right, "0,20 0,80 100,20 "},    {Up_Left, "0,20 0,80 -100,20 "}};
    for (const auto& [arrangement, places] : cases) {
        line.arrangement = arrangement;
        EXPECT_EQ(Places(), places) << static_cast<int>(arrangement);
    }
}

TEST_F(UILineUpTest, AnItemTakesTheSizeOfItsOwnLineUp) {
    Item(100, 40, 0);
    auto& outer = ui.AddChild("outer").AddChild("item");
    outer.SetActive(false);
    auto& item = outer.Add<UILineUpItem>();
    item.m_zodoLineUp.Set(&line.GetObject());
    outer.SetActive(true);
    line.Reposition();
    EXPECT_EQ(item.m_width, 100);
    EXPECT_EQ(item.m_height, 40);
}
