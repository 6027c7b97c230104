#include "Sound.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <sstream>

#include "Background.h"
#include "ComponentType.h"
#include "Log.h"
#include "SoundFile.h"

COMPONENT(AudioSource);
COMPONENT(AudioListener);

// ---- Clips

struct AudioClip::Making {
    Maker maker;
    std::future<SoundSamples> samples;
};

AudioClip::AudioClip(float length, int frequency, Maker maker)
    : length(length), frequency(frequency), making_(maker ? std::make_shared<Making>() : nullptr) {
    if (making_)
        making_->maker = std::move(maker);
}

Shared<AudioClip> AudioClip::FromBytes(std::string bytes) {
    const auto form = ReadSoundForm(bytes);
    if (form.seconds <= 0)
        return Shared<AudioClip>::Make(0.0f);
    return Shared<AudioClip>::Make(form.seconds, form.frequency,
                                   [bytes = std::move(bytes)] { return ReadSoundSamples(bytes); });
}

std::shared_ptr<const SoundSamples> AudioClip::Sound() {
    if (!making_)
        return sound_;
    if (making_->maker) {
        making_->samples = Background::Run(std::exchange(making_->maker, {}));
    } else if (Background::IsReady(making_->samples)) {
        try {
            sound_ = std::make_shared<SoundSamples>(making_->samples.get());
        } catch (...) {
            Log::Caught("sound");
        }
        making_ = nullptr;
    }
    return sound_;
}

bool ParseSetting(Shared<AudioClip>& value, std::string_view text) {
    float length = 0;
    if (text.find('/') != text.npos) {
        value = std::dynamic_pointer_cast<AudioClip>(Assets::Load(text));
        return static_cast<bool>(value);
    }
    if (!ParseSetting(length, text) || length < 0)
        return false;
    value = Shared<AudioClip>::Make(length);
    return true;
}

// ---- Sources

static std::vector<AudioSource*>& Shown() {
    static auto* sources = new std::vector<AudioSource*>;
    return *sources;
}
const std::vector<AudioSource*>& AudioSource::AllShown() {
    return Shown();
}

AudioSource::~AudioSource() {
    std::erase(Shown(), this);
}
void AudioSource::OnShown() {
    Shown().push_back(this);
    Playable::OnShown();
}
void AudioSource::OnHidden() {
    std::erase(Shown(), this);
    Playable::OnHidden();
}

int AudioSource::TimeSamples() const {
    return clip.Get() ? static_cast<int>(time * static_cast<float>(clip.Get()->frequency)) : 0;
}
void AudioSource::SetTimeSamples(int samples) {
    time = clip.Get() ? static_cast<float>(samples) / static_cast<float>(clip.Get()->frequency) : 0;
}
void AudioSource::Seek(float seconds) {
    time = loop && Length() > 0 ? Maths::Repeat(seconds, Length()) : std::max(seconds, 0.0f);
}

// ---- The mixer

static constexpr float kSilence = -80;  // decibels
static constexpr const char* kEcho = "Echo";

static float ToFactor(float decibels) {
    return decibels <= kSilence ? 0 : std::pow(10.0f, decibels / 20);
}

Shared<AudioMixer> AudioMixer::FromText(std::string_view text) {
    const auto mixer = Shared<AudioMixer>::Make();
    std::istringstream lines{std::string(text)};
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string what, name;
        float value = 0;
        if (!(words >> what) || what[0] == '#')
            continue;
        bool isRight = static_cast<bool>(words >> name);
        if (what == "group") {
            mixer->groups_.push_back(name);
        } else if (what == "snapshot") {
            if (mixer->snapshot_.empty())
                mixer->snapshot_ = name;
            auto& volumes = mixer->snapshots_[name];
            for (std::string volume; isRight && words >> volume;) {
                const auto equals = volume.find('=');
                isRight = equals != volume.npos && ParseSetting(value, std::string_view(volume).substr(equals + 1));
                volumes[volume.substr(0, equals)] = value;
            }
        } else if (what == "value" && words >> value) {
            mixer->values_[name] = value;
        } else {
            isRight = false;
        }
        if (!isRight)
            throw std::runtime_error("'" + line + "' belongs to no mixer");
    }
    return mixer;
}

bool AudioMixer::TransitionTo(const std::string& name, float seconds) {
    if (!HasSnapshot(name))
        return false;
    Volumes now;
    for (const std::string& group : groups_)
        now[group] = Decibels(group);
    now[kEcho] = Decibels(kEcho);
    before_ = std::move(now);
    snapshot_ = name;
    transitionSeconds_ = seconds;
    passed_ = 0;
    return true;
}
void AudioMixer::Advance(float seconds) {
    passed_ += seconds;
}

std::string AudioMixer::FindGroup(std::string_view text) const {
    const auto found = std::find_if(groups_.begin(), groups_.end(),
                                    [text](const std::string& group) { return group.find(text) != group.npos; });
    return found == groups_.end() ? "" : *found;
}

static float Of(const std::map<std::string, float, std::less<>>& volumes, const std::string& name) {
    const auto found = volumes.find(name);
    return found != volumes.end() ? found->second : name == kEcho ? kSilence : 0;
}
float AudioMixer::Decibels(const std::string& group) const {
    const auto snapshot = snapshots_.find(snapshot_);
    const float target = Of(snapshot == snapshots_.end() ? Volumes() : snapshot->second, group);
    return passed_ < transitionSeconds_ ? Maths::Lerp(Of(before_, group), target, passed_ / transitionSeconds_)
                                        : target;
}
float AudioMixer::Volume(const std::string& group) const {
    return ToFactor(GetFloat("MasterVolume")) * ToFactor(Decibels(group));
}

float AudioMixer::Echo() const {
    return ToFactor(Decibels(kEcho));
}

bool AudioMixer::SetFloat(const std::string& name, float value) {
    const auto found = values_.find(name);
    if (found != values_.end())
        found->second = value;
    return found != values_.end();
}
float AudioMixer::GetFloat(const std::string& name) const {
    return Of(values_, name);
}
