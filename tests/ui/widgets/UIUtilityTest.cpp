#include "engine/Grid.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Random.h"
#include "engine/Sprite.h"
#include "tests/models/story/StoryTest.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/UINorwendTweenColor.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"

namespace {

class Shelf : public Component {
public:
    Bound<Label> title{"title"}, missing{"missing", Absent};
    Bound<Button> button{"button"};
    Bound<SceneObject> root{"root"};
    BoundList<Sprite> stars{"star", 3};
    Template<Shelf> none{"none", Absent};
    Template<Label> cell{"cell"};
};

class UIUtilityTest : public StoryTest {
protected:
    Shelf& shelf = Build<Shelf>(root, "Shelf");
};

}  // namespace
COMPONENT(Shelf);

TEST_F(UIUtilityTest, WhatIsMissingIsLeftOut) {
    Ref<Label> gone = root.AddChild("gone").Add<Label>();
    gone->GetObject().DestroyNow();
    SceneObject* nothing = nullptr;
    UIUtility::SetActive(nothing, true);
    UIUtility::SetActive(gone, true);
    UIUtility::SetActive(shelf.missing, true);
    UIUtility::SetLabelText(gone, "text");
    UIUtility::SetLabelText(shelf.missing, 5);
    UIUtility::DeleteObject(gone);
    UIUtility::EnableButton(nullptr, true);
    EXPECT_EQ(UIUtility::Instantiate(root, shelf.none), nullptr);
    EXPECT_TRUE(log.Lines().empty());

    UIUtility::SetActive(shelf.title, false);
    EXPECT_FALSE(shelf.title->GetObject().IsActive());
    UIUtility::SetActiveObjects(shelf.stars, false);
    EXPECT_FALSE(shelf.stars[2].GetObject().IsActive());
    UIUtility::SetLabelText(shelf.title, std::uint64_t{12345678901});
    EXPECT_EQ(shelf.title->text, "12345678901");
    UIUtility::SetLabelText(shelf.title, 1.5f);
    EXPECT_EQ(shelf.title->text, "1.5");
}

TEST_F(UIUtilityTest, CopiesStandAtTheirParent) {
    auto& parent = root.AddChild("parent");
    parent.layer = 9;
    auto& source = root.AddChild("source");
    source.SetLocalPosition({5, 5});
    source.AddChild("child");
    auto* copy = UIUtility::Instantiate(parent, source);
    EXPECT_EQ(copy->name, "source");
    EXPECT_EQ(copy->LocalPosition(), Vector3());
    EXPECT_EQ(copy->FindChild("child")->layer, 9);
    auto* cell = UIUtility::Instantiate(parent, shelf.cell);
    EXPECT_EQ(&cell->GetObject(), parent.Children()[1]);

    std::vector<SceneObject*> list{copy};
    UIUtility::DeleteObjects(list);
    EXPECT_TRUE(list.empty());
    EXPECT_EQ(parent.Children().size(), 1u);
    UIUtility::DeleteChildren(parent, true);
    EXPECT_TRUE(parent.Children().empty());
}

// A window gets its width after it has been filled.
TEST_F(UIUtilityTest, CopiesInAListThatGetsWiderHaveTheirFullSize) {
    auto& view = LoadLayout(root, "view.layout", R"(Object
  : Panel clips=yes clipSize=200/300
  Table = Object
    : Table columns=1
  Cell = Object off
    : Widget width=400 height=50
    : Box grow=1/0
    Picture = Widget width=400 height=50
)");
    auto* cell = UIUtility::Instantiate(view.FindChild("Table"), view.FindChild("Cell"));
    cell->SetActive(true);
    scene.Frame();
    EXPECT_EQ(cell->LocalScale(), Vector3(0.5f, 0.5f, 1));
    auto* next = UIUtility::Instantiate(view.FindChild("Table"), cell);
    view.Get<Panel>().SetClipRegion({}, {500, 300});
    view.FindChild("Table")->Get<Table>().Reposition();
    EXPECT_EQ(cell->LocalScale(), Vector3::One());
    EXPECT_EQ(next->LocalScale(), Vector3::One());
}

