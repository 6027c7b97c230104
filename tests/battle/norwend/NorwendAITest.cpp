#include "NorwendBattleGame.h"
#include "battle/norwend/ai/NorwendBattleAIBase.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "engine/Random.h"
#include "protocol/norwendbattle_action_struct.h"
#include "protocol/norwendbattle_ai_information_struct.h"
#include "protocol/norwendbattle_command_use_skill_struct.h"

using namespace Norwend::Network::mission_protocol;

// Monsters and Norwends that this client drives for the computer.
class NorwendAITest : public NorwendBattleGame {
protected:
    static constexpr std::uint32_t kFox = 10, kBeast = 20;
    NorwendAITest() { server.receiver.C2T_norwendbattle_action.Add(this, &NorwendAITest::OnAction); }
    void OnAction(const std::vector<norwendbattle_action_struct>& all) {
        shots.insert(shots.end(), all.begin(), all.end());
    }
    std::size_t ShotsAt(std::uint32_t target) const {
        return static_cast<std::size_t>(std::count_if(
            shots.begin(), shots.end(), [&](const auto& shot) { return shot.targetibjectid == target; }));
    }
    void Order(const std::string& order) {
        norwendbattle_ai_information_struct info;
        info.objectid = kMonster;
        info.ai_controller = kAccount;
        info.order = order;
        server.sender.T2C_norwendbattle_update_ai({info});
    }
    float YawOf(std::uint32_t object) { return Find(object)->BattleData->GetObject().Angles().y; }
    std::vector<norwendbattle_action_struct> shots;
};

TEST_F(NorwendAITest, ItComesNearAndFiresAtWhomeverItHatesMost) {
    AddMonster(kMonster, kBeast, {-10, 1, 40, 180});
    AddMonster(kMonster + 1, kBeast, {-30, 1, 40, 180}, 9);  // somebody else's
    Random::Seed(1);
    Begin();
    Step(40);
    EXPECT_GT(shots.size(), 2u);
    for (const auto& shot : shots)
        EXPECT_EQ(shot.objectid, kMonster);
    EXPECT_LT(Distance(PlaceOf(kMonster), PlaceOf(kFriend)), 55);
    EXPECT_NEAR(PlaceOf(kMonster + 1).z, 40, 0.1f);
}

TEST_F(NorwendAITest, AnOrderLeadsItThereWithoutAFight) {
    AddMonster(kMonster, kFox, {-10, 1, 10, 180});
    Begin();
    Order("[ordertype]:2,[pos]:-30:0:10");
    Step(8);
    EXPECT_NEAR(PlaceOf(kMonster).x, -28, 2.5f);
    EXPECT_TRUE(shots.empty());
    Order("[ordertype]:11,[degree]:10");
    Step(2);
    EXPECT_NEAR(YawOf(kMonster), 10, 0.5f);
    Order("[ordertype]:11,[degree]:350");
    for (int i = 0; i < 60; ++i) {  // the short way
        Step();
        EXPECT_TRUE(YawOf(kMonster) < 11 || YawOf(kMonster) > 349);
    }
    EXPECT_NEAR(YawOf(kMonster), 350, 0.5f);
}

TEST_F(NorwendAITest, TheServerAsksForSkills) {
    AddMonster(kMonster, kBeast, {0, 1, -5, 180}, kAccount, enum_norwendbattle_attribute_type::boss);
    Begin();
    Order("[ordertype]:2,[pos]:0:0:-5");  // and nothing else
    Step(0.1f);
    server.sender.T2C_norwendbattle_aicommand_skill_use({{kMonster, 12, {kSelf, 999, kFriend}, {}}});
    Step(0.1f);
    EXPECT_EQ(shots.size(), 2u);
    EXPECT_EQ(ShotsAt(kSelf), 1u);
    shots.clear();
    server.sender.T2C_norwendbattle_aicommand_skill_use({{kMonster, 12, {}, {5, 0, -15}}, {kMonster, 99999, {kSelf}, {}}});
    server.sender.T2C_norwendbattle_aicommand_skill_use_count({kMonster, 12, {}, {}}, 1);
    Step(0.1f);
    EXPECT_EQ(shots.size(), 2u);
}
