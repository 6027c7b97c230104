/*
 * Checks that a child tagged NotInPictures is hidden once while a shared picture is taken and is
 * active again after it, that its parent isn't hidden, and that a child closed beforehand isn't
 * opened by the restoring.
 */
#include "engine/ComponentType.h"
#include "tests/GameTest.h"
#include "ui/features/sharing/UISnsConfirmDialog.h"

struct TimesHidden : Component {
    void OnHidden() override { ++count; }
    int count = 0;
};
COMPONENT(TimesHidden);

struct SharedPictureTest : GameTest {};

TEST_F(SharedPictureTest, ButtonsAreLeftOutAndComeBack) {
    auto &group = ui.AddChild("Group"), &button = group.AddChild("Button"), &closed = group.AddChild("Closed");
    auto &ofGroup = group.Add<TimesHidden>(), &ofButton = button.Add<TimesHidden>();
    button.tag = closed.tag = "NotInPictures";
    closed.SetActive(false);
    Frames(1);
    SharedPicture::Take();
    EXPECT_EQ(ofButton.count, 1);
    EXPECT_EQ(ofGroup.count, 0);
    EXPECT_TRUE(button.IsActive());
    EXPECT_FALSE(closed.IsActive());
}
