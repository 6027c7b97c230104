/*
 * Plays small cutscenes from layout text and checks what their clips do to the scene. The first
 * fixture loads a player and sets its frame by hand, while ProbeClip writes entries, updates and
 * leavings into one string, so that a run can be compared as text. The second fixture puts a field
 * around it, with a clock, a camera rig and people, and has CutsceneManager play a chapter in a
 * routine. ExpectField then checks that the field is back, whichever way the chapter ended.
 */
#include "characters/parts/CharaMaterialControl.h"
#include "characters/parts/NorwendPoseController.h"
#include "characters/parts/SpringManager.h"
#include "characters/parts/WeaponController.h"
#include "core/Utility.h"
#include "direction/cutscenes/ClipData.h"
#include "direction/cutscenes/CutsceneActor.h"
#include "direction/cutscenes/CutsceneManager.h"
#include "direction/cutscenes/CutscenePlayer.h"
#include "direction/cutscenes/CutsceneScreenCamera.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "models/GameDateTimeManager.h"
#include "sound/SoundManager.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"

using namespace Norwend::Zoz;

// Writes down what happens to it.
class ProbeClip : public ClipData {
public:
    // Shared by all probe clips, so it also shows the order in which different clips were called.
    // It outlives a player and has to be cleared between runs.
    static inline std::string story;

private:
    void OnEnter(float frame) override { Tell('+', frame); }
    void OnUpdate(float frame) override { Tell('.', frame); }
    void OnLeave(float frame) override { Tell('-', frame); }
    // The mark comes first, then the frame counted from the clip's beginning and cut to a whole
    // number. "+-10 " is an entry at minus ten, and "-2 " a leaving at two.
    static void Tell(char what, float frame) { story += what + std::to_string(static_cast<int>(frame)) + " "; }
};
COMPONENT(ProbeClip);

class CutsceneTest : public WindowGame {
protected:
    ~CutsceneTest() override { ProbeClip::story.clear(); }
    CutscenePlayer& Load(std::string_view text) { return LoadLayout(scene.Root(), "test", text).Get<CutscenePlayer>(); }
    // Shows the given frames one after another and returns what the probe clips wrote meanwhile.
    // The player is paused and updated by zero seconds, so it stands on the frame that was set and
    // does not play on. Clips keep their state between two calls; only the story starts anew.
    static std::string StoryOf(CutscenePlayer& player, std::initializer_list<float> frames) {
        ProbeClip::story.clear();
        for (const float frame : frames) {
            player.PlayerStatus = CutscenePlayer::ePlayerStatus::EdittingMode_Pause;
            player.CurrentFrame = frame;
            player.OnUpdate(0);
        }
        return ProbeClip::story;
    }
};

TEST_F(CutsceneTest, ClipsFollowTheFrameBothWays) {
    auto& player = Load(R"(Object
  : CutscenePlayer
  System = Object
    : CutsceneActor
    Object
      : Track
      : ProbeClip BeginFrame=20 EndFrame=30
)");
    EXPECT_EQ(StoryOf(player, {10, 19}), "");
    // The clip begins at 20, so frame 25 is its 5. The repeated frame updates it without a second
    // entry, and 31 leaves it at 11, with no update after its end.
    EXPECT_EQ(StoryOf(player, {25, 25, 31}), "+5 .5 .5 -11 ");
    // The player stood at 31 before. On the way to 10 the whole clip is passed, so it is entered
    // and updated once at minus ten, and left with the next frame, at minus fifteen.
    EXPECT_EQ(StoryOf(player, {10, 5}), "+-10 .-10 --15 ");  // jumped over backwards
    EXPECT_EQ(StoryOf(player, {50, 60}), "+30 .30 -40 ");    // and forwards
    // Going back within the clip, from 28 to 22, is an update and no new entry.
    EXPECT_EQ(StoryOf(player, {28, 22}), "+8 .8 .2 ");
    // One that is shown anew leaves what it has done before it takes hold again.
    ProbeClip::story.clear();
    // The clip was last shown at 22, which is its 2. Hiding and showing its actor gives one
    // leaving and no entry, as no frame has been played since.
    player.GetObject().FindChild("System")->SetActive(false);
    player.GetObject().FindChild("System")->SetActive(true);
    EXPECT_EQ(ProbeClip::story, "-2 ");
}

