/*
 * Checks the battle's small records, each of which turns what the server sends into values the
 * client can use: AI orders, conditions, system messages and results. Most are built directly from
 * text or a struct and then read, without a battle running. The manager is there for what they
 * look up in it, namely the player's own team and the places that orders can name. Some inputs are
 * broken on purpose, to show what is kept and what falls back to a default.
 */
#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/NorwendBattleSystemNotifyInfo.h"
#include "battle/norwend/ai/NorwendBattleFieldAIOrderInfo.h"
#include "battle/norwend/characters/NorwendBattleConditionInfo.h"
#include "models/norwendbattle/NorwendBattleResultInfos.h"
#include "protocol/enum_norwendbattle_personalscore_type.h"
#include "protocol/norwendbattle_team_member_result_struct.h"
#include "tests/GameTest.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend;
using namespace Norwend::Network::mission_protocol;

namespace {

class NorwendBattleRecordsTest : public GameTest {
protected:
    NorwendBattleRecordsTest() {
        NorwendBattleManager::SetInstance(std::make_shared<NorwendBattleManager>());
        // Messages and results compare team numbers with this one, so team 3 is "ours" throughout.
        NorwendBattleManager::GetInstance()->SelfTeamID = 3;
    }
};

}  // namespace

TEST_F(NorwendBattleRecordsTest, OrdersAreReadAsFarAsTheyMakeSense) {
    // The good parts count although others are broken: "x" is no number and leaves EndDegree
    // unset, -1 leaves the id at 0, and neither the empty part nor the unknown [new] stops the
    // reading.
    const NorwendBattleFieldAIOrderInfo order("[ordertype]:3,[pos]:1.5:0:-2,[distance]:12,[degree]:x,,[new]:1,[id]:-1");
    EXPECT_EQ(order.OrderType, NorwendBattleAIOrderType::AttackToPoint);
    EXPECT_EQ(order.TargetPosition, Vector3(1.5f, 0, -2));
    EXPECT_EQ(order.Distance, 12);
    EXPECT_EQ(order.TargetObjectId, 0u);
    EXPECT_FALSE(order.EndDegree);
    // Two coordinates don't make a place, so none of them is used.
    EXPECT_EQ(NorwendBattleFieldAIOrderInfo("[pos]:1:2").TargetPosition, Vector3());
    EXPECT_EQ(NorwendBattleFieldAIOrderInfo::CreateDefualtFreeOrder().OrderType, NorwendBattleAIOrderType::Free);
}

TEST_F(NorwendBattleRecordsTest, OrdersNamePlaces) {
    SceneObject& tower = scene.Root().AddChild("Tower");
    // The tower hangs directly below the root, so its local position is also the one in the world
    // that the order yields.
    tower.SetLocalPosition({4, 5, 6});
    const auto location = std::make_shared<Zoz::ActiveBlockEventLocation>();
    location->location.eventlocid = 9;
    location->rectInfo.gameObj = tower;
    NorwendBattleManager::GetInstance()->Areas->eventLocationList.push_back(location);
    EXPECT_EQ(NorwendBattleFieldAIOrderInfo("[rect]:9").TargetPosition, Vector3(4, 5, 6));
    // No location has the number 8, which leaves the target at zero.
    EXPECT_EQ(NorwendBattleFieldAIOrderInfo("[rect]:8").TargetPosition, Vector3());
}

