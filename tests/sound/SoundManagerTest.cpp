/*
 * Runs the SoundManager in a small scene and follows it through music, effects, voices and the
 * mixer. Requests go in through its functions, then Frames or Wait lets time pass, and the tests
 * read volumes, positions and states from the controllers that it keeps below its root objects.
 * Many expectations fall in the middle of a fade, so the waits and the tolerances belong together.
 * Controllers are used again and later removed, which is why tests hold them by Ref where they may
 * vanish.
 */
#include "core/settings/Config.h"
#include "engine/Camera.h"
#include "engine/Sound.h"
#include "sound/BGMController.h"
#include "sound/SEController.h"
#include "sound/SEGenerator.h"
#include "sound/SoundAnimationEventReceiver.h"
#include "sound/SoundManager.h"
#include "sound/SoundUtil.h"
#include "sound/VoiceController.h"
#include "tests/GameTest.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Zoz;

namespace {

// The fade row leads from track 10 at 120 BPM to track 20 at 90 BPM within one second. The first
// test counts on these numbers.
constexpr const char* kTables = R"({
    "SoundTable": {
        "1": {"0": {"mixerGroup": "SE", "playOnAwake": true}, "70": {"playOnAwake": true, "priority": 256}},
        "2": {"0": {"mixerGroup": "Voice"}}},
    "PartialData": {"SoundSyncFadeTable": {
        "0010-0020": {"fromId": 10, "fromBpm": 120, "toId": 20, "toBpm": 90, "fadeSecond": 1}}}
})";

class SoundManagerTest : public GameTest, public Tracked {
protected:
    // The master volume is part of the global settings: without this, the 0.009 that one test sets
    // would silence those after it.
    ~SoundManagerTest() override { Config::GetGameConfig().MasterVolume.Delete(); }

    BGMController* Music() const {  // the track that is heard, or about to be
        // While one track fades into another both are found, and the last is the newer. A test
        // that still needs the old one has to take it before the change.
        const auto tracks = sound.BgmRoot().GetScene().FindAll<BGMController>();
        return tracks.empty() ? nullptr : tracks.back();
    }
    std::size_t Effects() const { return sound.GetAllActiveSe(false).size(); }

    // Members are initialised in this order: the tables are loaded and the camera exists before
    // the SoundManager is added.
    const TestFolder folder;
    const MasterData data{kTables};
    SceneObject& eye = scene.Root().AddChild("Eye");
    Camera& camera = eye.Add<Camera>();
    SoundManager& sound = scene.Root().AddChild("Sound").Add<SoundManager>();
    std::vector<int> ended;
};

}  // namespace

// ---- Music

TEST_F(SoundManagerTest, OneTrackFadesIntoTheNext) {
    SoundManager::PlayBGM(10);
    Wait(0.3f);
    ASSERT_TRUE(sound._IsPlayingBGM());
    const Ref<BGMController> first = Music();
    // The second argument is a volume, yet asking again for the track that is playing leaves it at
    // 1.
    SoundManager::PlayBGM(10, 0.1f);
    EXPECT_EQ(first->loopSource->volume, 1);  // it is there already

    first->loopSource->Seek(10);
    SoundManager::PlayBGM(20);  // in time with the bar
    Frames();
    // 10 seconds at 120 BPM are 20 beats, and 20 beats at 90 BPM last 13.333 seconds.
    EXPECT_NEAR(Music()->loopSource->time, 13.333f, 0.05f);
    // Halfway through the fade of one second both tracks stand at half volume. After 1.1 seconds
    // the old one is gone, and its Ref has become empty.
    Wait(0.5f);
    EXPECT_NEAR(first->loopSource->volume, 0.5f, 0.06f);
    EXPECT_NEAR(Music()->loopSource->volume, 0.5f, 0.06f);
    Wait(0.6f);
    EXPECT_FALSE(first);
    EXPECT_EQ(Music()->loopSource->volume, 1);

    SoundManager::StopBGM(true, 0.1f);
    // The same track is asked for while it still fades out. The earlier stop mustn't end it after
    // all.
    SoundManager::PlayBGM(20);
    Wait(0.5f);
    EXPECT_TRUE(sound._IsPlayingBGM());
}

