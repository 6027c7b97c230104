#include "engine/LayoutText.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/features/lottery/UILotteryChest.h"
#include "ui/widgets/UIModelViewManager.h"

// Windows hide it and come back, players tap at any moment.
TEST_F(WindowGame, TheChestOpensForEachThingHoweverFastThePlayerTaps) {
    ui.Add<UIModelViewManager>();
    auto& object = LoadLayout(ui, LayoutText("test", "LotteryChest"));
    auto& chest = object.Get<UILotteryChest>();
    const auto shown = [&] { return object.FindChild("Drawn")->LocalScale().x; };
    chest.Come();
    Frames();
    EXPECT_TRUE(chest.IsPlaying());
    for (const int rarity : {1, 5, 7}) {
        chest.Open(UILotteryChest::LookOf(rarity));
        Frames(2);
        EXPECT_EQ(shown(), 0);
        chest.Finish();
        Frames(2);
        EXPECT_FALSE(chest.IsPlaying());
        EXPECT_EQ(shown(), 1);
        chest.Close();
        Wait(0.6f);
        EXPECT_EQ(shown(), 0);
        object.SetActive(false);
        object.SetActive(true);
    }
}
