#include "Effects.h"

#include <algorithm>
#include <sstream>

#include "ComponentType.h"
#include "Log.h"

COMPONENT(ParticleSystem);
COMPONENT(EffectInstance);

// ---- Files that effects share

namespace {

constexpr std::size_t kEffectsPerFile = 4;
std::size_t mostFiles = 150, shownEffects = 0;

// The last one used stands last.
std::vector<std::pair<std::string, Shared<AnimationClip>>> files;

void KeepMostFiles() {
    if (files.size() > mostFiles)
        files.erase(files.begin(), files.end() - static_cast<std::ptrdiff_t>(mostFiles));
}

Shared<AnimationClip> Read(const std::string& name) {
    const auto file = EffectInstance::loadFile ? EffectInstance::loadFile(name) : nullptr;
    if (!file)
        return std::dynamic_pointer_cast<AnimationClip>(Assets::Load(name));
    try {
        return AnimationClip::FromText(file->bytes);
    } catch (const std::exception&) {
        Log::Caught("effect " + name);
        return nullptr;
    }
}

Shared<AnimationClip> Take(const std::string& name) {
    const auto found = std::find_if(files.begin(), files.end(), [&](const auto& file) { return file.first == name; });
    if (found != files.end()) {
        std::rotate(found, found + 1, files.end());
        return files.back().second;
    }
    auto clip = Read(name);
    if (clip) {  // what is missing now may be downloaded later
        files.emplace_back(name, clip);
        KeepMostFiles();
    }
    return clip;
}

}  // namespace

void EffectInstance::SetMostFiles(int count) {
    mostFiles = static_cast<std::size_t>(std::max(count, 1));
    KeepMostFiles();
}

bool EffectInstance::IsFileLoaded(const std::string& name) {
    return std::any_of(files.begin(), files.end(), [&](const auto& file) { return file.first == name; });
}

// ---- One effect

void EffectInstance::OnShown() {
    if (shownEffects >= kEffectsPerFile * mostFiles)
        return;
    isCounted_ = true;
    ++shownEffects;
    if (!clip->empty() && !loaded_)
        loaded_ = Take(clip);
    kicked_.clear();
    Playable::OnShown();
}

void EffectInstance::OnHidden() {
    Playable::OnHidden();
    Leave();
}
void EffectInstance::Leave() {
    if (std::exchange(isCounted_, false))
        --shownEffects;
}

float EffectInstance::Length() const {
    return loaded_ ? loaded_->length : duration;
}

void EffectInstance::KickTrigger(int trigger) {
    kicked_.push_back(trigger);
}
bool EffectInstance::IsKickedTrigger(int trigger) const {
    return std::find(kicked_.begin(), kicked_.end(), trigger) != kicked_.end();
}

void EffectInstance::OnPassed(float from, float to) {
    if (!loaded_)
        return;
    const Shared<AnimationClip> passed = loaded_;
    for (const auto& call : passed->calls) {
        if (call.time < from || call.time >= to)
            continue;
        EffectEvent event{GetObject(), call.handler, {}};
        std::istringstream numbers(call.text);
        for (double number = 0; numbers >> number;)
            event.numbers.push_back(number);
        onEvent.Raise(event);
    }
}
