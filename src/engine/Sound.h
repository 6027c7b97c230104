#pragma once
#include <functional>
#include <map>

#include "Assets.h"
#include "Playable.h"

// What is heard of a sound. The thread of the sound device reads it, so nothing changes it any more.
struct SoundSamples {
    int frequency = 48'000, channels = 1;
    std::vector<float> values;  // of all channels, one moment after the other
    int Frames() const { return static_cast<int>(values.size()) / channels; }
};

// A recorded sound. Its samples are read or made beside the game, once something plays it; without any it is silent and
// lasts all the same.
class AudioClip : public Asset {
public:
    using Maker = std::function<SoundSamples()>;  // on another thread: it touches nothing that the game uses

    explicit AudioClip(float length, int frequency = 44'100, Maker maker = {});
    static Shared<AudioClip> FromBytes(std::string bytes);  // of a sound file; silent when it can't be read

    int Samples() const { return static_cast<int>(length * static_cast<float>(frequency)); }
    std::shared_ptr<const SoundSamples> Sound();  // null as long as there is nothing to hear
    bool IsComing() const { return making_ != nullptr; }

    const float length;   // in seconds
    const int frequency;  // samples a second

private:
    struct Making;
    std::shared_ptr<Making> making_;
    std::shared_ptr<const SoundSamples> sound_;
};
bool ParseSetting(Shared<AudioClip>& value, std::string_view text);  // in a layout: its seconds, or a file

// Plays a sound from where its object stands. The game's time scale doesn't touch it.
class AudioSource : public Playable {
public:
    enum class Rolloff { Logarithmic, Linear, Custom };

    Setting<Shared<AudioClip>> clip{"clip"};
    Setting<float> volume{"volume", 1}, pitch{"pitch", 1};
    Setting<int> priority{"priority", 128};            // 0 is heard first, 256 last
    Setting<std::string> mixerGroup{"mixerGroup"};     // which part of the mixer it goes through
    Setting<float> stereoPan{"stereoPan"};             // -1 left, 1 right
    Setting<float> spatialBlend{"spatialBlend"};       // 0 everywhere the same, 1 from its place
    Setting<float> reverbZoneMix{"reverbZoneMix", 1};  // how much of it comes back where there is an echo
    Setting<float> dopplerLevel{"dopplerLevel", 1};    // how much higher it sounds when it comes nearer
    Setting<float> spread{"spread"};                   // degrees that it comes from; 180: from all around
    Setting<Rolloff> rolloff{"rolloff"};
    Setting<float> minDistance{"minDistance", 1}, maxDistance{"maxDistance", 500};
    float distanceScale = 1;  // of the last one, for places where sounds carry further

    ~AudioSource() override;
    float Length() const override { return clip.Get() ? clip.Get()->length : 0; }
    int TimeSamples() const;
    void SetTimeSamples(int samples);
    void Seek(float seconds);  // a loop begins anew behind its end

    static const std::vector<AudioSource*>& AllShown();

private:
    void OnShown() override;
    void OnHidden() override;
    float Speed() const override { return pitch; }
    bool IgnoresTimeScale() const override { return true; }
};

// Where the player's ears are: on the main camera.
class AudioListener : public Component {};

// Volumes that many sources share, with named states of the whole desk. As a file, "NAME.mixer", a line each:
//
//     group Voice
//     snapshot RaidBoss BGM=-3 Ambient=-80   the first one holds at the start; groups that it doesn't name are at 0 dB
//     snapshot Gorge Echo=-12                the walls give that much back; else nothing
//     value MasterVolume -4                  what code may set
class AudioMixer : public Asset {
public:
    static Shared<AudioMixer> FromText(std::string_view text);  // throws std::runtime_error

    // From now on all sources go through it.
    void Use() { current_ = this; }
    static AudioMixer* Current() { return current_.Get(); }

    bool HasSnapshot(const std::string& name) const { return snapshots_.contains(name); }
    const std::string& Snapshot() const { return snapshot_; }   // the one that it has changed to, or is changing to
    bool TransitionTo(const std::string& name, float seconds);  // false without such a snapshot
    void Advance(float seconds);                                // on its way there
    // The first group whose name holds the text; empty when there is none.
    std::string FindGroup(std::string_view text) const;
    float Volume(const std::string& group) const;         // a factor, with the master volume; also for no group
    float Echo() const;                                   // a factor
    bool SetFloat(const std::string& name, float value);  // false for a value that it doesn't have
    float GetFloat(const std::string& name) const;

private:
    using Volumes = std::map<std::string, float, std::less<>>;  // in decibels
    float Decibels(const std::string& group) const;
    std::vector<std::string> groups_;
    std::map<std::string, Volumes> snapshots_;
    Volumes values_, before_;
    std::string snapshot_;
    float transitionSeconds_ = 0, passed_ = 0;
    static inline Ref<AudioMixer> current_;
};
