/*
 * Plays short dramas from tables written into the fixtures, and checks which scene follows, when a
 * drama is over and where its window lies among the others. Rows with the same index make up one
 * scene and are told in their order; answers and commands name the index that comes next. Play
 * returns a handle for IsPlaying and End, while the window is shared by one drama after another,
 * so PlayingIndex alone doesn't tell whose scene it is. The second fixture adds a server, for
 * dramas that offer and clear quests.
 */
#include "core/settings/Config.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/PostEffectCamera.h"
#include "engine/Sprite.h"
#include "engine/WidgetBounds.h"
#include "masterdata/DramaData.h"
#include "models/story/StoryMode.h"
#include "protocol/itemextend_reward_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/drama/UIDramaDescription.h"
#include "ui/features/drama/UIDramaPart.h"
#include "ui/features/drama/UIDramaQuestionList.h"
#include "ui/features/drama/UIDramaTalkBalloon.h"
#include "ui/features/quest/UIQuestOrderWindow.h"

class DramaTest : public WindowGame {
protected:
    // Each test starts one second into scene 1 of drama 7, with its handle in drama. The table is
    // already there, as members are initialized before this body runs.
    DramaTest() {
        drama = UIDrama::Play(7, 1);
        Wait(1);
    }
    // PlayingIndex is 0 when nothing is told, which gives "over 0"; scene 4 gives "scene 4". The
    // window must exist, as it is dereferenced.
    std::string Line() {
        return std::string(WindowManager::GetWindow<UIDrama>()->PlayingIndex ? "scene " : "over ") +
               std::to_string(WindowManager::GetWindow<UIDrama>()->PlayingIndex);
    }
    void Tap() {
        Press("UIDrama.OnTouch");  // the text has been written
        Wait(0.5f);
    }

    // In a question, -1 marks what is asked and the other numbers are the scenes that the answers
    // lead to: Yes goes to 2, No to 3. Commands stand between </ and >, with their values after a
    // dollar sign, so chain_drama$4 goes on at scene 4. Scene 5 only pauses, which keeps the
    // window open with nothing told.
    const MasterData data{R"({"DramaTable": {"7": [
        {"code": 7, "index": 1, "target": "Narration", "text": "A crate is missing."},
        {"code": 7, "index": 1, "target": "Question", "text": "<-1/Look for it?><2/Yes><3/No>"},
        {"code": 7, "index": 2, "target": "AnalysisOnly", "text": "</fade$out></unknown$1></chain_drama$4>"},
        {"code": 7, "index": 3, "target": "Narration", "text": "Nobody does."},
        {"code": 7, "index": 4, "target": "Narration", "text": "The gulls know more."},
        {"code": 7, "index": 5, "target": "AnalysisOnly", "text": "</pause_on>"}],
        "8": [{"code": 8, "index": 1, "target": "Narration", "text": "It was never there."}],
        "10": [{"code": 10, "index": 1, "target": "Narration", "text": "There is a crate."},
               {"code": 10, "index": 1, "target": "Narration", "text": "Nobody opens it."},
               {"code": 10, "index": 1, "target": "Narration", "text": "It smells of fish."},
               {"code": 10, "index": 1, "target": "Question", "text": "<-1/Open it?><2/Yes><3/No>"}],
        "11": [{"code": 11, "index": 1, "target": "AnalysisOnly", "text": "</confirmation$Stay and listen?$2$3>"},
               {"code": 11, "index": 2, "target": "Narration", "text": "It's a long song."},
               {"code": 11, "index": 3, "target": "Narration", "text": "Nobody ever stays."}],
        "9": [{"code": 9, "index": 1, "target": "AnalysisOnly", "text": "</description$open$1>"},
              {"code": 9, "index": 1, "target": "Narration", "text": "This is what it looks like."},
              {"code": 9, "index": 1, "target": "AnalysisOnly", "text": "</description$close>"}]}})"};
    std::uint32_t drama = 0;
};

