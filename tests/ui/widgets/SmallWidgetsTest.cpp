#include "engine/Button.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "tests/GameTest.h"
#include "ui/widgets/GameButton.h"
#include "ui/widgets/ScrollViewReadMoreArrow.h"
#include "ui/widgets/SpriteFrameAnimation.h"
#include "ui/widgets/UIButtonChanger.h"
#include "ui/widgets/WidgetColorModification.h"

class SmallWidgetsTest : public GameTest, public Tracked {
public:
    void Note() { ++calls; }

protected:
    int calls = 0;
};

TEST_F(SmallWidgetsTest, FramesEndWithTheLastOne) {
    auto& sprite = ui.AddChild("Wheel").Add<Sprite>();
    auto& frames = sprite.GetObject().Add<SpriteFrameAnimation>();
    frames.sprite.Set(&sprite.GetObject());
    frames.playList = std::vector<int>{5, 106, 1207};
    frames.isLoop = false;
    std::vector<std::string> seen;
    for (int i = 0; i < 30; ++i) {
        scene.Frame(0.04f);
        if (seen.empty() || seen.back() != sprite.spriteName.Get())
            seen.push_back(sprite.spriteName);
    }
    EXPECT_EQ(seen, (std::vector<std::string>{"anim0_05", "anim1_06", "anim12_07"}));
    EXPECT_FALSE(frames.IsPlaying());
}

TEST_F(SmallWidgetsTest, AnArrowPointsToWhatIsBelow) {
    auto& list = ui.AddChild("List");
    auto& panel = list.Add<Panel>();
    panel.clips = true;
    panel.SetClipRegion({}, {200, 400});
    auto& view = list.Add<ScrollView>();
    view.contentPivot = Pivot::Top;
    auto& content = list.AddChild("Content").Add<Widget>();
    auto& arrow = list.Add<ScrollViewReadMoreArrow>();
    auto& sprite = ui.AddChild("Arrow").Add<Sprite>();
    arrow.readMoreArrowSprite.Set(&sprite.GetObject());
    arrow.scrollView.Set(&list);
    for (const auto& [height, amount, hasMore] :
         {std::tuple(400, 0.0f, false), {900, 0.0f, true}, {900, 1.0f, false}}) {
        content.SetSize(200, height);
        view.ResetPosition();
        view.SetDragAmount(0, amount, false);
        Frames(2);
        EXPECT_EQ(sprite.IsEnabled(), hasMore) << height << " " << amount;
    }
}

TEST_F(SmallWidgetsTest, AHolderColoursAllBelow) {
    auto& group = ui.AddChild("Group");
    auto& holder = group.Add<ChildWidgetColorModification>();
    holder.m_enable = true;
    Frames(2);
    EXPECT_FALSE(holder.m_enable);  // there is nothing to colour
    auto& widget = group.AddChild("Icon").Add<Sprite>();
    holder.color = Color{1, 0, 0, 0.5f};
    holder.m_enable = holder.FindChildWidget();
    Frames();
    EXPECT_EQ(widget.color.Get(), (Color{1, 0, 0, 0.5f}));
    holder.m_updateType = WidgetColorModification::UpdateType::Alpha;
    widget.color = Color::Black();
    Frames();
    EXPECT_EQ(widget.color.Get(), (Color{0, 0, 0, 0.5f}));
}

TEST_F(SmallWidgetsTest, AButtonChangesWithItsOwner) {
    auto& button = Build<Button>(ui, "Play");
    auto& changer = ui.AddChild("Changer").Add<UIButtonChanger>();
    changer.buttonTarget.Set(&button.GetObject());
    changer.spriteTarget.Set(&button.GetObject());
    auto& element = changer.GetObject().AddChild("Pause").Add<UIButtonChangerElement>();
    element.spriteName = "pause";
    element.onClick.Add(this, &SmallWidgetsTest::Note);
    changer.changerElements.refs.push_back({&element, &element, element.GetLife()});
    changer.UpdateButtonStatus(0);
    changer.UpdateButtonStatus(1);  // it has no second one
    button.OnClick();
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(changer.Status(), 1);
    EXPECT_EQ(button.GetObject().Get<Sprite>().spriteName.Get(), "pause");
}
