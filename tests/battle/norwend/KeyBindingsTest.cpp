/*
 * Checks how the battle's keys are bound, stored and read, through a controller that is made anew
 * for each test. Giving a key to one action takes it from the action that had it, which can leave
 * a set that isn't valid, and such a set isn't saved. Pressed keys are fed to Input and show up in
 * InputAxis after a frame.
 */
#include "battle/norwend/NorwendBattleInputController.h"
#include "engine/Input.h"
#include "masterdata/TextOf.h"
#include "tests/GameTest.h"
#include "tests/core/TestFolder.h"

using enum NorwendBattleActionType;

// The folder is the first base, so it is set up before the game and before `keys`, and it outlives
// both.
class NorwendKeyBindingsTest : TestFolder, public GameTest {
protected:
    std::string KeyOf(NorwendBattleActionType action) const { return keys.GetTextForLabel(action); }
    NorwendBattleInputController keys;
};

TEST_F(NorwendKeyBindingsTest, AKeyDoesOneThingAlone) {
    EXPECT_TRUE(keys.AddKeyInfo(GoBack, KeyCode::W));
    EXPECT_EQ(KeyOf(GoBack), "W");
    EXPECT_EQ(KeyOf(GoForward), Norwend::Zoz::TextOf("DIC_KVB_KEYBIND_NOT_SET"));
    EXPECT_FALSE(keys.IsAllValid());
    EXPECT_TRUE(keys.AddKeyInfo(GoForward, KeyCode::U));
    EXPECT_TRUE(keys.IsAllValid());
    EXPECT_TRUE(keys.AddKeyInfo(GoForward, KeyCode::NoKey));
    EXPECT_FALSE(keys.IsAllValid());
    keys.Clear();
    EXPECT_EQ(KeyOf(GoForward), "W");
    EXPECT_TRUE(keys.IsAllValid());
}

TEST_F(NorwendKeyBindingsTest, TheChoiceOfEveryKeyIsStored) {
    keys.AddKeyInfo(GoForward, KeyCode::U);
    keys.Save();
    // An action without a key makes the set invalid, so the second Save leaves the stored U as it
    // was.
    keys.AddKeyInfo(GoForward, KeyCode::NoKey);
    keys.Save();  // too early
    NorwendBattleInputController nextTime;
    EXPECT_EQ(nextTime.GetTextForLabel(GoForward), "U");
    EXPECT_FALSE(nextTime.AddKeyInfo(Jump, KeyCode::Return));  // which is still locked
}

TEST_F(NorwendKeyBindingsTest, LockedKeysStay) {
    EXPECT_FALSE(keys.AddKeyInfo(Jump, KeyCode::Mouse0));
    EXPECT_FALSE(keys.AddKeyInfo(Jump, KeyCode::Return));
    // W itself can be rebound, as GoBack shows above, so it is Fire that refuses here.
    EXPECT_FALSE(keys.AddKeyInfo(Fire, KeyCode::W));
    EXPECT_FALSE(keys.AddKeyInfo(Jump, KeyCode::Backspace));
    EXPECT_EQ(KeyOf(Jump), "Space");
    EXPECT_EQ(KeyOf(GoForward), "W");
}

TEST_F(NorwendKeyBindingsTest, OfTwoWaysTheOneBackCounts) {
    EXPECT_EQ(keys.InputAxis(GoForward, GoBack), 0);
    Input::KeyGoesDown(KeyCode::W);
    Frames();
    EXPECT_EQ(keys.InputAxis(GoForward, GoBack), 1);
    Input::KeyGoesDown(KeyCode::S);
    Frames();
    EXPECT_EQ(keys.InputAxis(GoForward, GoBack), -1);
    Input::KeyGoesUp(KeyCode::W);
    Input::KeyGoesUp(KeyCode::S);
    Frames();
}
