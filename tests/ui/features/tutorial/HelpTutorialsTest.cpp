/*
 * Plays the lessons that a "tutorial" line of the world starts, and checks how many presses they
 * take, what they end on and that the player is free afterwards. A plain lesson is written as a
 * Case and given to Try, or to TryEverywhere, which also breaks it off midway. The other tests
 * drive the base class step by step, because there a lesson meets something else: the autopilot, a
 * quest reward, a store page. A lesson is forgotten before it is taught, since its end is checked
 * by the same key.
 */
#include "core/WindowIndex.h"
#include "core/settings/Deployment.h"
#include "devtools/DebugManager.h"
#include "engine/Device.h"
#include "field/ways/AutopilotManager.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/map/AutoMoveModel.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "tests/ui/features/tutorial/TutorialGame.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"

class HelpTutorialsTest : public TutorialGame {
protected:
    // What the world calls it, by the number in the layout of the tutorials' control.
    struct Case {
        const char* line;
        std::string_view key;
        // The exact number of presses until the lesson is over; 0 for one that is told without
        // anything to press.
        int steps;
        const char* shown;  // at the end
    };
    // Looks for the shown window before ExpectFree, which closes open windows and would take it
    // away. A null shown leaves that check out.
    void Try(const Case& one) {
        SCOPED_TRACE(one.line);
        Forget(one.key);
        Teach(one.line);
        EXPECT_EQ(FollowFinger(), one.steps);
        EXPECT_TRUE(!one.shown || Until([&] { return IsSeen(one.shown); })) << Shown();
        EXPECT_TRUE(Norwend::Zoz::TutorialManager::IsTutorialEnd(one.key));
        ExpectFree();
    }
    // Needs a lesson with at least one press: BreakOffEverywhere divides by the number of steps it
    // has found, so lessons with 0 presses go through Try alone.
    void TryEverywhere(const Case& one) {
        Try(one);
        BreakOffEverywhere(one.line, one.key);
    }
};

