#include "engine/Anchors.h"
#include "engine/Box.h"
#include "engine/Button.h"
#include "engine/DragObject.h"
#include "engine/Grid.h"
#include "engine/InputField.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/PopupList.h"
#include "engine/ScrollView.h"
#include "engine/Spring.h"
#include "engine/Sprite.h"
#include "engine/TextLayout.h"
#include "engine/Texture.h"
#include "engine/Toggle.h"
#include "engine/Tween.h"
#include "tests/models/story/StoryTest.h"

namespace {

class WidgetTest : public StoryTest {
protected:
    WidgetTest() { Display::SetSize({1920, 1080}); }
    SceneObject& AddBox(SceneObject& parent, const char* name, int width, int height) {
        auto& object = parent.AddChild(name);
        object.Add<Widget>().SetSize(width, height);
        return object;
    }
    std::string Places(const Arrangement& arrangement) {
        std::string places;
        for (auto* child : arrangement.ChildList()) {
            const Vector3 place = child->LocalPosition();
            places += child->name + "(" + std::to_string(Maths::RoundToInt(place.x)) + "," +
                      std::to_string(Maths::RoundToInt(place.y)) + ")";
        }
        return places;
    }
};

}  // namespace

TEST_F(WidgetTest, TogglesOfAGroupTellOfEachChange) {
    std::vector<Toggle*> toggles;
    for (const char* name : {"a", "b", "c"}) {
        auto& toggle = root.AddChild(name).Add<Toggle>();
        toggle.group = 1;
        toggle.onChange.Add(&toggle,
                            [] { Tell(Toggle::current->GetObject().name + (Toggle::current->IsOn() ? "+" : "-")); });
        toggles.push_back(&toggle);
    }
    toggles[0]->startsActive = true;
    scene.Frame();
    EXPECT_EQ(Told(), "a+ b- c-");
    toggles[1]->OnClick();
    EXPECT_EQ(Told(), "a- b+");
    toggles[1]->OnClick();  // one stays on
    toggles[1]->Set(true);
    EXPECT_EQ(Told(), "");
    toggles[2]->Set(true, false);
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(Toggle::ActiveOne(1), toggles[2]);
    toggles[2]->Set(false);
    EXPECT_EQ(Told(), "c-");
    EXPECT_EQ(Toggle::ActiveOne(1), nullptr);
    EXPECT_TRUE(Toggle::current == nullptr);
}

TEST_F(WidgetTest, AToggleThatCodeHasChosenSaysNothingOfItsBeginning) {
    std::vector<Toggle*> toggles;
    for (const char* name : {"first", "asked"}) {
        auto& toggle = root.AddChild(name).Add<Toggle>();
        toggle.group = 1;
        toggle.onChange.Add(&toggle, [] { Tell(Toggle::current->GetObject().name); });
        toggles.push_back(&toggle);
    }
    toggles[0]->startsActive = true;
    toggles[1]->Set(true, false);
    scene.Frame();
    EXPECT_TRUE(toggles[1]->IsOn() && !toggles[0]->IsOn());
    EXPECT_EQ(Told(), "");
}

// Nobody comes back switched on beside the one that was chosen meanwhile.
TEST_F(WidgetTest, ToggleSwitchesOffThoseBesideItThatAreHidden) {
    std::vector<Toggle*> toggles;
    for (const char* name : {"begins", "chosen", "asked"}) {
        auto& toggle = root.AddChild(name).Add<Toggle>();
        toggle.group = Toggle::kNeighbours;
        toggles.push_back(&toggle);
    }
    toggles[0]->startsActive = true;
    toggles[0]->GetObject().SetActive(false);
    scene.Frame();
    toggles[1]->OnClick();
    toggles[1]->GetObject().SetActive(false);
    toggles[2]->OnClick();
    for (auto* toggle : toggles)
        toggle->GetObject().SetActive(true);
    scene.Frame();
    EXPECT_FALSE(toggles[0]->IsOn());
    EXPECT_FALSE(toggles[1]->IsOn());
    EXPECT_TRUE(toggles[2]->IsOn());
}

TEST_F(WidgetTest, CopyOfARunningToggleGoesOn) {
    auto& toggle = Build<Toggle>(root, "toggle");
    scene.Frame();
    toggle.Set(true);
    auto& copy = Copy(toggle.GetObject(), root).Get<Toggle>();
    copy.onChange.Set(&copy, [] { Tell("copy"); });
    scene.Frame();
    EXPECT_TRUE(copy.IsOn());
    EXPECT_EQ(Told(), "");
}

TEST_F(WidgetTest, LookHitBoxAndFlagOfAButtonAreThreeSwitches) {
    auto& button = Build<Button>(root, "OnClickBuy");
    auto& sprite = button.GetObject().Get<Sprite>();
    const Color normal = sprite.color;
    sprite.spriteName = "plate";
    button.disabledSprite = "grey";
    button.onClick.Add(&button, [] { Tell(Button::current->GetObject().name); });
    button.SetState(Button::State::Disabled, true);
    EXPECT_EQ(sprite.color, button.disabledColor);
    EXPECT_EQ(sprite.spriteName, "grey");
    button.OnClick();
    EXPECT_EQ(Told(), "OnClickBuy");
    EXPECT_TRUE(button.IsClickable());
    button.SetClickable(false);
    EXPECT_FALSE(button.GetObject().Get<HitBox>().IsEnabled());
    button.SetClickable(true, true);
    EXPECT_EQ(sprite.color, normal);
    EXPECT_EQ(sprite.spriteName, "plate");
    button.OnPress(true);
    scene.Frame(1);
    EXPECT_EQ(sprite.color, button.pressed);
    button.GetObject().SetActive(false);
    EXPECT_EQ(sprite.color, normal);
    button.OnClick();
    EXPECT_EQ(Told(), "");
}

