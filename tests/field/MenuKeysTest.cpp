/*
 * Plays in the field with keys, presses and touches and checks which windows are seen, whether the
 * player walks and what the news say. Type is the usual step: it presses a key and lets frames
 * pass until windows have come or gone. The checks within a test build on each other, since what
 * is open decides what the next key does, so their order can't be changed.
 */
#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "field/scene/FieldManager.h"
#include "field/scene/SelfMovement.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/TextOf.h"
#include "models/hud/FieldNotificationModel.h"
#include "tests/app/RoadGame.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/features/shop/UIPurchaseWindow.h"
#include "ui/windows/UICommonInputDialog.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using Norwend::Models::FieldNotificationModel;

class MenuKeysTest : public RoadGame {
protected:
    // At 0.05 seconds a frame the key is down for 0.2 seconds, and 2 more pass afterwards for
    // windows to open or close. Tests that use this set frameSeconds first; a key that has to stay
    // down needs Input itself.
    void Type(KeyCode key) {
        Input::KeyGoesDown(key);
        for (int i = 0; i < 4; ++i)
            Frame();
        Input::KeyGoesUp(key);
        for (int i = 0; i < 40; ++i)
            Frame();
    }
};

TEST_F(MenuKeysTest, OneKeyOpensTheMenuOrClosesAWindowButNotBoth) {
    frameSeconds = 0.05f;
    EnterField();
    // Both keys close the map, and neither may open the menu with the same press.
    for (const KeyCode back : {KeyCode::Backspace, KeyCode::Escape}) {
        Type(KeyCode::M);
        EXPECT_TRUE(IsSeen("UIExpandMap"));
        Type(back);
        EXPECT_FALSE(IsSeen("UIExpandMap"));
        EXPECT_FALSE(IsSeen("UIGameMenu"));
    }
    Press("UIFieldMenu.OnClickFold");
    // The first Escape just folds the field menu again, so it takes a second one to open the game
    // menu.
    Type(KeyCode::Escape);
    EXPECT_FALSE(IsSeen("UIGameMenu"));
    Type(KeyCode::Escape);
    EXPECT_TRUE(IsSeen("UIGameMenu"));
    Press("UIGameMenu.OnClickFold");
    Type(KeyCode::Escape);  // puts away what was unfolded
    EXPECT_TRUE(IsSeen("UIGameMenu"));
    Type(KeyCode::Escape);
    EXPECT_FALSE(IsSeen("UIGameMenu"));
    Type(KeyCode::Escape);
    EXPECT_TRUE(IsSeen("UIGameMenu"));
    // The second Backspace meets a closed menu and must not open it, as Escape would.
    for (int i = 0; i < 2; ++i) {  // it only closes
        Type(KeyCode::Backspace);
        EXPECT_FALSE(IsSeen("UIGameMenu"));
    }
    world.Tell("flag set 5 1 1");  // as for newcomers, who have no button for it yet
    EXPECT_TRUE(Until([&] { return !IsSeen("gameMenuButton"); }));
    world.Tell("tutorial 2");
    EXPECT_TRUE(Until([&] { return IsSeen("UIFieldMoveTutorial"); }));
    // Makes sure that there is no news yet, so that what is read below comes from the key.
    EXPECT_FALSE(FieldNotificationModel::Get().First());
    Type(KeyCode::Escape);
    EXPECT_FALSE(IsSeen("UIGameMenu"));
    EXPECT_EQ(FieldNotificationModel::Get().First(), Norwend::Zoz::TextOf("DIC_FIELD_MENU_COMES_LATER"));
}

