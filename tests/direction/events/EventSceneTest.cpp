/*
 * Checks scripted event scenes, first the reading and writing of single command lines, then whole
 * scenes run against a field. Write puts a script into the resource cache, Play loads it by
 * stepping the routine by hand, and Pass then moves the game, the manager and the field frame by
 * frame. Ranking commands serve as probes: their numbers collect in noted, in the order in which
 * they take effect. Several tests end a scene in different ways and compare the world with what it
 * was before.
 */
#include "characters/looks/CharacterObjectRootController.h"
#include "core/WindowIndex.h"
#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/events/EventSceneCommands.h"
#include "direction/events/EventSceneManager.h"
#include "direction/events/EventSceneSystem.h"
#include "engine/Sound.h"
#include "engine/TextFormat.h"
#include "models/GameDateTimeManager.h"
#include "models/story/StoryMode.h"
#include "sound/BGMController.h"
#include "sound/SoundManager.h"
#include "tests/field/FieldGame.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/story/UIEventRaceRanking.h"
#include "ui/features/story/UIEventSceneMenu.h"
#include "ui/widgets/FindButton.h"
#include "world/objects/EventCharacterData.h"

using namespace Norwend::Zoz;

// ---- Lines

struct Line {
    const char *name, *text, *written;  // null: it is refused
};

TEST(EventSceneCommandsTest, LinesAreReadAndWrittenInOneForm) {
    // Times are written with two decimals, and an empty end takes over the beginning: "1.5,,"
    // gives 1.50,1.50. Surplus values are dropped, as with LoadMap, and a missing optional one
    // gets its default, as the 0 of PlayDrama. A value that is needed may be empty but not absent,
    // which is why ActionCharacter keeps its last comma.
    constexpr Line kLines[] = {
        {"EventSkip", ",", "<EventSkip=0.00,0.00>\n"},
        {"PlayBgm", "1.5,,12,0.5,1", "<PlayBgm=1.50,1.50,12,0.5,1>\n"},
        {"ActionCharacter", "1,3,5,101,", "<ActionCharacter=1.00,3.00,5,101,>\n"},
        {"ActionCharacter", "1,3,5,101", nullptr},
        {"MoveCharacter", "2.0,,5,0,1,0,10.0,0.0,-4.25", "<MoveCharacter=2.00,2.00,5,0,1,0,10,0,-4.25>\n"},
        {"MoveCharacter", "2.0,,5,0,1,0,10.0,0.0", nullptr},
        {"EndLoading", "0,0", "<EndLoading=0.00,0.00>\n"},
        {"EndLoading", "20,20,1", "<EndLoading=20.00,20.00,1>\n"},
        {"EndLoading", "0,0,", "<EndLoading=0.00,0.00>\n"},
        {"LoadMap", "0,0,2,x,,7", "<LoadMap=0.00,0.00,2>\n"},
        {"LoadMap", "0,0", nullptr},
        {"ChangeFOV", "0,4,,60", "<ChangeFOV=0.00,4.00,,60>\n"},
        {"PlayDrama", "0,0,3", "<PlayDrama=0.00,0.00,3,0>\n"},
        {"PlayDrama", "0,0,nan", nullptr},
        {"PlayMovie", "0,0,The end.mp4", "<PlayMovie=0.00,0.00,The end.mp4>\n"},
        {"Goto", "5,5,20", "<Goto=5.00,5.00>\n"},
        {"Facial", "5", nullptr},
    };
    // Whoever adds or removes a kind of command has to change this number.
    EXPECT_EQ(EventScene::CommandKinds().size(), 63u);
    for (const Line& line : kLines) {
        const auto& kind = *EventScene::FindCommandKind(line.name);
        const auto command = kind.make();
        // A refused line throws. If one that should be refused is read after all, its text is
        // compared with "refused" and fails; if a good one throws, the check in the handler fails.
        try {
            kind.Read(*command, line.text);
            EXPECT_EQ(kind.Write(*command), line.written ? line.written : "refused") << line.text;
        } catch (const std::invalid_argument&) {
            EXPECT_FALSE(line.written) << line.text;
        }
    }
}

// ---- Scenes

