/*
 * Drives a NorwendSceneManager below the ui through scene requests, loading screens and fades, and
 * checks what it reports on the way. Requests go through static calls, fades are routines started
 * on a component, and Frames or Wait then let the game run on: a few frames stop in the midst of a
 * fade, some seconds see its end. The last test only asks TitleScene which music it chooses for a
 * given time.
 */
#include "app/NorwendSceneManager.h"
#include "app/TitleScene.h"
#include "core/settings/Config.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "tests/GameTest.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "ui/windows/FadeManager.h"

using namespace Norwend;
using Zoz::NorwendSceneManager;
using Type = NorwendSceneManager::GameSceneType;

class SceneChangeTest : public GameTest, public Tracked {
public:
    void OnBeginLoad(const std::string& name) { loaded.push_back(name); }
    void OnFinished() { ++finished; }

protected:
    SceneChangeTest() {
        ui.SetPersistent();
        manager.OnBeginLoad.Add(this, &SceneChangeTest::OnBeginLoad);
        manager.OnFinishFadeAndStopLoading.Add(this, &SceneChangeTest::OnFinished);
    }
    TestFolder folder;
    NorwendSceneManager& manager = ui.AddChild("Scenes").Add<NorwendSceneManager>();
    std::vector<std::string> loaded;
    int finished = 0;
};

TEST_F(SceneChangeTest, ANewerRequestLeadsElsewhereFromWhereItFindsTheOlder) {
    NorwendSceneManager::RequestScene("TitleScene", Type::Title);
    EXPECT_EQ(NorwendSceneManager::GetNowSceneType(), Type::Title);  // from the request on
    Frames(2);
    NorwendSceneManager::RequestScene("FieldScene", Type::Field);
    Wait(2);
    // The title had two frames and yet never began to load: only the newer name arrives. It counts
    // as the previous scene all the same.
    EXPECT_EQ(loaded, std::vector<std::string>{"FieldScene"});
    EXPECT_EQ(manager.PrevGameScene(), Type::Title);
    EXPECT_TRUE(manager.IsLoading());  // for as long as the scene needs
    NorwendSceneManager::RequestLoadFinish();
    Wait(2);
    EXPECT_FALSE(manager.IsLoading());
    EXPECT_TRUE(NorwendSceneManager::IsSceneChangeFinished());
}

TEST_F(SceneChangeTest, TheFieldTellsOfItsEndOnceTheScreenIsClear) {
    ui.AddChild("Fades").Add<FadeManager>();
    NorwendSceneManager::RequestScene("FieldScene", Type::Field);
    Wait(2);
    manager.Start(manager.FadeAndStopLoading());
    // Three frames are too few for the fade, so an event by now would have come before the screen
    // was clear.
    Frames(3);
    EXPECT_EQ(finished, 0);
    Wait(2);
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(manager.IsSceneBeingChanged() || FadeManager::isFade());

    manager.Start(manager.FadeAndPlayLoading(Type::Battle, true));  // a battle is no scene of its own
    Wait(2);
    EXPECT_TRUE(manager.IsLoading());
    EXPECT_EQ(manager.NowGameScene(), Type::Battle);
    EXPECT_FALSE(manager.IsSceneBeingChanged());
}

TEST_F(SceneChangeTest, WhoeverWantsTheLoadingScreenWhileItGoesKeepsIt) {
    ui.AddChild("Fades").Add<FadeManager>();
    NorwendSceneManager::RequestScene("FieldScene", Type::Field);
    Wait(2);
    NorwendSceneManager::RequestLoadFinish();
    Frames(2);
    // Asked for two frames after the end of loading was requested: the newer wish wins, and it
    // takes another FadeAndStopLoading to end it.
    manager.Start(manager.FadeAndPlayLoading(Type::Field, true));
    Wait(3);
    EXPECT_TRUE(manager.IsLoading());
    manager.Start(manager.FadeAndStopLoading());
    Wait(3);
    EXPECT_FALSE(manager.IsLoading() || manager.IsSceneBeingChanged());
}

// The connection may be lost just when the field has been built.
TEST_F(SceneChangeTest, TheSceneBeforeDoesntEndTheLoadingOfTheNext) {
    auto& field = ui.AddChild("Fades").Add<FadeManager>();
    NorwendSceneManager::RequestScene("TitleScene", Type::Title);
    // Started on another component than the manager, and with no frame after the title's request,
    // so this ending must not be taken for the title's.
    field.Start(manager.FadeAndStopLoading());
    Wait(3);
    EXPECT_TRUE(manager.IsLoading());
    NorwendSceneManager::RequestLoadFinish();
    Wait(3);
    EXPECT_FALSE(manager.IsLoading() || manager.IsSceneBeingChanged());
}

TEST_F(SceneChangeTest, AFadeThatIsStoppedHalfWayLeavesNobodyInTheDark) {
    auto& fades = ui.AddChild("Fades").Add<FadeManager>();
    for (const bool isLoading : {false, true}) {
        RoutineHandle fade =
            manager.Start(isLoading ? manager.FadeAndStopLoading() : manager.FadeAndPlayLoading(Type::Field, true));
        Frames(3);
        // Unless a fade is under way here, stopping the routine would prove nothing.
        ASSERT_TRUE(fades.isPlayingFade());
        fade.Stop();
        Wait(1);
        EXPECT_FALSE(fades.isPlayingFadeOut());
        // The second pass fades a loading screen away, so there has to be one.
        manager.PlayLoading();
    }
}

TEST_F(SceneChangeTest, TheTitlesMusicGoesByHourAndSeason) {
    const MasterData data(R"({"PartialData": {"LocalSeasonTable": [
        {"seasonName": "Spring", "beginTime": "2020-03-01", "endTime": "2020-04-01", "titleBgmId": 91}]}})");
    // 1 July lies outside the Spring entry, so the setting and the hour decide; 15 March below
    // falls into it and gets 91.
    const auto at = [](int hour, int minute) {
        return Zoz::TitleScene::GetTitleBgmID(DateTime::Of(2020, 7, 1, hour, minute));
    };
    auto& variation = Zoz::Config::GetGameConfig().TitleBGMVariation;
    variation.SetValue(Zoz::TitleScene::TitleOnly);
    // The hour alone would give 85 at 4:59, as it does further down, so 80 shows that the setting
    // was heeded.
    EXPECT_EQ(at(4, 59), 80);
    variation.SetValue(Zoz::TitleScene::Title2Only);
    EXPECT_EQ(at(12, 0), 85);  // once, and from then on the hour tells
    EXPECT_EQ(at(4, 59), 85);
    EXPECT_EQ(at(5, 0), 80);
    EXPECT_EQ(at(18, 59), 80);
    EXPECT_EQ(at(19, 0), 85);
    EXPECT_EQ(Zoz::TitleScene::GetTitleBgmID(DateTime::Of(2020, 3, 15)), 91);
}
