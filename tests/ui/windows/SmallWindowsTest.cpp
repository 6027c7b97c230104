#include "engine/Camera.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "field/scene/FieldScene.h"
#include "models/login/UserInfoModel.h"
#include "sound/Silence.h"
#include "sound/SoundManager.h"
#include "tests/TestServer.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/features/hud/UIAreaTimeoutMessageWindow.h"
#include "ui/features/settings/UIEnelgySavingWindow.h"
#include "ui/features/story/UIMoviePlayer.h"
#include "ui/widgets/ChangePageBtn.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/FreeRoom.h"
#include "ui/windows/Indicator.h"
#include "ui/windows/UICommonDescriptionWindow.h"
#include "ui/windows/UICommonInputDialog.h"
#include "ui/windows/UIFade.h"
#include "ui/windows/UILoadingImage.h"
#include "ui/windows/UINotificationPopupMessage.h"
#include "ui/windows/UIOneShotFullScreenEffectWindow.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/UIWarningMessageWindow.h"
#include "ui/windows/WaitUIProcessController.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

class SmallWindowsTest : public WindowGame {
protected:
    void Note() { ++notes; }
    int notes = 0;
};

TEST_F(SmallWindowsTest, TheWaitStaysUntilTheLastOneIsAnswered) {
    const auto index = WindowIndex::CommunicationWaiting;
    CommunicationWaiting::OpenWnd();
    CommunicationWaiting::CloseWnd();
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(index));
    CommunicationWaiting::OpenWnd("a");
    CommunicationWaiting::OpenWnd("b");
    CommunicationWaiting::SetProgress(0.5f, "more");
    Wait(4);
    const auto window = WindowManager::GetWindow<CommunicationWaiting>(index);
    EXPECT_EQ(window->loadLabel->text, "b : 50% more");
    EXPECT_EQ(PointerRouter::ObjectAt({5, 5})->GetParent(), &window->GetObject());  // nothing behind it is touched
    CommunicationWaiting::CloseWnd();
    EXPECT_TRUE(IsOpen(index) && CommunicationWaiting::IsWaiting());
    CommunicationWaiting::CloseWnd();
    CommunicationWaiting::CloseWnd();
    Wait(0.3f);
    EXPECT_FALSE(IsOpen(index));
    CommunicationWaiting::OpenWnd("");
    EXPECT_FALSE(window->loadLabel->GetObject().IsActiveInHierarchy());  // nor the ground of its text
    CommunicationWaiting::OpenWnd();
    EXPECT_TRUE(window->loadLabel->GetObject().IsActiveInHierarchy());
    EXPECT_EQ(PointerRouter::ObjectAt({5, 5}), &window->GetObject());  // nor before it is seen
    const auto generation = CommunicationWaiting::Generation();
    CommunicationWaiting::ForceClose();
    Wait(0.3f);
    EXPECT_FALSE(IsOpen(index) || CommunicationWaiting::IsWaiting());
    EXPECT_NE(CommunicationWaiting::Generation(), generation);
}

TEST_F(SmallWindowsTest, AnAnswerMayLeadToTheNextQuestion) {
    std::string story;
    const auto note = [&](const char* what) { return Callback<>(this, [&story, what] { story += what; }); };
    const auto askAgain = [&](const std::string& answer) {
        story += answer;
        UICommonInputDialog::Open({.title = "Again", .charaLimit = 5, .onCancel = note(" no")});
    };
    UICommonInputDialog::Open(
        {.title = "Name", .charaLimit = 5, .content = "Ada", .onConfirm = {this, askAgain}, .onCancel = note(" lost")});
    Press("UICommonInputDialog.OnClickConfirm");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::CommonInputDialog));
    Press("UICommonInputDialog.OnClickCancel");
    Wait(0.5f);
    EXPECT_EQ(story, "Ada no");
}

TEST_F(SmallWindowsTest, FadesTurnRound) {
    EXPECT_FALSE(FadeManager::FadeIn());
    EXPECT_TRUE(FadeManager::FadeOut());
    EXPECT_FALSE(FadeManager::FadeOut());
    Wait(0.1f);
    EXPECT_TRUE(FadeManager::FadeIn());
    Wait(0.5f);
    EXPECT_FALSE(FadeManager::isFade());
    auto& fade = FadeManager::GetInstance()->Fade();
    EXPECT_FALSE(fade.IsShown());
}

TEST_F(SmallWindowsTest, WarningsAndPopupsGoByThemselves) {
    UIWarningMessageWindow::OpenWarningMessageWindow("No!", UIWarningMessageWindow::Type::Warning);
    auto& parent = ui.AddChild("Popups");
    UIOverflowPopup::CreateOverflowPopup(parent, UIOverflowPopup::Type::AUTO_SELL);
    UINotificationPopupMessage::CreatePopup(parent, "Hello");
    Wait(1);
    EXPECT_TRUE(IsOpen(WindowIndex::WarningMessageWindow));
    EXPECT_EQ(parent.Children().size(), 2u);
    Wait(2);
    EXPECT_FALSE(IsOpen(WindowIndex::WarningMessageWindow));
    EXPECT_EQ(parent.Children().size(), 1u);  // the longer text
    Wait(2);
    EXPECT_TRUE(parent.Children().empty());
}

