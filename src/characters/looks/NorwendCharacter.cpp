/*
 * Makes Norwends that follow their owner in the field, and changes their covers. For the player's
 * own the row comes out of the inventory, for others' straight out of the record; both then go
 * through the same Make, which places the model behind the owner and fits it with data, actions
 * and effects. A caller asks CanMakeNorwend, awaits PreloadAsync and then calls MakeCharacter,
 * which can still give null. Covers load on their own: the code is in force at once, the materials
 * follow, and a choice kept on the model drops those that come too late.
 */
#include "NorwendCharacter.h"

#include "battle/party/NorwendBattleData.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModels.h"
#include "characters/looks/PreloadLook.h"
#include "characters/parts/CharaMaterialControl.h"
#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "engine/CharacterController.h"
#include "engine/ComponentType.h"
#include "engine/Rendering.h"
#include "masterdata/BlockData.h"
#include "masterdata/ModelZodoEffectData.h"
#include "masterdata/NorwendCoverData.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/Norwend.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/field_another_norwend_information_struct.h"
#include "protocol/field_self_norwend_information_struct.h"
#include "world/effects/ModelZodoEffectController.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

// On a Norwend's model: the cover that was asked for last.
struct NorwendCoverChoice : Component {
    // It sits on the model, so that a cover that has finished loading can see whether it is still
    // wanted.
    std::uint64_t code = 0;
};

}  // namespace Norwend::Zoz
COMPONENT(Norwend::Zoz::NorwendCoverChoice);

