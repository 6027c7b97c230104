#include "StandIns.h"

#include "StandInEffects.h"
#include "art/Icons.h"
#include "art/Models.h"
#include "art/Movements.h"
#include "engine/Effects.h"
#include "engine/SceneObject.h"
#include "engine/Sound.h"

namespace {

template <int tenths>
void FillSound(SceneObject& object) {
    object.Add<AudioSource>().clip = Shared<AudioClip>::Make(tenths / 10.0f);
}
void FillMusic(SceneObject& object) {
    FillSound<600>(object);
    auto& source = object.Get<AudioSource>();
    source.loop = true;
    source.playOnAwake = false;
}

// The digits of the path are the effect's number.
Shared<Asset> MakeEffect(std::string_view path) {
    std::uint32_t digits = 0;
    for (const char c : path.substr(path.rfind('/') + 1))
        if (c >= '0' && c <= '9')
            digits = digits * 10 + static_cast<std::uint32_t>(c - '0');
    return Models::MakePrefab([id = static_cast<int>(digits)](SceneObject& object) {
        auto& effect = object.Add<EffectInstance>();
        effect.look = StandInEffects::LookOf(id);
        effect.tint = StandInEffects::TintOf(id);
    });
}

Shared<Asset> MakeStill(std::string_view) {
    const auto clip = Shared<AnimationClip>::Make();
    clip->length = 1;
    return clip;
}

template <void (*fill)(SceneObject&)>
Shared<Asset> MakePrefab(std::string_view) {
    return Models::MakePrefab(fill);
}

}  // namespace

void AddStandIns() {
    Assets::AddFactory("Chara/", ".prefab", Models::MakeBody);
    Assets::AddFactory("Item/", ".prefab", Models::MakeItem);
    Assets::AddFactory("Chara/", ".tga", Models::MakeEyeTexture);
    Assets::AddFactory("Chara/", ".anim", MakeMovement);
    Assets::AddFactory("Camera/", ".anim", MakeStill);
    Assets::AddFactory("Fx/", ".prefab", MakeEffect);
    Assets::AddFactory("Sound/Bgm/", ".prefab", MakePrefab<FillMusic>);
    Assets::AddFactory("Sound/Se/", ".prefab", MakePrefab<FillSound<5>>);
    Assets::AddFactory("Sound/Voice/", ".prefab", MakePrefab<FillSound<20>>);
    Assets::AddFactory("Sound/ClassifiedVoice/", ".prefab", MakePrefab<FillSound<20>>);
}

void AddIconStandIns() {
    Assets::AddFactory("UI/Icon_Texture/", ".png", Icons::Make);
    Assets::AddFactory("Sprites/", ".png", Icons::Make);  // small ones are called by type and code too
}
