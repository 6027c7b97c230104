#pragma once
#include <map>

#include "Assets.h"
#include "Playable.h"

// A recorded sound. Nothing is heard: what plays it lasts as long as it does.
struct AudioClip : public Asset {
    explicit AudioClip(float length, int frequency = 44100) : length(length), frequency(frequency) {}
    int Samples() const { return static_cast<int>(length * static_cast<float>(frequency)); }

    const float length;   // in seconds
    const int frequency;  // samples a second
};
bool ParseSetting(Shared<AudioClip>& value, std::string_view text);  // in a layout: its seconds

// Plays a sound from where its object stands. The game's time scale doesn't touch it.
class AudioSource : public Playable {
public:
    enum class Rolloff { Logarithmic, Linear, Custom };

    Setting<Shared<AudioClip>> clip{"clip"};
    Setting<float> volume{"volume", 1}, pitch{"pitch", 1};
    Setting<int> priority{"priority", 128};         // 0 is heard first, 256 last
    Setting<std::string> mixerGroup{"mixerGroup"};  // which part of the mixer it goes through
    Setting<float> stereoPan{"stereoPan"};          // -1 left, 1 right
    Setting<float> spatialBlend{"spatialBlend"};    // 0 everywhere the same, 1 from its place
    Setting<float> reverbZoneMix{"reverbZoneMix", 1}, dopplerLevel{"dopplerLevel", 1}, spread{"spread"};
    Setting<Rolloff> rolloff{"rolloff"};
    Setting<float> minDistance{"minDistance", 1}, maxDistance{"maxDistance", 500};

    float Length() const override { return clip.Get() ? clip.Get()->length : 0; }
    int TimeSamples() const;
    void SetTimeSamples(int samples);

private:
    float Speed() const override { return pitch; }
    bool IgnoresTimeScale() const override { return true; }
};

// Where the player's ears are.
class AudioListener : public Component {};

// Volumes that many sources share, with named states of the whole desk. As a file, "NAME.mixer", a line each:
//
//     group Voice
//     snapshot RaidBoss           the first one holds at the start
//     value MasterVolume -4       what code may set
class AudioMixer : public Asset {
public:
    static Shared<AudioMixer> FromText(std::string_view text);  // throws std::runtime_error

    bool HasSnapshot(const std::string& name) const;
    const std::string& Snapshot() const { return snapshot_; }  // the one that it has changed to, or is changing to
    float TransitionSeconds() const { return transitionSeconds_; }
    bool TransitionTo(const std::string& name, float seconds);  // false without such a snapshot
    // The first group whose name holds the text; empty when there is none.
    std::string FindGroup(std::string_view text) const;
    bool SetFloat(const std::string& name, float value);  // false for a value that it doesn't have
    float GetFloat(const std::string& name) const;

private:
    std::vector<std::string> groups_, snapshots_;
    std::map<std::string, float> values_;
    std::string snapshot_;
    float transitionSeconds_ = 0;
};