TEST_F(HelpTutorialsTest, TheSmallMapLeadsToTheLargeOne) {
    TryEverywhere({"tutorial 11", UserFlagKey::IndexTutorialMap, 2, "UIFieldMenu"});
}
TEST_F(HelpTutorialsTest, APostIsTapped) {
    TryEverywhere({"tutorial 10", UserFlagKey::IndexTutorialWarpPoint, 1, "UIFieldMenu"});
}
TEST_F(HelpTutorialsTest, TheAutopilotRestsWhileHeIsTaughtAndGoesOn) {
    const auto autopilot = Norwend::Zoz::AutopilotManager::GetInstance();
    autopilot->ActivateAutopilot(Norwend::Zoz::FieldManager::GetInstance()->Self->GetObject(),
                                 Norwend::Zoz::AutopilotComponent::Material, {});
    Forget(UserFlagKey::IndexTutorialWarpPoint);
    Teach("tutorial 10");
    EXPECT_TRUE(Until([&] { return !autopilot->IsAutopilotActive(); }));
    BreakOff(Closed);
    EXPECT_TRUE(Until([&] { return autopilot->IsAutopilotModeMaterial(); }));

    Forget(UserFlagKey::IndexTutorialWarpPoint);
    Teach("tutorial 10");
    EXPECT_TRUE(Until([&] { return !autopilot->IsAutopilotActive(); }));
    Norwend::Models::AutoMoveModel::Get().SetAutoQuestId(1);  // he is sent somewhere else
    BreakOff(Closed);
    // Lets at least 20 more frames pass, so that an autopilot that came back late would show in
    // the next check.
    ExpectFree();
    EXPECT_FALSE(autopilot->IsAutopilotActive());
}
TEST_F(HelpTutorialsTest, ThingsAreUsed) {
    TryEverywhere({"tutorial 13", UserFlagKey::IndexTutorialKibidango, 7, "UIFieldMenu"});
}
TEST_F(HelpTutorialsTest, WhatAQuestHasBroughtDoesntMeetALesson) {
    Forget(UserFlagKey::IndexTutorialKibidango);
    Teach("tutorial 13");
    EXPECT_TRUE(Until([&] { return IsLit(); })) << Shown();
    world.Tell("quest achieve 11");
    for (int i = 0; i < 40; ++i)
        Frame();
    EXPECT_FALSE(IsSeen("UIQuestRewardWindow"));  // he is being taught
    // ExpectFree can't follow here: it would close the very reward window that the next line waits
    // for.
    FollowFinger();
    EXPECT_TRUE(Until([&] { return IsSeen("UIQuestRewardWindow"); })) << Shown();
    Forget(UserFlagKey::IndexTutorialKibidango);
    // The reward window is still open from the first round. The lesson's window opens beside it,
    // but nothing may light up until the reward is closed.
    Teach("tutorial 13");
    for (int i = 0; i < 40; ++i)
        Frame();
    EXPECT_FALSE(IsLit());  // he reads first
    Press("UIQuestRewardWindow.OnClickClose");
    EXPECT_TRUE(Until([&] { return IsLit(); })) << Shown();
}
TEST_F(HelpTutorialsTest, TiredHeroesAreReplaced) {
    Try({"tutorial 21", UserFlagKey::IndexTutorialStaminaEmpty, 0, "CharacterWindow"});
}
TEST_F(HelpTutorialsTest, SomebodyEvolves) {
    DebugManager::SendDebugCommand("character alllevel 20");
    EXPECT_TRUE(Until([] { return static_cast<bool>(UIFieldMenu::EvolutionLevelChara()); }));
    Forget(UserFlagKey::IndexTutorialEvolutionLevel);
    Teach("tutorial 22");
    // One press leaves the second place lit. Broken off there, the lesson must still be whole for
    // the Try below, with both presses.
    EXPECT_EQ(FollowFinger(1), 1);  // he is asked whether he is sure
    BreakOff(Closed);
    ExpectFree();
    Try({"tutorial 22", UserFlagKey::IndexTutorialEvolutionLevel, 2, "CharacterWindow"});
}
TEST_F(HelpTutorialsTest, SkillsArePractised) {
    Try({"tutorial 23", UserFlagKey::IndexTutorialSkillStrengthening, 0, "CharacterWindow"});
}
TEST_F(HelpTutorialsTest, TheWarpFacilityLeadsFurther) {
    constexpr std::uint32_t kWarp = Norwend::Network::mission_protocol::enum_norwendfacility_effect_type::world_map;
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenInterior(); });
    const auto editor = [] { return WindowManager::GetWindow<UINorwendFacilityEdit>(); };
    // The window is looked up anew at each poll, as it may not exist yet.
    EXPECT_TRUE(Until([&] { return editor() && editor()->IsOpend() && editor()->HasFacilityObject(kWarp); }));
    Try({"tutorial 24", UserFlagKey::IndexTutorialWarpFaclityLevelUp, 2, "UIJoinEliteDungeonWindow"});
}
TEST_F(HelpTutorialsTest, WhoIsAskedForAReviewIsAskedOnce) {
    const Device::Fixed device({});
    const auto isAsked = [this] { return IsSeen("CommonDialog"); };
    Forget("FLAG_TUTORIAL_REVIEW_FIRST");
    Teach("tutorial 18");
    EXPECT_TRUE(Until(isAsked)) << Shown();
    Press("CommonDialog.Ok");
    // Compares the whole list, so a page opened twice would fail as well.
    EXPECT_EQ(Device::Wanted().openedUrls, std::vector{Deployment::Current().storePage});
    ExpectFree();
    // Tell and not Teach, which would wait for a lesson's window where none may come. The gold
    // taken next is the sign that the world's lines have arrived.
    world.Tell("tutorial 18");
    const auto gold = Norwend::Models::ItemInventoryModel::Get().GetGoldCount();
    world.Tell("inventory take 10000000000 1");
    EXPECT_TRUE(Until([&] { return Norwend::Models::ItemInventoryModel::Get().GetGoldCount() < gold; }));
    for (int i = 0; i < 20; ++i)  // he has heard of both
        Frame();
    EXPECT_FALSE(isAsked());
}
TEST_F(HelpTutorialsTest, WhereNobodyCanReviewNobodyIsAskedTo) {
    Deployment without = Deployment::Current();
    without.storePage.clear();
    Deployment::Use(without);
    Forget("FLAG_TUTORIAL_REVIEW_FIRST");
    // Without a store page the lesson has to end by itself, so there is no window for Teach to
    // wait for.
    world.Tell("tutorial 18");
    EXPECT_TRUE(Until([] { return Norwend::Zoz::TutorialManager::IsTutorialEnd("FLAG_TUTORIAL_REVIEW_FIRST"); }));
    ExpectFree();
}
