#include "engine/Camera.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "models/hud/FeedModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/quest/QuestModel.h"
#include "tests/ui/features/tutorial/TutorialGame.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/chat/UIChatWindow.h"

class FirstStepsTest : public TutorialGame {
protected:
    static constexpr std::string_view kNoFlag = "";
};

// Whoever has a better weapon and a level more has really got them.
TEST_F(FirstStepsTest, TheMenuIsLearntByChangingAWeaponAndGrowing) {
    const auto avatar = Norwend::Models::ItemInventoryModel::Get().GetAvatar();
    const auto level = avatar->Level;
    const auto weapon = avatar->Equipments.at(0);
    Teach("tutorial 5");
    EXPECT_EQ(FollowFinger(), 8);  // he isn't the first one in the list
    EXPECT_GT(avatar->Level, level);
    EXPECT_NE(avatar->Equipments.at(0), weapon);
    ExpectFree();
}

// The old weapon isn't taken for a better one, and the scene at the end comes even if there is nothing left to do.
TEST_F(FirstStepsTest, WhoeverWasInterruptedInTheMenuGoesOnWhereHeWas) {
    const auto avatar = Norwend::Models::ItemInventoryModel::Get().GetAvatar();
    Teach("tutorial 5");
    FollowFinger(7);
    const auto weapon = avatar->Equipments.at(0);
    const auto level = avatar->Level;
    BreakOff(Closed);
    ExpectFree();
    Teach("tutorial 5");
    EXPECT_EQ(FollowFinger(), 6);
    EXPECT_EQ(avatar->Equipments.at(0), weapon);
    EXPECT_GT(avatar->Level, level);
    ExpectFree();
    avatar->Level = 99;  // he has used his book already
    Teach("tutorial 5");
    EXPECT_EQ(FollowFinger(), 0);
    ExpectFree();

    world.Tell("flag set 5 1 1");  // he has no menu yet
    EXPECT_TRUE(Until([&] { return !IsSeen("gameMenuButton"); }));
    Teach("tutorial 5");
    FollowFinger();
    EXPECT_NE(avatar->Equipments.at(0), weapon) << "a newcomer learns all of it, whatever his weapons are worth";
    ExpectFree();
}

TEST_F(FirstStepsTest, WhateverEndsALessonGivesThePlayerEverythingBack) {
    world.Tell("flag set 1 50 1");
    BreakOffEverywhere("tutorial 5", kNoFlag);
    for (const char* lesson : {"tutorial 1", "tutorial 2", "tutorial 3"})
        for (int way = 0; way < kWays; ++way) {
            SCOPED_TRACE(lesson + (" " + std::to_string(way)));
            Teach(lesson);
            BreakOff(static_cast<Way>(way));
            ExpectFree();
        }
}

// On his way along the line he may do something else, too.
TEST_F(FirstStepsTest, TheBackKeyClosesWhatThePlayerHasOpenedMeanwhile) {
    Teach("tutorial 2");
    EXPECT_TRUE(Until([&] {
        if (IsSeen("UIDrama"))
            ByName::Call(scene.Root(), "UIDrama.OnClickSkip");
        return !IsSeen("UIDrama");
    }));
    WindowManager::CreateAndOpen(WindowIndex::CharacterWindow);
    EXPECT_TRUE(Until([&] { return IsSeen("CharacterWindow"); })) << Shown();
    for (int i = 0; i < 10; ++i)
        Frame();
    Input::KeyGoesDown(KeyCode::Escape);
    EXPECT_TRUE(Until([&] { return !IsSeen("CharacterWindow"); })) << Shown();
    Input::KeyGoesUp(KeyCode::Escape);
    EXPECT_TRUE(Tutorial());
}

// Else he would hear of it in the field, when he has long closed it.
TEST_F(FirstStepsTest, APageIsExplainedAtAVisitWithoutAnotherLesson) {
    using Norwend::Zoz::TutorialManager;
    constexpr auto kStatus = UserFlagKey::IndexTutorialMenuCharaStatus;
    const auto look = [&] {
        WindowManager::CreateAndOpen<CharacterWindow>([](CharacterWindow& window) { window.ToggleToStatsTab(); });
        EXPECT_TRUE(Until([&] { return IsSeen("UICharacterStats"); })) << Shown();
    };
    Forget(kStatus);
    Teach("tutorial 2");
    look();
    WindowManager::Close(WindowIndex::CharacterWindow);
    Tutorial()->Close();
    ExpectFree();
    EXPECT_FALSE(TutorialManager::IsTutorialEnd(kStatus));
    look();
    EXPECT_TRUE(Until([] { return Tutorial(); })) << Shown();
    FollowFinger();
    EXPECT_TRUE(TutorialManager::IsTutorialEnd(kStatus));
}

