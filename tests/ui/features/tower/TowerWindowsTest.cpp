#include "field/managers/TowerManager.h"
#include "masterdata/TextOf.h"
#include "masterdata/TowerScheduleData.h"
#include "masterdata/lookups/Towers.h"
#include "models/formation/BattleFormation.h"
#include "protocol/enum_result_state.h"
#include "protocol/tower_playerdata_struct.h"
#include "protocol/tower_ranking_userdata_struct.h"
#include "protocol/tower_schedule_data_struct.h"
#include "protocol/towerbattle_result_struct.h"
#include "tests/ServerGame.h"
#include "tests/masterdata/OtherRows.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/battle/UIBattleFinish.h"
#include "ui/features/tower/UIFinishTowerWindow.h"
#include "ui/features/tower/UITowerFloorDetailWindow.h"
#include "ui/features/tower/UITowerMenu.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

namespace {

constexpr std::uint32_t kLighthouse = 1, kHeroes = 2;

class TowerWindowsTest : public ServerGame {
public:
    void OnSkip(std::uint32_t, std::uint32_t count) { skipped = count; }
    void OnFloor(std::uint32_t, std::uint32_t floor) { fought = floor; }

protected:
    TowerWindowsTest() : ServerGame(kSampleWorld) {
        TowerManager::SetInstance(Shared<TowerManager>::Make());
        towers = TowerManager::GetInstance();
        towers->InitializeManager();
        server.receiver.C2A_request_tower_skip_floor.Add(this, &TowerWindowsTest::OnSkip);
        server.receiver.C2A_request_tower_select_floor_start.Add(this, &TowerWindowsTest::OnFloor);
        server.receiver.C2A_request_tower_playerdata.Add(this, &TowerWindowsTest::OnAsked);
        for (const std::uint32_t tower : {kLighthouse, kHeroes}) {
            PlayerPrefsFormationData team;
            team.SerialCode = tower;
            team.Slots.resize(1);
            team.Slots[0].Serial = 1;
            towers->SaveFormationData(team);
        }
    }
    ~TowerWindowsTest() { towers->FinalizeManager(); }
    void OnAsked() { ++asked; }
    void Look(const tower_playerdata_struct& state) {
        TowerManager::OpenTowerMenu(state.event_type);
        Wait(0.5f);
        server.sender.A2C_response_tower_playerdata(0, state);
        Wait(0.5f);
    }
    bool IsTold(std::string_view text) const { return IsTextSeen(ui, text); }

    Ref<TowerManager> towers;
    std::uint32_t skipped = 0, fought = 0, asked = 0;
};

}  // namespace

TEST_F(TowerWindowsTest, FloorsCanBeSkippedUpToWhereThePlayerWasBefore) {
    Look({.towercode = kLighthouse, .highest_floor = 9, .floor = 8});
    Press("UITowerMenu.battleButton");
    Wait(0.5f);
    Press("UITowerBattleStartWindow.skipFloorButton");
    EXPECT_EQ(Told(), TextOf("DIC_TOWERMENU_CANTSKIP_DIALOG"));
    EXPECT_TRUE(IsOpen(WindowIndex::TowerBattleStartWindow));
    Press("UITowerBattleStartWindow.OnClose");
    Wait(0.5f);
    Look({.towercode = kLighthouse, .highest_floor = 9, .floor = 3});
    Press("UITowerMenu.battleButton");
    Wait(0.5f);
    Press("UITowerBattleStartWindow.skipFloorButton");
    Press("CommonDialog.Ok");
    EXPECT_EQ(skipped, 5u);
}

TEST_F(TowerWindowsTest, OnlyAClimbThatHasBegunCanBeBegunAnew) {
    const tower_playerdata_struct fresh{.towercode = kLighthouse, .floor = 1, .enemyhprate = {100, 100}};
    auto higher = fresh, wounded = fresh;
    higher.floor = 2;
    wounded.enemyhprate = {100, 40};
    for (const auto& [state, canReset] : {std::pair(fresh, false), {higher, true}, {wounded, true}}) {
        Look(state);
        Press("UITowerMenu.battleButton");
        Wait(0.5f);
        auto& window = WindowManager::GetWindow(WindowIndex::TowerBattleStartWindow)->GetObject();
        EXPECT_EQ(window.FindDescendant("resetButton")->IsActive(), canReset);
        Press("UITowerBattleStartWindow.OnClose");
        Wait(0.5f);
    }
}