TEST_F(DramaTest, AnAnswerLeadsToItsScene) {
    EXPECT_EQ(Line(), "scene 1");
    Tap();
    // Takes the first answer, Yes, which leads to 2 and from there to 4. No would have led to 3.
    Press("UIDramaQuestionListItem.OnClickItem");
    Wait(1);
    EXPECT_EQ(Line(), "scene 4");  // by way of the commands of 2, which fade nothing: the chain takes their place
    EXPECT_FALSE(FadeManager::GetInstance()->isPlayingFadeOut());
    // Scenes don't run on by number: 4 is the last one here although the table has a 5, which has
    // to be played by its own index.
    Tap();
    Wait(1);
    EXPECT_FALSE(UIDrama::IsPlaying(drama));
    EXPECT_FALSE(IsOpen(WindowIndex::Drama));
    EXPECT_FALSE(StoryMode::IsDramaMode);
}

TEST_F(DramaTest, NobodyElseAnswersItsQuestion) {
    // The first round leaves the drama's own confirmation open beneath the other dialog, the
    // second stops the drama before that dialog comes.
    for (const bool isOver : {false, true}) {
        UIDrama::Play(11, 1);
        Wait(1);
        if (isOver)
            UIDrama::Stop();
        CommonDialogManager::Open_Ok("Somebody joins your party");
        Press("CommonDialog.Ok");
        Wait(0.5f);
        // Checks both rounds at once: after the Ok a dialog is still open if the drama goes on,
        // and none if it is over.
        EXPECT_NE(CommonDialogManager::IsCommonDialogOpened(), isOver);
        if (!isOver)
            Press("CommonDialog.Yes");
        Wait(1);
        // Yes is the first number of the confirmation, so the scene is 2. An Ok taken for an
        // answer would have moved the drama before.
        EXPECT_EQ(Line(), isOver ? "over 0" : "scene 2");
    }
}

// First the one, then the other, which it covers.
TEST_F(DramaTest, WhoeverListensWithoutATapSeesThePictureAndItsLine) {
    // Lets the lines go on by themselves. After 4 seconds the picture is up, after 9 it is gone
    // while the line is still there to read, and after 13 all is over.
    Norwend::Zoz::Config::GetGameConfig().AutoDramaButton.SetValue(true);
    const auto shown = UIDrama::Play(9, 1);
    Wait(4);
    EXPECT_TRUE(ui.FindBelow<UIDramaDescription>());
    Wait(5);
    EXPECT_FALSE(ui.FindBelow<UIDramaDescription>());
    EXPECT_TRUE(UIDrama::IsPlaying(shown));
    Wait(4);
    EXPECT_FALSE(UIDrama::IsPlaying(shown));
}

TEST_F(DramaTest, ALogWithoutAnybodysWordsIsNoEmptyPage) {
    // So far only the narration has been told, which is nobody's speech, so the log has to show
    // its note for an empty one.
    Press("UIDrama.OnClickHistory");
    Wait(1.5f);
    ASSERT_TRUE(IsSeen("UIDramaHistory"));
    EXPECT_TRUE(IsSeen("Empty"));
}

TEST_F(DramaTest, OneThatIsReplacedOrClosedIsOver) {
    const auto other = UIDrama::Play(7, 3);
    EXPECT_FALSE(UIDrama::IsPlaying(drama));
    Wait(1);
    EXPECT_EQ(Line(), "scene 3");
    // This handle belongs to the drama that was replaced, so End must not touch the one that plays
    // now.
    UIDrama::End(drama);  // whoever has begun that one
    EXPECT_TRUE(UIDrama::IsPlaying(other));
    // Closing the window from outside has to end the drama too, and with it the drama mode.
    WindowManager::Close(WindowIndex::Drama);
    Wait(1);
    EXPECT_FALSE(UIDrama::IsPlaying(other));
    EXPECT_FALSE(StoryMode::IsDramaMode);
}

TEST_F(DramaTest, AQuestionGoesWithItsScene) {
    Tap();
    auto& window = *WindowManager::GetWindow<UIDrama>();
    ASSERT_TRUE(window.questionButtonList->IsOpen());
    // The new scene asks nothing. A list left open would still offer the answers of scene 1.
    UIDrama::Play(7, 3);
    Wait(1);
    EXPECT_FALSE(window.questionButtonList->IsOpen());
    // One tap ends scene 3, as it does where no question came before.
    Tap();
    Wait(1);
    EXPECT_FALSE(IsOpen(WindowIndex::Drama));
}

TEST_F(DramaTest, OneThatIsStoppedBeforeItBeginsLeavesNothing) {
    // Without a window Play has to make one first. Stop follows with no frame in between, so it
    // comes before the drama has begun.
    WindowManager::Delete(WindowIndex::Drama);
    const auto other = UIDrama::Play(7, 3);
    UIDrama::Stop();
    Wait(1);
    EXPECT_FALSE(UIDrama::IsPlaying(other) || StoryMode::IsDramaMode || IsOpen(WindowIndex::Drama));
}

