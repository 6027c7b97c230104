#include <algorithm>

#include "core/WindowIndex.h"
#include "core/assets/ResourceStore.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Interface.h"
#include "engine/WidgetBounds.h"
#include "localworld/SampleInventory.h"
#include "localworld/SampleTeams.h"
#include "masterdata/TextOf.h"
#include "models/library/CharacterLibraryManager.h"
#include "protocol/enum_battle_lose_response.h"
#include "protocol/enum_battle_losetype.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/battle/party/BattleGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/battle/UIBattleFinish.h"
#include "ui/features/battle/UIBattleJoinWindow.h"
#include "ui/features/battle/UIBattleRewards.h"
#include "ui/features/battle/UILevelUpWindow.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/features/hud/UIMessageBalloon.h"
#include "ui/widgets/Active3DUIRoot.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend::Network::mission_protocol;

// What is shown after a battle, on wide and narrow screens.
class BattleResultsTest : public BattleGame {
protected:
    BattleResultsTest() {
        Build<CameraRootComponent>(scene.Root(), "CameraRoot");
        Begin(6, 2);
    }
    static DataResultWin Rich() {
        constexpr std::uint64_t kFood = 20000000001, kMossling = 61000000103;
        DataResultWin result;
        result.gotGolds = {{4'000'000'000, 0, 0, 1, 0}, {0, 0, 0, 1.5f, 0}};
        result.gotExps = {{123'456, 0, 0, 1, 0}, {0, 0, 0, 2, 0}};
        result.gotItems.assign(9, {kFood, 999});
        result.gotPartyBonusItems.assign(9, {kFood, 1});
        result.overItems = {{kFood, 3}};
        for (std::uint32_t i = 0; i < 6; ++i)
            result.resultCharacters.push_back({BattleRecords::kHero + i, 0, 500'000});
        result.dropmonster.code = kMossling;
        return result;
    }
    template <class F>
    UIBattleFinish& Finish(F setUp) {
        WindowManager::CreateAndOpen<UIBattleFinish>(setUp);
        Step(0.5f);
        return *WindowManager::GetWindow<UIBattleFinish>();
    }
    void Read(const std::string& step) {
        ExpectReadable(WindowManager::GetWindow(WindowIndex::BattleFinish)->GetObject(), step);
    }
    void Close() {
        WindowManager::Close(WindowIndex::BattleFinish);
        Step(0.5f);
    }
    static constexpr Vector2 kScreens[] = {{1280, 720}, {2340, 1080}, {960, 720}, {1080, 2340}};
};

TEST_F(BattleResultsTest, EverybodyCanReadAVictory) {
    for (const Vector2 screen : kScreens) {
        Display::SetSize(screen);
        const auto& window = Finish([](UIBattleFinish& made) { made.SetUpWin(Rich()); });
        Step(1);
        Read("victory");
        Step(3);
        Read("rewards");
        Press("UITreasureOpenStageWindow.OnConfTap");
        Step(2);
        Read("levels");
        Press("UILevelUpWindow.OnConfTap");
        Step(3);
        Read("monster");
        Press("UIBattleResultMonsterJoinWindow.OnClickMessage");
        Step(0.5f);
        Read("question");
        EXPECT_TRUE(window.IsMove());
        Close();
    }
}

TEST_F(BattleResultsTest, WhatWasCalledOutInTheFightIsOver) {
    scene.Root().Require<Norwend::Zoz::ResourceStore>();
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    UIMessageBalloon::Show(*Find(BattleRecords::kHero), "Flame Edge", 9);
    ASSERT_TRUE(ui.FindBelow<UIMessageBalloon>());
    Finish([](UIBattleFinish& made) { made.SetUpWin(Rich()); });
    EXPECT_FALSE(ui.FindBelow<UIMessageBalloon>());
}

TEST_F(BattleResultsTest, EverybodyIsInViewBesideHisOwnPlate) {
    for (const Vector2 screen : {Vector2{1280, 720}, Vector2{1080, 2340}, Vector2{810, 1080}}) {
        Display::SetSize(screen);
        const auto& window = Finish([](UIBattleFinish& made) { made.SetUpWin(Rich()); });
        Step(4);
        Press("UITreasureOpenStageWindow.OnConfTap");
        Step(2);
        const float half = InterfaceRoot::Above(window.GetObject())->Size().x / 2;
        int shown = 0;
        for (const auto* gauge : window.GetObject().FindAllBelow<UILevelUpCharacterGauge>()) {
            if (!gauge->IsShown() || !gauge->GetObject().FindAbove<UILevelUpWindow>())
                continue;
            ++shown;
            const Vector3 place = gauge->GetObject().LocalPosition();
            EXPECT_LT(std::abs(gauge->Head.x), half);
            EXPECT_LT(std::abs(place.x - gauge->Head.x), 240);  // the width of a plate
            EXPECT_TRUE(place.y > gauge->Head.y || place.y < gauge->Feet.y);
            const float gain = place.y + gauge->GetObject().FindDescendant("gains")->LocalPosition().y +
                               gauge->GetObject().FindDescendant("paramLabels0")->LocalPosition().y;
            const float chin = gauge->Head.y - (gauge->Head.y - gauge->Feet.y) / 3;
            EXPECT_TRUE(gain > gauge->Head.y || gain < chin) << "a face is covered";
        }
        EXPECT_EQ(shown, 6);
        Close();
    }
}

// Whoever is tallest, wherever he stands.
TEST_F(BattleResultsTest, OnAnUprightScreenAllPlatesHangOverAllHeads) {
    Display::SetSize({1080, 2340});
    const auto& window = Finish([](UIBattleFinish& made) { made.SetUpWin(Rich()); });
    Step(4);
    Press("UITreasureOpenStageWindow.OnConfTap");
    Step(2);
    auto& levels = *window.GetObject().FindBelow<UILevelUpWindow>();
    for (std::uint32_t i = 0; i < 6; ++i) {
        auto& hero = *Find(BattleRecords::kHero + i);
        hero.UIHeight -= WorldPlace(hero.GetObject().Position()).At(levels.GetObject()).x / 500;
    }
    levels.Init(Rich().resultCharacters);
    Step(2);
    float highest = -5000, lowest = 5000;
    for (const auto* gauge : levels.GetObject().FindAllBelow<UILevelUpCharacterGauge>()) {
        highest = std::max(highest, gauge->Head.y);
        lowest = std::min(lowest, WidgetBounds(levels.GetObject(), gauge->GetObject()).Min().y);
    }
    EXPECT_GT(lowest, highest);
    Close();
}

TEST_F(BattleResultsTest, ASmallVictoryIsReadAtOnce) {
    DataResultWin small = Rich();
    small.dropmonster = {};
    for (auto& result : small.resultCharacters)
        result.newexp = 10;  // no new level
    DataResultWin few = small;
    few.gotItems.resize(3);
    few.gotPartyBonusItems.clear();
    for (const Vector2 screen : kScreens)
        for (const DataResultWin& result : {small, few}) {
            Display::SetSize(screen);
            const auto& window = Finish([&](UIBattleFinish& made) { made.SetUpWin(result); });
            Step(4);
            EXPECT_TRUE(window.IsMove());
            const auto gauges = window.GetObject().FindAllBelow<UILevelUpCharacterGauge>();
            EXPECT_EQ(std::ranges::count_if(gauges, [](const auto* gauge) { return gauge->IsShown(); }), 6);
            EXPECT_FLOAT_EQ(gauges.front()->NextValue(), 0.5f);  // the second level takes 20
            for (const auto* thing : window.GetObject().FindAllBelow<UITreasureOpenStageItemCell>())
                for (const auto* gauge : gauges) {
                    const Vector3 away = gauge->GetObject().ToLocal(thing->GetObject().Position());
                    EXPECT_TRUE(std::abs(away.x) > 160 || std::abs(away.y) > 100) << "a thing covers a hero's plate";
                }
            Read("rewards and experience");
            Tap(*window.GetObject().FindDescendant("treasureEffect"));  // its chest goes on, too
            Step(1.5f);
            EXPECT_FALSE(window.IsMove());
            Close();
        }
}

TEST_F(BattleResultsTest, ATapOnTheChestOfAPartyGoesOnWithoutOtherChests) {
    DataResultWin result = Rich();
    result.dropmonster = {};
    result.resultCharacters.clear();
    result.gotItems.clear();
    const auto& window = Finish([&](UIBattleFinish& made) { made.SetUpWin(result); });
    Step(4);
    auto& chest = *window.GetObject().FindDescendant("partyBonusTreasureNotOpen");
    chest.SetActive(true);  // as where battles have one
    Step(0.2f);
    Tap(chest);
    Step(1.5f);
    EXPECT_FALSE(window.IsMove());
}

// His page of the collection opens with the inventory, before the server has answered.
TEST_F(BattleResultsTest, WhoSkipsKnownBeastsSeesNewOnes) {
    using Library = Norwend::Zoz::CharacterLibraryManager;
    Library::SetInstance(Shared<Library>::Make());
    Library::GetInstance()->InitializeManager();
    Library::GetInstance()->EnableObservingItemInventory();
    Norwend::Zoz::Config::GetGameConfig().MonsterJoinSkipButton.SetValue(true);
    DataResultWin small = Rich();
    for (auto& result : small.resultCharacters)
        result.newexp = 10;  // no new level
    inventory_struct joined;
    joined.flag = 1 << enum_inventory_type::character;
    for (const std::uint32_t serial : {1001, 1002}) {
        Finish([&](UIBattleFinish& made) { made.SetUpWin(small); });
        Step(4);
        Press("UITreasureOpenStageWindow.OnConfTap");
        Step(3);
        Press("UIBattleResultMonsterJoinWindow.OnClickMessage");
        Press("UIBattleResultMonsterJoinWindow.OnJoin");
        joined.character.characters = {LocalWorld::SampleCharacter(small.dropmonster.code, serial)};
        server.sender.A2C_update_inventory(joined, {});
        server.sender.A2C_response_battle_invite_monster(0, serial, {});
        EXPECT_EQ(HasShown(WindowIndex::CharacterJoinDetailWindow), serial == 1001) << serial;
        Close();
    }
    Library::GetInstance()->FinalizeManager();
}

TEST_F(BattleResultsTest, EverybodyCanReadADefeat) {
    for (const Vector2 screen : kScreens)
        for (const std::uint32_t type : {enum_battle_losetype::dead_allcharacter, enum_battle_losetype::timeup,
                                         enum_battle_losetype::dead_allcharacter_retry_buff}) {
            Display::SetSize(screen);
            const auto& window = Finish([type](UIBattleFinish& made) { made.SetUpLose({type, 5, 30'000, 1, 3}); });
            Read("defeat " + std::to_string(type));
            EXPECT_TRUE(window.IsMove());
            Step(30);
            EXPECT_FALSE(window.IsMove());
            Close();
        }
}

TEST_F(BattleResultsTest, WhoIsInterruptedWhileGivingUpMayStillChoose) {
    const auto& window = Finish([](UIBattleFinish& made) {
        made.SetUpLose({enum_battle_losetype::dead_allcharacter_retry_buff, 5, 30'000, 1, 3});
    });
    Press("UIBattleLoseWindow.OnGiveUpButton");
    CommonDialogManager::Open_Ok("news");
    EXPECT_TRUE(window.IsMove());
    Press("CommonDialog.Ok");
    Press("UIBattleLoseWindow.OnGiveUpButton");
    Press("CommonDialog.Yes");
    EXPECT_FALSE(window.IsMove());
    EXPECT_EQ(window.Response(), std::uint32_t{enum_battle_lose_response::retire});
    Close();
}

TEST_F(BattleResultsTest, AnEndOfItsOwnIsOverByAFingerByTimeOrHidden) {
    const auto end = [](UIBattleFinish& made) { made.SetUpBossChallenge(true, false); };
    const auto& window = Finish(end);
    Read("boss");
    EXPECT_TRUE(window.IsMove());
    Press("UIFinishBossChallengeWindow.OnCloseButton");
    EXPECT_FALSE(window.IsMove());
    Close();
    Finish(end);
    Step(9);
    EXPECT_TRUE(window.IsMove());
    Step(1);
    EXPECT_FALSE(window.IsMove());
    Close();
    Finish(end);
    Close();
    EXPECT_FALSE(window.IsMove());
}

// Arena and war go on without him, whatever he wants of results and whatever the layout says.
TEST_F(BattleResultsTest, WhatGoesOnWithoutHimEndsByItself) {
    Norwend::Zoz::Config::GetGameConfig().AutoResultButton.SetValue(false);
    for (const bool isArena : {true, false}) {
        const auto& window =
            Finish([=](UIBattleFinish& made) { isArena ? made.SetupArena({}, true) : made.SetUpWar({}, true); });
        Step(18);
        EXPECT_TRUE(window.IsMove());
        Step(2);
        EXPECT_FALSE(window.IsMove());
        Close();
    }
}

TEST_F(BattleResultsTest, WhoHasFallenStandsUpForAVictory) {
    for (const bool isWin : {false, true}) {
        for (auto* hero : scene.Root().FindAllBelow<BattleObjectData>())
            if (hero->IsSelf())
                hero->StateCtrl->ForceChangeState(Norwend::ObjectState::OBJECT_STATE::DEAD);
        Finish([=](UIBattleFinish& made) { made.SetUpDailyBoss(701, 700, isWin, false, false); });
        int heroes = 0;
        for (const auto* hero : scene.Root().FindAllBelow<BattleObjectData>())
            if (hero->IsSelf() && ++heroes)
                EXPECT_EQ(hero->StateCtrl->GetActiveState() == Norwend::ObjectState::OBJECT_STATE::VICTORY, isWin);
        EXPECT_EQ(heroes, 6);
        Close();
    }
}

TEST_F(BattleResultsTest, AnEndTakesTheQuestionWhetherToFleeAway) {
    Finish([](UIBattleFinish& made) { made.SetUpEscape(); });
    EXPECT_TRUE(CommonDialogManager::IsCommonDialogOpened());
    const auto& window = Finish([](UIBattleFinish& made) { made.SetUpBossChallenge(true, false); });
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
    Press("UIFinishBossChallengeWindow.OnCloseButton");
    EXPECT_FALSE(window.IsMove());
    Close();
}

TEST_F(BattleResultsTest, WhoFightsALegendKeepsNobodyWaiting) {
    const auto boss = [this](std::uint64_t points, bool isLegendary) -> UIBattleFinish& {
        return Finish([=](UIBattleFinish& made) { made.SetUpDailyBoss(points, 700, false, true, isLegendary); });
    };
    auto& window = boss(701, false);
    Read("record");
    EXPECT_TRUE(IsTextSeen(window.GetObject(), "Closes in 10s"));
    EXPECT_TRUE(IsTextSeen(window.GetObject(), Norwend::Zoz::TextOf("DIC_BATTLE_RESULT_RAID_TIMEOUT")));
    Step(4);
    EXPECT_TRUE(window.IsMove());
    Step(6);
    EXPECT_FALSE(window.IsMove());
    Close();
    boss(700, true);
    Read("no record");
    Step(3);
    EXPECT_FALSE(window.IsMove());
    Close();
}
