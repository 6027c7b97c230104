/*
 * Follows the guild lesson through the menus to its end, breaks it off at its steps, and checks
 * that a battle ends a lesson begun while the player was still arriving.
 */
#include "tests/ui/features/tutorial/TutorialGame.h"

class MenuTutorialsTest : public TutorialGame {};

TEST_F(MenuTutorialsTest, TheFingerLeadsToTheGuilds) {
    Forget(UserFlagKey::IndexTutorialGuild);
    Teach("tutorial 9");
    EXPECT_EQ(FollowFinger(), 3);
    EXPECT_TRUE(IsSeen("UIGuildSearch")) << Shown();
    EXPECT_TRUE(Norwend::Zoz::TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialGuild));
    ExpectFree();
    // With 3 presses, the six ways fall on steps 0, 1, 2, 0, 1 and 2.
    BreakOffEverywhere("tutorial 9", UserFlagKey::IndexTutorialGuild);
}

TEST_F(MenuTutorialsTest, ABattleEndsWhatBeganOnArrival) {
    Forget(UserFlagKey::IndexTutorialGuild);
    world.Tell("field move");
    EXPECT_TRUE(Until([] {
        const auto field = FieldScene::GetInstance();
        return field && field->InternalState() != FieldScene::InternalStateType::AreaScene;
    }));
    Teach("tutorial 9");
    EXPECT_TRUE(Until([&] { return IsInField() && IsLit(); })) << Shown();
    world.Tell("battle start 1001");
    EXPECT_TRUE(Until([&] { return IsSeen("UIBattleMain"); })) << Shown();
    EXPECT_FALSE(Tutorial());
}
