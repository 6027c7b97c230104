#include <gtest/gtest.h>

#include <cmath>

#include "engine/AppFolders.h"
#include "engine/Camera.h"
#include "engine/Scene.h"
#include "engine/Sound.h"
#include "engine/SoundFile.h"
#include "engine/SoundMixer.h"
#include "engine/SoundOutput.h"
#include "tests/WaitFor.h"

namespace {

std::shared_ptr<const SoundSamples> Steady(float value, int frames = 48'000) {
    return std::make_shared<SoundSamples>(
        SoundSamples{48'000, 1, std::vector<float>(static_cast<std::size_t>(frames), value)});
}

std::vector<float> Heard(auto& mixer, int moments = 480) {
    std::vector<float> pairs(static_cast<std::size_t>(2 * moments));
    mixer.Mix(pairs);
    return pairs;
}

}  // namespace

TEST(SoundMixer, AddsWhatPlaysAndFadesWhatEnds) {
    SoundMixer mixer;
    const auto sound = Steady(0.25f);
    mixer.SetVoices({{1, sound, 0, 1, 1, 0, false}, {2, sound, 0, 1, 1, 0.5f, false}});
    EXPECT_NEAR(Heard(mixer)[0], 0, 0.01f);  // from silence, without a click
    const auto both = Heard(mixer);
    EXPECT_FLOAT_EQ(both[100], 0.5f);
    EXPECT_FLOAT_EQ(both[101], 0.125f);
    mixer.SetVoices({{2, sound, 0.02, 1, 1, 0.5f, false}});
    const auto fading = Heard(mixer);
    EXPECT_GT(fading[0], 0.45f);
    EXPECT_NEAR(fading[958], 0.25f, 0.01f);
}

TEST(SoundMixer, GoesOnByItselfAndIsMovedWhenItIsFarOff) {
    auto rising = std::make_shared<SoundSamples>(SoundSamples{48'000, 1, std::vector<float>(48'000)});
    for (std::size_t i = 0; i < rising->values.size(); ++i)
        rising->values[i] = static_cast<float>(i) / 48'000;
    SoundMixer mixer;
    const auto say = [&](double time) { mixer.SetVoices({{1, rising, time, 1, 1, 1, true}}); };
    say(0);
    Heard(mixer, 4800);
    say(0.05);  // the scene is 0.05 s behind: nobody hears that
    EXPECT_NEAR(Heard(mixer, 4800)[0], 0.1f, 0.001f);
    say(0.5);
    EXPECT_NEAR(Heard(mixer, 4800)[0], 0.5f, 0.001f);
    for (int i = 0; i < 5; ++i)
        Heard(mixer, 4800);  // the game is busy, and the loop begins anew
    EXPECT_NEAR(Heard(mixer, 4800)[0], 0.1f, 0.01f);
    say(3.25);  // some rounds further, and near all the same
    EXPECT_NEAR(Heard(mixer, 4800)[0], 0.2f, 0.01f);
}

TEST(SoundMixer, WallsGiveBackWhatReachesThem) {
    SoundMixer mixer;
    const auto clap = Steady(0.5f, 480);
    mixer.SetVoices({{1, clap, 0, 1, 1, 1, false, 1}});
    Heard(mixer);
    const auto loudness = [&] {
        double sum = 0;
        for (const float value : Heard(mixer, 9600))
            sum += std::abs(value);
        return sum / 9600;
    };
    const double soon = loudness(), later = loudness();
    EXPECT_GT(soon, 0.01);
    EXPECT_GT(later, 0.0001);
    EXPECT_LT(later, soon / 2);
    for (int i = 0; i < 20; ++i)
        loudness();
    EXPECT_EQ(loudness(), 0);
    mixer.SetVoices({{2, clap, 0, 1, 1, 1, false}});
    Heard(mixer);
    EXPECT_EQ(loudness(), 0);  // in the open
}

class SoundOutputTest : public testing::Test {
protected:
    SoundOutputTest() {
        scene.Root().AddChild("Eye").Add<Camera>();
        source.spatialBlend = 1;
        source.rolloff = AudioSource::Rolloff::Linear;
        source.maxDistance = 11;
        source.loop = true;
    }
    void Play(float (*valueAt)(int moment)) {
        source.clip = Shared<AudioClip>::Make(10.0f, 48'000, [valueAt] {
            SoundSamples samples{48'000, 1, std::vector<float>(480'000)};
            for (int i = 0; i < samples.Frames(); ++i)
                samples.values[static_cast<std::size_t>(i)] = valueAt(i);
            return samples;
        });
        source.Play();
        ASSERT_TRUE(WaitFor([&] { return source.clip.Get()->Sound() != nullptr; }));
    }

    Scene scene;
    SoundOutput output{scene, false};
    AudioSource& source = scene.Root().AddChild("Bird").Add<AudioSource>();
};