TEST_F(MenuKeysTest, WhoTakesAPhotoLeavesTheAutopilotAndReadsSoAfterwards) {
    frameSeconds = 0.05f;
    EnterField();
    const auto autopilot = Norwend::Zoz::AutopilotManager::GetInstance();
    autopilot->ActivateAutopilot(Norwend::Zoz::FieldManager::GetInstance()->Self->GetObject());
    auto& news = FieldNotificationModel::Get();
    // Empties the news, as First would otherwise show something older than the end of the
    // autopilot.
    while (news.Pop()) {
    }
    Type(KeyCode::N);
    EXPECT_TRUE(IsSeen("UISnsPhotoModeWindow"));
    EXPECT_FALSE(autopilot->IsAutopilotActive());
    EXPECT_EQ(news.First(), Norwend::Zoz::TextOf("DIC_MENU_NOTIFICATION_AUTOPILOT_STOPPED"));
}

TEST_F(MenuKeysTest, WhoseAutopilotEndsAtTheShopReadsSoInTheField) {
    EnterField();
    auto& news = FieldNotificationModel::Get();
    const auto autopilot = Norwend::Zoz::AutopilotManager::GetInstance();
    autopilot->ActivateAutopilot(Norwend::Zoz::FieldManager::GetInstance()->Self->GetObject());
    while (news.Pop()) {
    }
    UIPurchaseWindow::OpenPurchaseWindow(UIPurchaseWindow::PurchaseLineupType::Stone);
    EXPECT_TRUE(Until([&] { return !autopilot->IsAutopilotActive(); }));
    EXPECT_EQ(news.First(), Norwend::Zoz::TextOf("DIC_MENU_NOTIFICATION_AUTOPILOT_STOPPED"));
}

TEST_F(MenuKeysTest, NoKeyOpensAnythingBehindPhotoMode) {
    frameSeconds = 0.05f;
    EnterField();
    Type(KeyCode::N);
    EXPECT_TRUE(IsSeen("UISnsPhotoModeWindow"));
    // The map isn't looked for until photo mode has been closed, so one that had opened unseen
    // behind it would be found.
    Type(KeyCode::M);
    Type(KeyCode::N);
    EXPECT_FALSE(IsSeen("UISnsPhotoModeWindow"));
    EXPECT_FALSE(IsSeen("UIExpandMap"));
}

// One has two texts, neither touched yet; the other lacks the usual frame.
TEST_F(MenuKeysTest, LettersDoNothingInTheFieldUnderAWindow) {
    frameSeconds = 0.05f;
    EnterField();
    const auto& movement = *Norwend::Zoz::FieldManager::GetInstance()->Movement;
    for (const char* window : {"UIInstanceDungeonRoomCreateWindow", "UIWebViewWindow"}) {
        if (std::string_view(window) == "UIWebViewWindow")
            UIWebViewWindow::OpenWindow("http://127.0.0.1/");
        else
            WindowManager::CreateAndOpen(WindowIndex::InstanceDungeonRoomCreateWindow);
        EXPECT_TRUE(Until([&] { return IsSeen(window); })) << window;
        for (const KeyCode key : {KeyCode::U, KeyCode::N, KeyCode::M, KeyCode::H, KeyCode::T}) {
            Type(key);
            for (const char* other :
                 {"UISnsPhotoAutoMoveWindow", "UISnsPhotoModeWindow", "UIExpandMap", "UIPcKeyboardHelpWindow"})
                EXPECT_FALSE(IsSeen(other)) << other << " over " << window;
        }
        // Held by hand, since Type lets go before it returns and nobody would be walking by then
        // in any case.
        Input::KeyGoesDown(KeyCode::W);
        for (int i = 0; i < 4; ++i)
            Frame();
        EXPECT_FALSE(movement.IsDirectMove()) << window;
        Input::KeyGoesUp(KeyCode::W);
        Type(KeyCode::Backspace);
        EXPECT_FALSE(IsSeen(window));
    }
    // The counterpart: with both windows gone the same key works, so it was the windows that kept
    // it from the field.
    Type(KeyCode::M);
    EXPECT_TRUE(IsSeen("UIExpandMap"));
}

