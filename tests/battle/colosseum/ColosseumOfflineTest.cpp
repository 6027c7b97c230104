/*
 * Puts a searching hero and three waiting opponents below one Units object, lets the game run for
 * 300 waits of 0.2 seconds and counts who is left. The route is judged by the smallest x seen on
 * the way, the fight by the AIs still found below Units.
 */
#include "battle/colosseum/ColosseumOfflineAI.h"
#include "tests/GameTest.h"

class ColosseumOfflineTest : public GameTest {
protected:
    ColosseumOfflineAI& Add(bool isUser, Vector3 place) {
        auto& one = units.AddChild("Unit").Add<ColosseumOfflineAI>();
        one.GetObject().SetPosition(place);
        one.BornInitialize(
            isUser, isUser ? ColosseumOfflineAI::DynamicallyState::Search : ColosseumOfflineAI::DynamicallyState::Wait);
        one.SetCardOpen();
        return one;
    }
    SceneObject& units = scene.Root().AddChild("Units");
};

TEST_F(ColosseumOfflineTest, HeGoesOverTheBridgeAndFellsThemAll) {
    auto& hero = Add(true, {-3, 0, -5});
    hero.myData = {.hp = 20, .damage = 14, .block = 0, .moveSpeed = 4, .attackSpeed = 1, .flies = false};
    for (const float x : {0.0f, 4.0f, -6.0f})
        Add(false, {x, 0, 8}).myData = {.hp = 20, .damage = 1, .block = 9};
    float furthestLeft = 0;
    for (int i = 0; i < 300; ++i) {
        Wait(0.2f);
        furthestLeft = std::min(furthestLeft, hero.GetObject().Position().x);
    }
    EXPECT_LT(furthestLeft, -6);  // the bridge that is nearer
    EXPECT_EQ(units.FindAllBelow<ColosseumOfflineAI>().size(), 1u);
    hero.ReceiveDamage(0);
    hero.myData.block = 9;
    hero.ReceiveDamage(5);
    EXPECT_EQ(hero.myData.hp, 20);
    Ref<ColosseumOfflineAI> same = hero;
    // Block is taken off first: 5 against 9 cost him nothing, while 29 leaves 20, which is exactly
    // his hp.
    hero.ReceiveDamage(29);
    Frames();
    EXPECT_FALSE(same);
}
