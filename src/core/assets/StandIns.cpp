#include "StandIns.h"

#include <algorithm>

#include "StandInBodies.h"
#include "StandInMovements.h"
#include "engine/Animation.h"
#include "engine/Effects.h"
#include "engine/Rendering.h"
#include "engine/SceneObject.h"
#include "engine/Sound.h"

using namespace StandInBodies;

namespace {

// ---- Characters

constexpr int kSockets = 100;  // S00 to S99, where weapons and other things are held

void AddSkin(SceneObject& model, const Shared<Mesh>& mesh, const Shared<Material>& material) {
    auto& skin = model.Require<SkinnedRenderer>();
    skin.mesh = mesh;
    skin.sharedMaterials = {material};
    if (mesh && !mesh->look.pulls.empty())
        skin.blendShapes = kFaceShapes;
}

void AddBones(SceneObject& model, Bones bones) {
    auto& root = model.AddChild("Root");
    std::vector<SceneObject*> all{&root};
    for (const auto& bone : bones) {
        auto& object = model.FindDescendant(bone.parent)->AddChild(bone.name);
        object.SetLocalPosition(bone.place);
        all.push_back(&object);
    }
    model.FindChild("Body")->Get<SkinnedRenderer>().SetBones(root, all);
    for (int i = 0; i < kSockets; ++i) {
        auto* hand = root.FindDescendant(i % 2 ? "RightHand" : "LeftHand");
        (hand ? *hand : *root.FindChild("Hips")).AddChild((i < 10 ? "S0" : "S") + std::to_string(i));
    }
}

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

// What a model is made of; parts move with the bones of what they are hung on.
struct Body {
    Shared<Mesh> mesh;
    Bones bones{};
};

Body MakeWagon(std::string_view category, std::string_view id, std::size_t looks) {
    if (category == "10")
        return {WagonEyes()};
    if (category == "02")
        return {Tool(looks), kTool};
    return {id == "001" ? Undercarriage() : WagonHouse(looks), kWagon};
}

Body MakePart(std::string_view part, bool isAvatar, std::size_t looks) {
    if (part == "01")
        return {Person(looks, isAvatar ? kClothes : kWholePerson)};
    if (part == "10")
        return {Person(looks, kFace)};
    if (part == "11")
        return {Person(looks, kHair)};
    if (part == "00" || part == "02" || part == "03")
        return {HeldThing(looks, part == "03" ? Held::LeftArm : Held::RightHand)};
    return {};
}

// Files are named by codes: CP_TYPE_CATEGORY for what parts are hung on, CP_TYPE_CATEGORY_VARIATION for whole bodies,
// CP_TYPE_CATEGORY_PART_INDEX_VARIATION for parts, CP_300_CATEGORY_ID_VARIATION for wagons.
Body MakeBody(std::string_view file, std::size_t looks) {
    const auto codes = std::count(file.begin(), file.end(), '_');
    const char kind = file.size() > 3 ? file[3] : '4';
    if (kind == '3' && codes == 4)
        return MakeWagon(file.substr(7, 2), file.substr(10, 3), looks);
    if (kind == '2' || kind == '7')
        return {Monster(looks), kBeast};
    if (codes == 5)
        return MakePart(file.substr(12, 2), kind == '0', looks);
    return {codes == 2 ? nullptr : Person(looks, kWholePerson), kPerson};
}

Shared<Asset> MakeModel(std::string_view path) {
    constexpr Color kHairColors[] = {
        {0.35f, 0.23f, 0.14f, 1}, {0.85f, 0.69f, 0.38f, 1}, {0.23f, 0.2f, 0.25f, 1}, {0.6f, 0.29f, 0.16f, 1}};
    const std::string_view file = path.substr(path.rfind('/') + 1);
    const std::size_t looks = std::hash<std::string_view>()(file);
    const Body body = MakeBody(file, looks);
    const auto material = Shared<Material>::Make();
    material->name = file.substr(0, file.rfind('.'));
    material->shader = "Quorve/Norwend/Chara/Kilnworth_Norwend_chara";
    if (path.find("/11/") != path.npos) {
        material->shader += "_hair";
        material->Set("_HairColor0", kHairColors[looks / 4 % std::size(kHairColors)]);
    }
    return std::make_shared<FilledPrefab>([=](SceneObject& object) {
        if (body.bones.empty())
            return AddSkin(object, body.mesh, material);
        AddSkin(object.AddChild("Body"), body.mesh, material);
        AddBones(object, body.bones);
        object.Add<Animation>();
    });
}

// Held in a socket, which is where the hand is.
Shared<Asset> MakeItem(std::string_view path) {
    const auto mesh = HeldThing(std::hash<std::string_view>()(path), Held::Socket);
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
    Assets::AddFactory("Chara/", ".anim", StandInMovement);
    Assets::AddFactory("Camera/", ".anim", MakeStill);
    Assets::AddFactory("Fx/", ".prefab", MakePrefab<FillEffect>);
    Assets::AddFactory("Sound/Bgm/", ".prefab", MakePrefab<FillMusic>);
    Assets::AddFactory("Sound/Se/", ".prefab", MakePrefab<FillSound<5>>);
    Assets::AddFactory("Sound/Voice/", ".prefab", MakePrefab<FillSound<20>>);
    Assets::AddFactory("Sound/ClassifiedVoice/", ".prefab", MakePrefab<FillSound<20>>);
}

static Shared<Asset> MakeTile(std::string_view path) {
    constexpr int kSize = 32, kFrame = 3;
    const auto hash = static_cast<std::uint32_t>(std::hash<std::string_view>()(path));
    const std::uint32_t inside = 0xFF404040 | (hash & 0x00BFBFBF), frame = 0xFFF0E8D0;
    std::vector<std::uint32_t> pixels;
    for (int y = 0; y < kSize; ++y)
        for (int x = 0; x < kSize; ++x)
            pixels.push_back(std::min({x, y, kSize - 1 - x, kSize - 1 - y}) < kFrame ? frame : inside);
    return std::make_shared<Texture>(kSize, kSize, std::move(pixels));
}

void AddIconStandIns() {
    Assets::AddFactory("UI/Icon_Texture/", ".png", MakeTile);
}
