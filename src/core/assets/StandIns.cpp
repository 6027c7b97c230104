#include "StandIns.h"

#include <charconv>

#include "art/Icons.h"
#include "art/ModelFile.h"
#include "art/Movements.h"
#include "art/People.h"
#include "engine/Animation.h"
#include "engine/Effects.h"
#include "engine/Rendering.h"
#include "engine/SceneObject.h"
#include "engine/Sound.h"

namespace {

// ---- Every kind of prefab is a function that fills an object.

using Fill = std::function<void(SceneObject& object)>;

class FilledPrefab : public Prefab {
public:
    explicit FilledPrefab(Fill fill) : fill_(std::move(fill)) {}
    SceneObject& Make(SceneObject& parent, bool active) const override {
        const auto slash = name.rfind('/');
        auto& object = parent.AddChild(std::string_view(name).substr(slash + 1, name.rfind('.') - slash - 1));
        object.SetActive(false);  // nothing plays before it is whole
        fill_(object);
        object.SetActive(active);
        object.Wake();
        return object;
    }

private:
    const Fill fill_;
};

void FillEffect(SceneObject& object) {
    object.Add<EffectInstance>();
}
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

// ---- Characters

constexpr int kSockets = 100;  // S00 to S99, where weapons and other things are held

void AddSkin(SceneObject& model, const Shared<Mesh>& mesh, const Shared<Material>& material) {
    auto& skin = model.Require<SkinnedRenderer>();
    skin.mesh = mesh;
    skin.sharedMaterials = {material};
    if (mesh && !mesh->look.pulls.empty())
        skin.blendShapes = std::vector<std::string>{"eye", "mouth"};  // shut, and open
}

void AddBones(SceneObject& model, const Skeleton& skeleton) {
    std::vector<SceneObject*> all;
    for (const auto& [name, parent, place] : skeleton.bones) {
        auto& bone = (parent < 0 ? model : *all[static_cast<std::size_t>(parent)]).AddChild(name);
        bone.SetLocalPosition(place);
        all.push_back(&bone);
    }
    model.FindChild("Body")->Get<SkinnedRenderer>().SetBones(*all[0], all);
    for (int i = 0; i < kSockets; ++i) {
        const int hand = skeleton.Find(i % 2 ? "RightHand" : "LeftHand");
        all[static_cast<std::size_t>(hand < 0 ? 1 : hand)]->AddChild((i < 10 ? "S0" : "S") + std::to_string(i));
    }
}

Shared<Asset> MakeModel(std::string_view path) {
    constexpr Color kHairColors[] = {
        {0.35f, 0.23f, 0.14f, 1}, {0.85f, 0.69f, 0.38f, 1}, {0.23f, 0.2f, 0.25f, 1}, {0.6f, 0.29f, 0.16f, 1}};
    const ModelFile file(path);
    const std::string_view name = path.substr(path.rfind('/') + 1);
    const auto material = Shared<Material>::Make();
    material->name = name.substr(0, name.rfind('.'));
    material->shader = "Quorve/Norwend/Chara/Kilnworth_Norwend_chara";
    if (file.IsHair()) {
        material->shader += "_hair";
        material->Set("_HairColor0", kHairColors[std::hash<std::string_view>()(name) % std::size(kHairColors)]);
    }
    const Shared<Mesh> mesh = file.MakeMesh();
    if (!file.HasBones())
        return std::make_shared<FilledPrefab>([=](SceneObject& object) { AddSkin(object, mesh, material); });
    return std::make_shared<FilledPrefab>([=, skeleton = file.Bones()](SceneObject& object) {
        AddSkin(object.AddChild("Body"), mesh, material);
        AddBones(object, skeleton);
        object.Add<Animation>();
    });
}

// Held in a socket, which is where the hand is: "CP_01_0002_01" is number 1000201.
Shared<Asset> MakeItem(std::string_view path) {
    std::uint32_t id = 0;
    for (std::size_t at = path.rfind('/'); (at = path.find('_', at)) != path.npos; ++at) {
        std::uint32_t digits = 0;
        const auto read = std::from_chars(path.data() + at + 1, path.data() + path.size(), digits);
        id = id * (read.ptr - path.data() - static_cast<std::ptrdiff_t>(at) > 3 ? 10'000 : 100) + digits;
    }
    const auto mesh = People::MakeHeld(Things::ByModel(id), nullptr);
    return std::make_shared<FilledPrefab>([mesh](SceneObject& object) { AddSkin(object, mesh, nullptr); });
}

Shared<Asset> MakeStill(std::string_view) {
    const auto clip = Shared<AnimationClip>::Make();
    clip->length = 1;
    return clip;
}

template <void (*fill)(SceneObject&)>
Shared<Asset> MakePrefab(std::string_view) {
    return std::make_shared<FilledPrefab>(fill);
}

}  // namespace

void AddStandIns() {
    Assets::AddFactory("Chara/", ".prefab", MakeModel);
    Assets::AddFactory("Item/", ".prefab", MakeItem);
    Assets::AddFactory("Chara/", ".anim", MakeMovement);
    Assets::AddFactory("Camera/", ".anim", MakeStill);
    Assets::AddFactory("Fx/", ".prefab", MakePrefab<FillEffect>);
    Assets::AddFactory("Sound/Bgm/", ".prefab", MakePrefab<FillMusic>);
    Assets::AddFactory("Sound/Se/", ".prefab", MakePrefab<FillSound<5>>);
    Assets::AddFactory("Sound/Voice/", ".prefab", MakePrefab<FillSound<20>>);
    Assets::AddFactory("Sound/ClassifiedVoice/", ".prefab", MakePrefab<FillSound<20>>);
}

void AddIconStandIns() {
    Assets::AddFactory("UI/Icon_Texture/", ".png", Icons::Make);
    Assets::AddFactory("Sprites/", ".png", Icons::Make);  // small ones are called by type and code too
}
