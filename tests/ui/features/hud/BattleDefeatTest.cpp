/*
 * Checks the window that gives hints after a lost battle. Lose sets the battle's row in the
 * manager and only then opens the window, because SetUp takes no battle of its own. Battle 1001
 * leads to a list of hints and 1002 to a description instead, and both are tried repeatedly to see
 * that nothing stays behind from the time before.
 */
#include "battle/party/BattleManager.h"
#include "core/assets/ResourceStore.h"
#include "core/settings/Config.h"
#include "masterdata/Rows.h"
#include "tests/ServerGame.h"
#include "ui/features/drama/UIDramaDescription.h"
#include "ui/features/hud/UIInformationFromBattleDefeat.h"

using namespace Norwend::Zoz;

namespace {

class BattleDefeatTest : public ServerGame {
protected:
    BattleDefeatTest() : ServerGame(kSampleWorld) {
        scene.Root().Require<ResourceStore>();
        BattleManager::SetInstance(Shared<BattleManager>::Make());
    }
    // The manager is a static instance and would outlive the test that made it.
    ~BattleDefeatTest() override { BattleManager::SetInstance(nullptr); }
    void Lose(std::uint32_t battle) {
        BattleManager::GetInstance()->TableData = Tables().BattleTable.Find(battle);
        WindowManager::CreateAndOpen<UIInformationFromBattleDefeat>(
            [](UIInformationFromBattleDefeat& window) { window.SetUp(); });
        Wait(0.7f);
    }
    static bool IsOpenStill() { return IsOpen(WindowIndex::InformationFromBattleDefeat); }
};

}  // namespace

TEST_F(BattleDefeatTest, HintsBeginAnewEachTime) {
    for (int time = 0; time < 2; ++time) {
        Lose(1001);
        EXPECT_EQ(ui.FindAllBelow<UIInformationFromBattleDefeatCell>().size(), 8u);
        Press("UIInformationFromBattleDefeat.OnSwitchNeedDisplayValue");
        // The switch turns the kept setting over: the first round leaves it false, the second true
        // again.
        EXPECT_EQ(Config::GetGameConfig().NeedDisplayInformationFromBattleDefeat.value(), time == 1);
        Press("UIInformationFromBattleDefeat.OnClickClose");
        Wait(0.5f);
        EXPECT_FALSE(IsOpenStill());
    }
}

TEST_F(BattleDefeatTest, SomeBattlesHaveADescription) {
    for (int time = 0; time < 2; ++time) {
        Lose(1002);
        EXPECT_EQ(ui.FindAllBelow<UIDramaDescription>().size(), 1u);
        EXPECT_TRUE(IsOpenStill());
        Press("UIDramaDescription.OnClickClose");  // is all that there is to see
        Wait(0.7f);
        EXPECT_FALSE(IsOpenStill());
    }
    // The description of 1002 may not come back for a battle that has none.
    Lose(1001);
    EXPECT_EQ(ui.FindAllBelow<UIDramaDescription>().size(), 0u);
}

TEST_F(BattleDefeatTest, AHintLeadsToWhatItTellsOf) {
    // The place of the hint among the eight cells of battle 1001. Its handler is called directly,
    // as a press by name couldn't tell the cells apart.
    constexpr std::size_t kMenu = 2;
    OpenWindow(WindowIndex::FieldMenu);
    Lose(1001);
    (*ui.FindAllBelow<UIInformationFromBattleDefeatCell>().at(kMenu)->FindHandler("OnClickImage"))();
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::GameMenu));
    EXPECT_FALSE(IsOpenStill());
}