class EventSceneTest : public FieldGame {
protected:
    EventSceneTest() {
        EventSceneManager::SetInstance(Shared<EventSceneManager>::Make());
        manager = EventSceneManager::GetInstance();
    }
    // A scene is looked up by its code, so the script is stored under the path that belongs to it.
    // Scenes played from within another one have to be written before the outer one starts.
    static void Write(std::uint64_t code, const std::string& script) {
        const auto text = Shared<TextAsset>::Make(script);
        ResourceStore::Instance()->SaveResourceToCache(ResourcesPath::GetEventSceneFilePath(code) + ".txt", text);
    }
    // Loading takes several steps, with a frame between them. The listener is added when loading
    // is over, which is still early enough for commands at time 0.
    void Play(const std::string& script, std::uint64_t code = 7) {
        Write(code, script);
        loading = HeldRoutine(manager->OnInitializeEvent(code, {this, [this] { ++ends; }}));
        while (loading.Step())
            Pass(0);
        manager->EventSystem->OnStartChangePlayerRanking.Add(this, &EventSceneTest::Note);
    }
    // Runs one frame more than the seconds ask for, because the end is included, so Pass(0) is a
    // single frame. The loops that wait for a condition rely on this.
    void Pass(float seconds) {
        for (float time = 0; time <= seconds; time += kFrame) {
            Frames();
            manager->OnUpdate();
            field->OnUpdate();
        }
    }
    void Note(int rank) { noted += std::to_string(rank); }
    Ref<EventCharacterData> Character(std::uint32_t id) { return manager->EventSystem->GetCharaData(id); }

    Ref<EventSceneManager> manager;
    HeldRoutine loading;
    std::string noted;
    // Counts the calls back at the end of a scene. It is not reset between two scenes of one test.
    int ends = 0;
};

TEST_F(EventSceneTest, TheClockLeadsAndMayJump) {
    // The clock runs from 0 to 1, from 3 to 4 and from 2.5 to 5. The 2 is jumped over, and the 3
    // and the jump at 4 are met twice but done once, so the notes read 1, 3, 5. The unknown
    // command disturbs nothing.
    Play(
        "// The first of two jumps wins.\n"
        "<ChangePlayerRanking=0,0,1><Goto=1,1,3><Goto=1,1,9>\n"
        "<ChangePlayerRanking=2,2,2>\n"
        "<ChangePlayerRanking=3,3,3>\n"
        "<Goto=4,4,2.5> back, but nothing happens twice\n"
        "<ChangePlayerRanking=5,5,5><Unknown=1,1>\n"
        "<ChangePlayerRanking=5,5,6>");  // the last line isn't one
    Pass(0.5f);
    EXPECT_EQ(noted, "1");
    EXPECT_TRUE(EventSceneManager::IsEvent());
    Pass(0.7f);
    EXPECT_EQ(noted, "13");
    Pass(2.5f);  // it is at 3.7 for the second time
    EXPECT_EQ(noted, "13");
    Pass(2);
    EXPECT_EQ(noted, "135");
    EXPECT_FALSE(EventSceneManager::IsEvent());
    EXPECT_EQ(ends, 1);
}

TEST_F(EventSceneTest, PeopleComeBeforeAnythingElseHappens) {
    // The walk from z 3 to z 7 takes four seconds, so he is near 5 after two. The second character
    // has his time from 0 to 1, and the scene clears up at 6.
    Play(
        "<InitializeCommands=0,0>\n"
        "<CreateNpc=0,0,5,1,2,0,3,90,1>\n"
        "<CreateNpc=0,0,5,2,0,0,0,0,1>\n"  // nobody takes his number
        "<CreateCharacter=0,1,6,60000000203,0,0,0,0,0,1>\n"
        "<MoveCharacter=0,4,5,0,0,0,2,0,7>\n"
        "<CharacterAttention=0,2,5,6,3>\n"
        "<FinalizeCommands=6,6>\n");
    // Characters are loaded over several frames. The clock must stand still meanwhile, or those
    // who come late would miss their first commands.
    while (!Character(6))
        Pass(0);
    EXPECT_LT(manager->EventSystem->CommandTime, 0.05f);  // it has waited for them
    const auto one = Character(5), second = Character(6);
    EXPECT_EQ(one->Name, "Harbour Master Orla");
    EXPECT_EQ(one->ObjectID, 5u);
    Pass(2);
    EXPECT_EQ(second->GetObject().LocalScale().y, 0);  // his time is over
    EXPECT_NEAR(one->GetObject().Position().z, 5, 0.5f);
    Pass(2.5f);
    EXPECT_NEAR(one->GetObject().Position().z, 7, 0.1f);
    Pass(2);
    // The reference turns empty once the object is gone, so it can be asked after the scene has
    // removed him.
    EXPECT_FALSE(one);
    EXPECT_FALSE(scene.FindObject("CharacterRootObject/Npc"));
}