TEST_F(SoundManagerTest, MusicGoesOnWhereABattleHasBrokenItOff) {
    SoundManager::PlayBGM(3);
    Wait(0.3f);
    Music()->loopSource->Seek(7);
    // Unlike PlayBGM, this keeps the place of the track that it breaks off, here 7 seconds.
    SoundManager::PlayStateBGM(7);
    Wait(0.5f);
    EXPECT_EQ(Music()->bgmId, 7);
    SoundManager::PlayBGM(3);
    Frames();
    EXPECT_NEAR(Music()->loopSource->time, 7, 0.05f);
    // An ordinary change keeps no place, and the one kept before was used up by the first return,
    // so track 3 begins at 0.
    SoundManager::PlayBGM(7);
    Wait(0.5f);
    SoundManager::PlayBGM(3);  // that was once
    Frames();
    EXPECT_NEAR(Music()->loopSource->time, 0, 0.05f);
}

TEST_F(SoundManagerTest, MusicThatIsPausedOrMutedComesBack) {
    SoundManager::PlayBGM(3, 0.5f);
    Wait(0.3f);
    // The reference holds for the whole test because track 3 is never replaced, just paused, muted
    // and resumed.
    auto& source = *Music()->loopSource;
    SoundManager::PauseBGM(true, 1);
    Wait(0.5f);
    SoundManager::UnPauseBGM(false);  // in the middle of its fade
    // Longer than the rest of the fade, to show that the broken-off fade doesn't go on pulling the
    // volume down to 0.
    Wait(1);
    EXPECT_EQ(source.volume, 0.5f);
    SoundManager::UnPauseBGM(true);  // nobody has paused it
    SoundManager::SetMuteAtPcFocus(false);
    Frames();
    EXPECT_EQ(source.volume, 0.5f);
    SoundManager::PauseBGM(true, 0.1f);
    Wait(0.3f);
    SoundManager::SetMuteAtTemporary(true);
    // Pausing and muting are kept apart: the end of the mute doesn't make a paused track audible.
    SoundManager::SetMuteAtTemporary(false);
    EXPECT_EQ(source.volume, 0);
    SoundManager::UnPauseBGM(false);
    // The other way round, the pause has ended but the mute holds the volume at 0.
    SoundManager::SetMuteAtTemporary(true);
    EXPECT_EQ(source.volume, 0);
    SoundManager::SetMuteAtTemporary(false);
    EXPECT_EQ(source.volume, 1);  // that of the settings
    sound.SetTempBgmVolumeRate(0.25f);
    EXPECT_EQ(source.volume, 0.25f);
    SoundManager::PauseBGM(true, 0.1f);
    Wait(0.3f);
    SoundManager::PlayBGM(3);  // whoever asks for it wants to hear it
    Wait(1.1f);
    // The rate of 0.25 outlasts the pause and the new request, and the track is still the same
    // source.
    EXPECT_EQ(source.volume, 0.25f);
}

TEST(SoundUtil, FindsTheSamePlaceInABar) {
    // 10 seconds at 120 BPM are 20 beats and 16 seconds at 90 BPM are 24. In bars of four beats
    // both are the start of a bar. Without a tempo there is no place to find, and the result is
    // empty.
    EXPECT_FLOAT_EQ(*SoundUtil::CrossFadeSeekTime(120, 90, 1, 10), 16);
    EXPECT_FALSE(SoundUtil::CrossFadeSeekTime(0, 90, 0, 10));
}

// ---- Effects

TEST_F(SoundManagerTest, AnEffectAskedForAHundredTimesSoundsTwice) {
    for (int i = 0; i < 100; ++i)
        SoundManager::OneShotSE(50);
    SoundManager::OneShotSE(60);
    Frames();
    // Two of the hundred requests for 50 and the single one for 60: the limit holds for a sound,
    // not for the total.
    EXPECT_EQ(Effects(), 3u);
    Wait(1);
    EXPECT_EQ(Effects(), 0u);
    // Counts the objects that are kept for reuse, though none of them is sounding now. Left idle
    // for long enough, they are removed.
    const std::size_t objects = sound.SeRoot().Children().size();
    SoundManager::OneShotSE(50);
    Frames();
    EXPECT_EQ(sound.SeRoot().Children().size(), objects);  // one of them serves again
    Wait(45);
    EXPECT_TRUE(sound.SeRoot().Children().empty());
}

