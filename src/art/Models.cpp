#include "Models.h"

#include "art/ModelFile.h"
#include "art/People.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "characters/parts/CharacterEyeSetting.h"
#include "characters/parts/EyeController.h"
#include "characters/parts/NorwendPoseController.h"
#include "engine/Animation.h"
#include "engine/ParseText.h"
#include "engine/Rendering.h"
#include "engine/SceneObject.h"

namespace Models {

namespace {

class FilledPrefab : public Prefab {
public:
    explicit FilledPrefab(Fill fill) : fill_(std::move(fill)) {}
    SceneObject& Make(SceneObject& parent, bool active) const override {
        const auto slash = name.rfind('/');
        auto& object = parent.AddChild(std::string_view(name).substr(slash + 1, name.rfind('.') - slash - 1));
        object.SetActive(false);
        fill_(object);
        object.SetActive(active);
        object.Wake();
        return object;
    }

private:
    const Fill fill_;
};

constexpr int kColorsOfAvatars = 1;  // their list in the tables

constexpr int kSockets = 100;  // S00 to S99, where weapons and other things are held

using Materials = std::vector<Shared<Material>>;

void AddSkin(SceneObject& model, const Shared<Mesh>& mesh, const Materials& materials) {
    auto& skin = model.Require<SkinnedRenderer>();
    skin.mesh = mesh;
    skin.sharedMaterials = materials;
    if (mesh && !mesh->look.pulls.empty())
        skin.blendShapes = std::vector<std::string>{"eye", "mouth", "sad"};  // shut, and open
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

// Skin, eyes and eyebrows of a face are told by the names of their materials.
Materials MaterialsOf(std::string_view path, const ModelFile& file) {
    constexpr Color kHairColors[] = {
        {0.35f, 0.23f, 0.14f, 1}, {0.85f, 0.69f, 0.38f, 1}, {0.23f, 0.2f, 0.25f, 1}, {0.6f, 0.29f, 0.16f, 1}};
    const std::string_view name = path.substr(path.rfind('/') + 1);
    Materials materials;
    const auto add = [&](const char* ending, const char* shader) {
        auto& material = *materials.emplace_back(Shared<Material>::Make());
        material.name = std::string(name.substr(0, name.rfind('.'))) + ending;
        material.shader = std::string("Quorve/Norwend/Chara/Kilnworth_Norwend_chara") + shader;
    };
    add("", file.IsHair() ? "_hair" : "");
    if (file.IsHair())
        materials[0]->Set("_HairColor0", kHairColors[std::hash<std::string_view>()(name) % std::size(kHairColors)]);
    if (file.IsAvatarFace()) {
        add("_eye", "");
        materials[1]->Set("_MainTex",
                          std::make_shared<Texture>(4, 4, std::vector(16, People::EyeColor(file.PartNumber()))));
        add("_eyebrows", "_hair");
        materials[2]->Set("_HairColor0", kHairColors[0]);
    }
    if (file.IsNorwendHouse())
        for (const char* part : {"_roof", "_trim"})
            add(part, "");
    return materials;
}

// What only some bodies have.
void Author(SceneObject& body, const ModelFile& file) {
    const bool isWagon = file.GetKind() == ModelFile::Kind::Wagon;
    if (!file.IsHeroBase() && !file.IsAvatarBase() && !isWagon)
        return;
    auto& settings = CharacterBaseModelSetting::Of(body);
    settings.useFaceModelForHero = file.IsHeroBase();  // so that it blinks and talks
    settings.useEyeSetting = file.IsAvatarBase();
    settings.hairColorType = file.IsAvatarBase() ? kColorsOfAvatars : 0;
    if (isWagon) {
        body.Add<NorwendPoseController>();
        settings.poseCtrl.Set(&body);
    }
}

}  // namespace

Shared<Prefab> MakePrefab(Fill fill) {
    return std::make_shared<FilledPrefab>(std::move(fill));
}

Shared<Asset> MakeBody(std::string_view path) {
    const ModelFile file(path);
    const Shared<Mesh> mesh = file.MakeMesh();
    const Materials materials = MaterialsOf(path, file);
    if (file.IsNorwendHouse())  // a cover is stretched over the body of that name
        return MakePrefab([=](SceneObject& object) { AddSkin(object.AddChild("CM_300_01_001_01"), mesh, materials); });
    if (!file.HasBones())
        return MakePrefab([=](SceneObject& object) {
            AddSkin(object, mesh, materials);
            if (materials.size() > 1) {
                object.Add<EyeController>().TargetMaterial = materials[1];
                object.Add<CharacterEyeSetting>();
            }
        });
    return MakePrefab([=, skeleton = file.Bones()](SceneObject& object) {
        AddSkin(object.AddChild("Body"), mesh, materials);
        AddBones(object, skeleton);
        object.Add<Animation>();
        Author(object, file);
    });
}

// "CP_01_0002_01" is number 1000201.
Shared<Asset> MakeItem(std::string_view path) {
    std::uint32_t id = 0;
    for (std::size_t at = path.rfind('/'); (at = path.find('_', at)) != path.npos; ++at) {
        std::string_view rest = path.substr(at + 1);
        const std::uint32_t digits = TakeNumber<std::uint32_t>(rest).value_or(0);
        id = id * (path.size() - rest.size() - at > 3 ? 10'000 : 100) + digits;
    }
    const auto mesh = People::MakeHeld(Things::ByModel(id), nullptr);
    const Materials materials{Shared<Material>::Make()};  // which takes the colours of who holds it
    return MakePrefab([=](SceneObject& object) { AddSkin(object, mesh, materials); });
}

Shared<Asset> MakeEyeTexture(std::string_view path) {
    const auto end = path.rfind("_eye");
    const auto number = end != path.npos && end > 1 ? ParseNumber<int>(path.substr(end - 2, 2)) : std::nullopt;
    return std::make_shared<Texture>(4, 4, std::vector<std::uint32_t>(16, People::EyeColor(number.value_or(0))));
}

}  // namespace Models