TEST_F(DramaTest, OneThatIsHiddenBeforeItBeginsLeavesThePlayerFree) {
    // The window has to be closed first, so that the next Play opens it again and runs the action
    // set below.
    UIDrama::Stop();
    Wait(1);
    // Hides the window at the moment it opens. The drama must then give up, or the drama mode
    // would stay on with nothing to tap.
    WindowManager::GetWindow(WindowIndex::Drama)->ActionOnOpen = {
        this, [](WindowBase& window) { window.GetObject().SetActive(false); }};
    const auto other = UIDrama::Play(7, 3);
    Wait(1);
    EXPECT_FALSE(UIDrama::IsPlaying(other) || StoryMode::IsDramaMode);
}

TEST_F(DramaTest, ATapIsForTheLineThatIsShown) {
    UIDrama::Play(7, 3);
    // No frame has passed since Play, so this tap still belongs to the line before. Taken for the
    // new one, it would end scene 3 before anybody has read it.
    Call("UIDrama.OnTouch");
    Wait(1);
    EXPECT_EQ(Line(), "scene 3");
}

TEST_F(DramaTest, ItsColoursEndWithIt) {
    // Shows which colours are in force: those of the drama while it plays, those of the field once
    // its window is closed.
    auto& picture = Build<PostEffectCamera>(scene.Root(), "Picture");
    UIDrama::Play(7, 3);
    Wait(2);
    EXPECT_EQ(picture.ShownType(), PostEffectSceneType::Drama);
    WindowManager::Close(WindowIndex::Drama);
    Wait(2);
    EXPECT_EQ(picture.ShownType(), PostEffectSceneType::Field);
}

TEST_F(DramaTest, ASkipStopsAtTheNextQuestion) {
    // Leaves out the rest of the narration but not the question of the same scene, as only an
    // answer can tell where to go on.
    Press("UIDrama.OnClickSkip");
    Wait(1);
    auto& window = *WindowManager::GetWindow<UIDrama>();
    EXPECT_TRUE(window.questionButtonList->IsOpen());

    // All that can be read in the balloon at the moment. The semicolons keep the texts of two
    // labels from running together into a false match.
    const auto words = [&] {
        std::string all;
        for (const auto* label : window.talkBalloon->GetObject().FindAllBelow<Label>())
            if (label->IsShown())
                all += label->text.Get() + ";";
        return all;
    };
    UIDrama::Play(10, 1);
    Wait(1);
    // The drama has three lines before its question, so the third tap brings up the list.
    for (int line = 0; line < 3; ++line)
        Tap();
    // The first round looks at the question reached by taps, then plays the drama again and skips.
    // The second round looks at the question reached that way. The last line before it must stand
    // in the balloon both times.
    for (const bool wasReadBefore : {true, false}) {
        ASSERT_TRUE(window.questionButtonList->IsOpen());
        EXPECT_NE(words().find("It smells of fish."), std::string::npos) << wasReadBefore << words();
        UIDrama::Play(10, 1);
        Wait(1);
        Press("UIDrama.OnClickSkip");
        Wait(2);
    }
}

TEST_F(DramaTest, ManyAnswersFitOnTheScreen) {
    auto& list = *WindowManager::GetWindow<UIDrama>()->questionButtonList;
    NorwendData::DramaData row;
    // Two answers fit at full size. Eight don't, so the list has to be scaled down.
    for (const int count : {2, 8}) {
        UIDramaQuestionList::Answers answers{{-1, "What brings you here?"}};
        for (int i = 1; i <= count; ++i)
            answers.push_back({i, "Answer"});
        list.Open(row, answers, {});
        Wait(0.2f);
        const auto& ground = list.GetObject().FindDescendant("ground")->Get<RectWidget>();
        // The interface has its zero in the middle, so half its height is the upper edge of the
        // screen. Corner 2 is one of the upper corners of the ground.
        const float top = Vector2(ground.WorldCorners()[2]).y, half = InterfaceRoot::Above(ui)->Size().y / 2;
        EXPECT_LE(top, half) << count;
        EXPECT_EQ(list.GetObject().LocalScale().x < 1, count == 8);
    }
}