TEST_F(CutsceneTest, APictureFadesOnlyIntoThatOfAnotherCamera) {
    for (const int cameras : {2, 3}) {  // the first three belong together
        std::string text = R"(Object
  : CutscenePlayer
  Screen = Object
    : Camera
    : CutsceneScreenCamera
  System = Object
    : CutsceneActor
    Object
      : Track
      : ClipData_SwitchCamera BeginFrame=20 EndFrame=31 CameraTarget=2
)";
        // The two spaces of indentation make the roots children of the player's object, beside
        // System.
        for (int i = 1; i <= cameras; ++i)
            text += "  " + std::to_string(i) + "_CameraRoot = Object\n    : CutsceneActor ActorType=CameraRoot\n";
        auto& player = Load(text);
        player.PlayerStatus = CutscenePlayer::ePlayerStatus::PlayingMode_Play;
        // Five frames into the clip, so the rate is read while the switch is under way.
        player.CurrentFrame = 25;
        player.OnUpdate(0);
        EXPECT_EQ(player.ScreenCamera()->CrossFadeRate > 0, cameras == 3) << cameras;
    }
}

TEST_F(CutsceneTest, AuthorsTryOutOtherClips) {
    auto& player = Load(R"(Object
  : CutscenePlayer
  System = Object
    : CutsceneActor
    First = Object
      : Track
      : ProbeClip BeginFrame=20 EndFrame=30
    Second = Object
      : Track
)");
    auto& actor = *player.GetObject().FindChild("System");
    auto &first = actor.FindChild("First")->Get<Track>(), &second = actor.FindChild("Second")->Get<Track>();
    // A clip made from a type alone lasts 60 frames.
    EXPECT_EQ(second.CreateClip(TypeOf<ProbeClip>(), 100).EndFrame, 160);
    // A copy keeps the length of its model: 20 to 30 becomes 40 to 50.
    EXPECT_EQ(first.CreateClip(*first.Clips()[0], 40).EndFrame, 50);
    first.MoveClip(*first.Clips()[0], second);
    // The tracks were changed by hand, so the actor is told before any frame is played.
    actor.Get<CutsceneActor>().OnClipsChanged();
    ASSERT_EQ(first.Clips().size(), 1u);
    EXPECT_EQ(first.Clips()[0]->BeginFrame, 40);
    ASSERT_EQ(second.Clips().size(), 2u);
    // Clips are kept in order of their beginning: the moved one, at 20, stands before the one at
    // 100 that was there first.
    EXPECT_EQ(second.Clips()[0]->BeginFrame, 20);
    // At 45 the copy in First is entered at 5 before the moved clip in Second is left at 25. At 55
    // the copy is left at 15.
    EXPECT_EQ(StoryOf(player, {25, 45, 55}), "+5 .5 +5 .5 -25 -15 ");
}

