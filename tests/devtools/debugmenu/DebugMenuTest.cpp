/*
 * Checks the debug menu with its pages, the debug controls in players' windows, remembered input
 * and the searchable list. A test page exposes protected parts of the page base and adds a routine
 * that waits for two server answers, so that the tests decide when a step goes on. The server side
 * is a TestServer whose handler collects the commands it receives, and Deployment settings decide
 * whether a command needs a confirmation first.
 */
#include "core/settings/Deployment.h"
#include "core/settings/MyPlayerPrefs.h"
#include "devtools/DebugManager.h"
#include "devtools/debugmenu/UIDebugList.h"
#include "devtools/debugmenu/UIDebugPageBase.h"
#include "devtools/debugmenu/UIPreproDebug.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "models/Answer.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "tests/TestServer.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/widgets/FindButton.h"

using Norwend::Network::mission_protocol::DispatcherClient;

class TestPage : public UIDebugPageBase {
public:
    using UIDebugPageBase::IsRunning;
    using UIDebugPageBase::Load;
    using UIDebugPageBase::TryParseAndSave;
    void Give(std::uint64_t code, std::uint32_t count) {
        const std::vector<Grant> things{{code, count}};
        Run("Giving", GiveAndWait(things));
    }
    // Run starts the routine, or does nothing while another one is still running on this page.
    void Ask() { Run("Asking", AskTwice()); }
    int answers = 0;

private:
    // Waits for two answers in turn and counts those whose first value is 1. It finishes by
    // throwing Ended, whose text is then told to the user.
    Routine AskTwice() {
        for (int i = 0; i < 2; ++i) {
            // The sender callback is empty: nothing is asked, and the routine just waits for the
            // message that the test sends.
            const auto answer = Norwend::Models::SendFor(&DispatcherClient::A2C_response_update_purchase_point,
                                                         [](Norwend::Models::SenderClient&) {});
            co_await answer;
            answers += std::get<0>(Heard(answer)) == 1;
        }
        throw Ended("enough");
    }
};
COMPONENT(TestPage);

class DebugMenuTest : public WindowGame {
public:
    void OnCommand(const std::string& command) { commands += command + ";"; }

protected:
    DebugMenuTest() { server.receiver.debugcommand.Add(this, &DebugMenuTest::OnCommand); }
    // Developer rights given by a test must not last into the next one.
    ~DebugMenuTest() override { Deployment::Use({}); }
    UIPreproDebug& Menu() { return OpenWindow<UIPreproDebug>(); }

    TestFolder folder;
    const MasterData data{kSampleWorld};
    TestServer server;
    std::string commands;
};

TEST_F(DebugMenuTest, APageIsMadeWhenItIsShownAndComesBackTheNextTime) {
    auto& menu = Menu();
    // Pages are made on demand, so at most one exists after opening.
    EXPECT_LE(menu.GetObject().FindAllBelow<UIDebugPageBase>(true).size(), 1u);
    Press("UIPreproDebug.Button(08)");
    EXPECT_TRUE(IsSeen("UIDebugEffect"));
    Press("UIPreproDebug.OnClickClose");
    Wait(0.5f);
    // The window is deleted, not just closed, so the last page has to be remembered outside it.
    WindowManager::Delete(WindowIndex::PreproDebug);
    Menu();
    EXPECT_TRUE(IsSeen("UIDebugEffect"));
}

TEST_F(DebugMenuTest, ManyCommandsAreOneQuestionAndNoneForDevelopers) {
    DebugManager::SendDebugCommands({"one", "two"});
    EXPECT_EQ(commands, "");
    // One Ok covers both commands; a question for each would leave "two" unsent.
    Wait(0.3f);
    Press("CommonDialog.Ok");
    EXPECT_EQ(commands, "one;two;");
    Deployment::Use({.developers = "*"});
    DebugManager::SendDebugCommands({"three"});
    EXPECT_EQ(commands, "one;two;three;");
}

