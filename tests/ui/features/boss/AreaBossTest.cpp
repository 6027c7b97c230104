#include "core/assets/ResourceStore.h"
#include "field/managers/AreaBossManager.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/areaboss_create_setting_struct.h"
#include "protocol/enum_areaboss_penetration_state.h"
#include "protocol/enum_result_state.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/battle/UIBattleFinish.h"
#include "ui/features/battle/UIBattleRewards.h"
#include "ui/features/boss/DropItems.h"
#include "ui/features/boss/UIAreaBossMenu.h"
#include "ui/features/boss/UIFinishAreaBossWindow.h"
#include "ui/widgets/UIItemDataIcon.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using Room = areaboss_battle_list_struct;

namespace {

constexpr std::uint32_t kBoss = 101;
constexpr std::uint64_t kNow = 1'700'000'000'000;

class AreaBossTest : public ServerGame {
public:
    void OnList(std::uint32_t, std::uint32_t, std::uint32_t difficulty) { searches.push_back(difficulty); }
    void OnJoin(std::uint32_t room) { joined.push_back(room); }
    void OnCreate(const areaboss_create_setting_struct& setting) { created.push_back(setting.difficulty); }

protected:
    AreaBossTest() : ServerGame(kSampleWorld) {
        AreaBossManager::SetInstance(Shared<AreaBossManager>::Make());
        server.receiver.C2A_request_areaboss_battle_list.Add(this, &AreaBossTest::OnList);
        server.receiver.C2A_request_areaboss_penetrate_battle.Add(this, &AreaBossTest::OnJoin);
        server.receiver.C2A_request_areaboss_create_battle_instance.Add(this, &AreaBossTest::OnCreate);
        SetTime(kNow);
        using Norwend::Models::BattleFormation;
        battleformation_struct team;
        team.formation_id = 1;
        team.slots = {{1, 1, 7}};
        Norwend::Models::BattleFormationModel::GetBattleFormationModel().BattleFormationInfo =
            std::make_shared<BattleFormation>(0, 1, std::vector<battleformation_struct>{team});
    }
    ~AreaBossTest() override { AreaBossManager::SetInstance(nullptr); }
    void Open(const std::vector<Room>& rooms) {
        UIAreaBossMenu::OpenFor(kBoss);
        Wait(0.5f);
        server.sender.A2C_response_areaboss_battle_list(0, rooms);
        Wait(0.5f);
    }
    // Who may join or watch, room by room.
    std::string Usable(const char* name) {
        std::string open;
        for (const auto* button : ui.FindAllBelow<Button>())
            if (button->GetObject().name == name)
                open += button->IsClickable() ? "y" : "n";
        return open;
    }
    static Room RoomOf(std::uint32_t id, std::uint64_t left, std::uint32_t places,
                       std::uint32_t access = enum_areaboss_penetration_state::anyone, std::uint32_t watchers = 10) {
        return {id, {kBoss, 1, "Maris", access}, kNow + left, {places, 4, watchers, 10}};
    }

    std::vector<std::uint32_t> searches, joined, created;
};

}  // namespace

