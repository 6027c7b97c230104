/*
 * Drives the interface widgets by calling their handlers directly and checks what they send, show
 * or measure. The fixture gives each test a fresh scene, and a test lets time pass by calling
 * scene.Frame with a number of seconds. MakeButton returns a GameButton whose message lands in a
 * MessageWitness on the same object, while plain callbacks are counted in calls. Tests of size and
 * place change the Display size, which doesn't belong to the scene and has to be put back.
 */
#include <gtest/gtest.h>

#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Scene.h"
#include "engine/Sprite.h"
#include "engine/Viewport.h"
#include "tests/core/TestFolder.h"
#include "ui/widgets/CameraHelpers.h"
#include "ui/widgets/GameButton.h"
#include "ui/widgets/HoldPressButton.h"
#include "ui/widgets/InterruptConsecutiveInputHelper.h"
#include "ui/widgets/ProductionControllers.h"
#include "ui/widgets/ScreenScalable.h"
#include "ui/widgets/SpriteAnchor.h"
#include "ui/widgets/UILongTapComponent.h"
#include "ui/widgets/UIOverrideFont.h"
#include "ui/widgets/UISwapReferenceFont.h"
#include "ui/widgets/UtilScalableUIRoot.h"

class MessageWitness : public Component {
public:
    int messages = 0;

private:
    void OnMessage() { ++messages; }
    Handler onMessage{"OnMessage", this, &MessageWitness::OnMessage, Absent};
};
COMPONENT(MessageWitness);

namespace {

class ButtonsTest : public testing::Test, public Tracked {
public:
    void Count() { ++calls; }

protected:
    ButtonsTest() { Display::SetSize({1920, 1080}); }
    // The witness sits on the button's own object, and one frame runs before the button is handed
    // out. Each call points witness at the newest button, so after two calls only the second one
    // is counted.
    GameButton& MakeButton(ButtonTrigger trigger) {
        auto& object = scene.Root().AddChild("Button");
        witness = &object.Add<MessageWitness>();
        auto& button = object.Add<GameButton>();
        button.m_trigger = trigger;
        button.m_functionName = "OnMessage";
        scene.Frame();
        return button;
    }
    TestFolder folder;
    Scene scene;
    MessageWitness* witness = nullptr;
    int calls = 0;
};

}  // namespace

// The same press and release counts after 0.1 seconds but not after 0.3, so the limit lies between
// the two.
TEST_F(ButtonsTest, OnlyAShortPressCounts) {
    auto& button = MakeButton(ButtonTrigger::OnCustomRelease);
    button.OnPress(true);
    scene.Frame(0.1f);
    button.OnPress(false);
    EXPECT_EQ(witness->messages, 1);
    button.OnPress(true);
    scene.Frame(0.3f);
    button.OnPress(false);
    EXPECT_EQ(witness->messages, 1);
}

// A button stays locked while either side wants it: its own lock is set and lifted, yet the lock
// on event 7 still stops both the click and the back event.
TEST_F(ButtonsTest, LocksOfEverySideHold) {
    auto& button = MakeButton(ButtonTrigger::OnClick);
    button.SetButtonEvent(static_cast<ButtonEventID>(7));
    GameButton::AddFunctionLock(static_cast<ButtonEventID>(7));
    button.SetButtonLock(true);
    button.SetButtonLock(false);
    button.OnClick();
    button.OnBackEvent();
    EXPECT_EQ(witness->messages, 0);
    EXPECT_EQ(button.GetStatus(), GameButton::Status::Lock);
    // ToAll also lifts the lock that was set for event 7. That lock was set through the class and
    // not on this button, so it is lifted before the test ends.
    GameButton::RemoveFunctionLock(ButtonEventID::ToAll);
    button.OnClick();
    EXPECT_EQ(witness->messages, 1);
}

// Whose window closes under the mouse.
TEST_F(ButtonsTest, AHiddenButtonIsShownAnewWithoutItsHighlight) {
    auto& button = MakeButton(ButtonTrigger::OnClick);
    auto& sprite = button.GetObject().Add<Sprite>();
    button.m_spriteTarget.Set(&button.GetObject());
    button.m_spriteNames = std::vector<std::string>{"normal", "hover", "push", "select", "lock"};
    button.OnHover(true);
    EXPECT_EQ(sprite.spriteName, "hover");
    button.GetObject().SetActive(false);
    button.GetObject().SetActive(true);
    EXPECT_EQ(sprite.spriteName, "normal");
}

TEST_F(ButtonsTest, AColouredOneKeepsItsColourUnderTheMouse) {
    auto& object = scene.Root().AddChild("Answer");
    auto& sprite = object.Add<Sprite>();
    sprite.color = Color{0.2f, 0.4f, 0.8f, 1};
    auto& button = object.Add<Button>();
    button.duration = 0;
    button.OnHover(true);
    scene.Frame(0.1f);
    // Red falls below its own 0.2 while blue stays above 0.5: hovering shades the colour the
    // sprite has and doesn't put a common one in its place.
    EXPECT_LT(sprite.color->r, 0.2f);
    EXPECT_GT(sprite.color->b, 0.5f);
    button.OnHover(false);
    scene.Frame(0.1f);
    EXPECT_EQ(sprite.color.Get(), (Color{0.2f, 0.4f, 0.8f, 1}));
}

