#include "Sound.h"

#include <algorithm>
#include <sstream>

#include "ComponentType.h"

COMPONENT(AudioSource);
COMPONENT(AudioListener);

bool ParseSetting(Shared<AudioClip>& value, std::string_view text) {
    float length = 0;
    if (!ParseSetting(length, text) || length < 0)
        return false;
    value = Shared<AudioClip>::Make(length);
    return true;
}

int AudioSource::TimeSamples() const {
    return clip.Get() ? static_cast<int>(time * static_cast<float>(clip.Get()->frequency)) : 0;
}
void AudioSource::SetTimeSamples(int samples) {
    time = clip.Get() ? static_cast<float>(samples) / static_cast<float>(clip.Get()->frequency) : 0;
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
        if (what == "group" && words >> name)
            mixer->groups_.push_back(name);
        else if (what == "snapshot" && words >> name)
            mixer->snapshots_.push_back(name);
        else if (what == "value" && words >> name >> value)
            mixer->values_[name] = value;
        else
            throw std::runtime_error("'" + line + "' belongs to no mixer");
    }
    if (!mixer->snapshots_.empty())
        mixer->snapshot_ = mixer->snapshots_[0];
    return mixer;
}

bool AudioMixer::HasSnapshot(const std::string& name) const {
    return std::find(snapshots_.begin(), snapshots_.end(), name) != snapshots_.end();
}
bool AudioMixer::TransitionTo(const std::string& name, float seconds) {
    if (!HasSnapshot(name))
        return false;
    snapshot_ = name;
    transitionSeconds_ = seconds;
    return true;
}

std::string AudioMixer::FindGroup(std::string_view text) const {
    const auto found = std::find_if(groups_.begin(), groups_.end(),
                                    [text](const std::string& group) { return group.find(text) != group.npos; });
    return found == groups_.end() ? "" : *found;
}

bool AudioMixer::SetFloat(const std::string& name, float value) {
    const auto found = values_.find(name);
    if (found != values_.end())
        found->second = value;
    return found != values_.end();
}
float AudioMixer::GetFloat(const std::string& name) const {
    const auto found = values_.find(name);
    return found == values_.end() ? 0 : found->second;
}