TEST_F(WidgetTest, AButtonLeavesItsSpriteToWhoeverChangesIt) {
    auto& button = Build<Button>(root, "OnClickAutopilot");
    auto& sprite = button.GetObject().Get<Sprite>();
    sprite.spriteName = "off";
    button.OnHover(true);
    sprite.spriteName = "on";
    button.OnHover(false);
    EXPECT_EQ(sprite.spriteName, "on");
}

TEST_F(WidgetTest, GridsAndTablesLeaveOutTheInactive) {
    auto& gridObject = root.AddChild("grid");
    auto& grid = gridObject.Add<Grid>();
    grid.maxPerLine = 2;
    grid.cellWidth = 10;
    grid.cellHeight = 20;
    for (const char* name : {"d", "x", "b", "c"})
        gridObject.AddChild(name);
    gridObject.FindChild("x")->SetActive(false);
    grid.onReposition = {&grid, [] { Tell("laid out"); }};
    scene.Frame();
    EXPECT_EQ(Told(), "laid out");
    EXPECT_EQ(Places(grid), "d(0,0)b(10,0)c(0,-20)");
    grid.sorting = Arrangement::Sorting::Custom;
    grid.onCustomSort = {&grid, [](SceneObject* a, SceneObject* b) { return a->name < b->name; }};
    grid.repositionNow = true;
    scene.Frame();
    EXPECT_EQ(Places(grid), "b(0,0)c(10,0)d(0,-20)");

    auto& tableObject = root.AddChild("table");
    auto& table = tableObject.Add<Table>();
    table.padding = {5, 1};
    AddBox(tableObject, "a", 100, 20);
    AddBox(tableObject, "b", 50, 40);
    AddBox(tableObject, "c", 60, 10);
    table.Reposition();  // no columns: one row; each cell has its padding on both sides
    EXPECT_EQ(Places(table), "a(55,-11)b(140,-21)c(205,-6)");
    table.columns = 2;
    table.Reposition();
    EXPECT_EQ(Places(table), "a(55,-11)b(140,-21)c(35,-48)");
    table.direction = Table::Direction::Up;
    table.Reposition();
    EXPECT_EQ(Places(table), "a(55,31)b(140,21)c(35,48)");
}

TEST_F(WidgetTest, BoxesShareTheirRoom) {
    auto& row = LoadLayout(root, "row.layout", R"(Row gap=10 least=500/50
  Name = Label size=20 text=一 grow=0/0
  Rest = Widget
    : Box grow=1/1 columns=1
    Picture = Widget width=50 height=300
  Icon = Widget width=60 height=40
)");
    auto& label = row.FindChild("Name")->Get<Label>();
    const auto& rest = row.FindChild("Rest")->Get<Widget>();
    const auto& icon = *row.FindChild("Icon");
    EXPECT_EQ(rest.Width(), 500 - 20 - 60 - 20);
    EXPECT_EQ(rest.Height(), 300);
    EXPECT_EQ(icon.LocalPosition(), Vector3(220, 0));
    scene.Frame();
    label.text = "一二";
    label.LineCount();  // as it is drawn
    scene.Frame();
    EXPECT_EQ(rest.Width(), 500 - 40 - 60 - 20);
    rest.GetObject().SetActive(false);
    scene.Frame();
    EXPECT_EQ(icon.LocalPosition(), Vector3(25, 0));  // both in the middle
    icon.Get<Widget>().SetWidth(100);
    scene.Frame();
    EXPECT_EQ(label.GetObject().LocalPosition(), Vector3(-75, 0));  // its left side
}

TEST_F(WidgetTest, WhatSwellsMovesNothingBesideIt) {
    auto& row = LoadLayout(root, "row.layout", R"(Row gap=0
  Cell*3 = Widget width=100 height=50
)");
    const auto& last = *row.FindChild("Cell2");
    const Vector3 place = last.LocalPosition();
    TweenScale::Begin(*row.FindChild("Cell1"), 1, Vector3::One()).from = Vector3(0.5f, 0.5f, 1);
    scene.Frame();
    ASSERT_LT(row.FindChild("Cell1")->LocalScale().x, 1);
    row.Get<Box>().ArrangeAlone();
    EXPECT_EQ(last.LocalPosition(), place);
}

