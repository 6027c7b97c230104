#include "core/WindowIndex.h"
#include "core/settings/Config.h"
#include "localworld/SampleInventory.h"
#include "localworld/SampleTeams.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_response_battle_visit.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/battle/party/BattleGame.h"
#include "ui/features/battle/UIBattleResultMonsterJoinWindow.h"
#include "ui/features/battle/UIBattleResultMonsterSelectWindow.h"
#include "ui/features/battle/UIBattleSelectTeamWindow.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Models::BattleFormationModel;
using Norwend::Models::ItemInventoryModel;
using Norwend::Zoz::Config;

constexpr std::uint64_t kMossling = 61'000'000'103;

// What the player is asked before a battle and after it.
class BattleChoicesTest : public BattleGame {
public:
    void OnTeam(std::uint32_t team) { team_ = team; }
    void OnVisit(std::uint32_t mode) { visit_ = mode; }
    void OnInvite(std::uint32_t answer, const std::vector<std::uint32_t>& discharge) {
        answers.push_back({answer, discharge});
    }

protected:
    BattleChoicesTest() {
        server.receiver.C2A_battle_response_select_team.Add(this, &BattleChoicesTest::OnTeam);
        server.receiver.C2A_response_battle_visit.Add(this, &BattleChoicesTest::OnVisit);
        server.receiver.C2A_request_battle_invite_monster.Add(this, &BattleChoicesTest::OnInvite);
        server.sender.A2C_update_inventory(LocalWorld::SampleInventory(), {});
    }
    static void HaveTeams(std::size_t count) {
        auto teams = LocalWorld::Teams().formations;
        teams.resize(count);
        BattleFormationModel::Get().BattleFormationInfo = Shared<Norwend::Models::BattleFormation>::Make(0, 1, teams);
    }
    // The team that the server hears of at once; none while the player is asked.
    std::optional<std::uint32_t> Ask() {
        team_.reset();
        WindowManager::CreateAndOpen<UIBattleNormalSelectTeamWindow>(
            [](UIBattleNormalSelectTeamWindow& window) { window.SetUp(); });
        const bool isSeen = IsOpen(WindowIndex::BattleNormalSelectTeamWindow);
        Wait(1);
        EXPECT_NE(isSeen, team_.has_value());  // not even for a moment
        return team_;
    }
    void Meet() {
        characterinformation_struct monster;
        monster.code = kMossling;
        stage.SetUp(monster);
        stage.OnClickMessage();
    }
    void FillTheBox() {
        inventory_struct more;
        more.flag = 1 << enum_inventory_type::character;
        while (!ItemInventoryModel::Get().IsMonsterInventoryFull()) {
            more.character.characters = {LocalWorld::SampleCharacter(kMossling, ++lastSerial)};
            server.sender.A2C_update_inventory(more, {});
        }
    }

    void ExpectOpenAndReadable(WindowIndex index) {
        ASSERT_TRUE(IsOpen(index));
        ExpectReadableAnywhere(WindowManager::GetWindow(index)->GetObject());
    }

    UIBattleResultMonsterJoinWindow& stage = Open<UIBattleResultMonsterJoinWindow>();
    std::optional<std::uint32_t> team_, visit_;
    std::uint32_t lastSerial = 1000;
    std::vector<std::pair<std::uint32_t, std::vector<std::uint32_t>>> answers;
};

TEST_F(BattleChoicesTest, OnlyWhoHasSeveralTeamsIsAsked) {
    HaveTeams(1);
    EXPECT_EQ(Ask(), 1u);
    EXPECT_FALSE(IsOpen(WindowIndex::BattleNormalSelectTeamWindow));

    HaveTeams(12);
    EXPECT_EQ(Ask(), std::nullopt);
    ExpectOpenAndReadable(WindowIndex::BattleNormalSelectTeamWindow);
    Wait(6);  // too long
    EXPECT_EQ(team_, 1u);

    for (const bool isClosedByOthers : {false, true}) {
        visit_.reset();
        EXPECT_EQ(Ask(), std::nullopt);
        if (isClosedByOthers)
            WindowManager::Close(WindowIndex::BattleNormalSelectTeamWindow);
        else
            Press("UIBattleNormalSelectTeamWindow.OnClickCancel");
        Wait(6);
        EXPECT_EQ(team_, std::nullopt);
        EXPECT_EQ(visit_, enum_response_battle_visit::cancel);
    }

    EXPECT_EQ(Ask(), std::nullopt);
    Press("UIBattleNormalSelectTeamWindow.OnClickGoButton");
    EXPECT_EQ(team_, 1u);
    Wait(1);
    Config::GetGameConfig().IsNoBattleSelectTeam.SetValue(true);
    EXPECT_EQ(Ask(), 1u);
}

TEST_F(BattleChoicesTest, AMonsterJoinsOrGoesAway) {
    Meet();
    Call("UIBattleResultMonsterJoinWindow.OnJoinCancel");
    Call("UIBattleResultMonsterJoinWindow.OnJoin");  // too late
    EXPECT_TRUE(stage.IsLeaved() && !stage.IsMove());
    EXPECT_EQ(answers, (decltype(answers){{0, {}}}));

    answers.clear();
    Meet();
    Call("UIBattleResultMonsterJoinWindow.OnJoin");
    EXPECT_EQ(answers, (decltype(answers){{1, {}}}));
}

TEST_F(BattleChoicesTest, WithoutRoomAnotherOneGoesForIt) {
    FillTheBox();
    Meet();
    Call("UIBattleResultMonsterJoinWindow.OnJoin");
    EXPECT_TRUE(answers.empty() && stage.IsMove());
    for (const bool isSure : {false, true}) {
        Call("UIBattleResultMonsterJoinWindow.OnSelectMonster");
        Wait(1);
        const auto window = WindowManager::GetWindow<UIBattleResultMonsterSelectWindow>();
        ASSERT_TRUE(window);
        const std::uint32_t leaving = window->SwapedMonsterSerialId();
        ASSERT_TRUE(leaving);
        ExpectOpenAndReadable(WindowIndex::BattleMonsterSelect);
        Press("UIBattleResultMonsterSelectWindow.OnClickSwapButton");
        Wait(1);
        ExpectOpenAndReadable(WindowIndex::BattleMonsterSwapComfirm);
        Press(isSure ? "UIMonsterSwapConfirmWindow.OnConfirm" : "UIMonsterSwapConfirmWindow.OnCancel");
        Wait(1);
        if (!isSure) {
            Press("UIBattleResultMonsterSelectWindow.OnCloseButton");
            Wait(1);
            EXPECT_TRUE(answers.empty() && stage.IsMove());
        } else {
            EXPECT_EQ(answers, (decltype(answers){{1, {leaving}}}));
        }
    }
}

TEST_F(BattleChoicesTest, SortingKeepsTheChoice) {
    FillTheBox();
    Meet();
    Call("UIBattleResultMonsterJoinWindow.OnJoin");
    Call("UIBattleResultMonsterJoinWindow.OnSelectMonster");
    Wait(1);
    const auto window = WindowManager::GetWindow<UIBattleResultMonsterSelectWindow>();
    ASSERT_TRUE(window && window->SwapedMonsterSerialId());
    Tap(*window->GetObject().FindDescendant("newMonsterCell"));
    Wait(0.3f);
    EXPECT_EQ(window->SwapedMonsterSerialId(), 0u);
    Call("UIBattleResultMonsterSelectWindow.OnChangeSortOrder");
    Wait(0.3f);
    EXPECT_EQ(window->SwapedMonsterSerialId(), 0u);
}