// Each clip changes one thing about the hero, who gets his parts by hand after loading. The frames
// 99, 105, 130 and 161 lie before, early in, in the middle of and after the clips, and the last
// must find the old values again.
TEST_F(CutsceneTest, WhatIsDoneToABodyEndsWithItsClip) {
    auto& player = Load(R"(Object
  : CutscenePlayer
  Hero = Object
    : CutsceneActor
    Object
      : Track
      : ClipData_PhysicsDisable BeginFrame=100 EndFrame=160 BlendFrame=10
      : ClipData_IKDisable BeginFrame=100 EndFrame=160
      : ClipData_ActorTransparency BeginFrame=100 EndFrame=160 Transparency=0/0.7
      : ClipData_ActorLightControl BeginFrame=100 EndFrame=160 Intensity=0/2
      : ClipData_RimLight BeginFrame=100 EndFrame=160 RimIntensity=0/3
      : ClipData_CharacterStencil BeginFrame=100 EndFrame=160 DefaultShaderName=Glass
      : ClipData_WeaponHide BeginFrame=100 EndFrame=160 HideTarget=Left
      : ClipData_BodyHide BeginFrame=100 EndFrame=160
      : ClipData_WeaponAttach BeginFrame=100 EndFrame=101 TargetBone=Back
)");
    auto& hero = *player.GetObject().FindChild("Hero");
    auto& colors = hero.Add<CharaMaterialControl>();
    auto& spring = hero.Add<SpringManager>();
    auto& pose = hero.Add<NorwendPoseController>();
    auto& shirt = hero.AddChild("Shirt");
    auto& renderer = shirt.Add<SkinnedRenderer>();
    renderer.sharedMaterials = {Material::FromText("shader Cloth")};
    auto& back = hero.AddChild("Back");
    const auto arm = [&](const char* name, Norwend::SlotSwitchType hand) -> SceneObject& {
        auto& weapon = hero.AddChild(name);
        weapon.Add<WeaponController>().SwitchType = hand;
        return weapon;
    };
    const auto& sword = arm("Sword", Norwend::SlotSwitchType::Main);
    const auto& shield = arm("Shield", Norwend::SlotSwitchType::Sub);
    // The parts did not exist when the layout was loaded, so the actor has to look for them again.
    hero.Get<CutsceneActor>().Rebind();
    // This one material is held through the whole test, so the clips' changes and their undoing
    // must both show on it.
    const auto material = renderer.GetMaterial();

    // The attaching clip lasts from 100 to 101 and lies wholly between these two frames, but it
    // must take effect all the same.
    StoryOf(player, {99, 105});
    // Five of ten blend frames have passed, so half of the spring is left. At 130 the blend is
    // complete and nothing is left.
    EXPECT_NEAR(spring.dynamicRatio, 0.5f, 0.01f);
    EXPECT_EQ(pose.Weight, 0);
    // A transparency of 0.7 leaves an opacity of 0.3.
    EXPECT_NEAR(material->Number("_Opacity", 1), 0.3f, 0.01f);
    EXPECT_EQ(material->Number("_ForceLightIntensity"), 2);
    EXPECT_EQ(colors.colors.RimLightIntensity, 3);
    EXPECT_EQ(material->shader, "Glass");
    EXPECT_FALSE(shield.IsActive() || shirt.IsActive());
    EXPECT_TRUE(sword.IsActive());
    EXPECT_EQ(sword.GetParent(), &back);
    StoryOf(player, {130});
    EXPECT_EQ(spring.dynamicRatio, 0);
    StoryOf(player, {161});
    EXPECT_EQ(spring.dynamicRatio, 1);
    EXPECT_EQ(pose.Weight, 1);
    EXPECT_EQ(material->Number("_Opacity", 1), 1);
    EXPECT_EQ(material->Number("_ForceLightIntensity"), 0);
    EXPECT_EQ(colors.colors.RimLightIntensity, 1);
    EXPECT_EQ(material->shader, "Cloth");
    EXPECT_TRUE(shield.IsActive() && shirt.IsActive());
    EXPECT_EQ(sword.GetParent(), &back);  // that stays
}

