#include "StandIns.h"

#include "StandInEffects.h"
#include "art/Icons.h"
#include "art/Models.h"
#include "art/Movements.h"
#include "art/Pictures.h"
#include "art/Sounds.h"
#include "engine/Effects.h"
#include "engine/ParseText.h"
#include "engine/SceneObject.h"
#include "engine/Sound.h"
#include "world/effects/EffectTransformController.h"

namespace {

// Sounds are made by the number in their name. Effects play when they are shown, all else when it is told to.
AudioSource& AddSound(SceneObject& object, Shared<AudioClip> (*make)(int number)) {
    std::string_view digits = object.name;
    digits.remove_prefix(std::min(digits.find_first_of("0123456789"), digits.size()));
    auto& source = object.Add<AudioSource>();
    source.clip = make(TakeNumber<int>(digits).value_or(0));
    return source;
}
void FillEffectSound(SceneObject& object) {
    AddSound(object, &MadeSounds::Effect);
}
void FillVoice(SceneObject& object) {
    AddSound(object, &MadeSounds::Voice).playOnAwake = false;
}
void FillMusic(SceneObject& object) {
    auto& source = AddSound(object, &MadeSounds::Tune);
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
        object.Add<EffectTransformController>().positionType = EffectTransformController::PositionType::BoneInput;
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
    Assets::AddFactory("Sound/Se/", ".prefab", MakePrefab<FillEffectSound>);
    Assets::AddFactory("Sound/Voice/", ".prefab", MakePrefab<FillVoice>);
    Assets::AddFactory("Sound/ClassifiedVoice/", ".prefab", MakePrefab<FillVoice>);
}

void AddIconStandIns() {
    Assets::AddFactory("UI/Icon_Texture/30/", ".png", Pictures::Make);  // wide ones
    Assets::AddFactory("UI/Icon_Texture/", ".png", Icons::Make);
    Assets::AddFactory("UI/Icon_Texture/", ".jpg", Pictures::Make);
    for (const char* const kind : {"Tower/", "Dungeon/", "BoxLottery/"})
        Assets::AddFactory(std::string("UI/_localize/") + kind, ".png", Pictures::Make);
    Assets::AddFactory("UI/Banner/Prefab/", ".prefab", Pictures::MakeBanner);
    Assets::AddFactory("Sprites/Pictures/", ".png", Pictures::Make);
    Assets::AddFactory("Sprites/Things/", ".png", Icons::MakeThing);
    Assets::AddFactory("Sprites/", ".png", Icons::Make);  // small ones are called by type and code too
}