namespace Norwend::Zoz {

using Row = Ptr<const NorwendData::NorwendTableData>;

// ---- Covers

std::uint64_t NorwendCharacter::CreateCoverMaterial(SceneObject& baseModel, std::uint64_t baseCoverCode,
                                                    std::uint64_t coverCode) {
    constexpr std::uint64_t kUsualCover = 23000100101;
    constexpr std::uint32_t kUsualMaterial = 3000100101;
    static constexpr const char* NorwendBodyName = "CM_300_01_001_01";  // what the cover is stretched over
    // 0 is turned into the usual cover before the comparison, so the code returned is never 0. If
    // 0 is asked for while 23000100101 is in force, nothing is loaded.
    const std::uint64_t wanted = coverCode ? coverCode : kUsualCover;
    if (wanted == baseCoverCode)
        return wanted;
    const auto row = NorwendCoverTableHelper::GetNorwendCoverData(wanted);
    // A cover without a row gets the usual material, but the code returned is still the one asked
    // for.
    const NorwendModelCode material{row ? row->coverMaterial : kUsualMaterial};
    std::vector<std::string> paths;
    for (const char* suffix : {"A", "B", "C"})
        paths.push_back(ResourcesPath::GetNorwendCoverMaterialPath(material.Type(), material.Category(), material.Id(),
                                                                   material.Variation(), suffix));
    auto& choice = baseModel.Require<NorwendCoverChoice>();
    choice.code = wanted;
    // Runs when the loading is over. If a second cover was asked for meanwhile, choice.code has
    // changed, and the first one leaves without touching the body.
    const auto stretch = [&baseModel, &choice, wanted, paths] {
        if (choice.code != wanted)
            return;  // it comes late
        auto* body = baseModel.FindDescendant(NorwendBodyName);
        auto* renderer = body ? body->Find<Renderer>() : nullptr;
        if (!renderer)
            return;
        std::vector<Shared<Material>> cover;
        // Each material is a copy, so the light set below doesn't get into the loaded one, which
        // other Norwends may share. Those that can't be loaded are left out; if none can, the old
        // cover stays.
        for (const std::string& path : paths)
            if (const auto loaded = ResourceStore::Instance()->LoadResource<Material>(path))
                cover.push_back(Shared<Material>::Make(*loaded));
        if (cover.empty())
            return;
        // The light lies in the materials themselves, so the new ones take it over from the old;
        // otherwise they would start with the light they were saved with.
        if (const auto before = renderer->GetMaterial())
            for (const auto& one : cover)
                for (const char* light : {"_CharaLight", "_CharaAmbient", "_RimLight"})
                    if (before->Has(light))
                        one->Set(light, before->Vector(light));
        renderer->Materials() = cover;
        // The renderer now has other materials than those the control was set up with, so it has
        // to gather them again.
        if (const auto colors = CharaMaterialControl::Find(baseModel))
            colors->SetupRenderers();
    };
    ResourceStore::Instance()->PreloadMultipleAsync(paths, {&baseModel, stretch});
    return wanted;
}

// Battle and field data both have these two members, and the template serves both. The code in
// force goes in and the new one comes out, so asking twice for one cover loads it once. Without a
// base model the code stays as it was.
template <class Data>
static void Cover(Data& norwend, std::uint64_t coverCode) {
    if (norwend.baseNorwendModel)
        norwend.norwendCoverCode =
            NorwendCharacter::CreateCoverMaterial(*norwend.baseNorwendModel, norwend.norwendCoverCode, coverCode);
}
void NorwendCharacter::AddNorwendCover(NorwendBattleData& norwend, std::uint64_t coverCode) {
    Cover(norwend, coverCode);
}
void NorwendCharacter::AddNorwendCover(NorwendFieldData& norwend, std::uint64_t coverCode) {
    Cover(norwend, coverCode);
    // The inventory marks the cover of the player's own.
    if (norwend.TrackingTarget && norwend.TrackingTarget->IsSelf())
        dynamic_cast<SelfPlayerFieldData&>(*norwend.TrackingTarget).NorwendCoverCode = norwend.norwendCoverCode;
}

void NorwendCharacter::SetZodoEffect(NorwendObjectData& objectData, std::uint32_t modelCode) {
    std::vector<Ptr<const NorwendData::ModelZodoEffectData>> effects;
    // Before the tables are there the list stays empty, and the Norwend gets no controller, just
    // as if its model had no effects.
    if (DatabaseAsset::Initialized())
        for (const auto& row : Tables().NorwendZodoEffectTable.Find(modelCode))
            effects.push_back(&row);
    if (effects.empty())
        return;
    auto& controller = objectData.GetObject().Require<ModelZodoEffectController>();
    objectData.ModelZodoEffectCtrl = controller;
    controller.Initialize(objectData);
    controller.AddFixingZodoEffects(effects);
}

// ---- What both kinds share

static bool IsNorwendAllowed() {
    // A block that can't be found counts as one where Norwends aren't allowed.
    const auto& user = Models::UserInfoModel::Get();
    const auto block =
        BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(user.MasterAreaCode(), user.MasterAreaBlock);
    return block && block->norwendExist == 1;
}

// Takes the same set of actions as Make, which loads them without waiting.
static Routine Preload(const NorwendModelData& look) {
    return PreloadLook(look, ActionSet::FieldNorwend, ActionCategory::LOAD_TYPE::FIELD);
}
// Ends at once, so that whoever awaits PreloadAsync needn't ask whether there was something to
// load.
static Routine Nothing() {
    co_return;
}

// Gives null if there is no row or no model for it, and then nothing has been changed. What comes
// in as norwendExp is a level with both callers.
static NorwendFieldData* Make(Row row, std::uint32_t norwendExp, std::uint32_t serial, ObjectKind kind,
                              FieldObjectData& owner) {
    const NorwendModelData look(row);
    auto* model = row ? CharacterModels::Make(look) : nullptr;
    if (!model)
        return nullptr;
    constexpr float kBehind = 4;
    const auto& place = owner.GetObject();
    model->name = "Norwend_" + std::to_string(owner.ObjectID);
    // Four units behind the owner, along the way it faces: if it stands at z = 10 and looks along
    // +z, the Norwend appears at z = 6, turned the same way.
    model->SetPosition(place.Position() - place.Forward() * kBehind);
    model->SetRotation(place.Rotation());
    model->SetActive(true);
    auto& data = NorwendObjectData::SetupObjectComponent<NorwendFieldData>(*model, kind);
    data.Initialize(*row, norwendExp, serial);
    data.baseNorwendModel = *model;
    data.TrackingTarget = owner;
    data.StateCtrl->FreeRotateSpeed = 0;  // it turns like a carriage
    ActionFiles(ActionSet::FieldNorwend, look).LoadAction(*data.ActionCtrl);
    CharacterBase::BindModel(data, *model, MotionLoader(look.base), WornModels());
    NorwendCharacter::SetZodoEffect(data, look.base.code);
    return &data;
}

// ---- The player's own

static Row BodyOf(const SelfFieldNorwend::Record& info) {
    // The record has only the serial of the body; which Norwend that is, the inventory knows. If
    // it isn't there, PreloadAsync loads nothing and MakeCharacter gives null.
    const auto body = Models::ItemInventoryModel::Get().FindNorwendBody(info.main_body_serial);
    return body ? body->Data : nullptr;
}

bool SelfFieldNorwend::CanMakeNorwend(const Record& info) {
    constexpr std::uint32_t kHasNorwend = 1;
    // A serial of 0 means no Norwend, and ends the question before block and condition are looked
    // up.
    return info.main_body_serial && IsNorwendAllowed() &&
           ConditionalExpressionTableHelper::IsConditionalExpression(kHasNorwend);
}
Routine SelfFieldNorwend::PreloadAsync(const Record& info) {
    const Row row = BodyOf(info);
    return row ? Preload(NorwendModelData(row)) : Nothing();
}
// What a finger meets from `rear` to `front`, in parts of the wagon's radius, up to a part of its height.
static void AddTouchedPart(NorwendFieldData& norwend, float rear, float front, float height) {
    // The box stands on the ground, as its centre is at half its height. With a radius of 2, from
    // -1.7 to 0.5 gives a centre at z = -1.2, a length of 4.4 and a width of 2.4.
    const float radius = norwend.BodyRadius, top = height * norwend.ColliderHeight;
    auto& part = norwend.GetObject().Add<BoxCollider>();
    part.isTrigger = true;
    part.center = {0, top / 2, radius * (rear + front) / 2};
    part.size = {1.2f * radius, top, radius * (front - rear)};
}
// The two boxes meet at 0.5 of the radius, so that there is no gap between wagon and beast.
static void AddTouchedParts(NorwendFieldData& norwend) {
    AddTouchedPart(norwend, -1.7f, 0.5f, 1);     // the last wheel, too
    AddTouchedPart(norwend, 0.5f, 1.95f, 0.6f);  // the beast in front: over it one sees the ground
}
NorwendFieldData* SelfFieldNorwend::MakeCharacter(const Record& info, FieldObjectData& owner) {
    // The player's own is always made with level 1, whereas others' have the level of their
    // record.
    constexpr std::uint32_t kFirstLevel = 1;
    auto* data = Make(BodyOf(info), kFirstLevel, info.main_body_serial, ObjectKind::FieldSelfNorwend, owner);
    if (!data)
        return nullptr;
    CharacterBase::AddHitFieldCollider(*data, true);
    data->CharacterCtrl->isTrigger = true;  // on a bridge it would be in its owner's way
    AddTouchedParts(*data);
    return data;
}

// ---- Those of others

bool AnotherFieldNorwend::CanMakeNorwend(const Record& info) {
    // Here main_body is the code of a row, not a serial as with the player's own, so neither the
    // inventory nor the player's condition is asked.
    return info.main_body && IsNorwendAllowed();
}
Routine AnotherFieldNorwend::PreloadAsync(const Record& info) {
    return Preload(NorwendModelData(Tables().NorwendTable.Find(info.main_body)));
}
NorwendFieldData* AnotherFieldNorwend::MakeCharacter(const Record& info, FieldObjectData& owner) {
    // The serial is 0, since the Norwend isn't in this player's inventory.
    auto* data = Make(Tables().NorwendTable.Find(info.main_body), static_cast<std::uint32_t>(info.level), 0,
                      ObjectKind::FieldAnotherNorwend, owner);
    if (data)
        AddTouchedParts(*data);  // who taps it doesn't mean what lies behind it
    return data;
}

}  // namespace Norwend::Zoz
