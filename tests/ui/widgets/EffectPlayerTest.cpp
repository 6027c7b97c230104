/*
 * Switches elements on and off and counts the effects that play in the meantime. The fixture adds
 * the EffectRootController before any player is made, and Shown then looks through the whole
 * scene. Each test goes round twice, so an effect must also come back after it has ended.
 */
#include "tests/ui/windows/WindowGame.h"
#include "ui/widgets/UIEffectPlayer.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

class EffectPlayerTest : public WindowGame {
protected:
    EffectPlayerTest() { scene.Root().AddChild("Effects").Add<EffectRootController>(); }
    // An effect that has ended may still be in the scene as a dormant controller, so finding one
    // isn't enough to count it.
    int Shown() const {
        int count = 0;
        for (const auto* effect : scene.FindAll<EffectController>())
            count += !effect->IsDormancy();
        return count;
    }
};

TEST_F(EffectPlayerTest, AnEffectIsThereWhileItsElementIs) {
    auto& element = ui.AddChild("Element");
    element.SetActive(false);
    element.SetPosition({3, 4, 0});
    auto& player = element.Add<UIEffectPlayer>();
    player.effectID = 1001;
    for (int i = 0; i < 2; ++i) {
        element.SetActive(true);
        Frames(3);
        ASSERT_EQ(Shown(), 1);
        EXPECT_EQ(scene.Find<EffectController>()->GetObject().Position().x, 3);
        element.SetActive(false);
        Wait(3);  // it may have an ending
        EXPECT_EQ(Shown(), 0);
    }
}

TEST_F(EffectPlayerTest, APartOfAnElementComesOnce) {
    auto& player = ui.AddChild("Element").Add<UIPartsEffectPlayer>();
    player.effectID = 1001;
    player.SetActive(false);
    for (int i = 0; i < 2; ++i) {
        player.SetActive(true);
        Frames(3);
        EXPECT_EQ(Shown(), 1);
        player.GetObject().SetActive(false);  // by somebody else
        player.GetObject().SetActive(true);
        Frames(3);
        EXPECT_EQ(Shown(), 1);
        // Here the player itself is switched off and not its object, and that too ends the effect.
        player.SetActive(false);
        Frames(3);
        EXPECT_EQ(Shown(), 0);
    }
}
