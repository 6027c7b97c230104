#include "GameServersTest.h"
#include "field/blocks/BlockEvents.h"
#include "field/blocks/MapPlots.h"
#include "localworld/Fight.h"
#include "localworld/Ground.h"
#include "localworld/OwnFlags.h"
#include "localworld/WorldTables.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/Rows.h"
#include "protocol/area_data_struct.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_battleobject_attribute.h"
#include "protocol/enum_event_type.h"
#include "protocol/field_another_playerinformation_struct.h"
#include "protocol/field_menu_struct.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "protocol/gametime_struct.h"

using namespace Norwend::Network::mission_protocol;

// Blocks and battles of their own, which developers change while the world runs.
class BlocksTest : public GameServersTest {
protected:
    BlocksTest() {
        BlockEvents::ServerFolder() = AppFolders::Data() / "server";
        network->GetReceiver().A2C_area_initialize.Add(this, &BlocksTest::OnArea);
        network->GetReceiver().A2C_battle_initialize.Add(this, &BlocksTest::OnBattle);
        network->GetReceiver().A2C_battle_request_select_team.Add(this, &BlocksTest::OnTeamWanted);
    }
    ~BlocksTest() override { BlockEvents::ServerFolder() = usual_; }
    void OnArea(const field_menu_struct&, const area_data_struct& told) {
        area = told;
        ++answers;
    }
    void OnBattle(const battle_initialize_base_struct& told) {
        battle = told;
        ++answers;
    }
    void OnTeamWanted() {
        isTeamWanted = true;
        ++answers;
    }

    area_data_struct area;
    battle_initialize_base_struct battle;
    bool isTeamWanted = false;

private:
    const std::filesystem::path usual_ = BlockEvents::ServerFolder();
};

TEST_F(BlocksTest, WhoIsPlacedStandsThereAfterTheNextEntryAndCanBeFought) {
    EnterField();
    ASSERT_TRUE(Until([this] { return answers > 0; }));
    EXPECT_TRUE(area.blocks.at(0).blockobjects.empty());

    BlockEventData crab;
    crab.Type = BlockEventType::MONSTER;
    crab.UniqueID = 17;  // none of those that monsters have had so far
    crab.TypeID = 103;
    crab.Position = {12, 1, 3};
    crab.EventType = enum_event_type::battle;
    crab.EventIndex = 1003;
    BlockEvents::Save(BlockEvents::FolderOfBlock(101, 1), {crab});
    BlockEventData enemy;
    enemy.Type = BlockEventType::BATTLE;
    enemy.UniqueID = 1004;
    enemy.Position = {2, 0, 5};
    enemy.RotationY = 90;
    BlockEventData slot;
    slot.Type = BlockEventType::BATTLE_FORMATION;
    slot.EventIndex = 1;
    slot.Position = {-3, 0, -6};
    BlockEvents::Save(BlockEvents::FolderOfBattle(1003), {enemy, slot});

    Ask([](auto& client) { client.C2A_request_initialize_data(0); });
    const auto& inhabitants = area.blocks.at(0).blockobjects;
    ASSERT_EQ(inhabitants.size(), 1u);
    EXPECT_EQ(inhabitants[0].baseinformatin.objectid, 17u);
    EXPECT_EQ(inhabitants[0].baseinformatin.type, static_cast<std::uint32_t>(enum_baseobject_type::monstercharacter));

    network->GetSender()->C2A_end_area_initialize(0);
    Ask([](auto& client) { client.C2A_block_objecttouch(1, 17, true); });
    Ask([](auto& client) { client.C2A_battle_response_select_team(1); });
    EXPECT_EQ(battle.battlecode, 1003u);
    ASSERT_EQ(battle.objects.monsters.size(), 1u);
    EXPECT_EQ(battle.objects.monsters[0].code, 1004u);
    EXPECT_EQ(battle.objects.monsters[0].baseinformation.position.direction, 90u);
    EXPECT_FLOAT_EQ(battle.objects.monsters[0].baseinformation.position.z, 5);
    EXPECT_FLOAT_EQ(battle.objects.characters.at(0).baseinformation.position.z, -6);
    EXPECT_NE(battle.objects.characters.at(1).baseinformation.position.z, -6);
}

TEST_F(BlocksTest, AMonsterIsFoughtOnTheGroundThatItsBlockHas) {
    constexpr std::uint32_t kVault = 311, kFox = 1002;
    BlockEventData fox;
    fox.Type = BlockEventType::MONSTER;
    fox.UniqueID = 17;
    fox.TypeID = 102;
    fox.EventType = enum_event_type::battle;
    fox.EventIndex = kFox;
    BlockEvents::Save(BlockEvents::FolderOfBlock(kVault, 1), {fox});
    auto& player = EnterField();
    ASSERT_TRUE(Until([this] { return answers > 0; }));
    player.area = kVault;
    player.block = 1;
    Ask([](auto& client) { client.C2A_block_objecttouch(1, 17, true); });
    Ask([](auto& client) { client.C2A_battle_response_select_team(1); });
    const auto& battles = LocalWorld::WorldTables().BattleTable;
    ASSERT_TRUE(battles.Contains(battle.battlecode)) << battle.battlecode;
    EXPECT_EQ(battles.Find(battle.battlecode)->fieldNpcCode, battles.Find(kFox)->fieldNpcCode);
    EXPECT_NE(battles.Find(battle.battlecode)->mapCode, battles.Find(kFox)->mapCode);
}

