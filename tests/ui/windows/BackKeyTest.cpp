#include "engine/AllTypes.h"
#include "engine/KeyCode.h"
#include "engine/PopupList.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/drama/UIDramaHistory.h"
#include "ui/windows/UIAndroidBackEventListener.h"

class BackKeyTest : public WindowGame {
protected:
    BackKeyTest() { scene.Root().Add<UIAndroidBackEventListener>(); }
    void PressBack() {
        Input::KeyGoesDown(KeyCode::Escape);
        Frames(3);
        Input::KeyGoesUp(KeyCode::Escape);
        Wait(0.3f);
    }
};

TEST_F(BackKeyTest, GoesToTheWindowOnTop) {
    OpenWindow(WindowIndex::FieldMenu);
    OpenWindow(WindowIndex::MailMainWindow);
    OpenWindow(WindowIndex::QuestList);
    CommonDialogManager::Open_Ok("Wait");
    Wait(0.3f);
    PressBack();
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
    EXPECT_TRUE(IsOpen(WindowIndex::QuestList));
    PressBack();
    EXPECT_FALSE(IsOpen(WindowIndex::QuestList));
    PressBack();
    EXPECT_FALSE(IsOpen(WindowIndex::MailMainWindow));
    PressBack();
    EXPECT_TRUE(IsOpen(WindowIndex::FieldMenu));
}

TEST_F(BackKeyTest, ClosesWhatHasOnlyOneButton) {
    for (const auto message : {WindowIndex::MessageWindow, WindowIndex::LockMessageWindow,
                               WindowIndex::UnlockMessageWindow, WindowIndex::EnelgySavingWindow}) {
        OpenWindow(message);
        PressBack();
        EXPECT_FALSE(IsOpen(message)) << static_cast<int>(message);
    }
}

TEST_F(BackKeyTest, ClosesADialogWithinAWindowBeforeThat) {
    auto& window = OpenWindow(WindowIndex::TutorialSkip).GetObject();
    Press("UITutorialSkipWindow.OnClickOpenSynopsis");
    EXPECT_TRUE(window.FindDescendant("synopsisRootWidget")->IsActive());
    PressBack();
    EXPECT_FALSE(window.FindDescendant("synopsisRootWidget")->IsActive());
    EXPECT_TRUE(IsOpen(WindowIndex::TutorialSkip));
    PressBack();
    EXPECT_FALSE(IsOpen(WindowIndex::TutorialSkip));
}

TEST_F(BackKeyTest, PutsAwayWhatLiesOverTheChatBeforeThat) {
    auto& chat = OpenWindow(WindowIndex::ChatWindow).GetObject();
    chat.FindDescendant("stampDisplay")->SetActive(true);
    Press("UIChatWindow.OnClickSizeSetting");
    for (const char* part : {"stampDisplay", "chatWindowSizeSetting"}) {
        EXPECT_TRUE(chat.FindDescendant(part)->IsActive());
        PressBack();
        EXPECT_FALSE(chat.FindDescendant(part)->IsActive());
        EXPECT_TRUE(IsOpen(WindowIndex::ChatWindow));
    }
    PressBack();
    EXPECT_FALSE(IsOpen(WindowIndex::ChatWindow));
}

TEST_F(BackKeyTest, PutsAwayTheListOfTheFisherBeforeHeLeaves) {
    auto& window = OpenWindow(WindowIndex::FishingWindow).GetObject();
    Wait(0.5f);
    Press("UIFishingWindow.OnClickMenu");
    Wait(0.5f);
    auto& list = *window.FindDescendant("tweenPositionMenu");
    EXPECT_TRUE(list.IsActive());
    PressBack();
    EXPECT_FALSE(list.IsActive());
    EXPECT_TRUE(IsOpen(WindowIndex::FishingWindow));
    PressBack();
    EXPECT_FALSE(IsOpen(WindowIndex::FishingWindow));
}

TEST_F(BackKeyTest, LeadsFromTheWordsOfADiaryToItsFirstPage) {
    auto& diary = OpenWindow(WindowIndex::SnsOrisonDialog).GetObject();
    Call("UISnsOrisonDialog.OnClickDialy");
    Wait(0.3f);
    PressBack();
    EXPECT_TRUE(IsOpen(WindowIndex::SnsOrisonDialog));
    EXPECT_TRUE(diary.FindDescendant("rootObjects0")->IsActive());
    PressBack();
    EXPECT_FALSE(IsOpen(WindowIndex::SnsOrisonDialog));
}

TEST_F(BackKeyTest, RefusesAQuestion) {
    std::string answer;
    CommonDialogManager::Open_YesNo("Skip this scene?", {this, [&] { answer += "yes"; }},
                                    {this, [&] { answer += "no"; }});
    Wait(0.3f);
    PressBack();
    EXPECT_EQ(answer, "no");
}

TEST_F(BackKeyTest, ClosesAnOpenListBeforeItsPage) {
    auto& window = OpenWindow(WindowIndex::MailMainWindow).GetObject();
    auto& list = Build<PopupList>(window, "List");
    list.items = std::vector<std::string>{"Low", "High"};
    list.Show();
    PressBack();
    EXPECT_FALSE(list.IsOpen());
    EXPECT_TRUE(IsOpen(WindowIndex::MailMainWindow));
    PressBack();
    EXPECT_FALSE(IsOpen(WindowIndex::MailMainWindow));
}

TEST_F(BackKeyTest, ClosesTheLogOfATalkAndNotTheTalk) {
    const MasterData data{R"({"DramaTable": {"7": [{"code": 7, "index": 1, "target": "Narration", "text": "Hm."}]}})"};
    UIDrama::Play(7, 1);
    Wait(1);
    Press("UIDrama.OnClickHistory");
    Wait(0.5f);
    auto* log = ui.FindBelow<UIDramaHistory>();
    ASSERT_TRUE(log);
    PressBack();
    EXPECT_FALSE(log->IsOpen());
    PressBack();
    EXPECT_TRUE(IsOpen(WindowIndex::Drama));
}

// It asks windows, and the parts that their table names. Whoever else has a handler for it waits in vain.
TEST_F(BackKeyTest, ReachesWhoeverWantsIt) {
    std::set<std::string_view> parts;
    for (const auto& part : Game::NewResources::AllParts())
        if (part.takesBackKeyFirst)
            parts.insert(part.windowClass);
    auto& object = scene.Root().AddChild("All");
    object.SetActive(false);
    for (const auto* type : AllTypes())
        if (const auto* component =
                type->create && std::string_view(type->name).starts_with("UI") ? &object.Add(*type) : nullptr;
            component && BackHandler::Of(*component))
            EXPECT_TRUE(dynamic_cast<const WindowBase*>(component) || parts.contains(type->name)) << type->name;
}