TEST_F(UIUtilityTest, SpritesWithoutANameAreHidden) {
    auto& sprite = shelf.stars[0];
    UIUtility::SetSprite(sprite, "star");
    UIUtility::SetSprite(sprite, "");
    EXPECT_FALSE(sprite.GetObject().IsActive());
    EXPECT_EQ(sprite.spriteName, "star");
    UIUtility::SetSprite(sprite, "moon", true);
    EXPECT_TRUE(sprite.GetObject().IsActive());
}

TEST_F(UIUtilityTest, MeasuresWhatIsBelow) {
    auto& top = root.AddChild("top");
    EXPECT_EQ(UIUtility::CalculateNextDepth(top), 0);
    auto& widget = top.AddChild("a").Add<Widget>();
    widget.depth = 4;
    widget.SetSize(20, 10);
    widget.GetObject().SetLocalPosition({30, 25});
    EXPECT_EQ(UIUtility::CalculateNextDepth(top), 5);
    Rect rect;
    UIUtility::ApplyMaxRectFromChildren(top, rect);
    EXPECT_EQ(rect, (Rect{20, 15, 40, 30}));  // from the origin on; x and y are the middle
}

TEST_F(UIUtilityTest, RandomNumbersReachBothEnds) {
    Random::Seed(1);
    int low = 0, high = 0;
    for (int i = 0; i < 100; ++i) {
        const int number = UIUtility::Random(-1, 1);
        low += number == -1;
        high += number == 1;
        EXPECT_LE(std::abs(number), 1);
    }
    EXPECT_TRUE(low && high);
    EXPECT_EQ(UIUtility::Random(3, 3), 3);
}

TEST_F(UIUtilityTest, GreyButtonsKeepTheColoursOfTheirLabels) {
    auto& button = *shelf.button;
    auto* label = button.GetObject().FindBelow<Label>();
    label->color = Color{1, 0, 0, 1};
    for (int i = 0; i < 2; ++i)  // the second time changes nothing more
        WidgetExtensions::SetColorRecursive(button, false, Color::White(), Color::Gray());
    EXPECT_EQ(label->color, (Color{0.5f, 0, 0, 1}));
    EXPECT_EQ(button.GetObject().Get<Sprite>().color, Color::Gray());
    WidgetExtensions::SetColorRecursive(button, true, Color::White(), Color::Gray());
    EXPECT_EQ(label->color, (Color{1, 0, 0, 1}));

    EXPECT_EQ(ColorExtensions::Division({1, 1, 1, 1}, {2, 0, 1, 1}), (Color{0.5f, 1, 1, 1}));
    EXPECT_TRUE(log.Contains("入力式:(RGBA(1.000, 1.000, 1.000, 1.000)/RGBA(2.000, 0.000, 1.000, 1.000))"));

    WidgetExtensions::SetColorState(button, Button::State::Disabled, true);
    button.OnHover(true);
    EXPECT_EQ(button.GetState(), Button::State::Disabled);
}

TEST_F(UIUtilityTest, ThrottledColoursEndWhereTheyShould) {
    auto& object = root.AddChild("glow");
    auto& widget = object.Add<Widget>();
    object.Add<UINorwendTweenColor>().WaitTime = 0.5f;
    TweenColor::Begin(object, 1, Color::Black());
    scene.Frame(0.1f);
    const Color first = widget.color;
    EXPECT_NE(first, Color::White());
    scene.Frame(0.1f);
    EXPECT_EQ(widget.color, first);
    widget.SetEnabled(false);
    scene.Frame(2);
    EXPECT_EQ(widget.color, Color::Black());
}

// In the middle of a grid, which no box tells that there are fewer now.
TEST_F(UIUtilityTest, FewerCellsStandInTheMiddleAgain) {
    auto& grid = root.AddChild("grid").Add<Grid>();
    grid.pivot = Pivot::Center;
    grid.cellWidth = 100;
    CellList<Label> cells;
    const auto show = [&](const std::vector<int>& numbers) {
        cells.Show(grid, shelf.cell, numbers, [](Label& cell, int number) { cell.text = std::to_string(number); });
        scene.Frame(0.1f);
    };
    show({1, 2, 3});
    show({4, 5});
    ASSERT_EQ(cells.size(), 2u);
    EXPECT_EQ(cells[0].GetObject().LocalPosition().x, -50);
    EXPECT_EQ(cells[1].GetObject().LocalPosition().x, 50);
}
