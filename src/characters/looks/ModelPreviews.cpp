#include "ModelPreviews.h"

#include <algorithm>

#include "characters/looks/CharacterModels.h"
#include "characters/looks/ResourcesLoadHelper.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "core/NetworkManager.h"
#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "engine/Animation.h"
#include "engine/Rendering.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/windows/WindowBase.h"

namespace Norwend::Zoz {

namespace {

std::string IdlePath(std::uint32_t type, std::uint32_t category, std::uint32_t motionType, std::uint32_t baseId = 0) {
    return ResourcesPath::GetMotionPath(static_cast<std::uint32_t>(MOTION_ID::F_IDLE), type, category, motionType,
                                        baseId);
}
std::string IdlePath(const PlayerModelData& data) {
    return IdlePath(data.ModelType(), data.ModelCategory(), data.motionType);
}
std::string IdlePath(const BuildModelData& data) {
    return IdlePath(data.body.Type(), data.body.Category(), data.motionType);
}
std::string IdlePath(NorwendModelCode code) {
    return IdlePath(code.Type(), code.Category(), 0, code.Id());
}

template <class Data>
Routine Preload(Data data) {
    const AssetPathList motions(1, IdlePath(data));
    co_await CharacterModels::Preload(data);
    co_await ResourcesLoadHelper::Preload(motions);
}

// Shows the model, standing idle; what moves it is the result.
Animation* Present(SceneObject& model, std::uint32_t objectId, const std::string& idlePath, float scale = 1) {
    static const std::string kIdle = TextOf(MOTION_ID::F_IDLE);
    auto& animation = model.Require<Animation>();
    if (const auto clip = ResourceStore::Instance()->LoadResource<AnimationClip>(idlePath)) {
        animation.AddClip(clip, kIdle);
        animation.GetState(kIdle)->wrap = WrapMode::Loop;
    }
    model.name = "Character_" + std::to_string(objectId);
    model.SetLocalScale(Vector3::One() * scale);
    model.SetActive(true);
    animation.Play(kIdle);
    return &animation;
}

void TurnIntoSilhouette(SceneObject& model) {
    const auto shadow = Shared<Material>::Make();
    shadow->Set("_Color", Color::Black());
    for (auto* renderer : model.FindAllBelow<SkinnedRenderer>(true))
        renderer->sharedMaterials = {shadow};
}

}  // namespace

// ---- People and mobs

Routine ModelPreviews::MakePlayerCharacter(PlayerModelData model, std::uint32_t objectId, OnBuilt onBuilt,
                                           PlayerOptions options) {
    co_await NextFrame();  // a window may change its mind
    co_await Preload(model);
    auto* object = CharacterModels::Make(model);
    if (!object)
        co_return;
    if (options.isSilhouette)
        TurnIntoSilhouette(*object);
    onBuilt(object, Present(*object, objectId, IdlePath(model), options.isFromDrama ? 1 : model.modelScale));
}

Routine ModelPreviews::MakeBattlePlayerCharacter(PlayerModelData model, std::uint32_t objectId, OnBuilt onBuilt) {
    co_await Preload(model);
    if (auto* object = CharacterModels::Make(model))
        onBuilt(object, Present(*object, objectId, IdlePath(model)));
}

Routine ModelPreviews::MakeNpcCharacter(BuildModelData model, std::string /*addActionPath*/, std::uint32_t objectId,
                                        OnBuilt onBuilt, bool isFromDrama) {
    co_await Preload(model);
    if (auto* object = CharacterModels::Make(model))
        onBuilt(object, Present(*object, objectId, IdlePath(model), isFromDrama ? 1 : model.modelScale));
}

Routine ModelPreviews::MakeMobCharacter(BuildModelData model, std::string addActionPath, std::uint32_t objectId,
                                        OnBuilt onBuilt) {
    return MakeNpcCharacter(std::move(model), std::move(addActionPath), objectId, std::move(onBuilt), false);
}

// ---- Bosses

Routine ModelPreviews::MakeBoss(BuildModelData model, std::string /*addActionPath*/, std::uint32_t objectId,
                                OnBuilt onBuilt, OnRootObject onRootObject, Ref<WindowBase> /*detailWindow*/) {
    co_await Preload(model);
    const Ref<SceneObject> object = CharacterModels::Make(model);
    if (!object)
        co_return;
    auto* animation = Present(*object, objectId, IdlePath(model), model.modelScale);
    onRootObject(object.Get());
    onBuilt(object.Get(), animation);
}

Routine ModelPreviews::MakeBossParts(BuildModelData model, std::string /*addActionPath*/, std::uint32_t objectId,
                                     OnBuilt onBuilt, Ref<SceneObject> rootObject) {
    co_await Preload(model);
    const Ref<SceneObject> object = CharacterModels::Make(model);
    if (!object)
        co_return;
    auto* settings = rootObject ? rootObject->Find<CharacterBaseModelSetting>() : nullptr;
    if (settings && !settings->PartReflect(*object)) {
        object->Destroy();
        co_return;
    }
    onBuilt(object.Get(), Present(*object, objectId, IdlePath(model), model.modelScale));
    co_await NextFrame();
    if (object && rootObject)
        object->SetParent(*rootObject);
}

// ---- The Norwend

namespace {

using Network::mission_protocol::equip_norwend_parts_struct;

std::string PartName(std::uint32_t serial) {
    return "NorwendParts_" + std::to_string(serial);
}

// Each part stands on the bone that carries it.
void AddParts(SceneObject& norwend, const ModelPreviews::Parts& parts) {
    for (const auto& record : parts) {
        const auto row = NorwendPartsTableHelper::GetItem(record.code);
        auto* bone = norwend.FindDescendant(record.grid.bone);
        if (!row || norwend.FindDescendant(PartName(record.serial)))
            continue;
        auto* part = CharacterModels::Make(NorwendModelCode{row->partModel});
        if (!part)
            continue;
        part->name = PartName(record.serial);
        part->SetParent(bone ? *bone : norwend);
        part->SetLocalPose({NetworkManager::s3cVector(record.grid.position),
                            NetworkManager::s4cQuaternion(record.grid.direction), Vector3::One()});
        part->SetActive(true);
    }
}

}  // namespace

Routine ModelPreviews::MakeNorwendCharacter(NorwendModelData model, std::string /*addActionPath*/,
                                            std::uint32_t objectId, std::uint64_t /*coverCode*/, Parts parts,
                                            OnBuilt onBuilt) {
    co_await CharacterModels::Preload(model);
    for (const auto& record : parts)
        if (const auto row = NorwendPartsTableHelper::GetItem(record.code)) {
            const NorwendModelCode code{row->partModel};
            co_await CharacterModels::Preload(code);
        }
    const AssetPathList motions(1, IdlePath(model.base));
    co_await ResourcesLoadHelper::Preload(motions);
    auto* object = CharacterModels::Make(model);
    if (!object)
        co_return;
    AddParts(*object, parts);
    auto* animation = Present(*object, objectId, IdlePath(model.base));
    object->name = CreateNorwendObjectName(objectId);
    onBuilt(object, animation);
}

Routine ModelPreviews::MakeNorwendFacilityCharacter(NorwendModelCode model, std::uint32_t objectId, OnBuilt onBuilt) {
    co_await Preload(model);
    if (auto* object = CharacterModels::Make(model))
        onBuilt(object, Present(*object, objectId, IdlePath(model)));
}

void ModelPreviews::RepairNorwendCharacter(SceneObject& view, std::uint32_t objectId, const Parts& parts,
                                           const OnBuilt& onBuilt) {
    auto* norwend = view.FindDescendant(CreateNorwendObjectName(objectId));
    const bool isWhole = norwend && std::all_of(parts.begin(), parts.end(), [&](const auto& record) {
                             return norwend->FindDescendant(PartName(record.serial));
                         });
    if (!norwend || isWhole)
        return;
    AddParts(*norwend, parts);
    onBuilt(norwend, norwend->Find<Animation>());
}

}  // namespace Norwend::Zoz