TEST_F(WidgetTest, ARowFoldsBeforeItGetsTooSmall) {
    auto& frame = LoadLayout(root, "row.layout", R"(Column grow=0/0
  Row = Row folds=0.8 gap=0
    Cell*6 = Widget width=100 height=50
)");
    const auto placesAt = [&](float width) {
        frame.Get<Box>().ArrangeAlone(width);
        std::set<std::pair<float, float>> places;
        for (const char* cell : {"Row/Cell0", "Row/Cell3", "Row/Cell5"}) {
            const Vector3 place = frame.FindChild(cell)->LocalPosition();
            places.emplace(place.x, place.y);
        }
        return places;
    };
    using Places = std::set<std::pair<float, float>>;
    EXPECT_EQ(placesAt(600), (Places{{-250, 0}, {50, 0}, {250, 0}}));
    EXPECT_EQ(placesAt(480), (Places{{-250, 0}, {50, 0}, {250, 0}}));
    EXPECT_EQ(frame.FindChild("Row")->LocalScale().x, 0.8f);
    EXPECT_EQ(placesAt(300), (Places{{-100, 25}, {-100, -25}, {100, -25}}));
    EXPECT_EQ(frame.FindChild("Row")->LocalScale().x, 1);
}

TEST_F(WidgetTest, WhatIsLeftForTheLastRowStandsInItsMiddle) {
    auto& frame = LoadLayout(root, "row.layout", R"(Column grow=0/0
  Row = Row folds=0.8 gap=20
    Cell*3 = Widget width=100 height=50
)");
    frame.Get<Box>().ArrangeAlone(250);
    EXPECT_EQ(frame.FindChild("Row/Cell0")->LocalPosition().x, -60);
    EXPECT_EQ(frame.FindChild("Row/Cell2")->LocalPosition().x, 0);
}

TEST_F(WidgetTest, AnyRowFoldsBeforeNobodyCanReadIt) {
    auto& frame = LoadLayout(root, "row.layout", R"(Column grow=0/0
  Row = Row gap=0
    Cell*4 = Widget width=100 height=50
)");
    const auto& first = *frame.FindChild("Row/Cell0");
    const auto& last = *frame.FindChild("Row/Cell3");
    frame.Get<Box>().ArrangeAlone(360);
    EXPECT_EQ(first.LocalPosition().y, last.LocalPosition().y);
    frame.Get<Box>().ArrangeAlone(200);
    EXPECT_EQ(first.LocalPosition(), Vector3(-50, 25));
    EXPECT_EQ(last.LocalPosition(), Vector3(50, -25));
}

TEST_F(WidgetTest, ABoxCanBeAnotherOneOnAnUprightScreen) {
    auto& row = LoadLayout(root, "row.layout", R"(Row gap=0 grow=0/0
  : Upright columns=1
  Cell*2 = Widget width=100 height=50
)");
    const auto firstOn = [&](Vector2 screen) {
        Display::SetSize(screen);
        row.Get<Box>().ArrangeAlone();
        return row.FindChild("Cell0")->LocalPosition();
    };
    EXPECT_EQ(firstOn({1080, 2340}), Vector3(0, 25));
    EXPECT_EQ(firstOn({1920, 1080}), Vector3(-50, 0));
}

TEST_F(WidgetTest, SmallTextsAreLargerOnAnUprightScreenWhereTheirWordsStayWhole) {
    constexpr int kSmall = 18;
    Display::SetSize({540, 1170});
    auto& label = Build<Label>(root, "label");
    label.fontSize = kSmall;
    label.text = "Undertow";
    label.overflow = Label::Overflow::ResizeFreely;
    const int width = static_cast<int>(label.PrintedSize().x);
    label.overflow = Label::Overflow::ResizeHeight;
    label.SetSize(width + 2, 100);
    const int readable = label.GetLayout().fontSize;
    EXPECT_GT(readable, kSmall);
    label.SetSize(width - 2, 100);
    EXPECT_LT(label.GetLayout().fontSize, readable);
    EXPECT_EQ(label.GetLayout().lines.size(), 1u);
}

TEST_F(WidgetTest, ABoxCanHaveAnotherSizeOnAnUprightScreen) {
    auto& plate = LoadLayout(root, "plate.layout", R"(Widget
  : Box size=200/50
  : Upright size=300/70
)");
    const auto sizeOn = [&](Vector2 screen) {
        Display::SetSize(screen);
        plate.Get<Box>().ArrangeAlone();
        return Vector2{plate.Get<Widget>().LocalRect().width, plate.Get<Widget>().LocalRect().height};
    };
    EXPECT_EQ(sizeOn({1080, 2340}), (Vector2{300, 70}));
    EXPECT_EQ(sizeOn({1920, 1080}), (Vector2{200, 50}));
}

TEST_F(WidgetTest, AThumbFindsButtonsOnAnUprightScreenWhereTheyHaveRoom) {
    auto& row = LoadLayout(root, "row.layout", R"(Object
  : Box
  Widget
    : Button
    : Box least=200/56
  Widget
    : Button
    : Box least=200/56
    : Upright most=0/60
  Widget
    : Button
    : Box least=40/36
  Widget
    : Box least=200/56
)");
    const auto heightsOn = [&](Vector2 screen) {
        Display::SetSize(screen);
        row.Get<Box>().ArrangeAlone();
        std::vector<int> heights;
        for (const auto* part : row.Children())
            heights.push_back(part->Get<Widget>().Height());
        return heights;
    };
    EXPECT_EQ(heightsOn({1080, 2340}), (std::vector{80, 60, 36, 56}));
    EXPECT_EQ(heightsOn({1920, 1080}), (std::vector{56, 56, 36, 56}));
}