TEST_F(EventSceneTest, WhatItHasChangedIsAsBeforeHoweverItEnds) {
    GameDateTimeManager::SetInstance(Shared<GameDateTimeManager>::Make());
    const auto clock = GameDateTimeManager::GetInstance();
    clock->Set(9, 15);
    Enter();
    auto& eye = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
    eye.AttachCameraControl({});
    // Kept to compare by identity: the same control must come back, not a new one like it.
    const auto before = eye.Control();
    const char* script =
        "<InitializeCommands=0,0>\n"
        "<ChangeGameTime=0,9,1,22,30><HideFieldCharacter=0,9><OpenEventMenu=0,9>\n"
        "<SwitchEventSceneCamera=0,9,0,0,0,0,0,0,45>\n"
        "<SimpleMoveCamera=0,7,0,0,0,0,0,0,30,40,0,30>\n"
        "<PlayEventScene=8,8,7>\n";  // itself
    int over = 0;
    // The scene is first broken off at 3 seconds and then played to its end. The broken one comes
    // first, so that anything it left behind would show in the other.
    for (const bool isBrokenOff : {true, false}) {  // and the second one is as whole as the first
        Play(script);
        // Waits by the scene's own clock, which stands still while the scene loads its people, and
        // not by time passed.
        while (manager->EventSystem->CommandTime < 3)
            Pass(0);
        EXPECT_EQ(clock->NowHour(), 22);
        EXPECT_TRUE(clock->Pause);
        EXPECT_TRUE(field->Self->IsEventSceneHide());
        EXPECT_TRUE(IsOpen(WindowIndex::EventSceneMenu));
        EXPECT_NEAR(eye.GetObject().LocalPosition().z, 30, 0.5f);
        if (isBrokenOff) {
            // Starting another scene breaks off the running one, even if the new one cannot be
            // played. One step is enough for that.
            loading = HeldRoutine(manager->OnInitializeEvent(8, {}));  // there is no such scene
            loading.Step();
        }
        Pass(isBrokenOff ? 0.5f : 8);
        // The end is reported once per scene, for the broken one too.
        EXPECT_EQ(ends, ++over);
        EXPECT_FALSE(EventSceneManager::IsEvent());
        // Hour and minute as one number, so 9:15 is 915.
        EXPECT_EQ(clock->NowHour() * 100 + clock->NowMinute(), 915);
        EXPECT_FALSE(clock->Pause);
        EXPECT_FALSE(field->Self->IsEventSceneHide());
        EXPECT_NEAR(field->Self->GetObject().Position().y, 0, 0.1f);
        EXPECT_FALSE(IsOpen(WindowIndex::EventSceneMenu));
        EXPECT_EQ(eye.Control(), before);
    }
    EXPECT_TRUE(log.Contains("event scene 7 plays itself"));
    EXPECT_TRUE(log.Contains("event scene 8 has no commands"));
}

TEST_F(EventSceneTest, TheMixerIsAsBefore) {
    ui.Require<SoundManager>();
    // The snapshot goes back in three ways: by a command that names the old one, by the mere end
    // of the scene, and by the command that takes it back.
    for (const char* script : {"<ChangeAudioMixerSnapshot=0,0,Finish><ChangeAudioMixerSnapshot=1,1,Default>\n",
                               "<ChangeAudioMixerSnapshot=0,0,Finish><ChangePlayerRanking=1,1,1>\n",
                               "<ChangeAudioMixerSnapshot=0,0,Finish><ChangeBackAudioMixerSnapshot=1,1>\n"}) {
        Play(script);
        Pass(0.5f);
        EXPECT_EQ(SoundManager::MixerSnapshot(), "Finish");
        Pass(1);
        EXPECT_FALSE(EventSceneManager::IsEvent());
        EXPECT_EQ(SoundManager::MixerSnapshot(), "Default") << script;
    }
}

TEST_F(EventSceneTest, WhatAPartOfItHasSilencedStaysSilentUntilItsEnd) {
    ui.Require<SoundManager>();
    SoundManager::PlayBGM(3);
    Wait(0.3f);
    const auto& music = *scene.FindAll<BGMController>().back()->loopSource;
    // The inner scene has nothing to do after 0, while the outer one lasts until 3. The end of the
    // inner one must not bring the music back; at 2 seconds it is still silent, and at 5 it is
    // heard again.
    Write(8, "<PauseBgm=0,0,0.1>\n");
    Play("<PlayEventScene=0,0,8><ChangePlayerRanking=3,3,1>\n");
    Pass(2);
    EXPECT_TRUE(EventSceneManager::IsEvent());
    EXPECT_EQ(music.volume, 0);
    Pass(3);
    EXPECT_FALSE(EventSceneManager::IsEvent());
    EXPECT_GT(music.volume, 0);
}

