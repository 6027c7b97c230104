/*
 * Watches a monster, and once a wagon, that this client drives in a battle the test serves.
 * Changes to `field` come before Begin, which builds the characters from it; after that the test
 * speaks as the server, through orders, skill commands and destruction messages, and lets time
 * pass with Step. What the driven ones do is read from their places, their controller and AI, and
 * from the actions that the client sends back, which OnAction counts.
 */
#include "battle/norwend/ai/NorwendBattleAIBase.h"
#include "battle/norwend/ai/NorwendBattleAIFireControl.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "protocol/norwendbattle_action_struct.h"
#include "protocol/norwendbattle_command_use_skill_struct.h"
#include "tests/battle/norwend/NorwendBattleGame.h"

using namespace Norwend::Network::mission_protocol;

// Those whom the computer drives in the battle between Norwends.
class NorwendAITest : public NorwendBattleGame {
protected:
    static constexpr std::uint32_t kFox = 10;

    NorwendAITest() {
        server.receiver.C2T_norwendbattle_action.Add(this, &NorwendAITest::OnAction);
        AddMonster(kMonster, kFox, {-30, 1, 10, 0});
        // AddMonster gives each monster the order to stand and wait. Without one he is free to
        // stroll, hate and fire, which most of these tests need.
        field.npcs[0].baseinformation.ai_information.order.clear();
    }
    void OnAction(const std::vector<norwendbattle_action_struct>& actions) {
        // Actions of everybody arrive here, so only those of `shooter` count; a test about someone
        // else changes `shooter` first.
        for (const auto& action : actions)
            if (action.objectid == shooter)
                ++shots;
    }
    NorwendBattleAIBase& AI() { return *Find(kMonster)->AIBase; }
    // The message carries the controller as well as the order, so an account other than kAccount
    // takes him away from this client. The one step afterwards lets the order take hold before the
    // test looks.
    void Order(const std::string& order, std::uint32_t controller = kAccount) {
        server.sender.T2C_norwendbattle_update_ai(
            {{.objectid = kMonster, .ai_controller = controller, .order = order}});
        Step();
    }
    std::uint32_t shooter = kMonster;
    int shots = 0;
};

TEST_F(NorwendAITest, HeStrollsAboutUntilSomebodyComesNear) {
    field.npcs[0].baseinformation.position = {-90, 1, -90, 0};
    Begin();
    const Vector3 start = PlaceOf(kMonster);
    EXPECT_NEAR(start.y, 0, 0.1f);
    float farthest = 0;
    for (int i = 0; i < 20; ++i) {
        Step(1);
        farthest = std::max(farthest, Distance(start, PlaceOf(kMonster)));
    }
    EXPECT_GT(farthest, 3);
    EXPECT_LT(farthest, 40);
}

TEST_F(NorwendAITest, OrdersLeadHimSomewhere) {
    Begin();
    Order("[ordertype]:2,[pos]:-40:0:30");
    Step(12);
    EXPECT_LT(Distance(PlaceOf(kMonster), {-40, 0, 30}), 4);
    EXPECT_FALSE(AI().IsAIMoving());
    Find(kMonster)->BattleCharacterController->SyncEulerRotateYaw(350);
    Order("[ordertype]:11,[degree]:10");
    EXPECT_FALSE(AI().IsAIMoving());
    // From 350 to 10 degrees is 20 the short way and 340 the other. Adding up the size of each
    // frame's turn tells them apart, which the final angle alone would not.
    float turned = 0, before = 350;
    for (int i = 0; i < 90; ++i) {
        Step();
        const float now = Find(kMonster)->BattleData->GetObject().Angles().y;
        turned += std::abs(Maths::DeltaAngle(before, now));
        before = now;
    }
    EXPECT_NEAR(turned, 20, 1);  // the short way
}

TEST_F(NorwendAITest, WhoCantMoveStands) {
    Begin();
    Find(kMonster)->BattleData->maxSpeed = 0;
    Order("[ordertype]:2,[pos]:-40:0:30");
    Step(0.5f);
    EXPECT_EQ(Find(kMonster)->BattleCharacterController->CurrentState(),
              NorwendBattleFieldCharacterController::State::IDLE);
}