TEST_F(SmallWindowsTest, APopupLeavesNamesToBeRead) {
    auto& parent = ui.AddChild("Popups");
    auto& name = ui.AddChild("Name").Add<Sprite>();
    name.SetSize(300, 120);
    name.GetObject().SetPosition({-300, 300, 0});  // where it lies else
    UIOverflowPopup::CreateOverflowPopup(parent, UIOverflowPopup::Type::AUTO_SELL);
    Wait(0.5f);
    ASSERT_EQ(parent.Children().size(), 1u);
    const Rect band = FreeRoom::PlaceOf(parent.FindDescendant("Band")->Get<Sprite>());
    EXPECT_FALSE(FreeRoom::Overlap(band, FreeRoom::PlaceOf(name)));
}

TEST_F(SmallWindowsTest, HoweverPowerSavingEndsTheGameIsBack) {
    auto& camera = scene.Root().AddChild("Camera").Add<Camera>();
    camera.layers = 77;
    for (int road = 0; road < 2; ++road) {
        auto& window = OpenWindow<UIEnelgySavingWindow>();
        window.Setup();
        window.Setup();
        window.IncrementBattleCount();
        EXPECT_EQ(window.labelBattleCount->text, "Battles: 1");
        EXPECT_EQ(camera.layers, 0);
        if (road)
            window.GetObject().DestroyNow();
        else
            WindowManager::Close(WindowIndex::EnelgySavingWindow);
        Wait(0.3f);
        EXPECT_EQ(camera.layers, 77);
    }
}

TEST_F(SmallWindowsTest, AFilmAndPowerSavingAreSilentUntilBothAreOver) {
    auto& sounds = scene.Root().AddChild("Sounds").Add<Norwend::Zoz::SoundManager>();
    OpenWindow<UIEnelgySavingWindow>().Setup();
    ui.Add<WaitUIProcessController>().Start(UIMoviePlayer::PlayInSilence("nothing"));
    Wait(1);
    EXPECT_FALSE(UIMoviePlayer::IsPlaying());
    EXPECT_TRUE(sounds.MuteAtTemporary());
    WindowManager::Close(WindowIndex::EnelgySavingWindow);
    Wait(0.3f);
    EXPECT_FALSE(sounds.MuteAtTemporary());

    OpenWindow<UIEnelgySavingWindow>().Setup();
    {
        const Silence film;
        WindowManager::Close(WindowIndex::EnelgySavingWindow);
        Wait(0.3f);
        EXPECT_TRUE(sounds.MuteAtTemporary());
    }
    EXPECT_FALSE(sounds.MuteAtTemporary());
}

TEST_F(SmallWindowsTest, ProcessesWaitForTheResultWindows) {
    auto& controller = ui.Add<WaitUIProcessController>();
    const Callback<> note(this, [this] { Note(); });
    OpenWindow(WindowIndex::QuestReward);
    EXPECT_FALSE(controller.IsEnabledBattleStart());
    controller.SetAction(note, WindowIndex::QuestReward);
    EXPECT_EQ(notes, 1);
    controller.SetAction(note);
    Wait(1);
    EXPECT_EQ(notes, 1);
    EXPECT_TRUE(controller.WaitingCloseWindow());
    WindowManager::Close(WindowIndex::QuestReward);
    Wait(0.5f);
    EXPECT_EQ(notes, 2);

    OpenWindow(WindowIndex::FieldMenu);
    OpenWindow(WindowIndex::GameMenu);
    OpenWindow(WindowIndex::QuestList);
    WaitUIProcessController::CloseWindowsWhenEventStart(true);
    Wait(0.3f);
    EXPECT_TRUE(IsOpen(WindowIndex::FieldMenu) && IsOpen(WindowIndex::GameMenu));
    EXPECT_FALSE(IsOpen(WindowIndex::QuestList));
}

TEST_F(SmallWindowsTest, WithoutAFieldOrEffectsTheyCloseAtOnce) {
    UIAreaTimeoutMessageWindow::OpenAreaTimeoutMessageWindow();
    UIOneShotFullScreenEffectWindow::Play(5, true);
    Indicator::OpenWnd("Busy");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::AreaTimeOut) || IsOpen(WindowIndex::OneShotFullScreenEffectWindow));
    EXPECT_TRUE(Indicator::IsOpened());
    Indicator::CloseWnd();
    Wait(0.3f);
    EXPECT_FALSE(Indicator::IsOpened());
}