TEST_F(DramaTest, AQuestionIsAsHighAsItsAnswersWhateverWasAskedBefore) {
    auto& list = *WindowManager::GetWindow<UIDrama>()->questionButtonList;
    // Opens the list and measures it without waiting a frame, so Open itself has to lay it out.
    // LocalRect leaves the scale out, which could otherwise hide a difference.
    const auto heightOf = [&](int count) {
        UIDramaQuestionList::Answers answers{{-1, "What brings you here?"}};
        for (int i = 1; i <= count; ++i)
            answers.push_back({i, "Answer"});
        list.Open(NorwendData::DramaData(), answers, {});
        return list.GetObject().FindDescendant("ground")->Get<RectWidget>().LocalRect().height;
    };
    const float before = heightOf(2);
    EXPECT_GT(heightOf(3), before);
    // Opened with 2, 3 and 2 answers again: the third answer must leave no room behind it.
    EXPECT_EQ(heightOf(2), before);
}

TEST_F(DramaTest, AnswersFitOnAPhoneThatIsTurnedMeanwhile) {
    Tap();
    const auto& list = *WindowManager::GetWindow<UIDrama>()->questionButtonList;
    ASSERT_TRUE(list.IsOpen());
    const auto& ground = list.GetObject().FindDescendant("ground")->Get<RectWidget>();
    const float before = Vector2(ground.WorldCorners()[0]).y;
    // The list isn't opened again, so the one on the screen has to follow the new size, and find
    // back to its old place below.
    Display::SetSize({540, 1170});
    Wait(0.2f);
    const Rect place = PlaceOf(ground.GetObject());
    EXPECT_GE(place.x, 0);
    EXPECT_LE(place.x + place.width, 540);
    Display::SetSize({1920, 1080});
    Wait(0.2f);
    EXPECT_NEAR(Vector2(ground.WorldCorners()[0]).y, before, 0.01f);
}

// Whoever can't see it can't answer, and it holds up everything else.
TEST_F(DramaTest, WhatIsToldLiesInFrontOfEveryWindow) {
    const auto& talk = *WindowManager::GetWindow(WindowIndex::Drama);
    const auto& other = OpenWindow<WindowBase>(WindowIndex::MessageWindow);
    EXPECT_GT(talk.NowPanelDepth(), other.NowPanelDepth()) << "it opened meanwhile";
    // The window is open already, but asking for it again may lift it, and the drama has to stay
    // above it even then.
    WindowManager::Open(WindowIndex::MessageWindow);
    EXPECT_GT(talk.NowPanelDepth(), other.NowPanelDepth()) << "somebody asked for it again";
    OpenWindow<WindowBase>(WindowIndex::LockMessageWindow);
    EXPECT_GT(talk.NowPanelDepth(), WindowManager::GetWindow(WindowIndex::LockMessageWindow)->NowPanelDepth());
}

TEST_F(DramaTest, WordsAboutAPageLeaveRoomForTheButtonsOnATabletToo) {
    Display::SetSize({768, 1024});
    // The drama frames its speaker while a page like this lies behind it, which the assertion
    // below makes sure of.
    auto& page = OpenWindow<WindowBase>(WindowIndex::MessageWindow).GetObject().AddChild("Page").Add<Sprite>();
    page.SetSize(900, 450);
    UIDrama::Play(7, 3);
    Wait(1);
    const auto& talk = *WindowManager::GetWindow<UIDrama>();
    ASSERT_TRUE(talk.leftCharacter->IsFramed());
    // Measures a part in the space of the drama's window, so that places of different parts can be
    // compared. Higher up means a larger y.
    const auto placeOf = [&](const SceneObject& part) { return WidgetBounds(talk.GetObject(), part); };
    EXPECT_GT(placeOf(talk.talkBalloon->GetObject()).Min().y,
              placeOf(*talk.GetObject().FindDescendant("buttonCorner")).Max().y);
}