TEST_F(NorwendBattleRecordsTest, ConditionsAddUp) {
    const MasterData data(R"({"NorwendBattleConditiontable": {
        "1": {"code": 1, "conditionEffectList": [{"effectType": 1, "effectValue0": 0.2}]},
        "2": {"code": 2, "conditionEffectList": [{"effectType": 1, "effectValue0": 0.2}, {"effectType": 99}]}}})");
    NorwendBattleConditionInfo conditions;
    EXPECT_FALSE(conditions.IsActingCondition(1));
    // The first update counts as a change even when it brings nothing.
    EXPECT_TRUE(conditions.RequestUpdate({}));
    // Condition 7 isn't in the table and adds nothing. Conditions 1 and 2 both raise effect 1 by
    // 0.2, and the shares are added to 1 rather than multiplied: 1.4, not 1.44.
    EXPECT_TRUE(conditions.RequestUpdate({{{2, 50}, {7, 0}}, {{1, 60}}}));
    EXPECT_FLOAT_EQ(conditions.CurrentConditionEffectRate[1], 1.4f);
    EXPECT_EQ(conditions.CurrentConditionEffectRate[2], 1);
    // The list keeps its fixed size, so effect 99 in the table has no slot and must not write past
    // the end.
    EXPECT_EQ(conditions.CurrentConditionEffectRate.size(), 13u);
    EXPECT_TRUE(conditions.IsActingCondition(1));
    EXPECT_FALSE(conditions.RequestUpdate({{{7, 0}, {2, 50}}, {{1, 60}}}));  // the same in another order
    // Once the conditions are gone, the rate is back at 1; nothing of the earlier sum stays
    // behind.
    EXPECT_TRUE(conditions.RequestUpdate({}));
    EXPECT_EQ(conditions.CurrentConditionEffectRate[1], 1);
}

TEST_F(NorwendBattleRecordsTest, TheSystemSpeaksOfTeamsAndWaves) {
    const MasterData data(R"({"StringTable": {"WAVE": "Wave {0} of {1}",
        "DIC_KVB_PVP_SYSTEM_MESSAGE_TOP_BUFF_ALLY": "ours", "DIC_KVB_PVP_SYSTEM_MESSAGE_TOP_BUFF_ENEMY": "theirs"}})");
    using enum NorwendBattleSystemNotifyType;
    const std::vector<std::string> wave = {"[wave_now]:2", "[wave_total]:5"};
    EXPECT_EQ(NorwendBattleSystemNotifyInfo(DefenseBattleWaveInfo, "WAVE", wave).msg, "Wave 2 of 5");
    // Without a total the text can't be filled, and the message stays empty instead of showing
    // "{1}".
    EXPECT_EQ(NorwendBattleSystemNotifyInfo(DefenseBattleWaveInfo, "WAVE", {"?", "[wave_now]:2"}).msg, "");
    // The team may come as a decimal number; 3.0 is still team 3.
    EXPECT_EQ(NorwendBattleSystemNotifyInfo(PvPTeamBuffInfo, "", {"[team_id]:3.0"}).msg, "ours");
    // Far too large for any integer, so it must be caught before it is converted; it then counts
    // as another team.
    EXPECT_EQ(NorwendBattleSystemNotifyInfo(PvPTeamBuffInfo, "", {"[team_id]:-1e99"}).msg, "theirs");
}

TEST_F(NorwendBattleRecordsTest, ResultsCountWhatAPlayerHasDone) {
    using Type = enum_norwendbattle_personalscore_type;
    norwendbattle_team_member_result_struct record;
    for (const auto& [type, score] : {std::pair(Type::destruction_normal, 3u), std::pair(Type::destroyed, 1u),
                                      std::pair(Type::damage_boss, 500u), std::pair(Type::streak, 2u)})
        record.scores.push_back({static_cast<std::uint32_t>(type), 1, score});
    const Models::NorwendBattleTeamMemberResultInfo result(record, 3);
    // 3 kills, 1 loss and a streak of 2 make 6. The 500 of damage to the boss stays out of the
    // total, and it isn't a boss kill either.
    EXPECT_EQ(result.ScoreTotal, 6u);
    EXPECT_EQ(result.Kill.score, 3u);
    EXPECT_EQ(result.Dead.score, 1u);
    EXPECT_EQ(result.BossKill.score, 0u);
    EXPECT_TRUE(result.isAlly);
    EXPECT_FALSE(Models::NorwendBattleTeamMemberResultInfo(record, 4).isAlly);
}
