/*
 * Drives one banner cell through its slides and its two widths, 380 and 75. Slides and changes of
 * width take time, so the checks stand either a few frames after a call, while it still moves, or
 * after a wait that lets it finish.
 */
#include "engine/LayoutText.h"
#include "engine/Sprite.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/features/hud/UIBannerCell.h"

TEST_F(WindowGame, ABannerSlidesToItsEndBeforeItGetsNarrow) {
    auto& object = LoadLayout(ui, LayoutText("test", "UIBannerCell"));
    auto& banner = object.Get<UIBannerCell>();
    Frames(2);
    EXPECT_FALSE(banner.IsMoving);
    banner.PlayStart();
    banner.SetBannerState(false, true);
    Frames(2);
    EXPECT_TRUE(banner.IsMoving);
    // The narrow state was asked for during the slide, so the width is still 380 here and 75 once
    // the slide is over.
    EXPECT_EQ(banner.GetBgSprite()->Width(), 380);
    banner.PlayEnd();  // waits for its turn
    Wait(0.6f);
    EXPECT_FALSE(banner.IsMoving);
    EXPECT_EQ(object.LocalPosition().x, 0);
    EXPECT_EQ(banner.GetBgSprite()->Width(), 75);
    banner.PlayEnd();
    Wait(0.6f);
    EXPECT_EQ(object.FindChild("Out")->LocalPosition().x, -75);
    banner.SetBannerState(true, false);
    Wait(0.4f);
    EXPECT_EQ(banner.GetBgSprite()->Width(), 380);
    banner.SetBannerState(false, false);
    Wait(0.4f);
    EXPECT_EQ(banner.GetBgSprite()->Width(), 75);
}

TEST_F(WindowGame, ABannerOutOfSightIsAsWideAsItsListOnceItIsSeen) {
    auto& object = LoadLayout(ui, LayoutText("test", "UIBannerCell"));
    const auto& banner = object.Get<UIBannerCell>();
    object.SetActive(false);
    // An inactive cell can't play its change, so the width must be right one frame after it is
    // active again.
    object.Get<UIBannerCell>().SetBannerState(false, true);
    object.SetActive(true);
    Frames(1);
    EXPECT_EQ(banner.GetBgSprite()->Width(), 75);
}

TEST_F(WindowGame, ABannerThatIsShownWhileItLeavesStays) {
    auto& banner = LoadLayout(ui, LayoutText("test", "UIBannerCell")).Get<UIBannerCell>();
    Frames(2);
    banner.PlayEnd();
    Frames(2);
    // Show comes two frames into the leaving slide and must win: after the wait the cell is at
    // rest and still visible.
    banner.Show();
    Wait(0.6f);
    EXPECT_FALSE(banner.IsMoving);
    EXPECT_GT(banner.GetBgSprite()->FinalAlpha(), 0);
}