TEST_F(DramaTest, WhatAPageIsAboutIsSeenWhileSomebodyExplainsItOnAPhone) {
    Display::SetSize({540, 1170});
    auto& team = OpenWindow<WindowBase>(WindowIndex::MessageWindow).GetObject().AddChild("Page").AddChild("Team");
    // Marks what the talk is about, and the drama keeps its own parts off whatever carries this
    // tag.
    team.tag = "Explained";
    team.Add<Widget>().SetSize(800, 700);
    // Lies low on the screen, so the room for the talk is above it.
    team.SetLocalPosition({0, -500, 0});
    UIDrama::Play(7, 3);
    Wait(1);
    const auto& talk = *WindowManager::GetWindow<UIDrama>();
    // The lower edge of a part, which must not reach below the upper edge of the team.
    const auto footOf = [&](const char* part) {
        return WidgetBounds(talk.GetObject(), *talk.GetObject().FindDescendant(part)).Min().y;
    };
    const float top = WidgetBounds(talk.GetObject(), team).Max().y;
    EXPECT_GE(footOf("leftCharacter"), top);
    EXPECT_GE(footOf("buttonCorner"), top + 20);  // on the ground, not over its edge
    EXPECT_GE(footOf("ground"), top);
}

TEST_F(DramaTest, ANoticeKeepsItsHeightOverATalk) {
    const auto& talk = *WindowManager::GetWindow(WindowIndex::Drama);
    const int before = talk.NowPanelDepth();
    const auto& notice = OpenWindow<WindowBase>(WindowIndex::BattlePowerNotification);
    // Other windows make the drama rise above them. This one must not, as it would end up behind
    // the talk.
    EXPECT_EQ(talk.NowPanelDepth(), before);
    EXPECT_GT(notice.NowPanelDepth(), before);
}

// The one before has led to a window, and goes on into the next one.
TEST_F(DramaTest, TheNextOneLiesInFrontOfWhatTheLastOneHasOpened) {
    const auto& talk = *WindowManager::GetWindow(WindowIndex::Drama);
    // This scene only pauses: the window stays open and the drama isn't over, but it has nothing
    // to show.
    UIDrama::Play(7, 5);
    Wait(1);
    const auto& other = OpenWindow<WindowBase>(WindowIndex::MessageWindow);
    EXPECT_GT(other.NowPanelDepth(), talk.NowPanelDepth()) << "nothing is told while it waits for the window";
    // The window is open already, so beginning to tell again has to lift it above the other one.
    UIDrama::Play(8, 1, {.reset = false});
    Wait(1);
    EXPECT_GT(talk.NowPanelDepth(), other.NowPanelDepth());
}

// Its window stays open until the server has said what comes next.
TEST_F(DramaTest, TheNextOneIsntSkippedAsWell) {
    // The callback does nothing, so no answer to the end of the scene ever comes and the window
    // waits on.
    UIDrama::Play(7, 3, {.result = {&scene.Root(), [](UIDrama&, std::int32_t, std::int32_t) {}}});
    Wait(1);
    Press("UIDrama.OnClickSkip");
    Wait(1);
    const auto next = UIDrama::Play(8, 1);
    Wait(1);
    // Drama 8 has a single line here. A skip still in force would have ended it within that
    // second.
    EXPECT_TRUE(UIDrama::IsPlaying(next));
}

// Dramas that deal with quests, played against a server whose answers the tests send by hand. The
// requests to clear a quest are collected in cleared.
class DramaQuestTest : public ServerGame {
public:
    void OnClear(std::uint32_t quest) { cleared.push_back(quest); }

protected:
    // Scene 1 of drama 7 offers quest 5: the values of its command are the scene after accepting,
    // 2, the scene after refusing, 3, and the quest. Neither command to clear names a quest, so it
    // has to be known from the offer.
    DramaQuestTest()
        : ServerGame(R"({"QuestTable": {"5": {"code": 5, "category": 1}}, "DramaTable": {"7": [
            {"code": 7, "index": 1, "target": "AnalysisOnly", "text": "</open_menu_quest_order$2$3$5>"},
            {"code": 7, "index": 2, "target": "Narration", "text": "Go, then."},
            {"code": 7, "index": 2, "target": "AnalysisOnly", "text": "</send_quest_clear>"},
            {"code": 7, "index": 3, "target": "AnalysisOnly", "text": "</send_synchronize_quest_clear>"},
            {"code": 7, "index": 3, "target": "Narration", "text": "A pity."}],
            "8": [{"code": 8, "index": 1, "target": "Narration", "text": "News!"},
                  {"code": 8, "index": 3, "target": "Narration", "text": "Nobody asks for this."}],
            "9": [{"code": 9, "index": 1, "target": "Narration", "text": "The smith comes in."},
                  {"code": 9, "index": 1, "dramaCharacterCode": 1, "target": "RightChara", "text": "A word, driver."},
                  {"code": 9, "index": 1, "target": "AnalysisOnly", "text": "</pause_off>"},
                  {"code": 9, "index": 1, "target": "Question", "text": "<2/Yes><3/No>"}]},
            "FieldNpcTable": {"1": {"code": 1, "name": "Smith"}}})") {
        server.receiver.C2A_request_quest_clear.Add(this, &DramaQuestTest::OnClear);
    }
    std::vector<std::uint32_t> cleared;
};

