#include <set>

#include "engine/Input.h"
#include "field/scene/FieldManager.h"
#include "localworld/Blocks.h"
#include "localworld/WorldTables.h"
#include "masterdata/Records.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Maps.h"
#include "models/guide/AdventurerGuideModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/AutoMoveModel.h"
#include "tests/app/RoadGame.h"
#include "ui/features/guide/UIAdventurerGuideDetailWindow.h"
#include "ui/features/guide/UIAdventurerGuideWindow.h"
#include "world/objects/SelfPlayerFieldData.h"

using Norwend::Models::AutoMoveModel;

// Walks that lead through the gate between two blocks, in a whole game.
class GatesTest : public RoadGame {
protected:
    GatesTest() {
        frameSeconds = 0.05f;
        EnterField();
        world.Tell("field alone");
    }
    static std::uint32_t Block() { return Norwend::Models::UserInfoModel::Get().MasterAreaBlock; }
    static std::uint32_t Area() { return Norwend::Models::UserInfoModel::Get().MasterAreaCode(); }
    static std::set<std::uint32_t> AreasWithGates() {
        std::set<std::uint32_t> areas;
        for (const auto& block : AllRows(LocalWorld::WorldTables().BlockTable))
            if (const auto map = MapTableHelper::Get(block->mapId);  // one without ways is for wagons
                map && !map->wayPointPath.Str().empty() && LocalWorld::Blocks::GateIn(block->areaCode, block->blockId))
                areas.insert(block->areaCode);
        return areas;
    }
    bool CanWalk() {
        const auto field = FieldManager::GetInstance();
        return IsInField() && field->Self && field->Self->IsEnable && !field->IsFieldLoading;
    }
    void Travel(std::uint32_t area) {
        auto& players = world.game.players;
        auto& player = *players.Connected().front();
        for (const auto& dungeon : AllRows(LocalWorld::WorldTables().EliteDungeonTable))
            if (dungeon->locationCode == area)
                player.Boost(dungeon->buffItemCode, 1);  // else he is asked whether he wants to stay
        players.OnLead.Raise(player, area);
        EXPECT_TRUE(Until([&] { return Area() == area && CanWalk(); })) << Shown();
    }
    void Pass(std::uint32_t before) {
        ASSERT_TRUE(Until([&] { return Block() != before && CanWalk(); })) << Shown();
    }
    // He sees the other block, and stays there.
    void ExpectPassage(std::uint32_t before) {
        ASSERT_NO_FATAL_FAILURE(Pass(before));
        const std::uint32_t behind = Block();
        for (float time = 0; time < 3; time += frameSeconds) {
            Frame();
            ASSERT_EQ(Block(), behind);
        }
        EXPECT_FALSE(AutoMoveModel::Get().IsAutoMoving());
    }
};

TEST_F(GatesTest, AWalkToAnyGateEndsBehindIt) {
    for (const std::uint32_t area : AreasWithGates()) {
        Travel(area);
        for (int way = 0; way < 2; ++way) {
            SCOPED_TRACE(std::to_string(area) + " block " + std::to_string(Block()));
            const auto gate = LocalWorld::Blocks::GateIn(area, Block());
            if (!gate)
                continue;
            AutoMoveModel::Get().RequestAutoMove(gate->Position, true);
            ASSERT_NO_FATAL_FAILURE(ExpectPassage(Block()));
        }
    }
}

TEST_F(GatesTest, OnlyTheWayToAQuestGoesOnBehindAGate) {
    constexpr std::uint32_t kFoxesInTheHollow = 2, kFishInTheVillage = 9;
    auto& way = AutoMoveModel::Get();
    way.SetAutoQuestId(kFoxesInTheHollow);
    way.CallAutoMoveAtQuest(false);
    ASSERT_NO_FATAL_FAILURE(Pass(1));
    EXPECT_TRUE(Until([&] { return way.IsAutoMoving(); }));
    way.SetAutoQuestId(kFishInTheVillage);
    way.CallAutoMoveAtQuest(false);
    ASSERT_NO_FATAL_FAILURE(Pass(2));
    EXPECT_TRUE(Until([&] { return way.IsAutoMoving(); }));
    EXPECT_TRUE(Until([&] { return !way.IsAutoMoving(); }));

    // He has been at the water, and leaves by himself.
    Input::KeyGoesDown(KeyCode::W);
    Frame();
    Frame();
    Input::KeyGoesUp(KeyCode::W);
    world.Tell("field move");
    ExpectPassage(1);
}

// To the signposts that it names, in whatever area they are.
TEST_F(GatesTest, TheGuideBookLeadsToWhereItSays) {
    constexpr std::uint32_t kHarbour = 102, kHollow = 1012;
    Travel(kHarbour);
    UIAdventurerGuideWindow::OpenAdventureGuideWindow();
    const auto& goals = Norwend::Models::AdventurerGuideModel::Get().adventurerGuideInfoList;
    ASSERT_TRUE(Until([&] { return !goals.empty(); }));
    const auto goal = std::ranges::find_if(goals, [](const auto& one) { return one->Data->conditionCode == kHollow; });
    ASSERT_NE(goal, goals.end());
    EXPECT_FALSE((*goal)->UpdateCleared());
    UIAdventurerGuideDetailWindow::OpenAdventurerGuideDetailWindow(*goal);
    Press("UIAdventurerGuideDetailWindow.OnClickTransition");
    Press("UINorwendWarpWindow.OnConfirm");
    EXPECT_TRUE(Until([&] { return (*goal)->UpdateCleared(); })) << Shown();
    EXPECT_EQ(Area() * 10 + Block(), kHollow);
    EXPECT_TRUE(Until([] { return !AutoMoveModel::Get().autoQuestId(); })) << "his next journey would end here again";
}