TEST_F(ButtonsTest, OfAGroupOneActsAtATime) {
    auto& first = MakeButton(ButtonTrigger::OnRelease);
    auto& second = MakeButton(ButtonTrigger::OnClick);
    auto& home = scene.Root().AddChild("Group");
    // The group sleeps while its list is filled, so it wakes with both buttons in it.
    home.SetActive(false);
    auto& group = home.Add<GameButtonGroup>();
    for (auto* button : {&first, &second})  // as a layout gives them
        group.buttons.refs.push_back({button, button, button->GetLife()});
    home.SetActive(true);
    first.OnPress(true);
    second.OnClick();
    // The witness is that of the second button, whose click is dropped while the first one is held
    // down.
    EXPECT_EQ(witness->messages, 0);
    first.OnPress(false);
    second.OnClick();
    EXPECT_EQ(witness->messages, 1);
}

TEST_F(ButtonsTest, AHeldButtonRepeats) {
    auto& button = scene.Root().AddChild("Hold").Add<HoldPressButton>();
    // TEST_F makes this a class derived from ButtonsTest, while Count belongs to ButtonsTest
    // itself. The cast gives both arguments the same class.
    button.actionHoldPress.Add(static_cast<ButtonsTest*>(this), &ButtonsTest::Count);
    scene.Frame(0.1f);
    button.OnPress(true);
    for (int i = 0; i < 20; ++i)
        scene.Frame(0.1f);
    EXPECT_EQ(calls, 2);
    button.GetObject().SetLocalPosition({5, 0, 0});  // its list was dragged
    // The drag arrives when the button is no longer where it was pressed. That ends the hold, so
    // five more seconds add no call.
    button.OnDrag({});
    scene.Frame(5);
    EXPECT_EQ(calls, 2);
}

TEST_F(ButtonsTest, AGuardedButtonWorksOnceUntilItsTimeIsOver) {
    auto& button = Build<Button>(scene.Root(), "Buy");
    int clicks = 0;
    button.onClick.Add(this, [&] { ++clicks; });
    button.GetObject().Add<InterruptConsecutiveInputHelper>().timeout = 1;
    const auto click = [&] {
        for (auto* component : button.GetObject().Components())
            if (component->IsShown())
                component->OnClick();
        scene.Frame(0.1f);
    };
    click();
    click();
    EXPECT_EQ(clicks, 1);
    scene.Frame(2);
    scene.Frame();
    click();
    EXPECT_EQ(clicks, 2);
    button.GetObject().SetActive(false);  // with its window, which opens again before the time is over
    button.GetObject().SetActive(true);
    click();
    EXPECT_EQ(clicks, 3);
}

TEST_F(ButtonsTest, StagesFollowEachOtherUntilATouchHurriesThem) {
    auto& production = Build<UICommonProductionController>(scene.Root(), "Result");
    auto& layer = Build<UIProductionAnimController>(production.GetObject(), "Layer");
    production.objAnimation.Set(&layer.GetObject());
    production.playIndexs = std::vector<int>{1, 2, 3};
    bool finished = false;
    production.OnFinish = Callback<>(this, [&] { finished = true; });
    production.PlayProduction();
    scene.Frame(0.01f);
    EXPECT_TRUE(layer.anim->IsPlaying("1"));
    scene.Frame(0.095f);
    // 0.01 and 0.095 make 0.105 seconds, by which the second stage plays. The third is still to
    // come, so nothing is finished.
    EXPECT_TRUE(layer.anim->IsPlaying("2"));
    EXPECT_FALSE(finished);
    production.NotifyProductionSkip();
    scene.Frame(0.01f);
    EXPECT_TRUE(finished);
}

TEST_F(ButtonsTest, NarrowScreensGetAHigherInterface) {
    auto& top = scene.Root().AddChild("UIRoot");
    auto& root = top.Add<InterfaceRoot>();
    auto& scaler = top.Add<UtilScalableUIRoot>();
    Display::SetSize({1536, 2048});
    scaler.UpdateScale();
    // At 1920 high this screen of 3 to 4 is 1440 units wide; a height of 1080 would leave only
    // 810.
    EXPECT_EQ(root.height.Get(), 1920);
    Display::SetSize({2400, 1080});
    scaler.UpdateScale();
    EXPECT_EQ(root.height.Get(), 1080);
    auto& wide = top.AddChild("Back").Add<ScreenScalableObject>();
    EXPECT_EQ(wide.GetWidth(), 2410);
    EXPECT_EQ(wide.GetHeight(), 1090);
    // The size outlives the scene, so it is put back for tests that don't set it themselves.
    Display::SetSize({1920, 1080});
}