TEST_F(TowerWindowsTest, WhoHasClearedAllBeginsAnewOrRepeatsAFloor) {
    Look({.towercode = kLighthouse, .highest_floor = 10, .floor = 10, .clear_top_floor = true});
    EXPECT_TRUE(IsSeen("resetButton"));
    EXPECT_FALSE(IsSeen("battleButton"));
    Look({.towercode = kHeroes, .event_type = 1, .highest_floor = 3, .floor = 3, .clear_top_floor = true});
    EXPECT_FALSE(IsSeen("resetButton"));
    towers->SetSelectedFloor(2);
    Press("UITowerMenu.battleButton");
    Wait(0.5f);
    Press("UITowerBattleStartWindow.OnClickBattleStart");
    EXPECT_EQ(fought, 2u);
    EXPECT_TRUE(towers->IsRetryChallenge);
    server.sender.A2C_response_tower_battlestart(enum_result_state::error_tower_all_character_dead, 1);
    EXPECT_EQ(Told(), TextOf("DIC_TOWERMENU_ERROR_ALL_DEAD"));
}

TEST_F(TowerWindowsTest, WhoWasBeatenIsMarkedUntilHeIsToBeFoughtAgain) {
    constexpr std::uint32_t kCloudStair = 4;
    const auto isMarked = [this](std::uint32_t floor) {
        const auto row = TowerTableHelper::GetFloorData(towers->Current->TowerCode, floor);
        WindowManager::CreateAndOpen<UITowerFloorDetailWindow>(
            [=](UITowerFloorDetailWindow& window) { window.SetUp(row, {}); });
        Wait(0.5f);
        return IsSeen("fallenObject");
    };
    Look({.towercode = kCloudStair, .event_type = 101, .highest_floor = 2, .floor = 2});
    EXPECT_TRUE(isMarked(1));
    EXPECT_FALSE(isMarked(2));
    Look({.towercode = kHeroes, .event_type = 1, .highest_floor = 3, .floor = 3});
    EXPECT_TRUE(isMarked(1));
    towers->SetSelectedFloor(1);
    EXPECT_FALSE(isMarked(1));
}

TEST_F(TowerWindowsTest, ARankingShowsOnlyWhatItHasAskedForLast) {
    const auto tell = [this](const char* name) {
        const tower_ranking_userdata_struct row{.rank = 1, .accountid = 7, .name = name};
        server.sender.A2C_response_tower_user_ranking(1, {row});
        Wait(0.2f);
        return IsTold(name);
    };
    Look({.towercode = kLighthouse, .floor = 1});
    EXPECT_TRUE(tell("Odran"));
    Press("UITowerRankingList.tabs1");
    EXPECT_FALSE(tell("Late"));
    Look({.towercode = kHeroes, .event_type = 1, .floor = 1});
    EXPECT_FALSE(tell("Elsewhere"));
    EXPECT_TRUE(IsSeen("noRankingLabel"));
    EXPECT_FALSE(IsSeen("ownRankLabel"));
}

TEST_F(TowerWindowsTest, AtItsEndTheScheduleIsAskedForOnce) {
    Look({.towercode = kLighthouse, .floor = 1});
    asked = 0;
    const auto schedule = TowerTableHelper::GetTowerScheduleData(kLighthouse, 1'700'000'000);
    SetTime((schedule->endAt + 1ull) * 1000);
    Wait(3);
    EXPECT_EQ(asked, 1u);
}

TEST_F(TowerWindowsTest, AnUnknownTowerClosesTheMenu) {
    Look({.towercode = 99, .event_type = 3, .floor = 1});
    EXPECT_EQ(Told(), TextOf("DIC_TOWERMENU_ERROR_MASTERCODE"));
    EXPECT_FALSE(IsOpen(WindowIndex::TowerMenu));
}

TEST_F(TowerWindowsTest, LongTimesKeepTheirHours) {
    auto& panel = Open<UIFinishTowerWindow>();
    panel.Init(kLighthouse, 1, {.cleartime = 3'661'500, .total_cleartime = 100ull * 3600 * 1000, .get_reward = true},
               true);
    EXPECT_TRUE(IsTold("61:01"));
    EXPECT_TRUE(IsTold("100:00:00"));
    EXPECT_TRUE(panel.IsMove());
    Press("UIFinishTowerWindow.OnCloseButton");
    EXPECT_FALSE(panel.IsMove());
}

TEST_F(TowerWindowsTest, TwentyRewardsCanBeRead) {
    ReadOtherRows();
    Look({.towercode = kLighthouse, .floor = 1});
    Press("UITowerTableCell.OnClickInformation");
    Wait(0.5f);
    ExpectReadableAnywhere(WindowManager::GetWindow(WindowIndex::TowerFloorDetailWindow)->GetObject(), "before");
    WindowManager::CreateAndOpen<UIBattleFinish>([](UIBattleFinish& window) {
        window.SetUpTower(kLighthouse, 1, {.cleartime = 61'000, .total_cleartime = 3'661'500, .get_reward = true},
                          true);
    });
    Wait(2);
    ExpectReadableAnywhere(WindowManager::GetWindow(WindowIndex::BattleFinish)->GetObject(), "won");
}
