#include "core/settings/Config.h"
#include "masterdata/ItemData.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/equipment/WornEquipment.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "tests/ui/features/tutorial/TutorialGame.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/features/equipment/UIEquipmentBoard.h"

using Norwend::Models::ItemInventoryModel;
using Norwend::Models::NorwendBattleModel;
using Norwend::Models::UserFlagModel;
using Norwend::Zoz::TutorialManager;

class FeatureLessonsTest : public TutorialGame {
protected:
    static std::uint32_t Gold() { return ItemInventoryModel::Get().GetGoldCount(); }
};

TEST_F(FeatureLessonsTest, TheFirstRunesAreSetForReal) {
    Forget(UserFlagKey::IndexTutorialEquipStrengthening);
    const std::uint32_t gold = Gold();
    Teach("tutorial 26");
    EXPECT_EQ(FollowFinger(), 6);
    EXPECT_EQ(Gold(), gold - 200);
    ExpectFree();
    EXPECT_TRUE(TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialMenuCharaEquipmentBoard));
}
TEST_F(FeatureLessonsTest, CardsAreLaidAndGrow) {
    world.Tell("flag set 5 9 1");  // before there are duels
    Teach("tutorial 17");
    EXPECT_EQ(FollowFinger(11), 11);
    EXPECT_EQ(FollowFinger(), 1);  // to the team, from where the story leads back
    EXPECT_FALSE(IsSeen("UIGameMenu")) << Shown();
    ExpectFree();
}

TEST_F(FeatureLessonsTest, APartIsBoughtAndMounted) {
    Forget(UserFlagKey::IndexTutorialNorwendExterior);
    const std::uint32_t gold = Gold();
    Teach("tutorial 14");
    EXPECT_EQ(FollowFinger(), 10);
    EXPECT_EQ(Gold(), gold - 150);
    ExpectFree();
}

TEST_F(FeatureLessonsTest, TheFingerLeadsToTheFirstPurchase) {
    Forget(UserFlagKey::IndexTutorialShop);
    const std::uint32_t gold = Gold();
    Teach("tutorial 8");
    EXPECT_EQ(FollowFinger(), 3);
    EXPECT_EQ(Gold(), gold - 50);
    EXPECT_TRUE(TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialShop));
    ExpectFree();
    for (const Way way : {Closed, Deleted, Replaced, Fight, OtherBlock}) {  // where nobody sells anything
        Forget(UserFlagKey::IndexTutorialShop);
        Teach("tutorial 8");
        FollowFinger(way % 3);
        BreakOff(way);
        ExpectFree();
    }
}

TEST_F(FeatureLessonsTest, ARefusedPurchaseIsNoPurchase) {
    Forget(UserFlagKey::IndexTutorialShop);
    Teach("tutorial 8");
    FollowFinger(1);
    EXPECT_TRUE(Until([&] { return IsSeen("UIPurchaseConfirmDialog") && IsLit(); })) << Shown();
    world.Tell("inventory take 10000000000 50000");
    Press("TutorialTarget.target");
    EXPECT_TRUE(Until([&] { return !Tutorial() || IsLit(); })) << Shown();
    EXPECT_EQ(Shown().find("It's yours"), std::string::npos) << Shown();
    FollowFinger();
    ExpectFree();
}

TEST_F(FeatureLessonsTest, WhatIsOnlyGoodForItsPrice) {
    Forget(UserFlagKey::IndexTutorialSellGold);
    Teach("tutorial 12");
    EXPECT_EQ(FollowFinger(), 2);
    EXPECT_TRUE(IsSeen("UIInventoryWindow")) << Shown();
    ExpectFree();
}