TEST_F(WidgetTest, AnUprightScreenMayLimitHowWideATextIs) {
    auto& row = LoadLayout(root, "row.layout", R"(Object
  : Box
  Words = Object
    : Label text="Drive off five Ember Foxes in Foxes' Hollow." fontSize=22 overflow=ResizeHeight
    : Box
    : Upright most=300/0
)");
    const auto linesOn = [&](Vector2 screen) {
        Display::SetSize(screen);
        row.Get<Box>().ArrangeAlone();
        return row.FindDescendant("Words")->Get<Label>().GetLayout().lines.size();
    };
    EXPECT_EQ(linesOn({1920, 1080}), 1u);
    EXPECT_GT(linesOn({1080, 2340}), 1u);
}

TEST_F(WidgetTest, WhatScrollsSidewaysKeepsItsSize) {
    auto& frame = LoadLayout(root, "frame.layout", R"(Object
  : Box
  View = Object
    : Panel clips=yes
    : ScrollView movement=Unrestricted
    : Box layers=yes grow=1/1 size=300/300 least=300/120
    Chart = Widget width=2000 height=900
)");
    frame.Get<Box>().ArrangeAlone(400);
    EXPECT_EQ(frame.FindChild("View")->LocalScale(), Vector3::One());
    EXPECT_EQ(frame.FindChild("View")->Get<Panel>().ClipRegion().width, 400);
}

TEST_F(WidgetTest, AListIsAsWideAsItsView) {
    auto& screen = LoadLayout(root, "screen.layout", R"(Screen
  Frame = Column
    Scroll size=760/600
      List = Lines
        Entry*2 = Cell
      Other = Cell
)");
    const auto& frame = *screen.FindChild("Frame");
    auto& list = *frame.FindDescendant("List");
    auto& entry = *list.FindChild("Entry0");
    const auto expectFits = [&](const char* when) {
        for (int i = 0; i < 3; ++i)
            scene.Frame();
        const Rect view = entry.FindAbove<ScrollView>()->GetPanel().ClipRegion(),
                   cell = entry.Get<Widget>().LocalRect();
        EXPECT_EQ(frame.LocalScale(), Vector3::One()) << when;
        EXPECT_EQ(cell.width, view.width) << when;
        EXPECT_EQ(list.LocalPosition().x + entry.LocalPosition().x, view.x + view.width / 2) << when;
    };
    entry.SetActive(true);
    expectFits("on a wide screen");
    Display::SetSize({540, 1080});
    expectFits("on a narrow one");
    list.FindChild("Entry1")->SetActive(true);
    list.Get<Table>().repositionNow = true;
    screen.Get<Box>().Reposition();
    expectFits("with a new entry");
    Display::SetSize({1000, 1080});
    expectFits("on a wider one");
}

TEST_F(WidgetTest, ANewTileTakesItsPlaceBeforeItIsMeasured) {
    Display::SetSize({500, 1000});
    auto& screen = LoadLayout(root, "screen.layout", R"(Screen
  Frame = Column
    Scroll size=400/600
      Tiles = Object
        : Table columns=2
        Tile*3 = Widget width=230 height=100
      Other = Cell
)");
    auto& tiles = *screen.FindDescendant("Tiles");
    auto& last = *tiles.FindChild("Tile2");
    last.SetActive(false);
    scene.Frame();
    last.SetLocalPosition({});
    last.SetActive(true);
    tiles.Get<Table>().repositionNow = true;
    screen.Get<Box>().Reposition();
    EXPECT_EQ(screen.FindChild("Frame")->LocalScale(), Vector3::One());
}

TEST_F(WidgetTest, WhatDoesNotFitGetsSmallerAsAWhole) {
    auto& screen = LoadLayout(root, "screen.layout", R"(Object
  : Panel
  : Box layers=yes
  Cover = Widget width=9000 height=9000
  Wide = Object
    : Box columns=1
    Picture = Widget width=3840 height=100
  Text = Object
    : Label text="a long line" fontSize=1000
    : Box
)");
    EXPECT_EQ(screen.FindChild("Cover")->LocalScale(), Vector3::One());
    EXPECT_EQ(screen.FindChild("Wide")->LocalScale(), Vector3(0.5f, 0.5f, 1));
    EXPECT_EQ(screen.FindChild("Text")->LocalScale(), Vector3::One());  // a text has smaller letters
    EXPECT_EQ(screen.FindChild("Text")->Get<Label>().Width(), 1920);
    screen.FindChild("Wide/Picture")->Get<Widget>().SetWidth(1000);
    scene.Frame();
    EXPECT_EQ(screen.FindChild("Wide")->LocalScale(), Vector3::One());
}

