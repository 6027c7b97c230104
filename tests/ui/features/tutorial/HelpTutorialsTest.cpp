#include "devtools/DebugManager.h"
#include "models/character/CharacterInventoryInfo.h"
#include "tests/ui/features/tutorial/TutorialGame.h"
#include "ui/features/hud/UIFieldMenu.h"

class HelpTutorialsTest : public TutorialGame {
protected:
    // What the world calls it, by the number in the layout of the tutorials' control.
    struct Case {
        const char* line;
        std::string_view key;
        int steps;
        const char* shown;  // at the end
    };
    void Try(const Case& one) {
        SCOPED_TRACE(one.line);
        Forget(one.key);
        Teach(one.line);
        EXPECT_EQ(FollowFinger(), one.steps);
        EXPECT_TRUE(!one.shown || IsSeen(one.shown)) << Shown();
        EXPECT_TRUE(Norwend::Zoz::TutorialManager::IsTutorialEnd(one.key));
        ExpectFree();
        if (one.steps)
            BreakOffEverywhere(one.line, one.key);
    }
};

TEST_F(HelpTutorialsTest, TheSmallMapLeadsToTheLargeOne) {
    Try({"tutorial 11", UserFlagKey::IndexTutorialMap, 2, "UIFieldMenu"});
}
TEST_F(HelpTutorialsTest, APostIsTapped) {
    Try({"tutorial 10", UserFlagKey::IndexTutorialWarpPoint, 1, "UIFieldMenu"});
}
TEST_F(HelpTutorialsTest, ThingsAreUsed) {
    Try({"tutorial 13", UserFlagKey::IndexTutorialKibidango, 7, "UIFieldMenu"});
}
TEST_F(HelpTutorialsTest, TiredHeroesAreReplaced) {
    Try({"tutorial 21", UserFlagKey::IndexTutorialStaminaEmpty, 0, "CharacterWindow"});
}
TEST_F(HelpTutorialsTest, SomebodyEvolves) {
    DebugManager::SendDebugCommand("character alllevel 20");
    EXPECT_TRUE(Until([] { return static_cast<bool>(UIFieldMenu::EvolutionLevelChara()); }));
    Try({"tutorial 22", UserFlagKey::IndexTutorialEvolutionLevel, 2, "CharacterWindow"});
}
TEST_F(HelpTutorialsTest, SkillsArePractised) {
    Try({"tutorial 23", UserFlagKey::IndexTutorialSkillStrengthening, 0, "CharacterWindow"});
}