TEST_F(MenuKeysTest, WhoeverIsAskedForATextWritesAtOnceAndReadsHowLongItMayBe) {
    frameSeconds = 0.05f;
    EnterField();
    UICommonInputDialog::Open({.title = "Name", .charaLimit = 10});
    EXPECT_TRUE(Until([&] { return IsSeen("UICommonInputDialog"); }));
    ASSERT_TRUE(InputField::selection);
    // A reference to the text on the label, so the checks below see it change. As long as nothing
    // is written it shows the hint with the limit.
    const auto& seen = InputField::selection->label->text;
    EXPECT_NE(seen->find("10"), std::string::npos);
    InputField::selection->Insert("Ann");
    EXPECT_EQ(seen, "Ann");
    // Backspace belongs to the line here, and the dialog stays open even after the line has been
    // left, so that nobody loses what he has written by it. Escape closes it.
    Type(KeyCode::Backspace);
    EXPECT_TRUE(IsSeen("UICommonInputDialog"));
    InputField::selection->SetSelected(false);  // he has touched something else
    Type(KeyCode::Backspace);
    EXPECT_TRUE(IsSeen("UICommonInputDialog"));
    Type(KeyCode::Escape);
    EXPECT_FALSE(IsSeen("UICommonInputDialog"));

    WindowManager::CreateAndOpen(WindowIndex::NameFilterWindow);
    EXPECT_TRUE(Until([&] { return IsSeen("UINameFilterWindow"); }));
    ASSERT_TRUE(InputField::selection);
    InputField::selection->Insert("Ann");
    InputField::selection->SetSelected(false);
    Type(KeyCode::Backspace);  // he doesn't miss what he has looked for
    EXPECT_FALSE(IsSeen("UINameFilterWindow"));
}

TEST_F(MenuKeysTest, ReturnEndsALineWithTheButtonThatGoesWithIt) {
    frameSeconds = 0.05f;
    EnterField();
    std::string written;
    // Opens a message of its own, so that the last Return has one more thing to answer and can be
    // seen not to reach further.
    const auto greet = [&](const std::string& text) {
        written = text;
        CommonDialogManager::Open_Ok("Hello, " + text);
    };
    UICommonInputDialog::Open({.title = "Name", .charaLimit = 10, .onConfirm = {this, greet}});
    EXPECT_TRUE(Until([&] { return IsSeen("UICommonInputDialog"); }));
    ASSERT_TRUE(InputField::selection);
    InputField::selection->Insert("An");
    // Lies above the dialog, so the next Return has to go to this message and not to the button
    // below it.
    CommonDialogManager::Open_Ok("Somebody waves to you.");
    for (int i = 0; i < 20; ++i)
        Frame();
    // A real Return arrives twice, as a character for the line and as a key for the windows; the
    // test sends both.
    Input::Types(Input::kReturn);
    Type(KeyCode::Return);
    EXPECT_EQ(written, "") << "the button lies below the message";
    Type(KeyCode::Return);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
    Press("UICommonInputDialog.uIInput");
    ASSERT_TRUE(InputField::selection);
    // The result is "Ann" because "An" is still in the line: neither the message nor the first
    // Return has cleared it.
    InputField::selection->Insert("n");
    Input::Types(Input::kReturn);
    Type(KeyCode::Return);
    EXPECT_EQ(written, "Ann");
    EXPECT_TRUE(CommonDialogManager::IsCommonDialogOpened());
    Type(KeyCode::Return);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
    EXPECT_FALSE(IsSeen("UICommonInputDialog"));
    EXPECT_FALSE(IsSeen("UIChatWindow"));
}

TEST_F(MenuKeysTest, WhoeverTurnsFromALineHasTheKeysAtOnce) {
    frameSeconds = 0.05f;
    EnterField();
    for (int i = 0; i < 2; ++i)  // into the chat, then into its line
        Type(KeyCode::Return);
    ASSERT_TRUE(InputField::selection);
    // The chat is still open, but without a line that takes letters M is a key of the game again.
    InputField::selection->SetSelected(false);
    Type(KeyCode::M);
    EXPECT_TRUE(IsSeen("UIExpandMap"));
}