TEST_F(ButtonsTest, APictureCoversTheScreenAlsoWhenThatIsTurned) {
    auto& top = scene.Root().AddChild("UIRoot");
    const auto& root = top.Add<InterfaceRoot>();
    const auto& picture = top.AddChild("Picture").Add<Sprite>();
    picture.GetObject().Add<ScreenAutoAdjustWidget>();
    for (const Vector2 screen : {Vector2{1920, 1080}, {1080, 2340}, {2400, 1080}}) {
        Display::SetSize(screen);
        scene.Frame();
        EXPECT_GE(picture.Width(), root.Size().x) << screen.x;
        EXPECT_GE(picture.Height(), root.Size().y) << screen.x;
    }
    Display::SetSize({1920, 1080});
}

TEST_F(ButtonsTest, WhoeverScrollsHoldsNothing) {
    auto& hold = scene.Root().AddChild("Stamp").Add<UILongTapComponent>();
    hold.LongTapped.Add(this, &ButtonsTest::Count);
    // The dragged press comes first because calls isn't reset in between: it must leave 0, and the
    // plain press then brings it to 1.
    for (const bool isDragged : {true, false}) {
        hold.OnPress(true);
        if (isDragged)
            hold.OnDragStart();
        scene.Frame(1);
        hold.OnPress(false);
        EXPECT_EQ(calls, isDragged ? 0 : 1);
    }
}

TEST_F(ButtonsTest, ASpriteAnchorKnowsThePivot) {
    auto& sprite = scene.Root().AddChild("Sprite").Add<Sprite>();
    sprite.SetSize(100, 40);
    sprite.pivot = Pivot::TopLeft;
    auto& anchor = scene.Root().AddChild("Mark").Add<SpriteAnchor>();
    anchor.m_target.Set(&sprite.GetObject());
    anchor.m_side = SpriteAnchor::Side::TopRight;
    scene.Frame();
    // With its pivot at the top left the sprite reaches from 0 to 100 across and from 0 to -40
    // down, so its top right corner is (100, 0). A centred pivot would give (50, 20).
    EXPECT_EQ(anchor.GetObject().LocalPosition(), (Vector3{100, 0, 0}));
}

TEST_F(ButtonsTest, ALayoutFindsItsCameraByName) {
    auto& view = scene.Root().AddChild("View");
    auto& viewport = view.Add<Viewport>();
    view.SetActive(false);
    view.Add<ViewPortHelper>().m_cameraName = "Stage";
    view.SetActive(true);  // wakes before the camera is there
    auto& camera = scene.Root().AddChild("Stage").Add<Camera>();
    // The first search fails, but it isn't the last: the camera made afterwards is found within
    // one frame.
    scene.Frame();
    EXPECT_EQ(viewport.sourceCamera.Get(), &camera);

    auto& mark = scene.Root().AddChild("Mark");
    mark.SetPosition({0, 0, 10});
    auto& anchor = mark.Add<CameraAnchor>();
    anchor.uiCamera.Set(&camera.GetObject());
    anchor.side = Pivot::TopRight;
    auto& helper = mark.Add<AnchorHelper>();
    scene.Frame();
    // The test gives the helper no name; it takes that of the camera its neighbour CameraAnchor
    // uses.
    EXPECT_EQ(helper.m_cameraName, "Stage");
    // In the viewport (1, 1) is the top right corner. The depth is still the 10 the mark began
    // with, so anchoring doesn't move it towards the camera.
    const Vector3 corner = camera.WorldToViewportPoint(mark.Position());
    EXPECT_NEAR(corner.x, 1, 1e-3f);
    EXPECT_NEAR(corner.y, 1, 1e-3f);
    EXPECT_NEAR(corner.z, 10, 1e-3f);
    EXPECT_FALSE(ZodoCameraHelper::FindCamera("stage"));
}

TEST_F(ButtonsTest, LabelsFollowTheLanguageOfTheRegion) {
    auto& top = scene.Root().AddChild("UIRoot");
    Font& font = UISwapReferenceFont::Make(top);
    top.Add<InterfaceRoot>().font.Set(&font.GetObject());
    auto& swap = font.GetObject().Get<UISwapReferenceFont>();
    // The swap changes the file behind the one Font object, so whoever refers to that font needs
    // no new reference.
    swap.SwapFont(swap.ChineseTraditionalFont.Get());
    EXPECT_EQ(font.File(), swap.ChineseTraditionalFont->file);
    auto& label = top.AddChild("Title").Add<Label>();
    label.GetObject().Add<UIOverrideFont>().OverrideOnStart = true;
    scene.Frame();
    EXPECT_EQ(label.font.Get(), swap.DefaultFont.Get());
    swap.TearDown();
    EXPECT_EQ(font.File(), swap.DefaultFont->file);
}
