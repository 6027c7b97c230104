#include "ObjectAnimationSetting.h"

#include "engine/ComponentType.h"
#include "engine/ParseText.h"
#include "engine/Random.h"

COMPONENT(ObjectAnimationSetting);
COMPONENT(MonsterCallFlashBlend);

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

void MonsterCallFlashBlend::OnFirstFrame() {
    auto* box = GetObject().FindChild("RootBox");
    const auto* own = GetObject().Find<Animation>();
    const auto parts = SplitText(GetObject().name, '_');  // CA_101_0005
    if (!box || !own || parts.size() < 3)
        return;
    const std::string type(parts[1]), category(parts[2]), folder = "Chara/" + type + "/" + category + "/flashanim/";
    for (const std::string& name : {own->DefaultClip() + "_fb", "CA_" + type + "_" + category + "_99999_fb"}) {
        const auto clip = std::dynamic_pointer_cast<AnimationClip>(Assets::LoadFile(folder + name + ".anim"));
        if (!clip)
            continue;
        auto& extra = box->Require<Animation>();
        extra.AddClip(clip, name);
        extra.Play(name);
        return;
    }
}