// -5 and 355 are one angle.
TEST_F(EventSceneTest, ACameraThatLooksThereAlreadyStandsStill) {
    auto& eye = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
    eye.AttachCameraControl({});
    Play(
        "<InitializeCommands=0,0><SwitchEventSceneCamera=0,4,0,0,0,-5,0,0,45>\n"
        "<RotateCamera=1,3,355,0,0><FinalizeCommands=4,4>\n");
    // This is halfway through the turn. Counted as plain numbers, from -5 to 355, the camera would
    // be at 175 here and look backwards, with a z near -1.
    while (manager->EventSystem->CommandTime < 2)
        Pass(0);
    EXPECT_NEAR(eye.GetObject().Forward().z, 1, 0.01f);
}

// A scene shows another map. What comes back with the battle's own one is a new camera, which stays.
TEST_F(EventSceneTest, ABattleKeepsTheCameraOfItsMap) {
    auto& eye = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
    CameraAttributeHolder battle;
    battle.ControlType = CameraControlType::Battle;
    eye.AttachCameraControl(battle);
    const auto before = std::dynamic_pointer_cast<BattleCameraControl>(eye.Control());
    before->RunOpeningAnimation("");
    Play(
        "<InitializeCommands=0,0><SwitchEventSceneCamera=0,2,0,0,0,0,0,0,45><SetCameraTarget=0,2,1,0,0,0>\n"
        "<FinalizeCommands=4,4>\n");
    Pass(1);
    EXPECT_FALSE(before->IsAnimationRunning);  // the flight would move the scene's camera
    // Stands for the other map, whose camera takes the place of the battle's while the scene is
    // on.
    eye.AttachCameraControl({});
    Pass(2);
    // About three of the scene's four seconds have passed. If the control from before the scene
    // were put back at its end, this new one would be lost.
    eye.AttachCameraControl(battle);
    const auto control = eye.Control();
    Pass(2);
    EXPECT_FALSE(EventSceneManager::IsEvent());
    EXPECT_EQ(eye.Control(), control);
}

// Its script has both in a wide picture, which stays as it is.
TEST_F(EventSceneTest, AnUprightScreenShowsWhoeverSpeaks) {
    auto& eye = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
    eye.AttachCameraControl({});
    // The two stand 3 metres left and right at a distance of 7, about 23 degrees to the side,
    // which is too far out for a narrow picture unless the camera turns.
    for (const bool isUpright : {true, false}) {
        Display::SetSize(isUpright ? Vector2{540, 1170} : Vector2{1920, 1080});
        Play(
            "<InitializeCommands=0,0>\n"
            "<CreateNpc=0,0,1,1,-3,0,7,180,1>\n"
            "<CreateNpc=0,0,2,1,3,0,7,180,1>\n"
            "<SwitchEventSceneCamera=0,8,0,1.5,0,0,0,0,40>\n"
            "<TalkCharacter=1,3,1,1,>\n"
            "<TalkCharacter=4,7,2,1,>\n"
            "<FinalizeCommands=8,8>\n");
        for (const std::uint32_t speaker : {1u, 2u}) {
            // Stops at 3 for the first speaker and at 6 for the second, when each has been
            // speaking for two seconds.
            while (manager->EventSystem->CommandTime < 3 * static_cast<float>(speaker))
                Pass(0);
            const Vector3 chest = Character(speaker)->GetObject().Position() + Vector3(0, 1.2f, 0);
            // The limits are 0.15 and 0.85 of the width. In the wide picture, with an angle of 40,
            // the two are about 0.33 from the middle without any turn.
            EXPECT_NEAR(Camera::Main()->WorldToViewportPoint(chest).x, 0.5f, 0.35f) << speaker;
            // One check for both screens: the camera looks straight ahead on the wide one and must
            // have turned on the upright one.
            EXPECT_EQ(std::abs(eye.GetObject().Forward().x) < 0.01f, !isUpright);
        }
        // Lets the scene run past its end at 8, so that the next round starts from none.
        Pass(6);
    }
}

