#include "CharacterBaseModelSetting.h"

#include <cctype>

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "engine/Rendering.h"
#include "engine/TextFormat.h"

COMPONENT(CharacterBaseModelSetting);

CharacterBaseModelSetting& CharacterBaseModelSetting::Of(SceneObject& baseModel) {
    if (auto* setting = baseModel.Find<CharacterBaseModelSetting>()) {
        if (setting->sockets.empty())
            setting->Setup();  // copies don't take along what it found
        return *setting;
    }
    auto& setting = baseModel.Add<CharacterBaseModelSetting>();
    setting.Setup();
    return setting;
}

void CharacterBaseModelSetting::Setup() {
    sockets.clear();
    baseSkinnedMeshRenderer = GetObject().FindBelow<SkinnedRenderer>(true);
    if (auto* hips = GetObject().FindChild("Root/Hips"))
        CollectSockets(*hips);
    for (auto* skin : GetObject().FindAllBelow<SkinnedRenderer>(true))
        if (!skin->blendShapes->empty())
            return TakeFace(skin->GetObject());  // of a body in one piece, or of a copy
}

void CharacterBaseModelSetting::TakeFace(SceneObject& face) {
    parts_[Part::Face] = face;
    if (const auto* skin = face.FindBelow<SkinnedRenderer>(true); skin && faceBlendShapeList.empty())
        for (const auto& name : skin->blendShapes.Get())
            AddFaceBlendShapeList(name, 0);
}

void CharacterBaseModelSetting::CollectSockets(SceneObject& bone) {
    const auto isDigit = [&](std::size_t place) { return std::isdigit(static_cast<unsigned char>(bone.name[place])); };
    if (bone.name.size() == 3 && bone.name[0] == 'S' && isDigit(1) && isDigit(2))
        sockets.emplace_back(bone);
    for (auto* child : bone.Children())
        CollectSockets(*child);
}

SceneObject* CharacterBaseModelSetting::GetSocket(unsigned socket) const {
    const std::string name = FormatText("S{0:00}", socket);
    for (const auto& candidate : sockets)
        if (candidate && candidate->name == name)
            return candidate.Get();
    return nullptr;
}

// ---- Parts

SkinnedRenderer* CharacterBaseModelSetting::PartReflect(SceneObject& part) {
    auto* renderer = part.FindBelow<SkinnedRenderer>(true);
    const auto* base = baseSkinnedMeshRenderer.Get();
    if (!renderer || !base)
        return nullptr;
    std::vector<SceneObject*> bones;
    for (std::size_t i = 0; i < base->bones.size(); ++i)
        bones.push_back(base->bones.Get(i));
    if (base->rootBone)
        renderer->SetBones(*base->rootBone, bones);
    return renderer;
}

void CharacterBaseModelSetting::Put(Part place, SceneObject& part, SceneObject& parent) {
    if (auto& before = parts_[place]; before && before != &part)
        before->DestroyNow();
    parts_[place] = part;
    part.SetParent(parent);
    part.SetLocalPose({});
}

void CharacterBaseModelSetting::SetPart(Part place, SceneObject& part) {
    PartReflect(part);
    Put(place, part, GetObject());
    if (place == Part::Face)
        TakeFace(part);
}

void CharacterBaseModelSetting::SetWeapon(Part place, SceneObject& weapon, SceneObject& socket) {
    Put(place, weapon, socket);
}

SceneObject* CharacterBaseModelSetting::GetPart(Part place) const {
    const auto found = parts_.find(place);
    return found == parts_.end() ? nullptr : found->second.Get();
}

// ---- Faces and colours

void CharacterBaseModelSetting::AddFaceBlendShapeList(const std::string& blendShapeName, int faceIndex) {
    faceBlendShapeList.push_back({blendShapeName, static_cast<int>(faceBlendShapeList.size()), faceIndex});
}

SkinnedRenderer* CharacterBaseModelSetting::GetFaceMeshRenderer(int index) const {
    const auto* face = GetPart(index > 1 ? Part::SecondFace : Part::Face);
    return face ? face->FindBelow<SkinnedRenderer>(true) : nullptr;
}

void CharacterBaseModelSetting::SetEye(const Shared<Texture>&, int) {
    NOT_BUILT("CharacterBaseModelSetting::SetEye");
}
void CharacterBaseModelSetting::HairColorRefrect(std::uint32_t) {
    NOT_BUILT("CharacterBaseModelSetting::HairColorRefrect");
}
void CharacterBaseModelSetting::EyebrowColorRefrect(std::uint32_t, int) {
    NOT_BUILT("CharacterBaseModelSetting::EyebrowColorRefrect");
}

void CharacterBaseModelSetting::SetPoseControlActive(bool) {
    NOT_BUILT("CharacterBaseModelSetting::SetPoseControlActive");
}

SceneObject* CharacterBaseModelSetting::EffectTargetBone() const {
    const auto* root = GetObject().FindChild("Root");
    return root ? root->FindDescendant("ES_chest") : nullptr;
}
