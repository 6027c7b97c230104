#include "ObjectAnimationSetting.h"

#include "engine/ComponentType.h"
#include "engine/Random.h"

COMPONENT(ObjectAnimationSetting);

float ObjectAnimationSetting::GetSpeed() const {
    return Random::Range(randomMinSpeed.Get(), randomMaxSpeed.Get());
}

void ObjectAnimationSetting::OnFirstFrame() {
    auto* animation = target ? target.Get() : GetObject().Find<Animation>();
    const auto state = animation ? animation->GetState({}) : nullptr;
    if (!state)
        return;
    if (randomMinStartTimeRate != 0 || randomMaxStartTimeRate != 0)
        state->time = state->Length() * Random::Range(randomMinStartTimeRate.Get(), randomMaxStartTimeRate.Get());
    if (randomMinSpeed != 1 || randomMaxSpeed != 1)
        state->speed = GetSpeed();
}
