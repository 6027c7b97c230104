#include "app/FPSCounter.h"
#include "core/settings/Deployment.h"
#include "devtools/DebugManager.h"
#include "tests/TestServer.h"
#include "tests/core/TestFolder.h"
#include "tests/ui/windows/WindowGame.h"

class DebugManagerTest : public WindowGame {
public:
    void OnCommand(const std::string& command) { commands += command + ";"; }

protected:
    DebugManagerTest() { Deployment::Use({}); }
    TestFolder folder;
    std::string commands;
};

TEST_F(DebugManagerTest, OverlaysFollowTheirSwitches) {
    using Option = DebugManager::OptionTypes;
    DebugManager::ShowUI(Option::DebugInfo, true);
    Wait(0.5f);
    EXPECT_TRUE(FPSCounter::GetInstance());  // there is something to show
    EXPECT_TRUE(IsOpen(WindowIndex::FPSDisplay));
    WindowManager::Delete(WindowIndex::FPSDisplay);  // with its scene
    DebugManager::OnSceneStartCreateDebugInfo();
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::FPSDisplay));
    DebugManager::ShowUI(Option::DebugInfo, false);
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::FPSDisplay));
    EXPECT_FALSE(FPSCounter::GetInstance());
}

TEST_F(DebugManagerTest, OnThePlayersServersACommandIsConfirmed) {
    DebugManager::SendDebugCommand("lost");  // nobody is there
    TestServer server;
    server.receiver.debugcommand.Add(this, &DebugManagerTest::OnCommand);
    DebugManager::SendDebugCommand("/item 1");
    EXPECT_EQ(commands, "");
    Wait(0.3f);
    Press("CommonDialog.Ok");
    EXPECT_EQ(commands, "/item 1;");
}