// Two tracks do the same to one body, from 100 to 160 and from 130 to 190. The end of the first
// must not undo what the second still holds, and the end of the second must not bring back the
// first one's shader, which was in place when it began.
TEST_F(CutsceneTest, ClipsThatOverlapLeaveTheBodyAsItWas) {
    auto& player = Load(R"(Object
  : CutscenePlayer
  Hero = Object
    : CutsceneActor
    Object
      : Track
      : ClipData_IKDisable BeginFrame=100 EndFrame=160
      : ClipData_CharacterStencil BeginFrame=100 EndFrame=160 DefaultShaderName=Glass
    Object
      : Track
      : ClipData_IKDisable BeginFrame=130 EndFrame=190
      : ClipData_CharacterStencil BeginFrame=130 EndFrame=190 DefaultShaderName=Ice
)");
    auto& hero = *player.GetObject().FindChild("Hero");
    auto& pose = hero.Add<NorwendPoseController>();
    auto& renderer = hero.AddChild("Shirt").Add<SkinnedRenderer>();
    renderer.sharedMaterials = {Material::FromText("shader Cloth")};
    hero.Get<CutsceneActor>().Rebind();
    const auto material = renderer.GetMaterial();
    // At 165 the first pair of clips is over and the second still runs.
    StoryOf(player, {99, 105, 135, 165});
    EXPECT_EQ(pose.Weight, 0);
    EXPECT_EQ(material->shader, "Ice");
    StoryOf(player, {195});
    EXPECT_EQ(pose.Weight, 1);
    EXPECT_EQ(material->shader, "Cloth");
}

TEST_F(CutsceneTest, ASecondIsSixtyFrames) {
    // Up to frame 60 it plays at full speed, then at half. The 30 frames from there to the goal at
    // 90 take 60 frames of the game: after 58 it stands near 89 and still plays, after 62 it is
    // over. The goal ends it, not the length of 600.
    auto& player = Load("Object\n  : CutscenePlayer LengthFrame=600 GoalFrame=90 PlaySpeedCurve=0/1,59/1,60/0.5\n");
    player.PlayerStatus = CutscenePlayer::ePlayerStatus::PlayingMode_Play;
    Frames(60);
    EXPECT_NEAR(player.CurrentFrame, 60, 0.1f);
    Frames(58);
    EXPECT_TRUE(player.IsPlaying);
    Frames(4);
    EXPECT_FALSE(player.IsPlaying);
}

TEST_F(CutsceneTest, ThePictureKeepsItsShape) {
    using Camera = CutsceneScreenCamera;
    // At a height of 768, sixteen by nine is 1365 wide.
    EXPECT_EQ(Camera::PictureSizeFor({1024, 768}), (Vector2{1365, 768}));
    EXPECT_EQ(Camera::PictureSizeFor({2000, 1000}), (Vector2{2000, 1000}));
    const Rect part = Camera::PartFor({1024, 768});
    // A width of 1024 allows a height of 576, which leaves 192 pixels, 96 on either side. A screen
    // wider than sixteen by nine is filled whole.
    EXPECT_NEAR(part.y * 768, 96, 0.01f);
    EXPECT_NEAR(part.height * 768, 576, 0.01f);
    EXPECT_EQ(Camera::PartFor({2000, 1000}), (Rect{0, 0, 1, 1}));
    EXPECT_EQ(Camera::AngleFor(40, {1024, 768}), 40);
}

TEST_F(CutsceneTest, AnUprightScreenHasAHigherPictureThatIsNotDistorted) {
    using Camera = CutsceneScreenCamera;
    for (const Vector2 screen : {Vector2{540, 1170}, {900, 1000}}) {
        const Rect part = Camera::PartFor(screen);
        const Vector2 picture = Camera::PictureSizeFor(screen);
        // The strip below is 0.4 of the screen's width: 216 of 1170 pixels on the first screen,
        // 360 of 1000 on the second. The picture fills the rest and must have the shape of that
        // rest, 540 by 954 and 900 by 640.
        EXPECT_NEAR(part.y * screen.y, screen.x * 0.4f, 0.1f);  // words stand there
        EXPECT_NEAR(part.y + part.height, 1, 0.0001f);
        EXPECT_NEAR(picture.x / picture.y, screen.x / (part.height * screen.y), 0.01f);
        EXPECT_GE(Camera::AngleFor(40, screen), 40);  // nothing of it is lost above and below
    }
}

