#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Time.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/windows/PlainWindow.h"

namespace {

class WindowBaseTest : public WindowGame {
protected:
    // What a window tells, in its order.
    void Follow(WindowBase& window) {
        const auto note = [this](const char* what) {
            return WindowChangeAction(this, [this, what](WindowBase&) { story += what; });
        };
        window.ActionOnOpen = note("open ");
        window.ActionOnOpened = note("opened ");
        window.ActionOnClose = note("close ");
        window.ActionOnClosed = note("closed ");
    }
    PlainWindow& Make() {
        auto& window = Build<PlainWindow>(manager.GetObject(), "Some", false);
        Follow(window);
        return window;
    }
    std::string story;
};

}  // namespace

TEST_F(WindowBaseTest, OpensAndClosesWithClipsThatEndTimeAfterTime) {
    auto& window = Make();
    for (const float speed : {1.0f, 0.0f}) {  // of the game, which may stand still
        Time::SetScale(speed);
        story.clear();
        window.Open();
        EXPECT_EQ(story, "open ");
        EXPECT_TRUE(window.IsOpen() && window.isDuringOpenAnimation() && !window.IsOpend());
        Wait(0.3f);
        EXPECT_TRUE(window.IsOpend());
        EXPECT_FLOAT_EQ(window.uiPanel()->alpha, 1);
        window.Close();
        EXPECT_TRUE(window.isDuringCloseAnimation());
        Wait(0.3f);
        EXPECT_FALSE(window.IsOpen());
        EXPECT_EQ(story, "open opened close closed ");
    }
    Time::SetScale(1);
}

TEST_F(WindowBaseTest, WithoutClipsItIsThereAtOnce) {
    auto& window = Make();
    window.m_openAnimClipName = "";
    window.m_closeAnimClipName = "Unknown";
    window.Open();
    EXPECT_TRUE(window.IsOpend());
    window.Close();
    EXPECT_FALSE(window.IsOpen());
    EXPECT_EQ(story, "open opened close closed ");
}

TEST_F(WindowBaseTest, AHandlerMayDoAnythingWithItsWindow) {
    auto& window = Make();
    window.ActionOnOpen = {this, [](WindowBase& w) { w.Close(); }};
    window.Open();
    Wait(0.3f);
    EXPECT_FALSE(window.IsOpen());
    EXPECT_EQ(story, "close closed ");

    Follow(window);
    for (const auto open : {+[](WindowBase& w) { w.Open(); }, +[](WindowBase& w) { WindowBase::OpenWnd(&w); }}) {
        window.ActionOnClosed = open;  // the next one of a row
        window.Open();
        window.Close();
        Wait(0.5f);
        EXPECT_TRUE(window.IsOpend());
    }

    window.ActionOnClose = {this, [](WindowBase& w) { w.GetObject().DestroyNow(); }};
    window.ActionOnClosed = {};
    window.Close();
    Frames(2);
    EXPECT_TRUE(log.Lines().empty());
}

TEST_F(WindowBaseTest, WhoeverHidesAClosingWindowEndsItsClosingOnce) {
    auto& window = Make();
    window.Open();
    Wait(0.3f);
    window.Close();
    manager.GetObject().SetActive(false);
    manager.GetObject().SetActive(true);
    Wait(0.3f);
    EXPECT_FALSE(window.IsOpen());
    EXPECT_EQ(story, "open opened close closed ");
}

TEST_F(WindowBaseTest, OpenAgainDuringItsCloseClip) {
    auto& window = Make();
    window.Open();
    Wait(0.3f);
    WindowBase::OpenWnd(&window);  // nothing to do
    window.Close();
    WindowBase::OpenWnd(&window);
    Wait(0.3f);
    EXPECT_TRUE(window.IsOpend());
    EXPECT_EQ(story, "open opened close open opened ");
}

TEST_F(WindowBaseTest, HidingGivesBackWhatItHid) {
    auto& window = Make();
    window.Open();
    Wait(0.3f);
    auto& object = window.GetObject();
    auto& off = object.AddChild("Off");
    off.SetActive(false);
    window.TemporirityDisplay(false);
    window.TemporirityDisplay(false);
    EXPECT_TRUE(window.IsOpen() && window.IsTemporarilyHidden());
    EXPECT_FALSE(window.title->IsShown());
    window.TemporirityDisplay(true);
    EXPECT_TRUE(window.title->IsShown());
    EXPECT_FALSE(off.IsActive());
}

TEST_F(WindowBaseTest, TheLastOpenedOneLiesInFront) {
    auto& first = Make();
    auto& second = Make();
    first.Open();
    second.Open();
    EXPECT_GT(second.NowPanelDepth(), first.NowPanelDepth());
    for (int i = 0; i < 100; ++i) {
        WindowBase::OpenWnd(&first);  // asked for again from another place
        EXPECT_GT(first.NowPanelDepth(), second.NowPanelDepth());
        WindowBase::OpenWnd(&second);
    }
    EXPECT_LT(second.NowPanelDepth(), 100);  // nobody climbs over what has a fixed place
}

// Its buttons would lie over those of the chat.
TEST_F(WindowBaseTest, ABattleBeginsAndEndsBelowWhatThePlayerHasOpen) {
    auto& chat = OpenWindow(WindowIndex::ChatWindow);
    for (const auto place : {WindowIndex::BattleMain, WindowIndex::FieldMenu, WindowIndex::ColosseumBattleMainOnline,
                             WindowIndex::FishingWindow}) {
        OpenWindow(WindowIndex::MailMainWindow);  // all others move up to each other
        WindowManager::Delete(WindowIndex::MailMainWindow);
        EXPECT_LT(OpenWindow(place).NowPanelDepth(), chat.NowPanelDepth()) << static_cast<int>(place);
        WindowManager::Delete(place);
    }
}

TEST_F(WindowBaseTest, WhatOpensByItselfStaysBelowTheBlackScreen) {
    auto& saving = OpenWindow(WindowIndex::EnelgySavingWindow);
    auto& result = OpenWindow(WindowIndex::MailMainWindow);
    EXPECT_LT(result.NowPanelDepth(), saving.NowPanelDepth());
    Press("UIEnelgySavingWindow.OnClickChat");
    Wait(0.5f);
    EXPECT_GT(WindowManager::GetWindow(WindowIndex::ChatWindow)->NowPanelDepth(), saving.NowPanelDepth());
    EXPECT_LT(OpenWindow(WindowIndex::WebViewWindow).NowPanelDepth(), saving.NowPanelDepth());
}