TEST_F(DebugMenuTest, TheirControlsInPlayersWindowsAreThereWhenTheyWantThem) {
    constexpr std::pair<WindowIndex, const char*> kControls[] = {
        {WindowIndex::TNMWindow, "TNMWindow.SendApiRequest"},
        {WindowIndex::WarMenuWindow, "UIWarMenuWindow.OnClickDebugNextSeasonStatus"},
        {WindowIndex::NorwendBattleTopMenu, "NorwendBattleAwardCounts.OnClickDebugButton"}};
    struct Case {
        const char* developers;
        bool wantsInfo;
    };
    // The first case comes again at the end, so a control that stays behind after the settings
    // change would be noticed.
    for (const auto& [developers, wantsInfo] : {Case{"*", false}, {"*", true}, {"", true}, {"*", false}}) {
        Deployment::Use({.developers = developers});  // somebody else takes the same device
        DebugManager::ShowUI(DebugManager::OptionTypes::DebugInfo, wantsInfo);
        for (const auto& [index, control] : kControls) {
            const auto& window = OpenWindow(index);
            // The first character is zero for an empty list, so a button is expected only in the
            // second case, with a developer who wants the info.
            EXPECT_EQ(FindButtons(window.GetObject(), control).size(), *developers && wantsInfo ? 1u : 0u) << control;
            WindowManager::Close(index);
            Wait(0.5f);
        }
    }
}

TEST_F(DebugMenuTest, OnlyNumbersAreRemembered) {
    auto& input = Open<InputField>();
    input.SetValue("4x2");
    // A rejected input is not stored either, so Load still falls back to its default.
    EXPECT_FALSE(TestPage::TryParseAndSave("count", input));
    EXPECT_EQ(TestPage::Load("count", "7"), "7");
    input.SetValue("42");
    EXPECT_EQ(TestPage::TryParseAndSave("count", input), 42);
    EXPECT_EQ(TestPage::Load("count", "7"), "42");
}

TEST_F(DebugMenuTest, WhatTakesSeveralStepsCoversTheMenuUntilItEnds) {
    Deployment::Use({.developers = "*"});
    auto& menu = Menu();
    auto& page = menu.GetObject().AddChild("page").Add<TestPage>();
    page.Open(menu);
    page.Ask();
    EXPECT_TRUE(menu.IsCovered());
    page.Ask();  // nothing: one at a time
    // The wait lets the routine take the first answer and start listening again before the second
    // is sent.
    for (int i = 0; i < 2; ++i) {
        server.sender.A2C_response_update_purchase_point(1, 2);
        Wait(0.1f);
    }
    EXPECT_EQ(page.answers, 2);
    EXPECT_EQ(Told(), "enough");
    EXPECT_FALSE(menu.IsCovered());

    // No inventory update follows, so the page stays busy until Close ends the routine and
    // uncovers the menu.
    page.Give(10'000'000'000, 5);  // and it never comes
    EXPECT_EQ(commands, "item get 10000000000 5;");
    EXPECT_TRUE(menu.IsCovered());
    page.Close();
    EXPECT_FALSE(menu.IsCovered());
    page.Open(menu);
    // A count of zero and an unknown code both end without a command, a wait or a message.
    page.Give(10'000'000'000, 0);
    page.Give(99, 1);  // there is no such thing
    EXPECT_FALSE(page.IsRunning());
    EXPECT_EQ(Told(), "");
}

TEST_F(DebugMenuTest, AListIsSearchedByWordsAndNumbers) {
    auto& list = MakeBuiltIn<UIDebugList>(ui, "UI/Kit/DebugList.prefab");
    list.Show({{"Old Carp", 7}, {"Pike", 8}, {"Young carp", 87}});
    Frames(3);
    const auto seen = [&](const char* search) {
        list.GetObject().FindBelow<InputField>()->SetValue(search);
        Frames(2);
        std::string names;
        for (const auto* cell : list.GetObject().FindAllBelow<UIDebugListCell>())
            names += cell->nameLabel->text.Get() + ";";
        return names;
    };
    // Each word must occur in the name or the number, whatever its case: "7" fits 7 and also 87,
    // while Pike with 8 has neither word.
    EXPECT_EQ(seen("CARP 7"), "Old Carp;Young carp;");
    // Word order doesn't matter, and a beginning is enough: "8" is in 87 and "yo" in Young. Pike
    // has the 8 but not the other.
    EXPECT_EQ(seen("8 yo"), "Young carp;");
    // One row is left, so the press can only mean that one.
    Press("UIDebugListCell.OnClickCell");
    ASSERT_TRUE(list.chosen);
    EXPECT_EQ(list.chosen->code, 87u);
}
