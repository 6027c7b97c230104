/*
 * Checks how sounds, effects and mixers follow their clips and texts. Time moves only through
 * scene.Frame, so each expected position is a sum of the frame lengths before it. The loader, the
 * file limit and the event list of effects are static and outlast a test, which is why the tests
 * undo what they change there.
 */
#include "engine/Effects.h"
#include "engine/Sound.h"
#include "tests/models/story/StoryTest.h"

using PlayableTest = StoryTest;

TEST_F(PlayableTest, ASoundLastsAsLongAsItsClip) {
    auto& source = root.AddChild("sound").Add<AudioSource>();
    source.clip = Shared<AudioClip>::Make(1.0f, 1000);
    source.pitch = 2;
    Time::SetScale(0);  // the game stands still, its music doesn't
    source.PlayDelayed(0.5f);
    scene.Frame(0.25f);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_EQ(source.time, 0);
    // Of this half second 0.25 still belongs to the delay. The other 0.25 plays at pitch 2 and
    // gives 0.5 seconds of the clip, or 500 samples.
    scene.Frame(0.5f);
    EXPECT_EQ(source.TimeSamples(), 500);
    source.Pause();
    scene.Frame(10);
    EXPECT_FALSE(source.IsPlaying());
    source.UnPause();
    scene.Frame(0.2f);
    EXPECT_TRUE(source.IsPlaying());
    scene.Frame(0.1f);
    EXPECT_FALSE(source.IsPlaying());
    source.loop = true;
    source.Play();
    // At pitch 2 this makes 2.5 seconds: two whole rounds and half of a third.
    scene.Frame(1.25f);
    EXPECT_EQ(source.TimeSamples(), 500);
    source.GetObject().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
}

namespace {
struct Listener : Tracked {
    void OnEvent(const EffectEvent& event) {
        Tell(event.object->name + ":" + event.kind + ":" + std::to_string(static_cast<int>(event.numbers.at(0))));
    }
};
}  // namespace

TEST_F(PlayableTest, AnEffectTellsWhatItsClipHolds) {
    Assets::AddFactory("test/", "spark.anim", [](std::string_view) -> Shared<Asset> {
        return AnimationClip::FromText("length 1\ncall 0 se 60001282 1\ncall 1 shake 3\n");
    });
    Listener listener;
    EffectInstance::onEvent.Add(&listener, &Listener::OnEvent);
    auto& object = root.AddChild("spark");
    // The object sleeps until clip and loop are set, because the effect starts when it becomes
    // active.
    object.SetActive(false);
    auto& effect = object.Add<EffectInstance>();
    effect.clip = "test/spark.anim";
    effect.loop = true;
    object.SetActive(true);
    scene.Frame(0.5f);
    EXPECT_EQ(Told(), "spark:se:60001282");
    // Leads from 0.5 to 1.25, past the call at 1 and, in the next round, past the call at 0 again.
    scene.Frame(0.75f);
    EXPECT_EQ(Told(), "spark:shake:3 spark:se:60001282");
    effect.loop = false;
    scene.Frame(1);
    EXPECT_EQ(Told(), "spark:shake:3");
    EXPECT_FALSE(effect.IsPlaying());
    EffectInstance::onEvent.Remove(&listener, &Listener::OnEvent);
}

TEST_F(PlayableTest, EffectsShareTheirFilesAsLongAsThereIsRoom) {
    // Static, as the loader below counts in it without capturing anything.
    static int loads, runs;
    loads = 0;
    const std::string run = std::to_string(++runs);  // files outlive a test
    const auto before = std::exchange(EffectInstance::loadFile, [](const std::string& name) {
        ++loads;
        return name.starts_with("missing") ? nullptr
                                           : Shared<TextAsset>::Make(name.starts_with("broken") ? "?" : "length 2");
    });
    EffectInstance::SetMostFiles(2);
    const auto play = [&](const char* name) -> EffectInstance& {
        auto& object = root.AddChild(name);
        object.SetActive(false);
        object.Add<EffectInstance>().clip = name + run;
        object.SetActive(true);
        return object.Get<EffectInstance>();
    };
    EXPECT_EQ(play("a").Length(), 2);
    play("a");
    EXPECT_EQ(loads, 1);
    play("b");
    play("a");
    play("c");  // in the place of b, which was used least recently
    // The second a came from the shared file. Playing a once more after b made b the older of the
    // two, so b had to make room for c.
    EXPECT_TRUE(EffectInstance::IsFileLoaded("a" + run) && EffectInstance::IsFileLoaded("c" + run));
    EXPECT_FALSE(EffectInstance::IsFileLoaded("b" + run));
    // A text that can't be read and a file that isn't there both leave an effect with a length of
    // 1.
    EXPECT_EQ(play("broken").Length(), 1);
    EXPECT_EQ(play("missing").Length(), 1);
    EXPECT_FALSE(EffectInstance::IsFileLoaded("missing" + run));

    // No frame runs in this test, so nothing started earlier has played to its end. Switching one
    // off makes room for another.
    auto& last = play("a");
    EXPECT_TRUE(last.IsPlaying());
    EXPECT_FALSE(play("a").IsPlaying());  // there are enough
    last.GetObject().SetActive(false);
    EXPECT_TRUE(play("a").IsPlaying());
    EffectInstance::SetMostFiles(150);
    EffectInstance::loadFile = before;
}

TEST(AudioMixer, ChangesBetweenTheSnapshotsThatItHas) {
    const auto mixer =
        AudioMixer::FromText("group SE\ngroup Voice\nvalue MasterVolume -4\nsnapshot Default\nsnapshot Raid");
    EXPECT_EQ(mixer->Snapshot(), "Default");
    EXPECT_TRUE(mixer->TransitionTo("Raid", 1));
    EXPECT_FALSE(mixer->TransitionTo("Finish", 1));
    // The new snapshot is named at once, though the change takes a second; the refused one has
    // altered nothing.
    EXPECT_EQ(mixer->Snapshot(), "Raid");
    EXPECT_EQ(mixer->FindGroup("Voi"), "Voice");
    EXPECT_TRUE(mixer->SetFloat("MasterVolume", -80));
    EXPECT_FALSE(mixer->SetFloat("Treble", 1));
    EXPECT_EQ(mixer->GetFloat("MasterVolume"), -80);
    EXPECT_THROW(AudioMixer::FromText("loud"), std::runtime_error);
}