TEST_F(DramaQuestTest, TheQuestThatItHasOfferedIsItsOwn) {
    UIDrama::Play(7, 1);
    Wait(1);
    Call("UIQuestOrderWindow.OnClickAccept");
    Call("UIQuestOrderWindow.OnClickNonActive");
    Wait(1);
    // The answer names quest 5 with the result 0, and the drama goes on to scene 2.
    server.sender.A2C_response_order_quest(0, 5);
    Wait(1);
    // Moves past the narration to send_quest_clear, which must send the 5 from the offer.
    Press("UIDrama.OnTouch");
    Wait(1);
    EXPECT_EQ(cleared, (std::vector<std::uint32_t>{5}));
    // Started afresh at scene 3, the drama has offered no quest. So it must neither send the 5
    // from before nor pause for an answer that won't come.
    UIDrama::Play(7, 3);  // another one has none, and waits for nothing
    Wait(1);
    EXPECT_FALSE(WindowManager::GetWindow<UIDrama>()->IsPause);
    EXPECT_EQ(cleared.size(), 1u);
}

TEST_F(DramaQuestTest, AnAnswerToOneThatWasReplacedIsForNobody) {
    UIDrama::Play(7, 1);
    Wait(1);
    ASSERT_TRUE(IsOpen(WindowIndex::QuestOrder));
    // Replaces the drama while it waits for the order window, and that wait must not pass to the
    // new one.
    const auto other = UIDrama::Play(8, 1);
    Wait(1);
    const auto& window = *WindowManager::GetWindow<UIDrama>();
    EXPECT_FALSE(window.IsPause);
    // Drama 8 has a scene 3 as well, so a refusal that reached it would show up as another
    // PlayingIndex.
    WindowManager::Close(WindowIndex::QuestOrder);  // refused, which would lead to scene 3
    Wait(1);
    EXPECT_TRUE(UIDrama::IsPlaying(other));
    EXPECT_EQ(window.PlayingIndex, 1);
    Press("UIDrama.OnTouch");
    Wait(1);
    EXPECT_FALSE(UIDrama::IsPlaying(other));
}

TEST_F(DramaQuestTest, WhoHasSpokenMeanwhileIsThereAtTheQuestion) {
    UIDrama::Play(9, 1);
    Wait(1);
    const auto& window = *WindowManager::GetWindow<UIDrama>();
    // Only the narration has been told so far, and the smith comes in with the row after it.
    EXPECT_FALSE(window.rightCharacter->IsOpen());
    Press("UIDrama.OnClickSkip");
    Wait(1);
    ASSERT_TRUE(window.questionButtonList->IsOpen());
    // The skip has passed over his line, but he must be there when his question is asked.
    EXPECT_TRUE(window.rightCharacter->IsOpen());
}

TEST_F(DramaQuestTest, TheButtonsLieBesideWhoeverComesToExplainAPage) {
    auto& page = OpenWindow<WindowBase>(WindowIndex::MessageWindow).GetObject().AddChild("Page");
    page.tag = "Explained";
    page.Add<Widget>().SetSize(800, 700);
    UIDrama::Play(9, 1);
    Wait(1);
    // Goes on from the narration to the smith's line, which brings him in.
    Press("UIDrama.OnTouch");
    Wait(1);
    const auto& talk = *WindowManager::GetWindow<UIDrama>();
    const auto& speaker = *talk.rightCharacter;
    ASSERT_TRUE(speaker.IsOpen()) << talk.PlayingIndex;
    ASSERT_TRUE(speaker.IsFramed());
    const auto placeOf = [&](const SceneObject& part) { return WidgetBounds(talk.GetObject(), part); };
    // The lower edge of the buttons is above the upper edge of his frame, so they don't cover him.
    EXPECT_GT(placeOf(*talk.GetObject().FindDescendant("buttonCorner")).Min().y,
              placeOf(*speaker.GetObject().FindDescendant("Frame")).Max().y);
}