TEST_F(BlocksTest, EveryBattleHasAPlace) {
    for (const auto& [code, battle] : LocalWorld::WorldTables().BattleTable) {
        const auto map = FirstRow(LocalWorld::WorldTables().MapTable, &NorwendData::MapInfo::id, battle->mapCode);
        ASSERT_TRUE(map) << code;
        for (const auto& path : map->fieldPaths)
            EXPECT_TRUE(std::filesystem::exists(AppFolders::Content() / (path.Str() + ".txt"))) << code;
    }
}

TEST_F(BlocksTest, HeroesMayBeAmongTheEnemies) {
    BlockEventData hero;
    hero.Type = BlockEventType::BATTLE;
    hero.UniqueID = 60000000203;
    hero.Level = 9;
    hero.Position = {2, 0, 5};
    BlockEventData boss = hero;
    boss.UniqueID = 1004;
    boss.Role = enum_battleobject_attribute::leader;
    BlockEventData away = boss;
    away.IsCommentOut = true;
    BlockEvents::Save(BlockEvents::FolderOfBattle(1003), {hero, boss, away});
    auto& player = EnterField();
    world.game.players.OnFight.Raise(player, {.code = 1003});
    ASSERT_TRUE(Until([this] { return battle.battlecode == 1003; }));
    ASSERT_EQ(battle.objects.monsters.size(), 1u);
    EXPECT_EQ(battle.objects.monsters[0].baseinformation.attribute, 3u);
    const auto& heroes = battle.objects.characters;
    const auto stranger = std::ranges::find(heroes, 2u, [](const auto& one) { return one.baseinformation.teamid; });
    ASSERT_NE(stranger, heroes.end());
    EXPECT_EQ(stranger->characterinfo.code, 60000000203u);
    EXPECT_EQ(stranger->baseinformation.level, 9u);
}

TEST_F(BlocksTest, WhereNobodyIsPlacedAnyMoreNoFileOfTheBattleStays) {
    const auto folder = BlockEvents::FolderOfBattle(1003);
    BlockEventData enemy;
    enemy.Type = BlockEventType::BATTLE;
    BlockEvents::Save(folder, {enemy});
    EXPECT_EQ(BlockEvents::Load(folder).size(), 1u);
    BlockEvents::Save(folder, {});
    EXPECT_FALSE(std::filesystem::exists(folder.parent_path()));
}

TEST_F(BlocksTest, ABlockThatWasEmptiedSaysSoByAFile) {
    const auto folder = BlockEvents::FolderOfBlock(101, 2);
    BlockEvents::Save(folder, {});
    EXPECT_FALSE(std::filesystem::is_empty(folder)) << "only files come to others";
    EXPECT_TRUE(BlockEvents::Load(folder).empty());
}

TEST_F(BlocksTest, AMapThatNobodyHasColouredCarriesEverybody) {
    constexpr std::uint32_t kMap = 4;
    const auto map = FirstRow(LocalWorld::WorldTables().MapTable, &NorwendData::MapInfo::id, kMap);
    MapPlots plots(*map, 10, true);
    const auto path = MapPlots::ExportPath(*map, true);
    std::filesystem::create_directories(path.parent_path());
    Files::Write(path, plots.Write("0"));
    EXPECT_TRUE(LocalWorld::Ground::CarriesFighters(kMap, 0, 0));
    plots.At(0, 0) = {1, 2, 3};
    Files::Write(path, plots.Write("0"));
    std::filesystem::last_write_time(path, std::filesystem::last_write_time(path) + std::chrono::seconds(1));
    EXPECT_FALSE(LocalWorld::Ground::CarriesFighters(kMap, 0, 0));
}

TEST_F(BlocksTest, AGateGivesNothingOfWhatGrowsBehindIt) {
    BlockEventData gate;
    gate.UniqueID = 1;
    gate.EventType = enum_event_type::blockmove;
    gate.BlockID = 2;
    BlockEvents::Save(BlockEvents::FolderOfBlock(101, 1), {gate});
    BlockEventData herb;
    herb.UniqueID = 1;  // its own block's
    herb.EventType = enum_event_type::material;
    herb.TableID = 2;
    BlockEvents::Save(BlockEvents::FolderOfBlock(101, 2), {herb});
    auto& player = EnterField();
    ASSERT_TRUE(Until([this] { return answers > 0; }));
    network->GetSender()->C2A_block_recttouch(0, 1);
    ASSERT_TRUE(Until([&] { return player.block == 2; }));
    const auto hasGathered = [&] { return !player.belongings.flags[LocalWorld::OwnFlags::kGathered].empty(); };
    EXPECT_FALSE(hasGathered());
    network->GetSender()->C2A_block_recttouch(0, 1);
    EXPECT_TRUE(Until(hasGathered));
}

TEST_F(BlocksTest, NobodyFightsAWayPost) {
    BlockEventData place;
    place.Type = BlockEventType::LOCATION;
    place.UniqueID = 1;
    place.EventType = enum_event_type::warppost;
    BlockEvents::Save(BlockEvents::FolderOfBlock(101, 1), {place});
    EnterField();
    ASSERT_TRUE(Until([this] { return answers > 0; }));
    const auto& inhabitants = area.blocks.at(0).blockobjects;
    ASSERT_EQ(inhabitants.size(), 1u);
    network->GetSender()->C2A_end_area_initialize(0);
    network->GetSender()->C2A_block_objecttouch(1, inhabitants[0].baseinformatin.objectid, true);
    Ask([](auto& client) { client.C2A_request_initialize_data(0); });
    EXPECT_FALSE(isTeamWanted);
}