TEST_F(SoundManagerTest, WhatNobodyHearsIsntPlayed) {
    const auto plays = [&](float volume, Vector3 place, bool enableListener) {
        SoundManager::OneShotSE(50, place, "", volume, 1, enableListener);
        Frames();
        const bool played = Effects() > 0;
        // Clears the effects after the result is read, so that the next call starts from none.
        sound.StopAllSe();
        return played;
    };
    EXPECT_TRUE(plays(1, {40, 0, 0}, true));
    // The camera is at the origin, and 40 is the farthest distance that is still played. Without
    // the listener distance doesn't count, but a volume of 0.004 is too low even then.
    EXPECT_FALSE(plays(1, {40.1f, 0, 0}, true));
    EXPECT_TRUE(plays(1, {400, 0, 0}, false));
    EXPECT_FALSE(plays(0.004f, {}, false));
    sound.IsDisabledSeCulling = true;
    EXPECT_TRUE(plays(1, {400, 0, 0}, true));
    Config::GetGameConfig().MasterVolume.SetValue(0.009f);
    // Culling is still switched off here, so it is the master volume alone that keeps the effect
    // from playing.
    EXPECT_FALSE(plays(1, {}, false));
}

TEST_F(SoundManagerTest, ALoopFollowsItsObjectAndFadesWithIt) {
    auto& parent = scene.Root().AddChild("Ship");
    parent.SetPosition({10, 0, 0});
    auto& bell = parent.AddChild("Bell");
    Ref<SEController> loop;
    SoundManager::LoopSE(50, bell, 1, 1, true, SoundManager::SoundKind::None,
                         {this, [&](Ref<SEController> started) { loop = started; }});
    // Moves the parent and not the bell itself: the loop has to follow the position in the world.
    parent.SetPosition({20, 0, 0});
    Wait(1);  // longer than the sound
    ASSERT_TRUE(loop && loop->Source->IsPlaying());
    EXPECT_EQ(loop->GetObject().Position(), Vector3(20, 0, 0));
    // Switching the bell off starts a fade of about one second: half the volume is left after 0.5
    // seconds, and after 1.1 the loop's own object is off too. The Ref stays valid, since the
    // object is kept.
    bell.SetActive(false);
    Wait(0.5f);
    EXPECT_NEAR(loop->Source->volume, 0.5f, 0.06f);
    Wait(0.6f);
    EXPECT_FALSE(loop->GetObject().IsActive());
}

TEST_F(SoundManagerTest, OnlyTheNearestOfManyLoopsAreHeard) {
    std::vector<Ref<SEController>> loops;
    for (int i = 0; i < 8; ++i) {
        auto& place = scene.Root().AddChild("Fire");
        place.SetPosition({static_cast<float>(i), 0, 0});
        SoundManager::LoopSE(70, place, 1, 1, true, SoundManager::SoundKind::None,
                             {this, [&](Ref<SEController> started) { loops.push_back(started); }});
    }
    const auto heard = [&] {
        std::string text;
        for (const auto& loop : loops)
            text += loop->Source->IsPlaying() ? 'x' : '-';
        return text;
    };
    Frames(2);
    // The fires stand at 0 to 7 and the camera at 0, so the six nearest are 0 to 5. From 7 the six
    // nearest are 2 to 7.
    EXPECT_EQ(heard(), "xxxxxx--");
    eye.SetPosition({7, 0, 0});
    Frames(2);
    EXPECT_EQ(heard(), "--xxxxxx");
    // Loop 0 is out of hearing. Its object is given free so that the next loop can take it over.
    auto& silent = loops[0]->GetObject();
    silent.SetActive(false);
    auto& here = scene.Root().AddChild("Fire");
    here.SetPosition({7, 0, 0});
    SoundManager::LoopSE(70, here, 1, 1, true, SoundManager::SoundKind::None, {});
    Frames(2);
    EXPECT_TRUE(silent.IsActive());  // it serves the new one
    // The first letter now stands for the new fire at 7, which takes one of the six places and
    // pushes out the one at 2.
    EXPECT_EQ(heard(), "x--xxxxx");
}