TEST_F(WidgetTest, ScrollViewKeepsItsContentAndBars) {
    auto& view = Build<ScrollView>(root, "view");
    auto& panel = view.GetObject().Require<Panel>();
    panel.clips = true;
    panel.SetClipRegion({}, {100, 100});
    view.verticalScrollBar.Set(&Build<ScrollBar>(root, "bar").GetObject());
    for (int i = 0; i < 5; ++i)
        AddBox(view.GetObject(), "cell", 100, 60).SetLocalPosition({0, -60.0f * static_cast<float>(i)});
    scene.Frame();
    view.ResetPosition();
    const auto top = [&] { return panel.ClipRegion().y + 100; };
    EXPECT_EQ(top(), 30);
    EXPECT_EQ(view.verticalScrollBar->Value(), 0);
    EXPECT_NEAR(view.verticalScrollBar->BarSize(), 1 / 3.0f, 0.001f);
    view.SetDragAmount(0, 1, true);
    EXPECT_EQ(top(), -170);
    EXPECT_EQ(view.verticalScrollBar->Value(), 1);
    view.verticalScrollBar->SetValue(0.5f);
    EXPECT_EQ(top(), -70);

    view.onDragStarted.Add(&view, &ScrollView::UpdateScrollBars);
    auto& forwarder = view.GetObject().FindChild("cell")->Add<DragForwarder>();
    forwarder.OnPress(true);
    forwarder.OnDrag({0, 500});  // far past the end
    EXPECT_TRUE(view.IsDragging());
    forwarder.OnPress(false);
    for (int i = 0; i < 200; ++i)
        scene.Frame();
    EXPECT_NEAR(top(), -170, 0.01f);

    forwarder.OnPress(true);
    forwarder.OnDrag({0, -60});
    for (int i = 0; i < 30; ++i)
        scene.Frame();
    const float resting = top();
    forwarder.OnPress(false);
    for (int i = 0; i < 30; ++i)
        scene.Frame();
    EXPECT_NEAR(top(), resting, 1) << "a finger that rests before it lifts throws nothing";

    for (auto* cell : view.GetObject().Children())
        cell->SetActive(false);
    view.ResetPosition();
    EXPECT_EQ(view.verticalScrollBar->BarSize(), 1);
}

TEST_F(WidgetTest, CentringReportsDragsAndCode) {
    auto& view = Build<ScrollView>(root, "view");
    view.movement = ScrollView::Movement::Horizontal;
    auto& panel = view.GetObject().Require<Panel>();
    panel.clips = true;
    panel.SetClipRegion({}, {100, 100});
    auto& pages = view.GetObject().AddChild("pages");
    for (int i = 0; i < 3; ++i)
        AddBox(pages,
               i == 0   ? "first"
               : i == 1 ? "second"
                        : "third",
               100, 100)
            .SetLocalPosition({100.0f * static_cast<float>(i), 0});
    auto& center = pages.Add<CenterOnChild>();
    struct Listener : Tracked {
        void OnCenter(SceneObject* page) { Tell(page->name); }
    } listener;
    center.onCenter.Add(&listener, &Listener::OnCenter);
    center.onFinished = {&listener, [] { Tell("rest"); }};
    center.CenterOn(pages.Children()[2]);
    scene.Frame(0);  // a view that is new comes to its start, unless it is on its way elsewhere
    for (int i = 0; i < 200; ++i)
        scene.Frame();
    EXPECT_NEAR(panel.clipOffset->x, 200, 0.01f);
    view.Press(true);
    view.Drag({80, 0});
    view.Press(false);
    EXPECT_EQ(center.CenteredObject(), pages.Children()[1]);
    EXPECT_EQ(Told(), "third rest second");
    scene.Frame();
    view.Press(true);  // a tap on a page that still slides
    scene.Frame();
    const float held = panel.clipOffset->x;
    scene.Frame();
    EXPECT_EQ(panel.clipOffset->x, held);
    view.Press(false);
    for (int i = 0; i < 200; ++i)
        scene.Frame();
    EXPECT_NEAR(panel.clipOffset->x, 100, 0.01f);
    pages.Children()[2]->SetActive(false);
    view.SetDragAmount(1, 0, true);
    EXPECT_NEAR(panel.clipOffset->x, 100, 0.01f) << "there is nothing behind the last page";
}

TEST_F(WidgetTest, AViewThatScrollsGoesOnWhereItsBoxHasMovedIt) {
    auto& screen = LoadLayout(root, "screen.layout", R"(Column
  Above = Widget width=100 height=50
  View = Widget width=100 height=100
)");
    auto& view = *screen.FindChild("View");
    screen.Get<Box>().ArrangeAlone();
    SpringPanel::Begin(view, view.LocalPosition() + Vector3{0, 30, 0}, 30);
    screen.FindChild("Above")->Get<Widget>().SetSize(100, 150);
    screen.Get<Box>().ArrangeAlone();
    EXPECT_NEAR(view.Get<SpringPanel>().target.y, view.LocalPosition().y + 30, 0.01f);
}

TEST_F(WidgetTest, SlidersFollowTheFinger) {
    auto& slider = Build<Slider>(root, "slider");
    slider.background->SetSize(200, 20);
    slider.numberOfSteps = 5;
    slider.onChange.Add(&slider, [] { Tell(std::to_string(ProgressBar::current->Value()).substr(0, 4)); });
    slider.SetValue(0);
    slider.SetValue(0);
    Interface::touchPosition =
        Display::Size() / 2 + Vector2(slider.background->GetObject().Position()) + Vector2{45, 0};
    slider.OnPress(true);
    EXPECT_EQ(Told(), "0.00 0.75");
    slider.SetValue(2, false);
    EXPECT_EQ(slider.Value(), 1);
    EXPECT_EQ(Told(), "");
}