TEST_F(EventSceneTest, ALineCanBeReadUntilItIsOver) {
    // The line from 2 to 3 lies within the one from 1 to 5. When the short one ends, the words of
    // the long one must remain, as seen at 4, and at 6 they are gone.
    Play(
        "<InitializeCommands=0,0><OpenEventMenu=0,0>\n"
        "<TalkCharacter=1,5,0,1,>\n"
        "<TalkCharacter=2,3,0,2,>\n"
        "<FinalizeCommands=9,9>\n",
        1001);
    const auto reads = [&](const char* words) {
        return !ShownOfClass(ui, FormatText("UIEventSceneMenu[{0}]", words)).empty();
    };
    Pass(2.5f);
    EXPECT_TRUE(reads("smells of fish"));
    Pass(1.5f);
    EXPECT_TRUE(reads("under my own lamp")) << "somebody else has finished before";
    Pass(2);
    EXPECT_FALSE(reads("under my own lamp"));
}

TEST_F(EventSceneTest, ThePlayerMayPassOverIt) {
    Play(
        "<InitializeCommands=0,0><OpenEventMenu=0,0>\n"
        "<EventSkip=0,60><FadeOut=0,0><FadeIn=0,0>\n"
        "<PlayDrama=1,1,1,1>\n"
        "<ChangePlayerRanking=30,30,2>\n"
        "<ChangePlayerRanking=60,60,3>\n"
        "<FinalizeCommands=60,60>\n");
    // The drama starts at 1, and the scene waits for it. The clock goes on once the drama is
    // closed, which the later check of 1.5 shows.
    while (!StoryMode::IsDramaMode)
        Pass(0);
    Pass(1);
    Press("UIDrama.OnClickSkip");  // up to its question
    WindowManager::Close(WindowIndex::Drama);
    Pass(1);
    EXPECT_GT(manager->EventSystem->CommandTime, 1.5f);
    Press("UIEventSceneMenu.OnClickSkip");
    Press("CommonDialog.Yes");
    Pass(0.5f);
    // Passing over leads to the end of the skip command, at 60. What lies between, the 2 at 30, is
    // left out, and what stands at 60 is still done.
    EXPECT_EQ(noted, "3");
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(IsOpen(WindowIndex::EventSceneMenu));
}

// However slow the frames are between his tap and the question.
TEST_F(EventSceneTest, WhoeverPassesOverItAtTheLastMomentIsAsked) {
    for (const int framesBefore : {0, 1, 2}) {
        noted.clear();
        Play(
            "<InitializeCommands=0,0><OpenEventMenu=0,0>\n"
            "<EventSkip=0,1><ChangePlayerRanking=1,1,1><FinalizeCommands=2,2>\n");
        // Stops the given number of frames before 1, where the time for passing over ends.
        while (manager->EventSystem->CommandTime + static_cast<float>(framesBefore) * kFrame < 1)
            Pass(0);
        const Rect place = PlaceOf(*scene.FindObject("OnClickSkip"));
        // The finger goes down and up with no frame between.
        Input::TouchBegins(0, {place.x + place.width / 2, place.y + place.height / 2});
        Input::TouchEnds(0);
        Pass(0.5f);
        // Half a second would carry the clock past 1, but it is held while the question is open,
        // so nothing has been noted yet.
        EXPECT_EQ(noted, "") << framesBefore;
        Press("CommonDialog.Yes");
        Pass(3);
        EXPECT_EQ(noted, "1");
        EXPECT_FALSE(EventSceneManager::IsEvent());
    }
}

TEST_F(EventSceneTest, ARaceIsRunPlaceByPlace) {
    Play(
        "<InitializeCommands=0,0><OpenEventMenu=0,0>\n"
        "<SetUpRaceRanking=0,0,3,1,2,3><DisplayRaceRanking=0,9>\n"  // fewer racers than places
        "<ChangePlayerRanking=1,1,1><ChangePlayerRanking=1,1,4><ChangePlayerRanking=1,1,2>\n");
    Pass(1.2f);
    const auto ranking = scene.Find<UIEventRaceRanking>();
    // The three orders are given in the same moment but carried out one after another. He is still
    // climbing to the first place at 1.2, has reached it at 1.8, and ends at 2, the last one asked
    // for.
    EXPECT_EQ(ranking->PlayerRank(), 2);  // on the way
    Pass(0.6f);
    EXPECT_EQ(ranking->PlayerRank(), 1);
    Pass(1.5f);
    EXPECT_EQ(ranking->PlayerRank(), 2);
}
