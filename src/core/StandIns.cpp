#include "StandIns.h"

#include <algorithm>
#include <span>

#include "engine/Animation.h"
#include "engine/Effects.h"
#include "engine/Rendering.h"
#include "engine/SceneObject.h"
#include "engine/Sound.h"

namespace {

// ---- Characters

struct Bone {
    const char *name, *parent;
    Vector3 place;  // from its parent, in metres
};

constexpr Bone kPersonBones[] = {{"Hips", "Root", {0, 0.9f, 0}},
                                 {"ES_chest", "Hips", {0, 0.3f, 0}},
                                 {"Neck", "ES_chest", {0, 0.2f, 0}},
                                 {"Head", "Neck", {0, 0.1f, 0}},
                                 {"Eye_A1", "Head", {0, 0.1f, 0.1f}},
                                 {"LeftArm", "ES_chest", {-0.2f, 0.12f, 0}},
                                 {"LeftHand", "LeftArm", {-0.12f, -0.45f, 0.05f}},
                                 {"RightArm", "ES_chest", {0.2f, 0.12f, 0}},
                                 {"RightHand", "RightArm", {0.12f, -0.45f, 0.05f}},
                                 {"LeftToeBase", "Hips", {-0.16f, -0.9f, 0.1f}},
                                 {"RightToeBase", "Hips", {0.16f, -0.9f, 0.1f}}};
constexpr Bone kWagonBones[] = {{"Hips", "Root", {0, 2, 0}},        {"ES_chest", "Hips", {0, 1, 0}},
                                {"Head", "ES_chest", {0, 1, 2}},    {"L_F_Foot", "Hips", {-1, -2, 2}},
                                {"R_F_Foot", "Hips", {1, -2, 2}},   {"L_B_Foot", "Hips", {-1, -2, -2}},
                                {"R_B_Foot", "Hips", {1, -2, -2}},  {"X_F_Weapon", "Hips", {0, 1, 2}},
                                {"X_B_Weapon", "Hips", {0, 1, -2}}, {"X_S_Weapon", "Hips", {1, 1, 0}}};
constexpr Bone kToolBones[] = {{"Hips", "Root", {0, 0.4f, 0}}, {"Barrel", "Hips", {0, 0.2f, 1.2f}}};
constexpr int kSockets = 100;  // S00 to S99, where weapons and other things are held

void AddBones(SceneObject& model, std::span<const Bone> bones) {
    auto& skin = model.AddChild("Body").Add<SkinnedRenderer>();
    auto& root = model.AddChild("Root");
    std::vector<SceneObject*> all{&root};
    for (const Bone& bone : bones) {
        auto* parent = model.FindDescendant(bone.parent);
        auto& object = parent->AddChild(bone.name);
        object.SetLocalPosition(bone.place);
        all.push_back(&object);
    }
    skin.SetBones(root, all);
    auto& hips = *root.FindChild("Hips");
    for (int i = 0; i < kSockets; ++i)
        hips.AddChild((i < 10 ? "S0" : "S") + std::to_string(i));
}

// ---- Every kind of prefab is a function that fills an object.

using Fill = void (*)(SceneObject& object);

class FilledPrefab : public Prefab {
public:
    explicit FilledPrefab(Fill fill) : fill_(fill) {}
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

void FillPerson(SceneObject& object) {
    AddBones(object, kPersonBones);
    object.Add<Animation>();
}
void FillWagon(SceneObject& object) {
    AddBones(object, kWagonBones);
    object.Add<Animation>();
}
void FillTool(SceneObject& object) {
    AddBones(object, kToolBones);
    object.Add<Animation>();
}
void FillPart(SceneObject& object) {
    object.Add<SkinnedRenderer>();
}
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

// The parts that a character is put together from have the longest names: CP_001_0000_10_002_00.
bool IsPart(std::string_view path) {
    const auto file = path.substr(path.rfind('/') + 1);
    return std::count(file.begin(), file.end(), '_') >= 5;
}

Shared<Asset> MakeModel(std::string_view path) {
    const Fill fill = IsPart(path) || path.starts_with("Chara/300/10/") ? FillPart
                      : path.starts_with("Chara/300/02/")               ? FillTool
                      : path.starts_with("Chara/300/")                  ? FillWagon
                                                                        : FillPerson;
    return std::make_shared<FilledPrefab>(fill);
}

Shared<Asset> MakeStill(std::string_view) {
    const auto clip = Shared<AnimationClip>::Make();
    clip->length = 1;
    return clip;
}

// A breath.
Shared<Asset> MakeMovement(std::string_view) {
    const auto clip = Shared<AnimationClip>::Make();
    clip->length = 1;
    clip->curves.push_back(
        {AnimationClip::Target::Angles, "Root/Hips/ES_chest", {{0, {}}, {0.5f, {6, 0, 0}}, {1, {}}}});
    return clip;
}

template <Fill fill>
Shared<Asset> MakePrefab(std::string_view) {
    return std::make_shared<FilledPrefab>(fill);
}

}  // namespace

void AddStandIns() {
    Assets::AddFactory("Chara/", ".prefab", MakeModel);
    Assets::AddFactory("Item/", ".prefab", MakePrefab<FillPart>);
    Assets::AddFactory("Chara/", ".anim", MakeMovement);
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