TEST_F(WidgetTest, InputFieldsCountAsThePlayerDoes) {
    auto& field = Build<InputField>(root, "field");
    field.characterLimit = 4;
    field.defaultText = "name";
    field.onChange.Add(&field, [] { Tell(InputField::current->Value()); });
    field.onSubmit.Add(&field, [] { Tell("submit"); });
    field.SetSelected(true);
    field.Insert("a\x01\xff");
    field.Insert("\U0001F600\U0001F601");  // two units each: the second would be half inside
    EXPECT_EQ(Told(), "a\uFFFD a\uFFFD\U0001F600");
    field.DeleteBack();
    field.Submit();
    EXPECT_EQ(Told(), "a\uFFFD submit");
    field.SetValue("");
    EXPECT_EQ(field.label->text, "");
    field.GetObject().SetActive(false);
    EXPECT_TRUE(InputField::selection == nullptr);
    EXPECT_EQ(field.label->text, "name");

    const std::tuple<InputField::Validation, const char*, const char*> cases[] = {
        {InputField::Validation::Integer, "-1-2x3", "-123"},
        {InputField::Validation::Float, "1.5.2", "1.52"},
        {InputField::Validation::Username, "aB 1", "a1"},
        {InputField::Validation::Filename, "../a:b", "..ab"},
    };
    for (const auto& [validation, text, accepted] : cases) {
        field.validation = validation;
        field.SetValue(text);
        EXPECT_EQ(field.Value(), accepted);
    }
}

TEST_F(WidgetTest, WritingMovesNothingAndKeepsItsLetters) {
    auto& frame = LoadLayout(root, "chat.layout", R"(Column grow=0/0
  Row = Row
    Line = InputField width=300 text="Say something"
    Send = Button text=Send
  Box = TextField least=300/120
)");
    const auto& send = *frame.FindChild("Row/Send");
    frame.Get<Box>().ArrangeAlone();
    scene.Frame();
    const Vector3 place = send.Position();
    const int letters = frame.FindChild("Row/Line/Text")->Get<Label>().GetLayout().fontSize;
    const std::string words = "It was green and this long, and Rowan ate it before I could show anybody. ";
    for (const char* name : {"Row/Line", "Box"}) {
        auto& field = frame.FindChild(name)->Get<InputField>();
        field.SetSelected(true);
        for (int i = 0; i < 5; ++i) {
            field.Insert(words);
            frame.Get<Box>().Reposition();
            scene.Frame();
            const TextLayout& seen = field.label->GetLayout();
            EXPECT_EQ(seen.fontSize, letters) << name;
            EXPECT_LE(seen.size.y, field.label->Height()) << name;
            EXPECT_TRUE(seen.plainText.ends_with("anybody. ") || seen.plainText.ends_with("anybody.")) << name;
            EXPECT_EQ(send.Position(), place) << name;
        }
        field.SetSelected(false);
        EXPECT_TRUE(field.label->text->starts_with("It was green")) << name;
    }
}

TEST_F(WidgetTest, ANumberCountsOnceItIsWritten) {
    auto& field = Build<InputField>(root, "field");
    field.startsAnew = true;
    field.SetValue("1");
    field.onFinish.Add(&field, [&field] {
        Tell(field.Value());
        field.SetValue("9", false);  // the most
    });
    field.SetSelected(true);
    field.Insert("2");
    field.DeleteBack();
    field.Insert("2");
    field.Insert("0");
    field.SetValue("5");  // somebody else's news
    EXPECT_EQ(Told(), "");
    field.SetSelected(false);
    EXPECT_EQ(Told(), "20");
    EXPECT_EQ(field.Value(), "9");
    field.SetSelected(true);
    field.Submit();  // nothing was written
    EXPECT_EQ(Told(), "");
}

TEST_F(WidgetTest, PopupListsGiveTheChosenText) {
    auto& list = Build<PopupList>(root, "list");
    list.AddItem("Level");
    list.AddItem("Name", 7);
    list.onChange.Add(&list, [] { Tell(PopupList::current->Value()); });
    list.OnClick();
    list.GetObject().FindDescendant("Name")->Get<Button>().OnClick();
    EXPECT_EQ(Told(), "Name");
    EXPECT_FALSE(list.IsOpen());
    EXPECT_EQ(list.SelectedIndex(), 1);
    EXPECT_EQ(std::any_cast<int>(list.Data()), 7);
    list.OnClick();
    Interface::onTap.Raise(nullptr);
    EXPECT_FALSE(list.IsOpen());
}

TEST_F(WidgetTest, PopupListsTellItemsWithTheSameTextApart) {
    auto& list = Build<PopupList>(root, "list");
    list.onOpening = {&list, [&list] {
                          list.Clear();
                          for (const int id : {1, 2, 3})
                              list.AddItem(id == 1 ? "All" : "Ada", id);
                      }};
    list.onChange.Add(&list, [] { Tell(std::to_string(std::any_cast<int>(PopupList::current->Data()))); });
    for (const std::size_t row : {1, 2, 2, 0}) {
        list.OnClick();
        list.GetObject().FindBelow<ScrollView>()->GetObject().FindAllBelow<Button>()[row]->OnClick();
    }
    EXPECT_EQ(Told(), "2 3 1");
}