TEST_F(MenuKeysTest, WhoeverOpensTheChatByReturnWritesAtOnce) {
    frameSeconds = 0.05f;
    EnterField();
    Type(KeyCode::Return);
    // The line may be chosen some frames after the window has come, so this waits up to 100 more,
    // and no longer than needed.
    for (int i = 0; i < 100 && !InputField::selection; ++i)
        Frame();
    EXPECT_TRUE(InputField::selection) << IsSeen("UIChatWindow");
}

// On the dark screen, too, and while he has to wait before he can speak again.
TEST_F(MenuKeysTest, ReturnLeadsIntoTheLineOfAnOpenChat) {
    frameSeconds = 0.05f;
    EnterField();
    WindowManager::CreateAndOpen(WindowIndex::EnelgySavingWindow);
    EXPECT_TRUE(Until([&] { return IsSeen("UIEnelgySavingWindow"); }));
    // The dark screen keeps the map closed, though its button for the chat works.
    Type(KeyCode::M);
    EXPECT_FALSE(IsSeen("UIExpandMap"));
    Press("UIEnelgySavingWindow.OnClickChat");
    EXPECT_TRUE(Until([&] { return IsSeen("UIChatWindow"); }));
    Type(KeyCode::Return);
    ASSERT_TRUE(InputField::selection);
    InputField::selection->Insert("Hello");
    // Sending leaves the line, so the Return below has to lead into it anew. The 14 frames make
    // 0.7 seconds.
    InputField::selection->Submit();
    EXPECT_FALSE(InputField::selection);
    for (int i = 0; i < 14; ++i)
        Frame();
    Type(KeyCode::Return);
    ASSERT_TRUE(InputField::selection);
}

// He has moved the view, and walks by taps otherwise.
TEST_F(MenuKeysTest, WhoLeavesPhotoModeWithAFingerOnTheScreenStandsStill) {
    frameSeconds = 0.05f;
    EnterField();
    // Without walking by swipes a finger moves him just in photo mode, which is what the test
    // needs to tell the two apart.
    Config::GetGameConfig().IsSwipeFieldMove.SetValue(false);
    const auto& movement = *Norwend::Zoz::FieldManager::GetInstance()->Movement;
    Type(KeyCode::N);
    Input::TouchBegins(0, {400, 500});
    Frame();
    Input::TouchMoves(0, {400, 600});
    EXPECT_TRUE(Until([&] { return movement.IsDirectMove(); }));
    // The finger is still down when photo mode ends. Its movement must not go on in the field,
    // where it would mean nothing.
    Type(KeyCode::N);
    EXPECT_FALSE(IsSeen("UISnsPhotoModeWindow"));
    EXPECT_FALSE(movement.IsDirectMove());
    // Lifts the finger, so that it isn't left on the screen after the test.
    Input::TouchEnds(0);
}

TEST_F(MenuKeysTest, ReturnAnswersAMessageAndDoesNothingElse) {
    frameSeconds = 0.05f;
    EnterField();
    CommonDialogManager::Open_Ok("Hello");
    // A second for the message to appear before keys are pressed.
    for (int i = 0; i < 20; ++i)
        Frame();
    Type(KeyCode::M);
    EXPECT_FALSE(IsSeen("UIExpandMap"));
    Type(KeyCode::Return);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
    EXPECT_FALSE(IsSeen("UIChatWindow"));
    UISimpleGetItemWindow::Show({}, "Rewards");  // all that it has to press is "Close"
    EXPECT_TRUE(Until([&] { return IsSeen("UISimpleGetItemWindow"); }));
    Frame();
    Type(KeyCode::Return);
    EXPECT_FALSE(IsSeen("UISimpleGetItemWindow"));
    EXPECT_FALSE(IsSeen("UIChatWindow"));
    // With nothing left to answer, Return opens the chat. That shows that it was the message and
    // the window which took it before.
    Type(KeyCode::Return);
    EXPECT_TRUE(IsSeen("UIChatWindow"));
}
