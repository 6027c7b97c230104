/*
 * Exercises the switches of the developer tools inside a running window game: the overlay that
 * ShowUI toggles, the question asked before a debug command goes to the server, and the global
 * switch for debug displays. Deployment settings are shared by the whole process, so the fixture
 * resets them both before and after a test. Commands that reach the test server are joined into
 * one string, and a test compares that string to see what was sent and when.
 */
#include "app/FPSCounter.h"
#include "core/settings/Deployment.h"
#include "devtools/DebugManager.h"
#include "devtools/DebugUIControl.h"
#include "models/login/AccountModel.h"
#include "tests/TestServer.h"
#include "tests/core/TestFolder.h"
#include "tests/ui/windows/WindowGame.h"

class DebugManagerTest : public WindowGame {
public:
    void OnCommand(const std::string& command) { commands += command + ";"; }

protected:
    DebugManagerTest() { Deployment::Use({}); }
    ~DebugManagerTest() override { Deployment::Use({}); }
    TestFolder folder;
    std::string commands;
};

TEST_F(DebugManagerTest, OverlaysFollowTheirSwitches) {
    using Option = DebugManager::OptionTypes;
    DebugManager::ShowUI(Option::DebugInfo, true);
    Wait(0.5f);
    EXPECT_TRUE(FPSCounter::GetInstance());  // there is something to show
    EXPECT_TRUE(IsOpen(WindowIndex::FPSDisplay));
    // The switch stays on while the window is gone, so the hook at scene start has to open it
    // again without another ShowUI.
    WindowManager::Delete(WindowIndex::FPSDisplay);  // with its scene
    DebugManager::OnSceneStartCreateDebugInfo();
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::FPSDisplay));
    DebugManager::ShowUI(Option::DebugInfo, false);
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::FPSDisplay));
    EXPECT_FALSE(FPSCounter::GetInstance());
}

TEST_F(DebugManagerTest, OnThePlayersServersADeveloperConfirmsACommand) {
    Deployment::Use({.developers = "4711"});
    Norwend::Models::AccountModel::Get().DisplayId = "4711";
    ASSERT_TRUE(DebugManager::IsDeveloper());
    // Sent before the server and its handler exist; the exact comparisons below would fail if it
    // were delivered late.
    DebugManager::SendDebugCommand("lost");  // nobody is there
    TestServer server;
    server.receiver.debugcommand.Add(this, &DebugManagerTest::OnCommand);
    DebugManager::SendDebugCommand("/item 1");
    // The command is held back until the dialog is accepted.
    EXPECT_EQ(commands, "");
    Wait(0.3f);
    Press("CommonDialog.Ok");
    EXPECT_EQ(commands, "/item 1;");
    // With "*" in the list the command goes out at once, with neither wait nor Ok.
    Deployment::Use({.developers = "* 4711"});  // there are no players
    DebugManager::SendDebugCommand("/item 2");
    EXPECT_EQ(commands, "/item 1;/item 2;");
}

TEST_F(DebugManagerTest, AllDisplaysHideAtOnceAndOnlyThoseComeBack) {
    auto& shown = ui.AddChild("Shown");
    shown.Add<DebugUIControl>();
    auto& off = ui.AddChild("Off");
    off.Add<DebugUIControl>();
    off.SetActive(false);
    DebugUIControl::SetEnable(false);
    // Added while displays are off: it has to start hidden and still appear with the others,
    // unlike "Off", which was inactive beforehand.
    auto& late = ui.AddChild("Late");
    late.Add<DebugUIControl>();
    EXPECT_FALSE(shown.IsActive() || off.IsActive() || late.IsActive());
    DebugUIControl::SetEnable(true);
    EXPECT_TRUE(shown.IsActive() && late.IsActive());
    EXPECT_FALSE(off.IsActive());
}