TEST_F(WidgetTest, PopupListsOpenWhereThereIsRoomAndScrollWhereThereIsNone) {
    auto& top = root.AddChild("UIRoot");
    const float edge = top.Add<InterfaceRoot>().Size().y / 2;
    auto& list = Build<PopupList>(top, "list");
    const auto open = [&](float y, int count) {
        list.CloseSelf();
        list.Clear();
        for (int i = 0; i < count; ++i)
            list.AddItem(std::to_string(i));
        list.GetObject().SetLocalPosition({0, y});
        list.Show();
        scene.Frame();
        const auto& view = *list.GetObject().FindBelow<ScrollView>();
        const Rect seen = view.GetPanel().ClipRegion();
        const float bottom = view.GetObject().ToWorld({0, seen.y}).y, top = bottom + seen.height;
        EXPECT_GE(bottom, -edge - 1);
        EXPECT_LE(top, edge + 1);
        const auto& first = *view.GetObject().FindDescendant("0");
        EXPECT_NEAR(first.Position().y + first.Get<Widget>().LocalRect().height / 2, top, 1);
        return bottom < y ? "below" : "above";
    };
    EXPECT_STREQ(open(0, 3), "below");
    EXPECT_STREQ(open(40 - edge, 3), "above");
    EXPECT_STREQ(open(100, 50), "below");
}

TEST_F(WidgetTest, TweensPlayBothWaysAndMayStartAgain) {
    auto& object = AddBox(root, "box", 10, 10);
    auto& tween = TweenAlpha::Begin(object, 0.5f, 0);
    tween.onFinished.Set(&tween, [] { Tell(static_cast<TweenAlpha&>(*Tween::current).Get() == 0 ? "out" : "in"); });
    scene.Frame(0.25f);
    EXPECT_NEAR(object.Get<Widget>().Alpha(), 0.5f, 0.001f);
    scene.Frame(0.3f);
    EXPECT_EQ(Told(), "out");
    scene.Frame(1);
    tween.PlayReverse();
    scene.Frame(1);
    EXPECT_EQ(Told(), "in");
    TweenScale::Begin(object, 0, {2, 2, 2});
    EXPECT_EQ(object.LocalScale(), Vector3(2, 2, 2));
}

TEST_F(WidgetTest, AnchorsHoldTheSides) {
    auto& frame = AddBox(root, "frame", 200, 100);
    auto& widget = AddBox(root, "list", 10, 10).Get<Widget>();
    widget.SetAnchor(&frame, 5, 5, -5, -5);
    EXPECT_EQ(widget.Width(), 190);
    EXPECT_EQ(widget.Height(), 90);
    frame.SetLocalPosition({100, 0});
    frame.Get<Widget>().SetWidth(100);
    scene.Frame();
    EXPECT_EQ(widget.Width(), 90);
    EXPECT_EQ(widget.GetObject().LocalPosition(), Vector3(100, 0));
    widget.GetAnchors().left.target.Set(nullptr);  // one side alone moves it
    widget.GetAnchors().right.absolute = 5;
    widget.ResetAndUpdateAnchors();
    EXPECT_EQ(widget.Width(), 90);
    EXPECT_EQ(widget.GetObject().LocalPosition(), Vector3(110, 0));
}

TEST_F(WidgetTest, LabelsBreakShrinkAndColourTheirText) {
    auto& label = root.AddChild("label").Add<Label>();
    label.fontSize = 20;
    label.SetSize(100, 60);
    const auto lines = [&](const char* text) {
        label.text = text;
        std::string all;
        for (const TextLine& line : label.GetLayout().lines) {
            all += all.empty() ? "" : "|";
            for (const TextRun& run : line.runs)
                all += run.text;
        }
        return all;
    };
    EXPECT_EQ(lines("one two three"), "one two|three");
    EXPECT_EQ(lines("一二三四五。六"), "一二三四|五。六");  // no full stop starts a line
    EXPECT_EQ(lines("[FF0000]a[-] [b]b[/b] [x] [-"), "a b [x] [-");
    EXPECT_EQ(label.PlainText(), "a b [x] [-");
    lines("[c][00FF00]green[-][/c] [url=area 5]go[/url]");
    const TextRun& run = label.GetLayout().lines[0].runs[0];
    EXPECT_FALSE(run.style.tinted);
    EXPECT_EQ(run.style.color, (Color{0, 1, 0, 1}));
    EXPECT_EQ(label.UrlAt({35, 0}), "area 5");
    EXPECT_EQ(label.UrlAt({-35, 0}), "");

    lines("1234567 1234567 1234567 1234567 1234567 1234567");
    EXPECT_EQ(label.GetLayout().fontSize, 10);
    EXPECT_EQ(lines("Winterland"), "Winterland");        // smaller, but whole
    EXPECT_EQ(lines("WWWWWWWWWWWW"), "WWWWW|WWWWW|WW");  // nobody could read it whole
    lines("1234567 1234567 1234567 1234567 1234567 1234567");
    label.overflow = Label::Overflow::ResizeHeight;
    EXPECT_EQ(label.Height(), 120);
    label.overflow = Label::Overflow::ResizeFreely;
    EXPECT_EQ(label.Width(), 519);
    EXPECT_EQ(label.Height(), 20);
}

TEST_F(WidgetTest, AWordStaysWholeDownToFourFifthsOfItsSize) {
    auto& label = root.AddChild("label").Add<Label>();
    label.text = "Winterland";
    for (const int whole : {20, 21}) {
        label.overflow = Label::Overflow::ResizeFreely;
        label.fontSize = whole;
        const int width = label.Width();
        label.overflow = Label::Overflow::Shrink;
        label.fontSize = 26;
        label.SetSize(width, 80);
        EXPECT_EQ(label.GetLayout().lines.size(), whole == 20 ? 2u : 1u) << whole;
    }
}

