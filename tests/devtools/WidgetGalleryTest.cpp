/*
 * Builds the widget gallery and checks that its visible parts don't overlap, that a changed choice
 * reaches the report label, and that the close button can be hit and hides the gallery.
 */
#include "devtools/WidgetGallery.h"
#include "engine/Button.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "engine/ScreenOrder.h"
#include "tests/models/story/StoryTest.h"

using WidgetGalleryTest = StoryTest;

TEST_F(WidgetGalleryTest, EverythingStandsInItsPlaceAndAnswers) {
    auto& gallery = Build<WidgetGallery>(root, "Gallery").GetObject();
    scene.Frame();
    scene.Frame();
    const auto& parts = gallery.Children();
    for (auto* part : parts)
        for (auto* other : parts) {
            const auto *a = part->Find<Widget>(), *b = other->Find<Widget>();
            // Skips a part paired with itself, parts without a widget and inactive ones.
            if (part == other || !a || !b || !part->IsActive() || !other->IsActive())
                continue;
            const auto mine = a->WorldCorners(), theirs = b->WorldCorners();
            // Corners 0 and 2 are opposite, lowest and highest; the strict comparison lets edges
            // touch, so 0 to 10 beside 10 to 20 is no overlap.
            EXPECT_FALSE(mine[0].x < theirs[2].x && theirs[0].x < mine[2].x && mine[0].y < theirs[2].y &&
                         theirs[0].y < mine[2].y)
                << part->name << " lies on " << other->name;
        }
    gallery.FindChild("popupList")->Get<PopupList>().SetValue("Bow");
    EXPECT_EQ(gallery.FindChild("reportLabel")->Get<Label>().text, "tab 1, not checked, 100 %, Bow for ");
    // Asking for the hit box at that spot, not for the button itself, would reveal something else
    // lying on top.
    const HitBox* box = HitBoxAt(root, gallery.FindChild("OnClickClose")->Position());
    ASSERT_TRUE(box);
    box->GetObject().Get<Button>().OnClick();
    EXPECT_FALSE(gallery.IsActive());
    EXPECT_TRUE(log.Lines().empty());
}
