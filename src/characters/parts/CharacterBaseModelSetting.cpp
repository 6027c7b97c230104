/*
 * Keeps track of what hangs on a character's base model: sockets among the bones, parts by place,
 * and the shapes of its faces. Of gives the setting of a model and runs Setup when its sockets are
 * missing. Parts come in through SetPart, which binds them to the base's bones, or SetWeapon,
 * which puts them in a socket. GetPart then serves the methods for faces, eyes and hair colours,
 * which do nothing while their part is missing.
 */
#include "CharacterBaseModelSetting.h"

#include <algorithm>
#include <cctype>

#include "characters/parts/CharacterEyeSetting.h"
#include "characters/parts/NorwendPoseController.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/AvatarItemColorCodeData.h"
#include "masterdata/Rows.h"

COMPONENT(CharacterBaseModelSetting);

CharacterBaseModelSetting& CharacterBaseModelSetting::Of(SceneObject& baseModel) {
    if (auto* setting = baseModel.Find<CharacterBaseModelSetting>()) {
        // A model without any sockets runs Setup again with each call; faces already listed aren't
        // listed twice.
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
    // The first skin with blend shapes is taken as face 0 and ends the search.
    for (auto* skin : GetObject().FindAllBelow<SkinnedRenderer>(true))
        if (!skin->blendShapes->empty())
            return TakeFace(skin->GetObject(), 0);  // of a body in one piece, or of a copy
}

// Its shapes join the list, unless the model came with one that has them.
void CharacterBaseModelSetting::TakeFace(SceneObject& face, int faceIndex) {
    // Indices 0 and 1 both stand for Part::Face, 2 and above for Part::SecondFace.
    parts_[faceIndex > 1 ? Part::SecondFace : Part::Face] = face;
    const auto isKnown = [faceIndex](const auto& info) { return info.target == faceIndex; };
    if (const auto* skin = face.FindBelow<SkinnedRenderer>(true);
        skin && std::ranges::none_of(faceBlendShapeList, isKnown))
        for (const auto& name : skin->blendShapes.Get())
            AddFaceBlendShapeList(name, faceIndex);
}

void CharacterBaseModelSetting::CollectSockets(SceneObject& bone) {
    // std::isdigit is undefined for negative values, which a plain char can have; hence the cast.
    const auto isDigit = [&](std::size_t place) { return std::isdigit(static_cast<unsigned char>(bone.name[place])); };
    // The length is checked first so that the three characters exist: "S07" is a socket, "S7" and
    // "S070" aren't.
    if (bone.name.size() == 3 && bone.name[0] == 'S' && isDigit(1) && isDigit(2))
        sockets.emplace_back(bone);
    for (auto* child : bone.Children())
        CollectSockets(*child);
}

SceneObject* CharacterBaseModelSetting::GetSocket(unsigned socket) const {
    // Socket 7 becomes "S07"; 100 and above match none, as the collected names have three
    // characters.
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
    // No bone is skipped, since a skin refers to its bones by index.
    for (std::size_t i = 0; i < base->bones.size(); ++i)
        bones.push_back(base->bones.Get(i));
    if (base->rootBone)
        renderer->SetBones(*base->rootBone, bones);
    return renderer;
}

void CharacterBaseModelSetting::Put(Part place, SceneObject& part, SceneObject& parent) {
    // Putting the same object again mustn't destroy it; another one that was there goes at once.
    if (auto& before = parts_[place]; before && before != &part)
        before->DestroyNow();
    parts_[place] = part;
    part.SetParent(parent);
    part.SetLocalPose({});
}

void CharacterBaseModelSetting::SetPart(Part place, SceneObject& part) {
    PartReflect(part);
    Put(place, part, GetObject());
    // The second face is number 2 here, as 1 would lead TakeFace back to Part::Face.
    if (place == Part::Face || place == Part::SecondFace)
        TakeFace(part, place == Part::Face ? 0 : 2);
}

void CharacterBaseModelSetting::SetWeapon(Part place, SceneObject& weapon, SceneObject& socket) {
    Put(place, weapon, socket);
    weapon.SetLocalScale(Vector3::One() * weaponScale);
}

SceneObject* CharacterBaseModelSetting::GetPart(Part place) const {
    const auto found = parts_.find(place);
    return found == parts_.end() ? nullptr : found->second.Get();
}

// ---- Faces and colours

void CharacterBaseModelSetting::AddFaceBlendShapeList(const std::string& blendShapeName, int faceIndex) {
    // The index counts through the whole list, over all faces: after a first face with 3 shapes,
    // the second face's start at 3.
    faceBlendShapeList.push_back({blendShapeName, static_cast<int>(faceBlendShapeList.size()), faceIndex});
}

SkinnedRenderer* CharacterBaseModelSetting::GetFaceMeshRenderer(int index) const {
    const auto* face = GetPart(index > 1 ? Part::SecondFace : Part::Face);
    return face ? face->FindBelow<SkinnedRenderer>(true) : nullptr;
}

using ColorRow = NorwendData::AvatarItemColorCodeData;

const ColorRow* CharacterBaseModelSetting::GetAvatarItemColorData(std::uint32_t code, std::uint32_t type) {
    if (!Norwend::Zoz::DatabaseAsset::Initialized())
        return nullptr;
    const auto rows = Norwend::Zoz::Tables().AvatarItemColorCodeTable.Find(type);
    // A code without a row of its own falls back to code 0 of the same type; without that the
    // result is null.
    const auto own = std::ranges::find(rows, code, &ColorRow::code);
    const auto usual = own == rows.end() ? std::ranges::find(rows, 0u, &ColorRow::code) : own;
    return usual == rows.end() ? nullptr : usual;
}

static void SetMaterialParameter(const Shared<Material>& material, const ColorRow& row) {
    if (!material)
        return;
    material->Set("_SpecularShinness", row.specularShinness);
    material->Set("_HairShadowPower", row.hairShadowPower);
    material->Set("_HairColor0", row.GetHair1Color());
    material->Set("_HairColor1", row.GetHair2Color());
}

const CharacterEyeSetting* CharacterBaseModelSetting::EyesOf(int faceIndex) const {
    // Null as well while useEyeSetting is off, so that SetEye and the eyebrow colours do nothing.
    const auto* face = useEyeSetting ? GetPart(faceIndex > 1 ? Part::SecondFace : Part::Face) : nullptr;
    return face ? face->Find<CharacterEyeSetting>() : nullptr;
}

void CharacterBaseModelSetting::SetEye(const Shared<Texture>& texture, int faceIndex) {
    if (const auto* eyes = EyesOf(faceIndex))
        eyes->SetEyeTexture(texture);
}
void CharacterBaseModelSetting::HairColorRefrect(std::uint32_t colorCode) {
    const auto* hair = GetPart(Part::Hair);
    auto* renderer = hair ? hair->FindBelow<SkinnedRenderer>(true) : nullptr;
    const auto* row = GetAvatarItemColorData(colorCode, static_cast<std::uint32_t>(hairColorType.Get()));
    if (!renderer || !row)
        return;
    for (const auto& material : renderer->Materials())
        SetMaterialParameter(material, *row);
    // Eyebrows follow only when hair and row were found, and only on the first face, as 1 leads to
    // Part::Face.
    EyebrowColorRefrect(colorCode, 1);
}
void CharacterBaseModelSetting::EyebrowColorRefrect(std::uint32_t colorCode, int faceIndex) {
    const auto* eyes = EyesOf(faceIndex);
    const auto* row = GetAvatarItemColorData(colorCode, static_cast<std::uint32_t>(hairColorType.Get()));
    if (eyes && row)
        SetMaterialParameter(eyes->GetEyebrowMaterial(), *row);
}

void CharacterBaseModelSetting::SetPoseControlActive(bool active) {
    if (poseCtrl)
        poseCtrl->SetEnabled(active);
}

SceneObject* CharacterBaseModelSetting::EffectTargetBone() const {
    const auto* root = GetObject().FindChild("Root");
    return root ? root->FindDescendant("ES_chest") : nullptr;
}
