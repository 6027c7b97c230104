#include "app/FPSCounter.h"
#include "devtools/DebugManager.h"
#include "devtools/UIDebugLoginParts.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "tests/TestServer.h"
#include "tests/core/TestFolder.h"
#include "tests/ui/windows/WindowGame.h"

class DebugManagerTest : public WindowGame {
public:
    void OnCommand(const std::string& command) { commands += command + ";"; }

protected:
    TestFolder folder;
    std::string commands;
};

TEST_F(DebugManagerTest, OverlaysFollowTheirSwitches) {
    using Option = DebugManager::OptionTypes;
    DebugManager::ShowUI(Option::FPS, true);
    DebugManager::ShowUI(Option::DebugInfo, true);
    Wait(0.5f);
    EXPECT_TRUE(FPSCounter::GetInstance());
    EXPECT_TRUE(IsOpen(WindowIndex::FPSDisplay));
    WindowManager::Delete(WindowIndex::FPSDisplay);  // with its scene
    DebugManager::OnSceneStartCreateDebugInfo();
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::FPSDisplay));
    DebugManager::ShowUI(Option::DebugInfo, false);
    DebugManager::ShowUI(Option::FPS, false);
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

TEST_F(DebugManagerTest, TestAccountsAreFilteredAndTheirTokensHidden) {
    using Norwend::Models::AccountModel;
    auto& panel = Open<UIDebugLoginParts>();
    AccountModel::Get().DebugLoginInfo = AccountModel::DebugLogin{AccountModel::DebugLogin::Type::AccountList};
    panel.OnRecvResponceDebugAccount(0, {{.accountid = 7, .memo = "fisher", .token = "secret"},
                                         {.accountid = 8, .memo = "cook", .token = "secret"}});
    const auto shown = [&] {
        std::string texts;
        for (auto* entry : panel.GetObject().FindAllBelow<UIDebugAccountInfo>())
            for (auto* label : entry->GetObject().FindAllBelow<Label>())
                texts += label->text.Get() + " ";
        return texts;
    };
    EXPECT_NE(shown().find("cook"), std::string::npos);
    EXPECT_EQ(shown().find("secret"), std::string::npos);
    for (auto* input : panel.GetObject().FindAllBelow<InputField>())
        if (input->GetObject().name == "debugAccountListFilterInput")
            input->SetValue("fish");
    Call("UIDebugLoginParts.OnChangeInputFilter");
    EXPECT_NE(shown().find("fisher"), std::string::npos);
    EXPECT_EQ(shown().find("cook"), std::string::npos);
}
