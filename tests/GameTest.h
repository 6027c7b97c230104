#pragma once
#include <gtest/gtest.h>

#include "art/StandIns.h"
#include "core/Instances.h"
#include "devtools/ButtonPress.h"
#include "devtools/ByName.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/Log.h"
#include "engine/PointerRouter.h"
#include "engine/Scene.h"
#include "engine/WidgetBounds.h"
#include "ui/windows/DefaultTemplates.h"

// A game without a screen, moved by hand. A test is then a few lines of story:
//
//     auto& shop = Open<UIShopWindow>();
//     Press("UIShopWindow.OnClickBuy");  // by finger
//     Frames(2);
//     EXPECT_TRUE(IsSeen("UIShopResultWindow"));
//
// Where the game talks to a server, the test has a TestServer too.
class GameTest : public testing::Test {
protected:
    GameTest() {
        // Pictures of tests are small: several threads would only wait for each other.
        static const bool once = (setenv("LP_NUM_THREADS", "1", 0), AddDefaultTemplates(), AddStandIns(), true);
        (void)once;
        Display::SetSize({1920, 1080});
        scene.Root().Require<PointerRouter>();
        ui.Add<InterfaceRoot>();
    }
    ~GameTest() override {
        Input::ReleaseAll();
        Instances::ForgetAll();
    }

    template <class T>
    T& Open() {  // made of its members alone, without the game's way to windows
        return Build<T>(ui, TypeOf<T>().name);
    }
    void Frames(int count = 1) {
        while (count-- > 0)
            scene.Frame(kFrame);
    }
    void Wait(float seconds) { Frames(static_cast<int>(seconds / kFrame) + 1); }

    bool IsSeen(std::string_view name) const { return ByName::IsSeen(*ui.GetParent(), name); }
    // A finger on a button, as soon as one reaches it (devtools/ButtonPress.h); the game goes on meanwhile.
    void Press(std::string_view target) {
        constexpr int kPatience = 300;
        ButtonPress press(scene.Root(), target);
        for (int frames = 0; !press.IsDone(); ++frames) {
            if (frames == kPatience)
                return ADD_FAILURE() << press.Hindrance();
            Frames();
        }
    }
    // A handler that has no button.
    void Call(std::string_view target) { EXPECT_TRUE(ByName::Call(scene.Root(), target)) << target; }

    // Where the widgets of an object are, in pixels of the screen.
    Rect PlaceOf(const SceneObject& object) const {
        const Bounds bounds = WidgetBounds(ui, object);
        const auto& root = ui.Get<InterfaceRoot>();
        const Vector2 from = root.ToScreen(Vector2(bounds.Min())), to = root.ToScreen(Vector2(bounds.Max()));
        return {from.x, from.y, to.x - from.x, to.y - from.y};
    }
    // A finger on the middle of an object, whatever may lie above it there.
    void Tap(const SceneObject& object) {
        const Rect place = PlaceOf(object);
        Input::TouchBegins(0, {place.x + place.width / 2, place.y + place.height / 2});
        Frames();
        Input::TouchEnds(0);
        Frames();
    }

    static constexpr float kFrame = 1 / 60.0f;
    Scene scene;
    SceneObject& ui = scene.Root().AddChild("UIRoot");
    Log::Capture log;
};
