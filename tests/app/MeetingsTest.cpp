/*
 * Lets two things that take over the field, such as battles, scenes, films and journeys, begin
 * shortly after one another, and checks that the player can walk and open his menu in the end.
 * Meet starts the first, lets time pass, starts the second and then keeps skipping, tapping and
 * agreeing until walking works. A list of known pairs comes first, then random ones for as long as
 * FuzzDuration allows. The remaining tests check single meetings in detail: what waits for what,
 * and which map and camera are there afterwards.
 */
#include <random>

#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/events/EventSceneManager.h"
#include "engine/Input.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldStories.h"
#include "models/login/UserInfoModel.h"
#include "models/story/StoryMode.h"
#include "protocol/SenderClient.h"
#include "tests/app/RoadGame.h"
#include "tests/net/Fuzz.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/story/UIMoviePlayer.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

// Whatever takes the field's place while something else does: in the end the player walks and opens his menu.
class MeetingsTest : public RoadGame {
protected:
    MeetingsTest() {
        frameSeconds = 0.05f;
        EnterField();
    }

    // Films and journeys are started from the client, anything else is a command to the test
    // world. A film without a field, or a journey without a sender, does nothing, so a meeting may
    // consist of one event alone.
    void Begin(const std::string& what) {
        const auto field = FieldScene::GetInstance();
        if (what != "film" && what != "journey")
            return world.Tell(what);
        if (what == "film" && field)
            field->Start(UIMoviePlayer::PlayAlone("Start"));
        else if (what == "journey" && NetworkManager::ExistSender())
            NetworkManager::GetInstance()->GetSender()->C2A_request_areamove(IsInVillage() ? 1021 : 1011);
    }
    static bool IsInVillage() { return Norwend::Models::UserInfoModel::Get().MasterAreaCode() == 101; }

    // What a player does who wants to go on: he skips, taps, agrees, flees and comes back.
    void GoOn() {
        for (const std::string way :
             {"CommonDialog.Yes", "CommonDialog.Ok", "UIEventSceneMenu.OnClickSkip", "UICutsceneMenu.OnClickSkip",
              "UIDrama.OnClickSkip", "UIDrama.OnTouch", "UIDramaQuestionListItem.OnClickItem",
              "UIMoviePlayer.OnClickScreen", "UIActionEscape.OnClickEscape", "LoginWindow.OnClickBackGround",
              "UIWebViewWindow.OnClickClose"}) {
            // A way is a window and its method. The part before the dot tells whether the window
            // is there; if not, the press is passed over, and otherwise it gets up to 12 frames,
            // so that one blocked button does not hold up the others.
            ButtonPress press(scene.Root(), way);
            const bool isThere = IsSeen(way.substr(0, way.find('.')).c_str());
            for (int frame = 0; isThere && frame < 12 && !press.IsDone(); ++frame)
                Frame();
        }
    }
    void Live(float seconds) {
        for (float passed = 0; passed < seconds; passed += frameSeconds) {
            // Game time passes by frames, but other threads need real time. Live(2) is about 40
            // frames of 0.05 s and takes at least some 200 ms.
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            Frame();
        }
    }
    void Meet(const char* first, float apart, const char* second) {
        // After a failure the game may be stuck, and the meetings that follow would just fail with
        // it.
        if (HasFailure())
            return;
        SCOPED_TRACE(std::string(first) + ", after " + std::to_string(apart) + " s " + second);
        Begin(first);
        Live(apart);
        Begin(second);
        Live(0.5f);
        // Walking once is not enough: something may still be on its way, so he has to walk again
        // after 2 s. If he cannot, GoOn clears what is in the way and the comma yields false,
        // which makes Until try again.
        const auto goesOn = [&] {
            if (CanWalk())
                Live(2);  // nothing comes after it
            return CanWalk() || (GoOn(), false);
        };
        EXPECT_TRUE(Until(goesOn, std::chrono::seconds(60))) << Shown();
        Press("UIFieldMenu.OnClickGameMenu");
        Press("UIGameMenu.OnClickClose");
    }
    // More than a question: it moves the player. If the field is ready, a finger is put down,
    // dragged for a while and lifted, and he must end over 0.5 away from where he stood.
    bool CanWalk() {
        const auto field = FieldManager::GetInstance();
        if (!IsInField() || !field || !field->Self || !field->Self->IsEnable || StoryMode::IsDramaMode ||
            NorwendSceneManager::GetInstance()->IsLoading())
            return false;
        const Vector3 before = field->Self->GetObject().Position();
        forth_ = !forth_;  // he comes back, before he meets anybody
        Input::TouchBegins(0, {400, 300});
        for (int frame = 0; frame < 20; ++frame) {
            // The finger moves 20 per frame up to 200, then rests there for the remaining frames,
            // so that he keeps walking.
            Input::TouchMoves(0, {400, 300 + std::min(frame, 10) * (forth_ ? 20.0f : -20.0f)});
            Frame();
        }
        Input::TouchEnds(0);
        Frame();
        // Self is looked at again, because it may have gone during the frames above.
        return field->Self && Distance(field->Self->GetObject().Position(), before) > 0.5f;
    }
    bool forth_ = false;
};

