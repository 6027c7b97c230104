#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "tests/battle/norwend/NorwendBattleGame.h"

using namespace Norwend::Network::mission_protocol;

class NorwendMatchTest : public NorwendBattleGame {};

TEST_F(NorwendMatchTest, EverybodyComesTheOwnNorwendFirst) {
    std::swap(field.norwends[0], field.norwends[2]);
    AddMonster(kMonster, 10, {5, 1, 10, 0});
    Begin();
    ASSERT_EQ(battle->FieldNorwendCharacters.size(), 4u);
    EXPECT_EQ((*battle->FieldNorwendCharacters.begin()).first, kSelf);
    ASSERT_TRUE(battle->SelfBattleCharacter);
    EXPECT_EQ(battle->SelfTeamID, 1u);
    EXPECT_TRUE(battle->SelfBattleData()->PrimarySkill());
    EXPECT_TRUE(Find(kMonster)->IsLocalCharacter);
    EXPECT_FALSE(Find(kFriend)->IsLocalCharacter);
    EXPECT_NEAR(PlaceOf(kSelf).y, 0, 0.3f);
    EXPECT_TRUE(Find(kEnemy)->BattleData->IsEnemy());
}

TEST_F(NorwendMatchTest, TheSecondBattleIsAsWholeAsTheFirst) {
    Begin();
    battle->OnRoundEnd(true);
    EXPECT_TRUE(battle->FieldNorwendCharacters.empty());
    EXPECT_FALSE(battle->SelfBattleCharacter);
    Frames();
    Begin();
    EXPECT_EQ(battle->FieldNorwendCharacters.size(), 4u);
    EXPECT_TRUE(battle->SelfBattleCharacter);
}