TEST_F(NorwendAITest, HeGoesRoundAndFleesWhenHeIsTold) {
    Begin();
    const Vector3 corners[] = {{-40, 0, 10}, {-40, 0, 24}, {-26, 0, 24}};
    Order("[ordertype]:13,[pos]:-40:0:10,[pos]:-40:0:24,[pos]:-26:0:24");
    std::vector<int> met;
    for (int i = 0; i < 400 && met.size() < 4; ++i) {
        Step(0.1f);
        // A corner is noted when he comes within 4 of it, and not again until he has been at
        // another, so lingering there adds nothing.
        for (int corner = 0; corner < 3; ++corner)
            if (Distance(PlaceOf(kMonster), corners[corner]) < 4 && (met.empty() || met.back() != corner))
                met.push_back(corner);
    }
    // The check starts at his first visit to corner 1, so it doesn't matter whether he began at 0
    // or at 1. With 0, 1, 2, 0 it compares the last three. The ASSERT keeps `second + 3` from
    // running past the end.
    const auto second = std::find(met.begin(), met.end(), 1);
    ASSERT_GE(met.end() - second, 3);
    EXPECT_EQ(std::vector(second, second + 3), (std::vector{1, 2, 0}));
    // Only 3 away from him, so he has to run most of the 20 that he is told to keep.
    Find(kSelf)->BattleData->GetObject().SetPosition(PlaceOf(kMonster) + Vector3(3, 0, 0));
    Order("[ordertype]:12,[id]:" + std::to_string(kSelf) + ",[distance]:20");
    Step(8);
    EXPECT_GT(Distance(PlaceOf(kMonster), PlaceOf(kSelf)), 18);
}

TEST_F(NorwendAITest, HeFiresAtWhomHeHatesMost) {
    Begin();
    AI().UpdateTargetHate(kSelf, 5000);
    // Hate stops at 1000, however much is added.
    EXPECT_EQ(AI().HateOf(kSelf), 1000);
    // The monster stands at z 10 and the wall begins at x 0, so here the player is 10 away with
    // nothing between them.
    Find(kSelf)->BattleData->GetObject().SetPosition({-30, 0, 0});
    Step(2);
    EXPECT_EQ(AI().FireControl()->FireTargetCharacter, Find(kSelf));
    Step(10);
    EXPECT_GT(shots, 0);
    server.sender.T2C_norwendbattle_object_destruction({{kMonster, kSelf, 0}});
    Step(2);
    EXPECT_FALSE(AI().FireControl()->FireTargetCharacter);
    EXPECT_EQ(AI().HateOf(kSelf), 0);
}

TEST_F(NorwendAITest, TheServerHasHimFireAtOnce) {
    Begin();
    Order("[ordertype]:5");
    // Both are 10 away from the monster at z 10, one on either side.
    for (const std::uint32_t id : {kSelf, kFriend})
        Find(id)->BattleData->GetObject().SetPosition({-30, 0, id == kSelf ? 0.0f : 20.0f});
    // Drops whatever he fired before the commands; from here on no frame passes, so each count
    // comes from the command just given.
    shots = 0;
    // Up to 5 targets are allowed, yet it is one shot for each opponent in range, and there are
    // two.
    server.sender.T2C_norwendbattle_aicommand_skill_use_count({kMonster, 1, {}, {}}, 5);
    EXPECT_EQ(shots, 2);  // no others are in range
    // Skill 777 adds no shot and the other entry adds one: 2 becomes 3.
    server.sender.T2C_norwendbattle_aicommand_skill_use({{kMonster, 777, {}, {}}, {kMonster, 1, {}, {}}});
    EXPECT_EQ(shots, 3);
    // Nobody has the id 999, so of the two targets only kSelf is shot at; the place adds the
    // second shot.
    server.sender.T2C_norwendbattle_aicommand_skill_use_count({kMonster, 1, {kSelf, 999}, {-30, 0, 5}}, 0);
    EXPECT_EQ(shots, 5);  // at him, and at that place
}

TEST_F(NorwendAITest, WagonsOfTheComputerFireToo) {
    AddPlayer(kMonster + 1, 0, 2, {0, 1, 5, 0});
    // AddPlayer has just appended the wagon, so it is the last one. An AI code and this account as
    // its controller turn it from a player's wagon into one that the client drives.
    auto& ai = field.norwends.back().baseinformation.ai_information;
    ai.ai_charactercode = 1;
    ai.ai_controller = kAccount;
    Begin();
    ASSERT_TRUE(battle->IsAICharacter(kMonster + 1));
    auto& driver = *Find(kMonster + 1)->AIBase;
    EXPECT_LT(driver.FireControl()->GetNearestFireSlotFarRange(), 1000);
    driver.UpdateTargetHate(kSelf, 1000);
    shooter = kMonster + 1;
    Step(12);
    EXPECT_GT(shots, 1);
}

TEST_F(NorwendAITest, OnlyOneClientDrivesHim) {
    Begin();
    // Account 9 isn't this client's, so even the greatest hate must neither move him nor make him
    // fire here.
    Order("", 9);
    const Vector3 start = PlaceOf(kMonster);
    AI().UpdateTargetHate(kSelf, 1000);
    Step(6);
    EXPECT_LT(Distance(start, PlaceOf(kMonster)), 0.5f);
    EXPECT_EQ(shots, 0);
}
