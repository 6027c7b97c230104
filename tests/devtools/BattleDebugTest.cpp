/*
 * The debug window's buttons are pressed during a running battle, and the effect is read from its
 * target, from that target's state or from the list of characters. Time is stepped on before
 * states are read, since a button's effect needs the battle to run.
 */
#include "core/WindowIndex.h"
#include "devtools/DebugConsole.h"
#include "devtools/UIBattleDebug.h"
#include "engine/InputField.h"
#include "tests/battle/party/BattleGame.h"

using State = Norwend::ObjectState::OBJECT_STATE;

class BattleDebugTest : public BattleGame {};

TEST_F(BattleDebugTest, BehindTheLastOneComesNobodyAndThenTheFirst) {
    Begin(2, 1);
    auto& window = OpenWindow<UIBattleDebug>();
    const auto first = window.Target;
    ASSERT_TRUE(first);
    // There are three characters: two presses lead to the second and the third, and the last press
    // goes behind them.
    for (int i = 0; i < 3; ++i)
        Press("UIBattleDebug.OnClickFindNextTarget");
    EXPECT_FALSE(window.Target);
    // With nobody chosen, a command has to do nothing and leave the choice as it is.
    Press("UIBattleDebug.OnClickPlayStateDead");
    Press("UIBattleDebug.OnClickFindNextTarget");
    EXPECT_EQ(window.Target, first);
}

TEST_F(BattleDebugTest, WhoIsChosenDoesWhatHeIsTold) {
    Begin(1, 1);
    auto& window = OpenWindow<UIBattleDebug>();
    Press("UIBattleDebug.OnClickSkill8Attack");  // he has none there
    Step(0.1f);
    EXPECT_EQ(window.Target->StateCtrl->GetActiveState(), State::IDLE);
    Press("UIBattleDebug.OnClickPlayStateBlowFront");
    Step(0.1f);
    EXPECT_EQ(window.Target->StateCtrl->GetActiveState(), State::BLOWOFF);
    Press("UIBattleDebug.OnClickStateReset");
    Step(0.1f);
    EXPECT_EQ(window.Target->StateCtrl->GetActiveState(), State::IDLE);
}

TEST_F(BattleDebugTest, SomebodyNewStandsInTheBattleAndUnknownOnesDont) {
    Begin(1, 1);
    OpenWindow(WindowIndex::BattleDebug);
    Press("UIBattleDebug.OnClickCreatePageOpen");
    // Returns how many characters there are after a second. Two are there at the start, so one
    // success makes three.
    const auto create = [this](const char* code) {
        ui.FindDescendant("createMobCodeInput")->Get<InputField>().SetValue(code);
        Press("UIBattleDebug.OnClickCreateMob");
        Step(1);
        return battle->CharacterList.size();
    };
    EXPECT_EQ(create("1001"), 3u);
    // The first is a number nobody has, the second no number at all. Each opens a dialog, which is
    // closed before the next try.
    for (const char* unknown : {"9999", "moss"}) {
        EXPECT_EQ(create(unknown), 3u);
        Press("CommonDialog.Ok");  // and is told
        Step(1);
    }
}
