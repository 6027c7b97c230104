/*
 * Tests how RaidManager brings a raid boss into the field, keeps it together with the objects the
 * server sends and takes it away again, and how the player gets to it. Tell sends news of a phase,
 * ShowBoss sends the boss as an object of the field. Go runs the field and the manager together,
 * so whatever takes time happens only while a test calls it.
 */
#include "battle/party/BattleManager.h"
#include "characters/actions/ActionController.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "field/managers/RaidManager.h"
#include "field/scene/FieldTouch.h"
#include "models/chat/ChatLogModel.h"
#include "models/map/AutoMoveModel.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_raid_phase_status.h"
#include "protocol/raid_feed_information_struct.h"
#include "tests/field/FieldGame.h"
#include "world/objects/MobFieldData.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using Phase = enum_raid_phase_status;

namespace {

class RaidTest : public FieldGame {
protected:
    RaidTest() {
        RaidManager::SetInstance(Shared<RaidManager>::Make());
        raids = RaidManager::GetInstance();
        raids->InitializeManager();
        Enter();
    }
    // The manager is updated after each step of the field, so it sees what that step did. The
    // default runs a single frame, and 1 runs about sixty.
    void Go(float seconds = 1.0f / 60) {
        for (float time = 0; time < seconds; time += 1.0f / 60) {
            Step();
            raids->OnUpdate();
        }
    }
    // The raidid stays 3, so repeated calls are news of the same raid and differ only in phase or
    // code.
    void Tell(std::uint32_t phase, std::uint64_t code = kRaid) {
        raid_information_struct info;
        info.raid_base.raidid = 3;
        info.raid_base.code = code;
        info.phase = phase;
        server.sender.A2C_notify_raid_information(0, info);
    }
    void ShowBoss() {
        // Works on a copy, so the record keeps its own type and id.
        auto boss = records.monsters[0];
        boss.baseinformatin.type = enum_baseobject_type::raid;
        boss.baseinformatin.objectid = kBoss;
        server.sender.A2C_block_pop_object({boss});
        Go(1);
    }
    SceneObject& Sky() { return *field->characterRoot->RaidRoot; }

    static constexpr std::uint64_t kRaid = 6, kMossback = 1;
    static constexpr std::uint32_t kBoss = 500;
    Ref<RaidManager> raids;
};

}  // namespace

TEST_F(RaidTest, OneBossAppearsHoweverOftenItIsTold) {
    Tell(Phase::appearance);
    // No frame has run since the first message, so the boss may still be on its way when it is
    // told again.
    Tell(Phase::appearance);
    Go(1);
    ASSERT_EQ(Sky().Children().size(), 1u);
    auto* actions = Sky().FindBelow<ActionController>(true);
    ASSERT_TRUE(actions);
    Tell(Phase::battle);
    Tell(Phase::battle);
    EXPECT_EQ(Sky().Children().size(), 1u);
    raids->DeleteEffectAll();
    // One frame lets the deletion take effect before the children are counted.
    Go();
    EXPECT_TRUE(Sky().Children().empty());
    // The deletion comes before any frame has run, so the appearance must not turn up late during
    // the second that follows.
    Tell(Phase::appearance);
    raids->DeleteEffectAll();  // while it is on its way
    Go(1);
    EXPECT_TRUE(Sky().Children().empty());
}

TEST_F(RaidTest, TheBossLeavesWithItsParts) {
    auto boss = records.monsters[0], part = records.monsters[0];
    boss.baseinformatin.type = part.baseinformatin.type = enum_baseobject_type::raid;
    boss.baseinformatin.objectid = kBoss;
    part.baseinformatin.objectid = 501;
    // The parent's id makes this object a part: it goes into RaidBossPartsDataList and doesn't
    // become RaidBossData.
    part.baseinformatin.modelsocket.parentobjectid = kBoss;
    server.sender.A2C_block_pop_object({boss, part});
    Go(1);
    ASSERT_TRUE(raids->RaidBossData);
    EXPECT_EQ(raids->RaidBossPartsDataList.size(), 1u);
    const std::size_t count = Sky().Children().size();
    Tell(Phase::battle, kMossback);
    Go(1);
    EXPECT_EQ(Sky().Children().size(), count) << "a second one would leave in its own way";
    Tell(Phase::retreat, kMossback);
    // After the retreat both objects are switched off but still exist; they are removed only after
    // finish.
    Go(11);
    EXPECT_FALSE(Find(kBoss)->IsEnable || Find(501)->IsEnable);
    // This goes out with the default code 6 instead of kMossback and clears both objects all the
    // same. The stored phase returns to 0.
    Tell(Phase::finish);
    Go(6);
    EXPECT_FALSE(Find(kBoss) || Find(501));
    EXPECT_EQ(raids->RaidInfo.phase, 0u);
}

TEST_F(RaidTest, WhoSeesTheBossGoesThereFromTheListWithoutAWagon) {
    constexpr std::uint32_t kHere = 3;
    ShowBoss();
    OpenWindow(WindowIndex::RaidBattleFeedWindow);
    // The feed lists the raid, but its boss already stands in the field, so the warp button makes
    // the player walk to that object.
    server.sender.A2C_notify_raid_feed_information({{.code = 1, .position_code = kHere}}, {1});
    Press("UIRaidBattleFeedWindow.OnClickWarp");
    Go(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::RaidBattleFeedWindow)) << "it would hide his way";
    EXPECT_TRUE(Norwend::Models::AutoMoveModel::Get().IsTarget(*Find(kBoss)));
}

TEST_F(RaidTest, WhoWalksToTheBossByItselfHasArrivedOnceHeIsAsked) {
    ShowBoss();
    Tell(Phase::battle);
    auto& way = Norwend::Models::AutoMoveModel::Get();
    way.RequestAutoMove(*Find(kBoss), false);
    ASSERT_TRUE(way.IsTarget(*Find(kBoss)));
    // The touch is sent directly, so the player doesn't have to walk all the way.
    field->Touches->SendBlockObjectTouch(*field->Self, *Find(kBoss));
    EXPECT_FALSE(way.IsTarget(*Find(kBoss))) << "else he is asked again whenever he declines";
}

TEST_F(RaidTest, WhoeverDeclinesTheBossIsLeftAloneUntilHeComesBack) {
    ShowBoss();
    Tell(Phase::battle);
    // Puts the player right onto the boss, which is what brings up the question.
    const auto meet = [&] { field->Self->GetObject().SetPosition(Find(kBoss)->GetObject().Position()); };
    meet();
    Go(1);
    ASSERT_TRUE(IsOpen(WindowIndex::RaidBattleConfirmWindow));
    Press("UIRaidBattleConfirmWindow.OnClickClose");
    // He still stands on the boss, yet six seconds bring no second question after he has declined.
    Go(6);
    EXPECT_FALSE(IsOpen(WindowIndex::RaidBattleConfirmWindow));
    // Half a second at a distance of 20 counts as having left, so the next meeting asks again.
    field->Self->GetObject().SetPosition(Find(kBoss)->GetObject().Position() + Vector3(0, 0, 20));
    Go(0.5f);
    meet();
    Go(1);
    EXPECT_TRUE(IsOpen(WindowIndex::RaidBattleConfirmWindow));
}
