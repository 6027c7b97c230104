#include "BattleGame.h"
#include "battle/party/BattleOrders.h"
#include "battle/party/PreparationSkill.h"
#include "ui/features/battle/UIActionSkillButton.h"

using namespace Norwend::Network::mission_protocol;
constexpr auto kHero = BattleRecords::kHero, kMonster = BattleRecords::kMonster;

class BattleOrdersTest : public BattleGame {
public:
    void OnMove(const std::vector<battle_move_speed_struct>& moves) { told.insert(told.end(), moves.begin(), moves.end()); }
    void OnSkill(std::uint32_t user, std::uint64_t, std::uint32_t, const vector3_struct&, bool isAutomatic) {
        skills.push_back({user, isAutomatic});
    }

protected:
    BattleOrdersTest() {
        server.receiver.C2A_battle_move_speed.Add(this, &BattleOrdersTest::OnMove);
        server.receiver.C2A_battle_request_use_skill.Add(this, &BattleOrdersTest::OnSkill);
    }
    BattleOrders& orders = *battle->Orders;
    std::vector<battle_move_speed_struct> told;
    std::vector<std::pair<std::uint32_t, bool>> skills;
};

TEST_F(BattleOrdersTest, TheFallenTakeNone) {
    Begin(3, 1);
    server.sender.A2C_battle_deadobject({kHero + 1});
    Step(0.5f);
    orders.RequestSelectAllCharacter();
    EXPECT_EQ(orders.SelectedCharacters().size(), 2u);
    EXPECT_EQ(orders.StateOf(*Find(kHero + 1)), BattleOrders::TargetState::Death);
    orders.ResetTarget(true);
    EXPECT_FALSE(orders.CanTargeting());
}

TEST_F(BattleOrdersTest, WhoIsSentSomewhereStopsWhenHeIsCalledBack) {
    Begin(1, 1);
    auto& hero = *Find(kHero);
    hero.IsActiveTarget = true;
    orders.SendObjectMoveRequest(hero, {3, 0, 4}, Find(kMonster));
    ASSERT_EQ(told.size(), 1u);
    EXPECT_EQ(told[0].objectid, kHero);
    EXPECT_EQ(told[0].subtagetobjectid, kMonster);
    ASSERT_FALSE(told[0].positions.empty());
    EXPECT_NEAR(told[0].positions.back().x, 3, 0.01f);

    orders.Cancel(hero);
    ASSERT_EQ(told.size(), 2u);
    EXPECT_EQ(told[1].subtagetobjectid, 0u);
    EXPECT_NEAR(told[1].positions.back().x, hero.GetObject().Position().x, 0.01f);
    orders.Cancel(hero);  // he stands already
    EXPECT_EQ(told.size(), 2u);
}

TEST_F(BattleOrdersTest, ASkillFindsItsTargetOrIsTakenBack) {
    Begin(1, 1);
    auto& hero = *Find(kHero);
    auto* skill = hero.GetSkill(10);
    ASSERT_TRUE(skill);
    auto& button = scene.Root().AddChild("Button").Add<UIActionSkillButton>().GetObject();
    auto& aim = *battle->Preparation;

    aim.OnSkillButtonPressedDown(hero, *skill);
    EXPECT_EQ(aim.Owner(), &hero);
    aim.OnScreenPressedUp(&button, {});
    EXPECT_EQ(skills, (decltype(skills){{kHero, true}}));

    aim.OnSkillButtonPressedDown(hero, *skill);
    aim.OnScreenDragged(nullptr, true, {});
    aim.OnScreenDragged(&button, false, {});
    aim.OnScreenPressedUp(&button, {});
    EXPECT_EQ(skills.size(), 1u);

    aim.OnSkillButtonPressedDown(hero, *skill);
    battle->RequestDestoryCharacter(kHero);  // he leaves meanwhile
    Step();
    EXPECT_FALSE(aim.Owner());
}
