#include "tests/ui/features/tutorial/TutorialGame.h"

class MenuTutorialsTest : public TutorialGame {};

TEST_F(MenuTutorialsTest, TheFingerLeadsToTheGuilds) {
    Forget(UserFlagKey::IndexTutorialGuild);
    Teach("tutorial 9");
    EXPECT_EQ(FollowFinger(), 3);
    EXPECT_TRUE(IsSeen("UIGuildSearch")) << Shown();
    EXPECT_TRUE(Norwend::Zoz::TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialGuild));
    ExpectFree();
    BreakOffEverywhere("tutorial 9", UserFlagKey::IndexTutorialGuild);
}
