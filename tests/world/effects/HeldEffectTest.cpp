/*
 * Plays effects through one HeldEffect and checks when its end callback runs and which
 * EffectController objects stay in the scene. Play passes two callbacks, one storing the
 * controller in seen and one counting ends, and both write to the fixture. The tests let time or
 * frames pass before they look for a running effect or count those left.
 */
#include "engine/Interface.h"
#include "engine/Panel.h"
#include "engine/ScreenOrder.h"
#include "tests/GameTest.h"
#include "tests/core/TestFolder.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"
#include "world/effects/HeldEffect.h"

namespace {

class HeldEffectTest : public GameTest, public Tracked {
protected:
    HeldEffectTest() { scene.Root().AddChild("Effects").Add<EffectRootController>(); }
    void Play(int id, bool loop = false) {
        held.Play({.id = id, .loop = loop, .position = Vector3(1, 2, 3)},
                  {this, [this](EffectController& effect) { seen = effect; }}, {this, [this] { ++ends; }});
    }
    std::size_t Effects() const { return scene.FindAll<EffectController>().size(); }

    const TestFolder folder;
    Ref<EffectController> seen;
    int ends = 0;
    // Declared last, so it is destroyed first, while seen and ends, which its callbacks write,
    // still exist.
    HeldEffect held;
};

}  // namespace

TEST_F(HeldEffectTest, ItsEndAlwaysComes) {
    Play(7);
    EXPECT_TRUE(held);
    Wait(3);
    EXPECT_FALSE(held);
    EXPECT_EQ(ends, 1);
    // No frame runs between this call and the checks, so the second end has to come from inside
    // Play itself.
    Play(0);  // there is none
    EXPECT_FALSE(held);
    EXPECT_EQ(ends, 2);
    Play(7, true);
    Wait(0.5f);
    ASSERT_TRUE(held.Get());
    EXPECT_EQ(held.Get()->GetObject().Position(), Vector3(1, 2, 3));
    held.Get()->GetObject().Destroy();  // with whatever it stood on
    Frames(2);
    EXPECT_EQ(ends, 3);
}

TEST_F(HeldEffectTest, WhatComesLateIsNeverSeen) {
    Play(7, true);
    held.End();
    // Played in the same frame as the End above, so 7 must neither remain beside 8 nor be the last
    // one written to seen.
    Play(8, true);
    Wait(1.2f);  // loops fade
    EXPECT_EQ(Effects(), 1u);
    EXPECT_EQ(seen->EffectId, 8);
    { const HeldEffect gone = std::move(held); }
    Wait(1.2f);
    EXPECT_EQ(Effects(), 0u);
    EXPECT_EQ(ends, 0);  // its holder has ended it
}

TEST_F(HeldEffectTest, NothingStaysOnTheScreenOfAWindowThatHasGone) {
    scene.Root().AddChild("Windows").Add<WindowManager>();
    held.PlayOnScreen({.id = 7, .loop = true});
    held.End();
    Wait(1.2f);
    EXPECT_EQ(Effects(), 0u);
    held.PlayOnScreen({.id = 8, .loop = true});
    Wait(1.2f);
    EXPECT_TRUE(held.Get());
}

TEST_F(HeldEffectTest, WhatOpensOverAWindowHidesItsEffectToo) {
    scene.Root().Add<InterfaceRoot>();
    auto& windows = scene.Root().AddChild("Windows").Add<WindowManager>().GetObject();
    const auto open = [&](int depth) -> SceneObject& {
        auto& window = windows.AddChild("Window");
        window.Add<Panel>().depth = depth;
        window.AddChild("Ground").Add<Widget>();
        return window;
    };
    auto& window = open(10);
    open(20);
    // The target has depth 10 and the other window 20, so just one of the two Ground widgets lies
    // below the effect.
    held.PlayOnScreen({.id = 7, .loop = true, .target = window});
    Wait(0.5f);
    const auto widgets = SeenWidgets(windows);
    ASSERT_EQ(widgets.size(), 2u);
    const auto effects = EffectsAmong(widgets);
    ASSERT_FALSE(effects.empty());
    EXPECT_EQ(effects[0].widgetsBelow, 1u);
    // The widget list is not gathered again, so the empty result comes from hiding the window
    // alone.
    window.SetActive(false);
    EXPECT_TRUE(EffectsAmong(widgets).empty());
}

TEST_F(HeldEffectTest, AnEffectThatHasGoneToSomebodyElseIsLeftAlone) {
    Play(7, true);
    Wait(0.5f);
    ASSERT_TRUE(seen);
    seen->IsCashe = true;
    seen->OnDormancy();
    EXPECT_EQ(ends, 1);
    // The same controller starts again with the same id, so held can't tell by the id that the
    // effect is no longer its own.
    seen->RecycleInitialize({.id = 7, .loop = true});
    EXPECT_FALSE(held);
    held.End();
    Frames(2);
    EXPECT_TRUE(seen && seen->IsPlaying());
}
