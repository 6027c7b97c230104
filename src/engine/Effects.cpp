#include "Effects.h"

#include <algorithm>
#include <sstream>

#include "ComponentType.h"

COMPONENT(ParticleSystem);
COMPONENT(EffectInstance);

void EffectInstance::OnShown() {
    if (!clip->empty() && !loaded_)
        loaded_ = std::dynamic_pointer_cast<AnimationClip>(Assets::Load(clip.Get()));
    kicked_.clear();
    Playable::OnShown();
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