TEST_F(SoundManagerTest, ObjectsAndClipsMakeSounds) {
    auto& object = scene.Root().AddChild("Mill");
    // The object stays off until the fields are set, so that the generator starts with its id and
    // delay.
    object.SetActive(false);
    auto& generator = object.Add<SEGenerator>();
    generator.m_id = 5;
    generator.m_delayTime = 0.2f;
    object.SetActive(true);
    // The delay runs in game time: a second of waiting at scale 0 doesn't use up any of the 0.2
    // seconds.
    Time::SetScale(0);
    Wait(1);
    EXPECT_EQ(Effects(), 0u);
    Time::SetScale(1);
    Wait(0.25f);
    EXPECT_EQ(Effects(), 1u);

    SoundManager::PlayBGM(3);
    Wait(0.3f);
    auto& receiver = object.Add<SoundAnimationEventReceiver>();
    receiver.PlaySE("60,0.8");
    // A clip's text needs three parts and a number as its id. Anything else is passed over without
    // a sound.
    receiver.PlaySE("loud,1,1");
    EXPECT_EQ(Effects(), 1u);
    receiver.PlaySE("60,0.8,1.2");
    EXPECT_EQ(Effects(), 2u);
    receiver.PlayBGM(200);
    receiver.PlayBGM(300);
    // Two tracks were started by the receiver, but switching it off leads back to 3, which played
    // before the first of them, and not to 200.
    object.SetActive(false);
    EXPECT_EQ(sound.PlayBGMID, 3);
    object.SetActive(true);
    receiver.PlayBGM(200);
    SoundManager::PlayBGM(7);  // somebody else's, which stays
    object.SetActive(false);
    EXPECT_EQ(sound.PlayBGMID, 7);
}

// ---- Voices

TEST_F(SoundManagerTest, EachVoiceEndsOnce) {
    const SoundManager::OnFinishVoice onEnd(this, [this](Ref<SceneObject>, int id) { ended.push_back(id); });
    auto& speaker = scene.Root().AddChild("Speaker");
    sound.PlayVoice(5, 1, speaker, onEnd);
    // Without a speaker a voice plays all the same. Both have the id 5, but the controllers are
    // separate.
    sound.PlayVoice(5, 1, {}, onEnd);
    Frames(2);
    const auto voices = scene.FindAll<VoiceController>();
    ASSERT_EQ(voices.size(), 2u);
    EXPECT_EQ(voices[0]->Source->volume, 0.5f);
    speaker.SetPosition({3, 0, 0});
    Frames(2);
    EXPECT_EQ(voices[0]->GetObject().Position(), Vector3(3, 0, 0));
    sound.StopVoice(5);
    // One of the two ends at once and reports it. The other report follows within the wait, and
    // neither comes twice.
    EXPECT_EQ(ended.size(), 1u);
    Wait(2.2f);
    EXPECT_EQ(ended.size(), 2u);
    sound.PlayVoice(5, 1, {}, onEnd);  // by the same object
    // Still two objects, counting those that are switched off: the third voice took over one that
    // had finished.
    EXPECT_EQ(scene.FindAll<VoiceController>(true).size(), 2u);
    Wait(15);
    EXPECT_EQ(ended.size(), 3u);
    EXPECT_TRUE(sound.VoiceRoot().Children().empty());

    SoundManager::SetMuteAtTemporary(true);
    // Its end is reported although nothing was heard, so a caller that waits for the voice can go
    // on.
    sound.PlayVoice(6, 1, {}, onEnd);  // never begins
    Frames(2);
    EXPECT_EQ(ended.size(), 4u);
}

// ---- The mixer

TEST_F(SoundManagerTest, TheMixerFollowsTheSettings) {
    const auto mixer = sound.Mixer();
    const auto master = [&] { return mixer->GetFloat("MasterVolume"); };
    // The rate is kept within 0 and 1 and then spread evenly over -80 to -4 decibels: 0.5 gives
    // -80 + 0.5 * 76 = -42, while -0.1 counts as 0 and 2 as 1.
    for (const auto& [rate, decibels] : {std::pair(1.0f, -4.0f), {0.5f, -42.0f}, {-0.1f, -80.0f}, {2.0f, -4.0f}}) {
        sound.SetMasterVolumeRate(rate);
        EXPECT_FLOAT_EQ(master(), decibels) << rate;
    }
    SoundManager::Mute();
    // Muting is a state and isn't counted: a single Unmute ends both calls. The rate set meanwhile
    // is kept and applied then.
    SoundManager::Mute();
    sound.SetMasterVolumeRate(0.5f);
    EXPECT_EQ(master(), -80);
    SoundManager::Unmute();
    EXPECT_FLOAT_EQ(master(), -42);

    for (const auto* name : {"Default", "RaidBoss", "unknown"})
        SoundManager::ChangeMixerSnapshot(name, 1);
    // An unknown name changes neither the current snapshot nor the one before it. Going back swaps
    // these two, so going back twice ends at RaidBoss again.
    EXPECT_EQ(mixer->Snapshot(), "RaidBoss");
    SoundManager::ChangeBackMixerSnapshot(1);
    EXPECT_EQ(mixer->Snapshot(), "Default");
    SoundManager::ChangeBackMixerSnapshot(1);
    EXPECT_EQ(mixer->Snapshot(), "RaidBoss");
}