TEST_F(FeatureLessonsTest, TheWayToTheDuels) {
    const auto tell = [&] {
        world.Tell("story drama 421");
        EXPECT_TRUE(Until([&] { return IsSeen("UIDrama"); })) << Shown();
        ByName::Call(scene.Root(), "UIDrama.OnClickSkip");
        EXPECT_TRUE(Until([&] { return static_cast<bool>(Tutorial()); })) << Shown();
    };
    tell();
    EXPECT_EQ(FollowFinger(), 3);
    ExpectFree();
    for (const Way way : {Closed, Deleted, Replaced, Fight, OtherBlock}) {
        tell();
        FollowFinger(way % 3);
        BreakOff(way);
        ExpectFree();
    }
}

TEST_F(FeatureLessonsTest, ACardThatCannotGrowIsLeftAlone) {
    world.Tell("inventory take 10000000000 50000");
    Teach("tutorial 17");
    EXPECT_EQ(FollowFinger(), 10);
    ExpectFree();
}

TEST_F(FeatureLessonsTest, TheWagonIsArmed) {
    const auto open = [&] {
        UserFlagModel::Set(UserFlagKey::CategoryTutorial, UserFlagKey::IndexTutorialNorwendBattleTopMenuPartBattle, 1);
        Forget(UserFlagKey::IndexTutorialNorwendBattleTopMenu);
        NorwendBattleModel::Get().OpenNorwendBattleTopMenu();
        EXPECT_TRUE(Until([&] { return static_cast<bool>(Tutorial()); })) << Shown();
    };
    open();
    EXPECT_EQ(FollowFinger(), 10);
    WindowManager::CloseOpenWindows();
    ExpectFree();
    for (const int step : {1, 2, 4, 7, 9}) {
        open();
        EXPECT_EQ(FollowFinger(step), step);
        BreakOff(step % 2 ? Closed : Deleted);
        WindowManager::CloseOpenWindows();
        ExpectFree();
    }
}

TEST_F(FeatureLessonsTest, TheFirstDeckForTheColosseum) {
    const auto tell = [&] {
        world.Tell("story drama 411");
        EXPECT_TRUE(Until([&] { return IsSeen("UIDrama"); })) << Shown();
        ByName::Call(scene.Root(), "UIDrama.OnClickSkip");
        EXPECT_TRUE(Until([&] { return static_cast<bool>(Tutorial()); })) << Shown();
    };
    auto& model = Norwend::Models::ColosseumMenuModel::Get();
    model.RequestTeamInfo();
    EXPECT_TRUE(Until([&] { return static_cast<bool>(model.ColosseumFormationInfo); }));
    model.ColosseumFormationInfo->GetActiveTeam()->DeleteAll(false);
    model.UpdateTeamInfo(*model.ColosseumFormationInfo);
    for (const Way way : {Closed, Deleted, Replaced, Fight}) {  // later the editor leads back to where it begins anew
        tell();
        FollowFinger(0);
        BreakOff(way);
        ExpectFree();
    }
    tell();
    EXPECT_EQ(FollowFinger(4), 4);
    EXPECT_TRUE(Until([&] { return IsSeen("UIColosseumMenu"); })) << Shown();
    EXPECT_GT(model.ColosseumFormationInfo->GetActiveTeam()->GetCountCharacterExist(), 2);
    Tutorial()->Close();
    ExpectFree();
    tell();
    EXPECT_EQ(FollowFinger(), 1);  // straight into the match
}

