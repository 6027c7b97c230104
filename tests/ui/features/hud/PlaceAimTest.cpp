/*
 * Checks the line of text that tells a player in a field what to do next, and the tap that walks
 * him there. The tests put monsters or villagers into the field by server messages, some set the
 * state of a dungeon or a raid, and then they read the label or the target that AutoMoveModel has
 * taken. Aim and WayLeadsTo work on the display that Look opens, so Look has to come before them.
 */
#include "field/managers/RaidManager.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/map/AutoMoveModel.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_raid_phase_status.h"
#include "tests/field/FieldGame.h"
#include "ui/features/boss/BossHunter.h"
#include "ui/features/hud/UIPlaceAim.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::RaidManager;

class PlaceAimTest : public FieldGame {
protected:
    // One of the monsters there, as somebody else.
    blockobject_struct Monster(std::uint32_t id, std::uint32_t npc, const char* name, int battle, float away) {
        auto one = records.monsters[0];
        one.baseinformatin.objectid = id;
        one.baseinformatin.code = one.blocknpctableindex = npc;
        one.baseinformatin.name = name;
        one.baseinformatin.position.position = {away, 0, 0, 0};
        one.eventarg = {battle};
        return one;
    }
    // A hidden label gives an empty string, so having no aim compares as "".
    std::string Aim() {
        Wait(0.6f);
        const auto* label = aim->GetObject().FindDescendant("aimLabel");
        return label->IsActiveInHierarchy() ? label->Get<Label>().text.Get() : "";
    }
    // Each call is a tap and so changes the state: in the dungeon test the first gives 82 and the
    // second gives 0, because it stops the walk.
    std::uint32_t WayLeadsTo() {
        Press("UIPlaceAim.OnClickGo");
        const auto& target = AutoMoveModel::Get().TargetObject;
        return target ? target->ObjectID : 0;
    }
    void Look() { aim = Open<UIPlaceAim>(); }
    Ref<UIPlaceAim> aim;
};

TEST_F(PlaceAimTest, ADungeonLeadsToItsBossAndThenOut) {
    Enter();
    Look();
    EXPECT_EQ(Aim(), "");
    server.sender.A2C_block_pop_object(
        {Monster(81, 102, "Ember Fox", 1002, 5), Monster(82, 103, "Tide Crab", 1003, 20)});
    Step(0.5f);
    EXPECT_EQ(Aim(), "") << "monsters in a meadow are nobody's aim";
    auto& dungeon = InstanceDungeonModel::Get();
    dungeon.CurrentInstanceDungeonData = Norwend::Zoz::InstanceDungeonTableHelper::Get(1001);
    dungeon.CurrentRoomId = 1;
    dungeon.CurrentBossHpRate = 1;
    // The fox stands at 5 and the crab at 20, so being nearest doesn't decide.
    EXPECT_EQ(Aim(), "Find and defeat the Tide Crab!");
    AutoMoveModel::Get().SetAutoQuestId(1);
    EXPECT_EQ(WayLeadsTo(), 82u);
    EXPECT_EQ(AutoMoveModel::Get().autoQuestId(), std::nullopt) << "it isn't the way to his quest any more";
    EXPECT_EQ(WayLeadsTo(), 0u) << "a second tap stops him";
    dungeon.CurrentBossHpRate = 0;
    EXPECT_EQ(Aim(), "Well done! Take your finds home.");
}

TEST_F(PlaceAimTest, NobodyIsLedToABosssArms) {
    Enter();
    Look();
    // The arm stands at 11 and the boss at 12 under the same name, so the text can't tell them
    // apart and the nearest would be 92.
    auto boss = Monster(91, 201, "Mossback", 0, 12), arm = Monster(92, 202, "Mossback", 0, 11);
    boss.baseinformatin.type = arm.baseinformatin.type = enum_baseobject_type::raid;
    server.sender.A2C_block_pop_object({boss, arm});
    Step(0.5f);
    EXPECT_EQ(Aim(), "Fight Mossback together!");
    EXPECT_EQ(WayLeadsTo(), 91u);
}

TEST_F(PlaceAimTest, ABossThatIsDownIsNobodysAim) {
    RaidManager::SetInstance(Shared<RaidManager>::Make());
    RaidManager::GetInstance()->InitializeManager();
    Enter();
    Look();
    auto boss = Monster(91, 201, "Mossback", 0, 12);
    boss.baseinformatin.type = enum_baseobject_type::raid;
    server.sender.A2C_block_pop_object({boss});
    raid_information_struct raid;
    raid.raid_base.code = 2;
    raid.phase = enum_raid_phase_status::battle;
    server.sender.A2C_notify_raid_information(0, raid);
    Step(0.5f);
    // The monster itself is called Mossback; the longer name comes with the raid of code 2.
    EXPECT_EQ(Aim(), "Fight Mossback of the Ridge together!");
    raid.phase = enum_raid_phase_status::destroy;
    server.sender.A2C_notify_raid_information(0, raid);
    // No message has taken the monster away, so the phase alone has to clear the aim.
    EXPECT_EQ(Aim(), "");
}

TEST_F(PlaceAimTest, WhoLooksForTheBossesOfAreasFindsTheirHunter) {
    constexpr std::uint32_t kHunter = 5;
    Enter();
    auto hunter = records.villagers[0];
    hunter.baseinformatin.objectid = 95;
    hunter.baseinformatin.code = hunter.blocknpctableindex = kHunter;
    // Two villagers arrive with different codes, so reaching 95 shows that the hunter wasn't
    // picked for coming first.
    server.sender.A2C_block_pop_object({records.villagers[0], hunter});
    Step(0.5f);
    BossHunter::GoThere();
    const auto& target = AutoMoveModel::Get().TargetObject;
    ASSERT_TRUE(target);
    EXPECT_EQ(target->ObjectID, 95u);
}