TEST_F(CutsceneTest, ACodeTellsWhoseItIs) {
    // The chapter is the code without its last two digits.
    EXPECT_EQ(CutscenePlayer::ConvCutsceneCodeToChapter(123456789), 1234567);
    EXPECT_EQ(CutscenePlayer::ConvCutsceneCodeToSpecies(123456789), 2);
    EXPECT_EQ(CutscenePlayer::ConvSpeciesToRace(2, 1), 11);
    EXPECT_EQ(CutscenePlayer::ConvRaceToSpecies(11), 2);
}

// ---- In the field

class FieldCutsceneTest : public CutsceneTest {
protected:
    // The managers are made anew for each test, so no clock or playing cutscene is carried over.
    // The master data is a member and therefore exists before this body runs.
    FieldCutsceneTest() {
        ui.Add<SoundManager>();
        GameDateTimeManager::SetInstance(Shared<GameDateTimeManager>::Make());
        CutsceneManager::SetInstance(Shared<CutsceneManager>::Make());
        GameDateTimeManager::GetInstance()->Set(8, 15);
        rig.AddChild("Eye").Add<Camera>();
    }
    // The flag is set only if the cutscene is awaited to its end. If the routine is stopped on the
    // way, it stays false.
    Routine Play(int chapter) {
        isOver = false;
        co_await CutsceneManager::GetInstance()->PlayFromLoadScreen(chapter, 0, false, true);
        isOver = true;
    }
    // The handle is kept so that a test can stop the routine from outside.
    void Begin(int chapter) {
        playing = manager.Start(Play(chapter));
        Wait(1);
    }
    void ExpectField() {
        EXPECT_TRUE(rig.IsActive());
        EXPECT_TRUE(people.IsActive());
        EXPECT_FALSE(GameDateTimeManager::GetInstance()->Pause);
        EXPECT_FALSE(WindowManager::IsWanted(ScreenState::Hide3DUI));
        EXPECT_EQ(scene.Find<CutscenePlayer>(true), nullptr);
    }

    const MasterData data{kSampleWorld};
    SceneObject &rig = scene.Root().AddChild("CameraRoot"), &people = scene.Root().AddChild("FieldRootObject");
    RoutineHandle playing;
    bool isOver = false;
};

TEST_F(FieldCutsceneTest, TheFieldIsAsBeforeHoweverItEnds) {
    // The second round shows that the first left nothing behind that hinders a new start.
    for (int i = 0; i < 2; ++i) {
        Begin(1);
        EXPECT_TRUE(CutsceneManager::IsPlaying());
        EXPECT_FALSE(rig.IsActive() || people.IsActive());
        EXPECT_TRUE(GameDateTimeManager::GetInstance()->Pause);
        // The clock was set to 8:15, so this hour comes from the cutscene.
        EXPECT_EQ(GameDateTimeManager::GetInstance()->NowHour(), 19);
        Press("UICutsceneMenu.OnClickSkip");
        Wait(0.3f);
        // A reference to the player's own counter, so later reads show where it is then, while
        // asked is a copy. It must not be read after the skip is confirmed, because the player is
        // gone by then.
        const auto& frame = scene.Find<CutscenePlayer>(true)->CurrentFrame;
        const float asked = frame;
        Wait(1);
        EXPECT_EQ(frame, asked);  // it waits for the answer
        Press("CommonDialog.No");
        Wait(0.5f);
        EXPECT_GT(frame, asked);
        Press("UICutsceneMenu.OnClickSkip");
        Wait(0.3f);
        Press("CommonDialog.Yes");
        Wait(0.5f);
        EXPECT_TRUE(isOver);
        ExpectField();
        EXPECT_FALSE(IsOpen(WindowIndex::CutsceneMenu));
    }
    Begin(1);
    // The routine is cut off in the middle, so the field has to be restored without its remaining
    // steps.
    playing.Stop();
    ExpectField();
    Begin(1);
    // Here the manager itself is shut down while a cutscene is still playing.
    CutsceneManager::GetInstance()->FinalizeManager();
    ExpectField();
}

TEST_F(FieldCutsceneTest, OneThatDoesNotExistIsOver) {
    Begin(77);
    EXPECT_TRUE(isOver);
    ExpectField();
}
