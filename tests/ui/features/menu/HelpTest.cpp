/*
 * Two kinds of passing help are watched over time here: balloons that share a group number, and
 * news that a static call puts in a queue. The tests let time run with Wait and then read alpha,
 * text and position from the widgets.
 */
#include "engine/LayoutText.h"
#include "engine/Tween.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/features/announce/UINewsWindow.h"
#include "ui/features/menu/UIInstalledExpantionBalloon.h"

struct HelpTest : WindowGame {};

TEST_F(HelpTest, OneBalloonOfAGroupIsSeen) {
    const auto make = [&]() -> UIInstalledExpantionBalloon& {
        return LoadLayout(ui, LayoutText("test", "CurrencyBalloon\n")).Get<UIInstalledExpantionBalloon>();
    };
    // Asks for the alpha, since a balloon that gave way is still in the tree.
    const auto isSeen = [](const UIInstalledExpantionBalloon& balloon) {
        return balloon.GetObject().Get<TweenAlpha>().Get() > 0;
    };
    auto &first = make(), &alone = make(), &second = make();
    using enum UIInstalledExpantionBalloon::LineType;
    // The last argument is the group. The first and second balloon share group 1, while the one in
    // group 0 stays beside them.
    first.SetUp("Gold", {{Title, "Storage"}, {ItemLabel, "Lv2", "60"}}, 1);
    alone.SetUp("Stones", {}, 0);
    Wait(1);
    EXPECT_TRUE(isSeen(first));
    EXPECT_EQ(first.GetObject().FindDescendant("table")->Children().size(), 2u);
    second.SetUp("Mana", {}, 1);
    // No time has passed since the second SetUp, so the first is hidden at once and not by a fade.
    EXPECT_FALSE(isSeen(first));
    Wait(1);
    EXPECT_TRUE(isSeen(second) && isSeen(alone));
    // The group must get over a destroyed holder, and the empty list must clear the two rows from
    // before.
    second.GetObject().DestroyNow();
    first.SetUp("Gold", {}, 1);
    Wait(1);
    EXPECT_TRUE(isSeen(first));
    EXPECT_TRUE(first.GetObject().FindDescendant("table")->Children().empty());
}

TEST_F(HelpTest, NewsRunOneAfterTheOther) {
    UINewsWindow::PushMessage("First");
    UINewsWindow::PushMessage("Second");
    Wait(1);
    const auto window = WindowManager::GetWindow<UINewsWindow>();
    ASSERT_TRUE(window && window->IsOpen());
    const auto& label = *window->GetObject().FindAllBelow<Label>().at(0);
    const float before = label.GetObject().LocalPosition().x;
    EXPECT_EQ(label.text.Get(), "First");
    Wait(1);
    // The text runs 200 units to the left in a second, give or take 10.
    EXPECT_NEAR(label.GetObject().LocalPosition().x, before - 200, 10);
    // The limit of 20 seconds lets a stuck message fail the test rather than hang it.
    for (int seconds = 0; label.text.Get() == "First" && seconds < 20; ++seconds)
        Wait(1);
    EXPECT_EQ(label.text.Get(), "Second");
    for (int seconds = 0; window->IsOpen() && seconds < 20; ++seconds)
        Wait(1);
    EXPECT_FALSE(window->IsOpen());
}