TEST_F(SmallWindowsTest, AnEffectOverTheScreenClosesItsWindow) {
    const auto index = WindowIndex::OneShotFullScreenEffectWindow;
    scene.Root().AddChild("Effects").Add<EffectRootController>();
    OpenWindow(WindowIndex::FieldMenu);
    UIOneShotFullScreenEffectWindow::Play(60996091, false);
    Wait(0.5f);
    EXPECT_TRUE(scene.Find<EffectController>() && IsOpen(index));
    EXPECT_TRUE(WindowManager::IsWanted(WindowIndex::FieldMenu));
    EXPECT_FALSE(IsSeen("UIOneShotFullScreenEffectWindow.skipButton"));
    Wait(1);
    EXPECT_FALSE(scene.Find<EffectController>() || IsOpen(index));

    UIOneShotFullScreenEffectWindow::Play(60996091, true);
    UIOneShotFullScreenEffectWindow::Play(60996092, true);
    Wait(0.3f);
    EXPECT_EQ(scene.FindAll<EffectController>().size(), 2u);
    Press("UIOneShotFullScreenEffectWindow.OnClickSkipButton");
    Wait(0.4f);
    EXPECT_FALSE(scene.Find<EffectController>() || IsOpen(index));
    EXPECT_FALSE(WindowManager::IsWanted(WindowIndex::FieldMenu));
}

TEST_F(SmallWindowsTest, PicturesExplainPageByPage) {
    const auto show = [this](const std::string& name, int count) {
        const auto bundle = Shared<TextAsset>::Make(std::string());
        for (int i = 0; i < count; ++i)
            bundle->bytes += "UI/Parts_Common/Prefab/UIIconLoading.prefab\n";
        Norwend::Zoz::ResourceStore::Instance()->SaveResourceToCache("UI/Description/Prefab/" + name + ".asset",
                                                                     bundle);
        UICommonDescriptionWindow::Create(name);
        Wait(1);
        const auto window = WindowManager::GetWindow<UICommonDescriptionWindow>();
        return window->GetObject().FindAllBelow<UIIconLoading>().size();
    };
    EXPECT_EQ(show("fishing", 3), 3u);
    Press("ScrollPageController.OnNext");
    Wait(1);
    EXPECT_EQ(scene.Find<ScrollPageController>()->SelectedIndex(), 1);
    EXPECT_EQ(show("cooking", 1), 1u);  // nothing of the other one is left
    EXPECT_EQ(scene.Find<ScrollPageController>()->SelectedIndex(), 0);
}

TEST_F(SmallWindowsTest, PagesAreTurnedAndMarked) {
    auto& pages = Open<ScrollPageController>();
    pages.scrollView->movement = ScrollView::Movement::Horizontal;
    auto& row = pages.scrollView->GetObject().AddChild("Row");
    row.Add<Grid>().cellWidth = 600;
    pages.centerSnap.Set(&row.Add<CenterOnChild>().GetObject());
    std::vector<SceneObject*> items;
    for (int i = 0; i < 3; ++i) {
        items.push_back(&row.AddChild("Page"));
        items.back()->Add<Sprite>().SetSize(600, 400);
    }
    Frames(2);
    for (int time = 0; time < 2; ++time) {
        pages.Initialize(items);
        Wait(1);
        EXPECT_EQ(pages.pageUIGrid->ChildList().size(), 3u);
        EXPECT_EQ(pages.SelectedIndex(), 0);
        pages.OnPrev();
        Wait(2);
        EXPECT_EQ(pages.SelectedIndex(), 2);
        EXPECT_FALSE(pages.nextButton->IsActive());
    }
}

TEST_F(SmallWindowsTest, PageNumbersStayInTheirRange) {
    auto& control = Open<ChangePageBtn>();
    std::string story;
    control.OnPageChange = {this, [&](unsigned page) { story += std::to_string(page) + " "; }};
    control.SetMaxPage(2);
    for (const char* button : {"Btn_NextPage", "Btn_BottomPage", "Btn_NextPage", "Btn_TopPage", "Btn_PrevPage"})
        Press("ChangePageBtn." + std::string(button));
    EXPECT_EQ(story, "1 2 2 0 0 ");
    EXPECT_EQ(control.m_pageLabel->text, "1 / 3");
}

class LimitedAreaTest : public WindowGame {
public:
    void OnLeave() { ++left; }

protected:
    const TestFolder folder;
    const MasterData data{R"({"BlockTable": {"1": {"areaCode": 70, "blockId": 2, "blockName": "Hidden Cove"}},
                              "StringTable": {"DIC_FIELD_AREA_TIMEOUT_MESSAGE_FORMAT1": "Leave {0}"}})"};
    TestServer server;
    int left = 0;
};

TEST_F(LimitedAreaTest, ThePlayerIsToldBeforeLeaving) {
    server.receiver.C2A_response_leave_area_limited_time.Add(this, &LimitedAreaTest::OnLeave);
    auto& user = Norwend::Models::UserInfoModel::Get();
    user.SetMasterAreaCode(70);
    user.MasterAreaBlock = 2;
    scene.Root().AddChild("Field").Add<Norwend::Zoz::FieldScene>();
    Frames(3);
    server.sender.A2C_notify_leave_area_limited_time(0);
    Wait(0.5f);
    const auto window = WindowManager::GetWindow<UIAreaTimeoutMessageWindow>();
    ASSERT_TRUE(window && window->IsOpen());
    EXPECT_EQ(window->messageLabel->text, "Leave Hidden Cove");
    EXPECT_EQ(left, 0);
    Wait(3);
    EXPECT_EQ(left, 1);
    EXPECT_FALSE(window->IsOpen());
}