TEST_F(AreaBossTest, OnlyRoomsWithFreePlacesCanBeJoined) {
    Open({RoomOf(1, 3'903'900, 2), RoomOf(2, 60'900, 0, enum_areaboss_penetration_state::anyone, 0),
          RoomOf(3, 50'900, 3, enum_areaboss_penetration_state::impossible), RoomOf(4, 1000, 3)});
    clock.Advance(2);
    Wait(1.2f);
    EXPECT_EQ(Usable("btnPenet"), "ynnn");  // the last one has ended
    EXPECT_EQ(Usable("btnVisit"), "ynyn");
    EXPECT_EQ(TextsOf(ui, "labelRemainTime").substr(0, 4), "65:0");
    EXPECT_EQ(TextsOf(ui, "labelJoinNowName"), "2|4|1|1|");
}

TEST_F(AreaBossTest, NobodyIsToldThatThereAreNoRoomsBeforeThatIsKnown) {
    UIAreaBossMenu::OpenFor(kBoss);
    Wait(0.5f);
    EXPECT_FALSE(IsSeen("noRooms"));
    server.sender.A2C_response_areaboss_battle_list(0, {});
    Wait(0.2f);
    EXPECT_TRUE(IsSeen("noRooms"));
}

TEST_F(AreaBossTest, ATouchTwiceAsksOnceAndARefusalIsTold) {
    Open({RoomOf(7, 90'000, 2)});
    Press("UIAreaBossRoomListCell.OnClickPenet");
    Call("UIAreaBossRoomListCell.OnClickPenet");
    EXPECT_EQ(joined, (std::vector<std::uint32_t>{7}));
    server.sender.A2C_response_areaboss_penetrate_battle(enum_result_state::error_injustice_status);
    EXPECT_EQ(Told(), TextOf("DIC_AREABOSS_ERROR_STATUS_LOCKED"));
    Press("UIAreaBossRoomListCell.OnClickPenet");
    EXPECT_EQ(joined.size(), 2u);
}

TEST_F(AreaBossTest, TheFilterNamesADifficultyAndRoomsAreLookedForNowAndThen) {
    Open({});
    Press("UIAreaBossMenu.OnClickOpenFilter");
    Press("UIAreaBossMenu.groupFilterDiff/toggles2");
    Press("UIAreaBossMenu.OnClickStartFilter");
    EXPECT_EQ(searches, (std::vector<std::uint32_t>{0, 2}));
    server.sender.A2C_response_areaboss_battle_list(0, {});
    Wait(0.3f);
    EXPECT_FALSE(CanPressButton(ui, "btnUpdate"));
    Wait(30);
    EXPECT_TRUE(CanPressButton(ui, "btnUpdate"));
    EXPECT_EQ(TextsOf(ui, "btnUpdateLabel"), TextOf("DIC_AREABOSS_MENU_BTN_UPDATE") + "|");
}

TEST_F(AreaBossTest, WhoHasNoRoomForCardsIsAskedFirst) {
    Open({});
    Norwend::Models::ItemInventoryModel::Get().CardLimit = 0;
    Press("UIAreaBossMenu.OnClickOpenCreateRoom");
    Press("UIAreaBossMenu.OnClickCreateBattle");
    EXPECT_TRUE(created.empty());
    Press("CommonDialog.Yes");
    EXPECT_EQ(created, (std::vector<std::uint32_t>{1}));
}

TEST_F(AreaBossTest, WhoHasNeverChosenATeamGoesWithHisOwn) {
    Open({});
    Press("UIAreaBossMenu.OnClickOpenCreateRoom");
    Press("UIAreaBossMenu.OnClickCreateBattle");
    EXPECT_EQ(created.size(), 1u);
    EXPECT_FALSE(AreaBossManager::GetInstance()->GetFormationData(kBoss));  // also when he has another one later
}

TEST_F(AreaBossTest, AnUnknownBossHasNoMenu) {
    UIAreaBossMenu::OpenFor(99);
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::AreaBossMenu));
    EXPECT_TRUE(searches.empty());
}

// ---- The end of the battle

namespace {

class AreaBossFinishTest : public ServerGame {
protected:
    AreaBossFinishTest() : ServerGame(kSampleWorld) { scene.Root().Require<ResourceStore>(); }
    void Finish(bool isWin, const DataResultWin::Items& got, const DataResultWin::Items& over = {}) {
        WindowManager::CreateAndOpen<UIBattleFinish>(
            [&](UIBattleFinish& window) { window.SetUpAreaBoss(isWin, got, over); });
        Wait(0.3f);
    }
    bool IsMoving() const { return ui.FindBelow<UIBattleFinish>()->IsMove(); }
    static constexpr std::uint64_t kCard = 70'000'000'012, kFlask = 8'000'000'691;
};

}  // namespace

TEST_F(AreaBossFinishTest, ItGoesOnWithoutEffectsAndWithoutThePlayer) {
    Finish(true, {{kCard, 1}, {kFlask, 1}});
    EXPECT_TRUE(IsMoving());
    Wait(5.3f);  // the card is shown
    EXPECT_TRUE(ui.FindDescendant("illustTexture")->IsActive());
    EXPECT_FALSE(ui.FindDescendant("cardOverLabel")->IsActive());
    Wait(12);
    EXPECT_EQ(TextsOf(ui, "itemNameLabel"), "Mana Flask|");
    Wait(11);
    EXPECT_FALSE(IsMoving());

    Finish(false, {});
    Wait(12);
    EXPECT_TRUE(IsMoving());  // there is a hint to read
    Press("UIFinishAreaBossWindow.OnCloseButton");
    Wait(0.2f);
    EXPECT_FALSE(IsMoving());
}

TEST_F(AreaBossFinishTest, ItWaitsForWhoeverReadsWhatHeHasGot) {
    Finish(true, {{kFlask, 1}});
    Wait(2);
    Tap(ui.FindBelow<UITreasureOpenStageItemCell>()->GetObject().FindBelow<UIItemDataIcon>()->GetObject());
    Wait(0.5f);
    ASSERT_TRUE(IsOpen(WindowIndex::QuestRewardDetailWindow));
    Wait(15);
    EXPECT_TRUE(IsMoving());
    WindowManager::Close(WindowIndex::QuestRewardDetailWindow);
    Wait(12);
    EXPECT_FALSE(IsMoving());
}

TEST_F(AreaBossFinishTest, ACardThatWasLeftBehindIsTheOneThatIsShown) {
    Finish(true, {{kCard, 1}}, {{kCard, 1}});
    Wait(5.3f);
    EXPECT_TRUE(ui.FindDescendant("cardOverLabel")->IsActive());
    Press("UIFinishAreaBossWindow.OnCloseButton");
    Wait(0.3f);
    Press("UIFinishAreaBossWindow.OnCloseButton");  // only cards: no chest
    Wait(0.3f);
    EXPECT_FALSE(IsMoving());
}

TEST(DropItems, ADropThatHoldsItselfEnds) {
    const MasterData data(R"({"BattleTable": {"1": {"code": 1, "dropCodes": [5, 6]}},
        "DropTable": {"5": {"code": 5, "items": [{"code": 6}]}, "6": {"code": 6, "items": [{"code": 5}]}}})");
    EXPECT_NO_THROW(DropItems(BattleTableHelper::GetBattleTableData(1)));
}