TEST_F(SoundOutputTest, SoundsComeFromTheirPlace) {
    Play([](int) { return 0.5f; });
    const auto hear = [&](Vector3 place) {
        source.GetObject().SetPosition(place);
        scene.Frame(0.01f);
        Heard(output);
        const auto pairs = Heard(output);
        return std::pair(pairs[900], pairs[901]);
    };
    EXPECT_EQ(hear({0, 0, 0.5f}), std::pair(0.5f, 0.5f));
    const auto [left, right] = hear({6, 0, 0});
    EXPECT_NEAR(left, 0, 0.001f);
    EXPECT_NEAR(right, 0.25f, 0.001f);
    source.spread = 180;
    const auto [around, too] = hear({6, 0, 0});
    EXPECT_NEAR(around, too, 0.001f);
    EXPECT_EQ(hear({0, 0, 20}), std::pair(0.0f, 0.0f));
}

TEST_F(SoundOutputTest, WhatComesNearerSoundsHigher) {
    Play([](int moment) { return moment / 48 % 2 ? 0.5f : -0.5f; });  // 500 times a second
    source.maxDistance = 1000;
    const auto hear = [&](float speed, float level) {  // how often it swings in a second
        source.dopplerLevel = level;
        float place = 100;
        int swings = 0;
        for (int frame = 0; frame < 120; ++frame, place += speed / 100) {
            source.GetObject().SetPosition({0, 0, place});
            scene.Frame(0.01f);
            const auto pairs = Heard(output);
            for (std::size_t i = 2; frame >= 20 && i < pairs.size(); i += 2)
                swings += pairs[i - 2] < 0 && pairs[i] >= 0;
        }
        return swings;
    };
    EXPECT_NEAR(hear(0, 1), 500, 8);
    EXPECT_NEAR(hear(-34.3f, 1), 555, 8);
    EXPECT_NEAR(hear(34.3f, 1), 455, 8);
    EXPECT_NEAR(hear(-34.3f, 0), 500, 8);
}

TEST(SoundFile, IsReadWholeAndNeverTrusted) {
    const std::string film = Files::Read(AppFolders::Content() / "online/movies/Start.mp4");
    EXPECT_NEAR(ReadSoundForm(film).seconds, 7, 0.2f);
    const SoundSamples samples = ReadSoundSamples(film);
    EXPECT_NEAR(static_cast<float>(samples.Frames()) / static_cast<float>(samples.frequency), 7, 0.2f);
    EXPECT_GT(*std::max_element(samples.values.begin(), samples.values.end()), 0.1f);

    EXPECT_EQ(ReadSoundForm("no sound").seconds, 0);
    EXPECT_THROW(ReadSoundSamples("no sound"), std::runtime_error);
    for (std::size_t size = 0; size < film.size(); size += film.size() / 9)
        try {  // cut off anywhere
            ReadSoundSamples(film.substr(0, size));
        } catch (const std::runtime_error&) {
        }
}

TEST(AudioMixer, GlidesToTheVolumesOfASnapshot) {
    const auto mixer = AudioMixer::FromText("group SE\ngroup BGM\nsnapshot Default\nsnapshot Raid BGM=-20");
    mixer->TransitionTo("Raid", 1);
    mixer->Advance(0.5f);
    EXPECT_NEAR(mixer->Volume("BGM"), std::pow(10.0f, -0.5f), 0.001f);
    mixer->Advance(1);
    EXPECT_NEAR(mixer->Volume("BGM"), 0.1f, 0.001f);
    EXPECT_FLOAT_EQ(mixer->Volume("SE"), 1);
    EXPECT_THROW(AudioMixer::FromText("snapshot Raid BGM"), std::runtime_error);
}