TEST_F(FeatureLessonsTest, WhoeverPutsTheFirstDuelOffIsBackWhereHeCameFrom) {
    constexpr auto kPage = UIColosseumMenu::MenuType::DuelChampion;
    const auto putOff = [&] {
        world.Tell("story drama 411");
        EXPECT_TRUE(Until([&] { return IsSeen("UIDrama"); })) << Shown();
        ByName::Call(scene.Root(), "UIDrama.OnClickSkip");
        EXPECT_TRUE(Until([&] { return static_cast<bool>(Tutorial()); })) << Shown();
        EXPECT_EQ(WindowManager::GetWindow<UIColosseumMenu>()->MenuTypeData, UIColosseumMenu::MenuType::Tutorial);
        ByName::Call(scene.Root(), "UIColosseumMenuTutorial.OnClickLater");
    };
    WindowManager::ShowGameMenu();
    EXPECT_TRUE(Until([&] { return IsSeen("UIGameMenu"); })) << Shown();
    UIColosseumMenu::OpenMenu(kPage);
    EXPECT_TRUE(Until([&] { return IsSeen("UIColosseumMenu"); })) << Shown();
    putOff();
    const auto menu = WindowManager::GetWindow<UIColosseumMenu>();
    EXPECT_TRUE(Until([&] { return menu->IsOpen() && menu->MenuTypeData == kPage; })) << Shown();
    const auto isMenuBehind = [] { return WindowManager::IsActiveWindow(WindowIndex::GameMenu); };
    EXPECT_TRUE(isMenuBehind()) << Shown();

    menu->Close();
    EXPECT_TRUE(Until([&] { return IsSeen("UINorwendFacilityEdit"); })) << Shown();
    WindowManager::CreateAndOpen(WindowIndex::GuildWindow);
    EXPECT_TRUE(Until([&] { return IsSeen("UIGuildWindow") && !IsSeen("UIColosseumMenu"); })) << Shown();
    putOff();
    EXPECT_TRUE(Until([&] { return IsSeen("UIGuildWindow") && !IsSeen("UIColosseumMenu"); })) << Shown();
    EXPECT_TRUE(isMenuBehind()) << Shown();
    WindowManager::Close(WindowIndex::GuildWindow);
    EXPECT_TRUE(Until([&] { return IsSeen("UINorwendFacilityEdit"); })) << Shown();

    WindowManager::CloseOpenWindows();  // from now on in the field, where a quest leads to it
    EXPECT_TRUE(Until([&] { return !IsSeen("UIGuildWindow"); })) << Shown();
    putOff();
    EXPECT_TRUE(Until([&] { return !IsSeen("UIColosseumMenu"); })) << Shown();
    EXPECT_FALSE(isMenuBehind()) << Shown();
}

TEST_F(FeatureLessonsTest, RarePiecesAreOnlyLookedAt) {
    auto& asks = Norwend::Zoz::Config::GetGameConfig().ShowSetRuneConfirmDialog;
    asks.SetValue(false);
    const auto someone = ItemInventoryModel::Get().CharacterInventoryInfoDic.First([](const auto&) { return true; });
    const auto worn = Norwend::Models::WornEquipment(someone->Serial, 1);
    ASSERT_TRUE(worn);
    auto row = *worn->Data;
    row.rarity = 5;
    worn->Data = &row;
    const auto open = [&] {
        Forget(UserFlagKey::IndexTutorialHighRarityEquipStrengthening);
        UIEquipmentBoard::OpenFor(worn);
        EXPECT_TRUE(Until([&] { return static_cast<bool>(Tutorial()); })) << Shown();
    };
    open();
    EXPECT_EQ(FollowFinger(), 4);
    EXPECT_FALSE(asks.value());
    EXPECT_TRUE(TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialHighRarityEquipStrengthening));
    ExpectFree();
    for (const Way way : {Closed, Deleted, Replaced, Fight}) {
        open();
        FollowFinger(way);
        BreakOff(way);
        ExpectFree();
        EXPECT_FALSE(asks.value());
    }
}

// Each at another step, in another way.
struct Lesson {
    const char* line;
    std::string_view key;
};
class BrokenLessonsTest : public TutorialGame, public testing::WithParamInterface<Lesson> {};
TEST_P(BrokenLessonsTest, GivesEverythingBack) {
    BreakOffEverywhere(GetParam().line, GetParam().key);
}
using Key = Norwend::Models::UserFlagKey;
INSTANTIATE_TEST_SUITE_P(Features, BrokenLessonsTest,
                         testing::Values(Lesson{"tutorial 26", Key::IndexTutorialEquipStrengthening},
                                         Lesson{"tutorial 17", Key::IndexTutorialCardFirst},
                                         Lesson{"tutorial 14", Key::IndexTutorialNorwendExterior},
                                         Lesson{"tutorial 12", Key::IndexTutorialSellGold}));