TEST_F(WidgetTest, ATextThatIsCutSaysSo) {
    auto& label = root.AddChild("label").Add<Label>();
    label.fontSize = 20;
    label.SetSize(100, 60);
    label.overflow = Label::Overflow::ResizeHeight;
    const auto lastLine = [&](const char* text, int lines) {
        label.text = text;
        label.maxLines = lines;
        std::string last;
        for (const TextRun& run : label.GetLayout().lines.back().runs)
            last += run.text;
        EXPECT_LE(label.PrintedSize().x, 100);
        EXPECT_EQ(label.SizeWithin(100).y, label.PrintedSize().y);  // what is cut off takes no room
        return last;
    };
    EXPECT_EQ(lastLine("one two", 1), "one two");
    EXPECT_EQ(lastLine("one, two three", 1), "one, two...");
    EXPECT_EQ(lastLine("one two, three", 2), "three");
    EXPECT_EQ(lastLine("one two three [b]four, five[/b]", 2), "three fou...");
    EXPECT_EQ(lastLine("abcdefghijklmnop", 1), "abcdefghi...");
    EXPECT_EQ(lastLine("a\nb\n\n", 2), "b");  // nothing is missing
}

TEST_F(WidgetTest, TextsAppearLetterByLetter) {
    auto& object = root.AddChild("label");
    auto& label = object.Add<Label>();
    label.text = "[b]ab[/b]cd";
    auto& typewriter = object.Add<Typewriter>();
    typewriter.charactersPerSecond = 4;
    typewriter.onFinished.Add(&typewriter, [] { Tell("done"); });
    scene.Frame(0.5f);
    EXPECT_EQ(label.visibleCharacters, 2);
    scene.Frame(0.5f);
    EXPECT_EQ(label.visibleCharacters, -1);
    EXPECT_EQ(Told(), "done");
}

TEST_F(WidgetTest, FadesAndClipsComeFromAbove) {
    auto& outer = root.AddChild("outer");
    outer.Add<Panel>().alpha = 0.5f;
    auto& group = AddBox(outer, "group", 10, 10);
    group.Get<Widget>().SetAlpha(0.5f);
    auto& widget = AddBox(group, "widget", 10, 10).Get<Widget>();
    EXPECT_EQ(widget.FinalAlpha(), 0.25f);
    auto& panel = *widget.GetPanel();
    panel.clips = true;
    panel.SetClipRegion({}, {20, 20});
    EXPECT_TRUE(panel.Covers({5, 5}));
    EXPECT_FALSE(panel.Covers({15, 5}));
}

TEST_F(WidgetTest, TellsItsSizeOnceItIsKnown) {
    auto& widget = AddBox(root, "frame", 500, 100).Get<Widget>();
    widget.onChangeSize = {&widget, [&] {
                               Tell(std::to_string(widget.Width()));
                               if (widget.Width() > 500)
                                   widget.onChangeSize = {};
                           }};
    scene.Frame();
    widget.SetSize(500, 100);
    widget.SetWidth(600);
    widget.SetWidth(700);
    EXPECT_EQ(Told(), "500 600");
}

TEST_F(WidgetTest, DraggedObjectsStayInTheirPanel) {
    root.Add<Panel>().clips = true;
    root.Get<Panel>().SetClipRegion({}, {200, 200});
    auto& box = AddBox(root, "box", 100, 50);
    Component& drag = box.Add<DragObject>();
    static_cast<DragObject&>(drag).restrictWithinPanel = true;
    drag.OnDrag({10, -20});
    EXPECT_EQ(box.LocalPosition(), Vector3(10, -20));
    drag.OnDrag({500, -500});
    EXPECT_EQ(box.LocalPosition(), Vector3(50, -75));
}

TEST_F(WidgetTest, LabelsMayChangeEachNewText) {
    auto& label = root.AddChild("label").Add<Label>();
    label.onRequestChangeText = {&label, [](const std::string& text) {
                                     Tell("asked");
                                     return "<" + text + ">";
                                 }};
    label.text = "a";
    EXPECT_EQ(label.PlainText() + label.PlainText(), "<a><a>");
    label.text = "b";
    EXPECT_EQ(label.PlainText(), "<b>");
    label.text = "";
    EXPECT_EQ(label.PlainText(), "");
    EXPECT_EQ(Told(), "asked asked");
}

TEST_F(WidgetTest, SpritesTakeTheSizeOfTheirPicture) {
    Assets::AddFactory("Sprites/test/", ".png", [](std::string_view path) -> Shared<Asset> {
        if (!path.ends_with("plate.png"))
            return nullptr;
        return Shared<Texture>::Make(40, 20, std::vector<std::uint32_t>(800));
    });
    auto& sprite = root.AddChild("sprite").Add<Sprite>();
    sprite.atlas = "test";
    sprite.spriteName = "plate";
    sprite.MakeNativeSize();
    EXPECT_EQ(sprite.Width(), 40);
    sprite.spriteName = "unknown";
    sprite.MakeNativeSize();
    EXPECT_EQ(sprite.Width(), 40);
    EXPECT_EQ(Texture("no picture").Width(), 0);
}
