/*
 * Checks what AutopilotManager tells the server and the display when it is switched, and which
 * settings it keeps. The fixture installs a new manager and listens on both sides: told gathers
 * the modes that reach the server, and changes counts the state events. Messages to the server
 * need a moment to arrive, so the tests wait before they look at told, whereas changes can be read
 * at once.
 */
#include "core/settings/Config.h"
#include "engine/SceneObject.h"
#include "field/ways/AutopilotManager.h"
#include "models/map/AutoMoveModel.h"
#include "tests/ServerGame.h"

using namespace Norwend::Zoz;
using Mode = AutopilotComponent::AutopilotMode;

namespace {

class AutopilotManagerTest : public ServerGame {
protected:
    AutopilotManagerTest() : ServerGame("{}") {
        AutopilotManager::SetInstance(Shared<AutopilotManager>::Make());
        server.receiver.C2A_request_change_autopilot_mode.Add(this, &AutopilotManagerTest::OnMode);
        AutopilotManager::GetInstance()->OnStateChange.Add(this, &AutopilotManagerTest::OnStateChange);
    }
    // The manager is a singleton that outlives the fixture, so it is wound up here, after each
    // test.
    ~AutopilotManagerTest() override { AutopilotManager::GetInstance()->FinalizeManager(); }
    void OnMode(std::uint32_t mode) { told.push_back(mode); }
    void OnStateChange() { ++changes; }

    std::vector<std::uint32_t> told;
    int changes = 0;
};

}  // namespace

// Each call reaches the server, even one that repeats the current state, while the display hears
// only of real changes. Two starts and two stops thus give four messages but two events.
TEST_F(AutopilotManagerTest, TheServerHearsOfEachSwitchAndTheDisplayOfEachChange) {
    auto& player = scene.Root().AddChild("Player");
    const auto autopilot = AutopilotManager::GetInstance();
    autopilot->ActivateAutopilot(player, Mode::Battle, Vector3(1, 0, 2));
    autopilot->ActivateAutopilot(player, Mode::Battle, {});
    EXPECT_TRUE(autopilot->IsAutopilotModeBattle());
    EXPECT_FALSE(autopilot->IsAutopilotModeMaterial());
    EXPECT_EQ(changes, 1);
    autopilot->DeactivateAutopilot();
    autopilot->DeactivateAutopilot();
    EXPECT_FALSE(autopilot->IsAutopilotActive());
    EXPECT_EQ(changes, 2);
    Wait(0.1f);
    EXPECT_EQ(told, (std::vector<std::uint32_t>{Mode::Battle, Mode::Battle, 0, 0}));
}

// Only a start from standstill drops the reserved way to a habitat. Calling ActivateAutopilot
// again while it runs leaves a new reservation alone.
TEST_F(AutopilotManagerTest, WhoStartsItIsLedToNoHabitatAnyMore) {
    auto& player = scene.Root().AddChild("Player");
    auto& way = Norwend::Models::AutoMoveModel::Get();
    const auto autopilot = AutopilotManager::GetInstance();
    way.ReserveHabitatAutoMove(1, 2, 3, 4);
    autopilot->ActivateAutopilot(player, Mode::Battle, {});
    EXPECT_FALSE(way.IsReservedHabitatAutoMove());
    way.ReserveHabitatAutoMove(1, 2, 3, 4);
    autopilot->ActivateAutopilot(player, Mode::Battle, {});  // it only goes on, in another place
    EXPECT_TRUE(way.IsReservedHabitatAutoMove());
}

TEST_F(AutopilotManagerTest, TheModeThatThePlayerLikesIsKept) {
    auto& player = scene.Root().AddChild("Player");
    const auto autopilot = AutopilotManager::GetInstance();
    autopilot->ActivateAutopilot(player, Mode::Material, {});
    AutopilotManager::SaveAutopilotModeConfig();
    EXPECT_EQ(AutopilotManager::GetAutopilotModeConfig(), std::uint32_t{Mode::Material});
    autopilot->ActivateAutopilot(player, Mode::Battle, {});
    autopilot->DeactivateAutopilot();
    // Saving while the autopilot is off must not overwrite the choice with 0, and the battle mode
    // was never saved, so the material mode stays.
    AutopilotManager::SaveAutopilotModeConfig();
    EXPECT_EQ(AutopilotManager::GetAutopilotModeConfig(), std::uint32_t{Mode::Material});
    // A stored 7 has to be read as the bits of the two modes and nothing more.
    Config::GetGameConfig().AutopilotTarget.SetValue(7);
    EXPECT_EQ(AutopilotManager::GetAutopilotModeConfig(), Mode::Battle | Mode::Material);
}

TEST_F(AutopilotManagerTest, WhatIsChosenMeanwhileHoldsAtOnce) {
    const auto autopilot = AutopilotManager::GetInstance();
    auto& wanted = Config::GetGameConfig().AutopilotTarget;
    // With nobody on autopilot, the setting alone neither starts it nor tells the server; told
    // below has no entry for it.
    wanted.SetValue(Mode::Battle);
    EXPECT_FALSE(autopilot->IsAutopilotActive());
    // Without a mode of its own, the call takes the one from the settings.
    autopilot->ActivateAutopilot(scene.Root().AddChild("Player"));
    // While the autopilot runs, the setting takes effect without another start, and the server
    // hears of it.
    wanted.SetValue(Mode::Material);
    EXPECT_EQ(autopilot->Mode(), std::uint32_t{Mode::Material});
    Wait(0.1f);
    EXPECT_EQ(told, (std::vector<std::uint32_t>{Mode::Battle, Mode::Material}));
}

TEST_F(AutopilotManagerTest, ItForgetsWhomItLeftAloneWhenTheyAreMany) {
    const auto autopilot = AutopilotManager::GetInstance();
    // One mob more than the list may hold. The list is emptied rather than shortened by its oldest
    // entry, so only the last number, 21, is left of the 20 allowed and one.
    for (std::uint32_t id = 1; id <= AutopilotManager::ExclusionMobListAllowableCount + 1; ++id)
        autopilot->ExcludeMob(id);
    EXPECT_EQ(autopilot->searchExclusionMobList, std::vector<std::uint32_t>{21});
}

TEST_F(AutopilotManagerTest, WhatAQuestHasBroughtHoldsItUpForSecondsOnly) {
    const auto autopilot = AutopilotManager::GetInstance();
    OpenWindow(WindowIndex::QuestReward);
    // Without the autopilot the window stays open however long the player takes, here 10 seconds.
    Wait(10);
    EXPECT_TRUE(IsOpen(WindowIndex::QuestReward));
    autopilot->ActivateAutopilot(scene.Root().AddChild("Player"), Mode::Battle, {});
    // The autopilot leaves the player some time to read: the window is still open after 3 seconds
    // and closed after 6.
    Wait(3);
    EXPECT_TRUE(IsOpen(WindowIndex::QuestReward));
    Wait(3);
    EXPECT_FALSE(IsOpen(WindowIndex::QuestReward));
}
