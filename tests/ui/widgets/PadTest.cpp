#include "core/LayerUtility.h"
#include "core/input/InputWrapper.h"
#include "engine/Button.h"
#include "tests/GameTest.h"
#include "ui/widgets/UIGameControllerEventListener.h"
#include "ui/widgets/UIUtility.h"

using Listener = UIGameControllerEventListener;
using Pad = Listener::GameControllerButton;

namespace {

class PadTest : public GameTest, public Tracked {
protected:
    PadTest() {
        Listener::isSupported = true;
        Input::PadsAre({"Pad"});
        scene.Root().Add<InputWrapper>();
        UIUtility::SetLayer(&scene.Root(), Norwend::Zoz::LayerUtility::GuiCommon.Layer());
        first.GetObject().SetLocalPosition({0, 0, 5});
        second.GetObject().SetLocalPosition({500, 0, 1});
        for (auto* button : {&first, &second})
            button->onClick.Add({this, [this, button] { pressed += button->GetObject().name + " "; }});
    }
    ~PadTest() override {
        Input::PadsAre({});
        Listener::isSupported = false;
    }
    Listener& Listen(Button& button, Pad pad) {
        auto& listener = ui.AddChild("listener").Add<Listener>();
        listener.gameControllerObject[0].target.Set(&button.GetObject());
        listener.gameControllerObject[0].button = pad;
        return listener;
    }
    std::string Press(const char* name) {
        Input::PadButton(name, true);
        Frames(2);
        Input::PadButton(name, false);
        Frames(2);
        return std::exchange(pressed, {});
    }
    Button &first = Build<Button>(ui, "first"), &second = Build<Button>(ui, "second");
    std::string pressed;
};

}  // namespace

TEST_F(PadTest, PressesTheNearestButtonThatNothingCovers) {
    Listen(first, Pad::ButtonA);
    EXPECT_EQ(Press("ButtonA"), "first ");
    EXPECT_EQ(Press("ButtonB"), "");
    Listen(second, Pad::All);
    EXPECT_EQ(Press("ButtonA"), "second ");
    EXPECT_EQ(Press("ButtonB"), "second ");
    auto& cover = Build<Widget>(ui, "cover");
    cover.GetObject().layer = ui.layer;
    cover.GetObject().SetLocalPosition({500, 0, 0});
    cover.depth = 100;
    cover.GetObject().Add<HitBox>();
    EXPECT_EQ(Press("ButtonA"), "");
    cover.GetObject().layer = 0;  // a thing of the world
    EXPECT_EQ(Press("ButtonA"), "second ");
}

TEST_F(PadTest, OnlyOneKindOfPhoneHasIt) {
    Listener::isSupported = false;
    const Ref<Listener> listener = Listen(first, Pad::ButtonA);
    Frames(2);
    EXPECT_FALSE(listener);
    EXPECT_EQ(Press("ButtonA"), "");
}
