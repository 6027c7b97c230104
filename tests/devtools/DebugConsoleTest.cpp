/*
 * Commands, log messages and keys are given to the debug console, and its list of messages, its
 * input field and its scroll position are checked. Messages, the open state and the registered
 * command are static and shared by the tests, so the fixture clears the messages first and tests
 * that open the console close it again.
 */
#include "core/GameTime.h"
#include "devtools/DebugConsole.h"
#include "engine/InputField.h"
#include "engine/LogFollower.h"
#include "engine/ScrollView.h"
#include "tests/ui/windows/WindowGame.h"

// The command's function has no access to a test, so it leaves its text here.
static std::string asked;
// Creating the object is enough to make the command known to the console.
static const DebugConsole::Command kEcho{"Echo", "TEXT", [](const std::string& text) {
                                             asked = text;
                                             return "first\nsecond";
                                         }};

class DebugConsoleTest : public WindowGame {
protected:
    DebugConsoleTest() { DebugConsole::Clear(); }
    static std::string All() {
        // A stroke after each message shows where one ends and the next begins.
        std::string all;
        for (const auto& message : DebugConsole::Messages())
            all += message.text + "|";
        return all;
    }
};

TEST_F(DebugConsoleTest, CommandsAnswerInAnyCaseAndBlanksDoNothing) {
    DebugConsole::Execute("   ");
    EXPECT_EQ(All(), "");
    // Blanks around the command and before its text are dropped, and the command is found in any
    // case, but the text keeps its capitals. The two lines of the answer become two messages.
    DebugConsole::Execute(" ECHO  What I Say ");
    EXPECT_EQ(asked, "What I Say");
    DebugConsole::Execute("Some Thing");
    EXPECT_EQ(All(), ">>> ECHO  What I Say|= first|= second|>>> Some Thing|= *** Unknown Command: some ***|");
    DebugConsole::Execute("/?");
    EXPECT_NE(All().find("= echo TEXT|"), std::string::npos);
    // The answer is added after the clearing, so one message remains.
    DebugConsole::Execute("clear");
    EXPECT_EQ(All(), "= clear|");
}

TEST_F(DebugConsoleTest, TheLogIsKeptAsFarAsItIsOfUse) {
    Log::Warning("careful");
    Log::Info("fine");
    EXPECT_EQ(All(), "* careful|fine|");
    // With the two above, 1502 messages are logged, of which the latest 500 are kept.
    for (int i = 0; i < 1500; ++i)
        Log::Info(std::to_string(i));
    const auto messages = DebugConsole::Messages();
    EXPECT_EQ(messages.size(), 500u);
    EXPECT_EQ(messages.back().text, "1499");
}

TEST_F(DebugConsoleTest, LongLinesAreCutBetweenLetters) {
    // One byte and 80 letters of three bytes each make 241 bytes, so a cut at a fixed number of
    // bytes could split a letter. A piece of whole letters has 1 + 3n bytes, which leaves 1 when
    // divided by 3.
    std::string line = "a";
    for (int i = 0; i < 80; ++i)
        line += "物";
    Log::Info(line);
    const auto messages = DebugConsole::Messages();
    ASSERT_EQ(messages.size(), 2u);
    EXPECT_EQ(messages[0].text.size() % 3, 1u);
    EXPECT_EQ(messages[0].text + messages[1].text, line);
}

TEST_F(DebugConsoleTest, WhatWasWrittenComesBackWithTheArrows) {
    DebugConsole::SetActive(true);
    Frames(2);
    // Return is only pressed here; the key has to be released after some frames.
    const auto enter = [](const char* text) {
        InputField::selection->Insert(text);
        Input::KeyGoesDown(KeyCode::Return);
    };
    enter("echo one");
    Frames(2);
    Input::KeyGoesUp(KeyCode::Return);
    Frames(2);
    EXPECT_EQ(asked, "one");
    EXPECT_EQ(InputField::selection->Value(), "");
    Input::KeyGoesDown(KeyCode::UpArrow);
    Frames(2);
    EXPECT_EQ(InputField::selection->Value(), "echo one");
    DebugConsole::Execute("close");
    EXPECT_FALSE(DebugConsole::Active());
    // A closed console must not keep the keyboard.
    EXPECT_FALSE(InputField::selection);
}

TEST_F(DebugConsoleTest, WhoReadsFurtherUpIsLeftThere) {
    DebugConsole::SetActive(true);
    for (int i = 0; i < 100; ++i)
        Log::Info(std::to_string(i));
    Wait(0.5f);
    auto& log = *scene.Find<DebugConsole>()->GetObject().FindBelow<ScrollView>();
    EXPECT_GT(log.DragAmount().y, 0.99f);
    // Away from the end, a new line must not pull the view down. The small tolerance is there
    // because the line makes the content longer.
    log.SetDragAmount(0, 0.2f, true);
    Log::Info("news");
    Wait(0.5f);
    EXPECT_NEAR(log.DragAmount().y, 0.2f, 0.02f);
    log.SetDragAmount(0, 1, true);
    // Two lines, since the view has to go on following after the first one.
    for (const char* news : {"more", "still more"}) {
        Log::Info(news);
        Wait(0.5f);
        EXPECT_GT(log.DragAmount().y, 0.99f);
    }
    DebugConsole::SetActive(false);
}

TEST_F(DebugConsoleTest, TheDevicesTimeCanBeMoved) {
    using Norwend::Zoz::LocalTime;
    DebugConsole::Execute("time 2031-05-06 07:08");
    EXPECT_EQ(LocalTime::Now().Year(), 2031);
    // A time that can't be read leaves the one set before.
    DebugConsole::Execute("time soon");
    EXPECT_EQ(LocalTime::Now().Year(), 2031);
    // Without a time the correction is dropped, which also gives later tests the real clock.
    DebugConsole::Execute("time");
    EXPECT_EQ(LocalTime::CorrectionTicks(), 0);
}
