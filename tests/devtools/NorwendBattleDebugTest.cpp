/*
 * Checks the battle debug windows in two ways: by opening the field menu and pressing its buttons,
 * and by calling the text helpers of the monitor and status cells directly. The menu writes to
 * static tuning values that outlive a window, so the fixture puts back those it touches.
 */
#include "battle/norwend/NorwendBattleTuning.h"
#include "devtools/NorwendBattleDebugFieldMenu.h"
#include "devtools/UIBattleMonitorWindow.h"
#include "devtools/UIColosseumCharacterStatusWindow.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "masterdata/CharacterData.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"

using Tuning = NorwendBattleTuning;

class NorwendBattleDebugTest : public WindowGame {
protected:
    // Statics would otherwise carry a changed damage rate or camera speed into the next test.
    ~NorwendBattleDebugTest() override {
        Tuning::AllyDebugDamageRate = 1;
        Tuning::rotationSpeed.reset();
    }
    const MasterData data{kSampleWorld};
};

TEST_F(NorwendBattleDebugTest, SettingsStayWhatTheyAreFromOneOpeningToTheNext) {
    Tuning::AllyDebugDamageRate = 0.7f;
    // Several openings are needed because a small error, such as a slider rounding the value and
    // writing it back, could add up from one to the next.
    for (int i = 0; i < 3; ++i) {
        auto& window = OpenWindow(WindowIndex::NorwendBattleDebugFieldMenu);
        EXPECT_EQ(window.GetObject().FindDescendant("allyDebugDamageRateLabel")->Get<Label>().text.Get(), "0.70");
        Press("NorwendBattleDebugFieldMenu.OnClickClose");
        Wait(0.5f);
    }
    EXPECT_FLOAT_EQ(Tuning::AllyDebugDamageRate, 0.7f);
    // Merely opening the menu must not fill the optional, or the camera would turn at the debug
    // speed unasked.
    EXPECT_FALSE(Tuning::rotationSpeed);
}

TEST_F(NorwendBattleDebugTest, TheCameraTurnsAsTheSlidersSayOnlyWhenTold) {
    OpenWindow(WindowIndex::NorwendBattleDebugFieldMenu);
    Press("NorwendBattleDebugFieldMenu.OnClickUseDebugRot");
    ASSERT_TRUE(Tuning::rotationSpeed);
    EXPECT_TRUE((*Tuning::rotationSpeed == Vector2{15, 2}));
    // The same button empties the optional again.
    Press("NorwendBattleDebugFieldMenu.OnClickUseDebugRot");
    EXPECT_FALSE(Tuning::rotationSpeed);
}

TEST(BattleMonitorTest, ResistancesAreThoseOfThePlayersWindows) {
    // The two ones give the two signs before the slash, the 2 gives the one after it, and the 0
    // gives none.
    EXPECT_EQ(UIBattleMonitorCell::ResistancesText({1, 2, 0, 1}), "斬魔 / 打");
}

TEST(ColosseumStatusTest, GainsCarryTheirSign) {
    using Cell = UIColosseumCharacterCell;
    // The first number gets a full-width sign, with ± for zero; the percentage shows just a plain
    // minus and drops needless decimals.
    EXPECT_EQ(Cell::PassiveText(15, 10), "＋15\n(10%)");
    EXPECT_EQ(Cell::PassiveText(-3, -2.5), "－3\n(-2.5%)");
    EXPECT_EQ(Cell::PassiveText(0, 0), "±0\n(0%)");
    EXPECT_EQ(Cell::CalcPassiveStatusRates({}), Cell::Rates{});
}