// Every test run has those that once left him standing; FUZZ_SECONDS=300 GTEST_FILTER='*Fuzz*' ./test goes on with
// others for minutes.
TEST_F(MeetingsTest, FuzzedMeetingsLeaveAPlayerWhoWalks) {
    constexpr const char *kBattle = "battle start 1001", *kScene = "story scene 1001", *kNothing = "story scene 77",
                         *kCutscene = "story scene 2000000100", *kDrama = "story drama 2", *kBlock = "field move",
                         *kJourney = "journey", *kCut = "area close", *kFilm = "film";
    const std::vector<std::tuple<const char*, float, const char*>> known = {
        {kDrama, 0, kBattle},       {kBattle, 0, kCutscene},   {kBattle, 2, kScene},    {kBattle, 1, kNothing},
        {kJourney, 1.5f, kNothing}, {kCutscene, 2, kCutscene}, {kCutscene, 1, kBattle}, {kScene, 0.5f, kJourney},
        {kBlock, 0.5f, kDrama},     {kBattle, 1.5f, kDrama},   {kBattle, 1, kCut},      {kFilm, 0.5f, kBattle},
        {kJourney, 1, kFilm}};
    for (const auto& [first, apart, second] : known)
        Meet(first, apart, second);
    const auto duration = FuzzDuration();
    // The seed differs from run to run, so a failure is not repeated by itself. The trace in Meet
    // names both events and the time between them, which is what an entry in the list above needs.
    std::mt19937 random(std::random_device{}());
    const auto any = [&] {
        constexpr const char* kAll[] = {kBattle, kScene, kNothing, kCutscene, kDrama, kBlock, kJourney, kCut, kFilm};
        return kAll[random() % std::size(kAll)];
    };
    // Without a duration this is now, and the loop does not run at all.
    const auto end = std::chrono::steady_clock::now() + duration.value_or(std::chrono::seconds(0));
    // 0 to 24 tenths, thus 0 to 2.4 s between the two.
    while (!HasFailure() && std::chrono::steady_clock::now() < end)
        Meet(any(), static_cast<float>(random() % 25) * 0.1f, any());
}

// It would wait behind the scene for the player to close it, and the words of the scene for the same.
TEST_F(MeetingsTest, AChapterOverAPageBeginsOnceItsRewardHasBeenSeen) {
    WindowManager::CreateAndOpen(WindowIndex::TowerMenu);
    ASSERT_TRUE(Until([&] { return IsSeen("UITowerMenu"); })) << Shown();
    world.Tell("quest achieve 5");
    ASSERT_TRUE(Until([&] { return IsSeen("UIQuestRewardWindow"); })) << Shown();
    world.Tell("story scene 2001");
    // Time enough for a scene that does not wait to give itself away.
    Live(2);
    EXPECT_FALSE(EventSceneManager::IsEvent());
    Press("UIQuestRewardWindow.OnClickClose");
    EXPECT_TRUE(Until([&] { return IsSeen("UIStoryStartEndWindow"); })) << Shown();
}

// Wherever the player goes meanwhile.
TEST_F(MeetingsTest, AStoryWaitsForTheEndOfALesson) {
    world.Tell("tutorial 7");
    ASSERT_TRUE(Until([&] { return IsSeen("UITutorialQuestAuto"); })) << Shown();
    world.Tell("story scene 2001");
    Live(3);
    EXPECT_FALSE(EventSceneManager::IsEvent());
    // The journey changes the area while the story is still waiting, so the story must survive
    // that.
    const bool wasInVillage = IsInVillage();
    Begin("journey");
    EXPECT_TRUE(Until([&] { return IsInVillage() != wasInVillage; })) << Shown();
    // Closing the lesson's window is what the story has waited for.
    WindowManager::Close(WindowIndex::TutorialQuestAuto);
    EXPECT_TRUE(Until([&] { return IsSeen("UIStoryStartEndWindow"); })) << Shown();
}

TEST_F(MeetingsTest, ABattleIsWhereItWasAfterACutscene) {
    const auto isFought = [&] {
        // The order counts: the cast gives null for any other camera control or none, and the
        // camera component is touched after that alone.
        return dynamic_cast<BattleCameraControl*>(CameraUtil::GetCameraControl()) &&
               !CameraUtil::FindCameraComponent()->Stop && IsSeen("UIBattleMain");
    };
    world.Tell("battle start 1001");
    EXPECT_TRUE(Until(isFought)) << Shown();
    const std::uint32_t map = BlockManager::GetInstance()->NowBlockMapID;
    world.Tell("story scene 2000000100");
    // Without this wait the next one could be met at once by the battle that the cutscene has not
    // yet replaced.
    EXPECT_TRUE(Until([] { return !CameraUtil::FindCameraRoot(); })) << Shown();
    EXPECT_TRUE(Until(isFought)) << Shown();
    EXPECT_EQ(BlockManager::GetInstance()->NowBlockMapID, map);
    EXPECT_TRUE(BlockManager::GetInstance()->ActiveEventLocationList.empty());
}

TEST_F(MeetingsTest, TheMapComesBackAlthoughItsLastChangeWasPassedOver) {
    // Map 3 is loaded at 0, and at 1 the script jumps to 9. The change to map 4 at 5 is therefore
    // never carried out, and the end at 10 has to bring back the map from before the scene.
    const auto script = Shared<TextAsset>::Make(
        "<LoadMap=0,0,3>\n"
        "<Goto=1,1,9>\n"
        "<LoadMap=5,5,4>\n"
        "<FinalizeCommands=10,10>\n");
    // Put in the cache under the path of event scene 7, so that PlayEventScene(7) below gets this
    // script.
    ResourceStore::Instance()->SaveResourceToCache(ResourcesPath::GetEventSceneFilePath(7) + ".txt", script);
    const auto map = [] { return BlockManager::GetInstance()->NowBlockMapID; };
    const std::uint32_t before = map();
    FieldScene::GetInstance()->Stories->PlayEventScene(7, {}, {});
    // Shows that the scene has really changed the map; otherwise the wait for the old one would be
    // met from the start.
    EXPECT_TRUE(Until([&] { return map() == 3; }));
    EXPECT_TRUE(Until([&] { return map() == before; }, std::chrono::seconds(30)));
}