// Nobody gives him a quest while he is taught.
TEST_F(FirstStepsTest, WhoHasNoQuestFollowsNone) {
    Norwend::Models::QuestModel::Get().InfoDict.Clear();
    Norwend::Models::FeedModel::Get().FeedBaseInfos.Clear();
    Teach("tutorial 7");
    EXPECT_EQ(FollowFinger(), 0);
    ExpectFree();
}

TEST_F(FirstStepsTest, NoLessonLiesOverTheChat) {
    const auto chat = [&](bool isOpen) { return Until([=] { return IsSeen("UIChatWindow") == isOpen; }); };
    UIChatWindow::OpenChatWindow();
    ASSERT_TRUE(chat(true)) << Shown();
    Teach("tutorial 2");
    EXPECT_TRUE(chat(false)) << Shown();
    const auto isTold = [&] {
        if (IsSeen("UIDrama"))
            ByName::Call(scene.Root(), "UIDrama.OnClickSkip");
        return IsSeen("menuExplain");
    };
    EXPECT_TRUE(Until(isTold)) << Shown();
    UIChatWindow::ToggleChatWindow();  // he wants it all the same
    EXPECT_TRUE(chat(true)) << Shown();
    EXPECT_TRUE(Until([&] { return !IsSeen("menuExplain"); })) << Shown();
    for (int i = 0; i < 50; ++i)
        Frame();  // he has read it
    UIChatWindow::ToggleChatWindow();
    EXPECT_TRUE(Until(isTold)) << Shown();
}

TEST_F(FirstStepsTest, ThePlayerLooksAroundByDragging) {
    Teach("tutorial 1");
    const auto isAsked = [&] {
        if (IsSeen("UIDrama"))
            ByName::Call(scene.Root(), "UIDrama.OnClickSkip");
        return IsSeen("TutorialTarget");
    };
    ASSERT_TRUE(Until(isAsked)) << Shown();
    const Vector3 before = Camera::Main()->GetObject().Forward();
    const auto drag = [this] {
        const Vector2 screen = Display::Size();
        Input::TouchBegins(0, screen * 0.6f);
        for (int i = 1; i <= 10; ++i) {
            Frame();
            Input::TouchMoves(0, screen * 0.6f + Vector2{screen.x * 0.03f * static_cast<float>(i), 0});
        }
        Frame();
        Input::TouchEnds(0);
        for (int i = 0; i < 10; ++i)
            Frame();
    };
    WindowManager::CreateAndOpen(WindowIndex::CharacterWindow);
    EXPECT_TRUE(Until([&] { return IsSeen("CharacterWindow"); })) << Shown();
    drag();  // which only moves that window's list
    WindowManager::Close(WindowIndex::CharacterWindow);
    EXPECT_TRUE(Until(isAsked)) << Shown();
    ASSERT_TRUE(Tutorial());
    drag();
    ExpectFree();
    EXPECT_GT(Distance(Camera::Main()->GetObject().Forward(), before), 0.1f);
}

// The arrow beside his first quest leads him there.
TEST_F(FirstStepsTest, WhoeverWouldRatherFightThanLookAroundDoesSo) {
    using Norwend::Models::AutoMoveModel;
    const auto monster = [] {
        Ref<Norwend::Zoz::FieldObjectData> found;
        for (const auto& [id, one] : Norwend::Zoz::FieldManager::GetInstance()->CharacterList)
            if (one && one->IsEnemy())
                found = one;
        return found;
    };
    Teach("tutorial 1");
    FollowFinger(0);
    ASSERT_TRUE(Until([&] { return monster(); })) << Shown();
    AutoMoveModel::Get().RequestAutoMove(*monster(), false);
    EXPECT_TRUE(Until([&] { return !IsSeen("menuExplain"); })) << "it waits while he walks";
    EXPECT_TRUE(Until([&] { return IsSeen("UIBattleMain") || IsSeen("UIBattleNormalSelectTeamWindow"); })) << Shown();
}
