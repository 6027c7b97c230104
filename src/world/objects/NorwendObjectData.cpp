/*
 * Builds the objects of the world that look like characters and keeps what they have in common.
 * AddComponents gives an object what the row of its kind lists, and FindControllers then stores
 * the way to its controllers. From there on the object passes news of a model on to them, hides
 * and shows what hangs on it, and reckons its sizes from master data. A controller may be missing,
 * so it is checked before use. MaterialChanger lives from OnWake to OnRemoved.
 */
#include "NorwendObjectData.h"

#include <algorithm>
#include <set>

#include "characters/actions/ActionController.h"
#include "characters/actions/CharacterAttentionController.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/BattleTransmissionObjectController.h"
#include "characters/looks/CharaMaterialChanger.h"
#include "characters/looks/CharacterModelSwitchController.h"
#include "characters/looks/RangeSwitchModelControlBase.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "characters/parts/CharacterFaceController.h"
#include "characters/parts/CharacterFootController.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "characters/parts/CharacterWaterSurfaceController.h"
#include "characters/parts/MobPartObjectController.h"
#include "characters/parts/WeaponController.h"
#include "core/Utility.h"
#include "engine/CharacterController.h"
#include "engine/ComponentType.h"
#include "engine/Log.h"
#include "engine/Rendering.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Characters.h"
#include "protocol/enum_item_code_token.h"
#include "world/effects/EffectRootController.h"
#include "world/effects/EffectTransformController.h"
#include "world/effects/EquipmentEffectController.h"
#include "world/effects/ModelZodoEffectController.h"
#include "world/effects/MoveLineEffectController.h"
#include "world/objects/RemoteObjectController.h"
#include "world/states/BarrierController.h"
#include "world/states/ConditionController.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend::Zoz;
using Norwend::ObjectState::OBJECT_STATE;

COMPONENT(NorwendObjectData);

// ---- What an object is made of

namespace {

struct KindRow {
    const char* data;
    std::vector<const char*> components;
    std::vector<OBJECT_STATE> states;
};
// AddComponents picks a row by the value of ObjectKind, so the rows must keep the order of that
// enum.
const KindRow kKinds[] = {
#include "world/objects/ObjectKindRows.inc"
};

// A name is tried as it stands first, then with Norwend::Zoz before it. NorwendMoveController,
// registered with its namespace, needs the second try.
const ComponentType* FindComponent(const std::string& name) {
    const ComponentType* type = FindType(name);
    return type ? type : FindType("Norwend::Zoz::" + name);
}

void AddOnce(SceneObject& object, const std::string& name) {
    // Names already warned of, shared by all objects: a missing class is logged once and not for
    // each object.
    static std::set<std::string> missing;
    const ComponentType* type = FindComponent(name);
    if (type && type->create && !object.FindAny(*type).pointer)
        object.Add(*type);
    else if (!type && missing.insert(name).second)
        Log::Warning("objects of the world lack their " + name);
}

}  // namespace

NorwendObjectData& NorwendObjectData::AddComponents(SceneObject& object, ObjectKind kind) {
    const KindRow& row = kKinds[static_cast<std::size_t>(kind)];
    // The data comes first, since components such as NorwendMoveController look for it when they
    // wake.
    AddOnce(object, row.data);
    for (const char* name : row.components)
        AddOnce(object, name);
    auto& data = object.Get<NorwendObjectData>();
    // Has to follow the components and go before the states, which need StateCtrl.
    data.FindControllers();
    if (data.StateCtrl)
        for (const OBJECT_STATE state : row.states)
            data.StateCtrl->AddObjectState(state);
    return data;
}

// Fills only what is still empty, so it may be called again after more components have been added
// and doesn't replace a controller already held.
void NorwendObjectData::FindControllers() {
    const auto find = [this](auto&... controllers) {
        const auto take = [this]<class T>(Ref<T>& controller) {
            if (!controller)
                controller = GetObject().Find<T>();
        };
        (take(controllers), ...);
    };
    find(StateCtrl, ActionCtrl, MotionCtrl, RemoteCtrl, CharacterCtrl, ColorCtrl, MoveLineEffectCtrl,
         ModelZodoEffectCtrl, WaterSurfaceCtrl, FootCtrl, FaceCtrl, AttentionCtrl, ModelSwitchCtrl, EquipmentEffectCtrl,
         ConditionCtrl, BarrierCtrl, TransmissionObjectCtrl, RangeSwithModelCtrl, MobPartObjectCtrl);
}

// ---- Its life

void NorwendObjectData::OnWake() {
    EffectRoot = EffectRootController::FindEffectRoot();
    MaterialChanger = std::make_unique<CharaMaterialChanger>(*this);
}

void NorwendObjectData::Initialize() {
    Height = ColliderHeight = UIHeight = 2;
    BaseBodyRadius = BodyRadius = 0.5f;
    // The header starts these at 0, which would make ActualMoveSpeed 0 whatever MoveSpeed is.
    MoveSpeedMultiplier = AttackSpeedMultiplier = 1;
    ModelScale = SvModelScale = FxScale = 1;
    ColliderPositionOffset = {};
    Gender = 0;
    GroundInfo.Clear();
}

void NorwendObjectData::OnRemoved() {
    if (ConditionCtrl)
        ConditionCtrl->ClearCondition();
    ClearAttachedEffect();
    MaterialChanger = nullptr;
}
// Defined here because the header knows CharaMaterialChanger by name only, and unique_ptr needs
// the whole type to delete it.
NorwendObjectData::NorwendObjectData() = default;
NorwendObjectData::~NorwendObjectData() = default;

// ---- Who it is

Ptr<const NorwendData::PersonTableData> NorwendObjectData::PersonData() const {
    const auto character = charaData();
    return character ? character->personData : nullptr;
}
std::uint32_t NorwendObjectData::PersonCode() const {
    return OrEmpty(PersonData()).code;
}
Ptr<const NorwendData::IconData> NorwendObjectData::Icon() const {
    const auto person = PersonData();
    return person ? person->icon : nullptr;
}
bool NorwendObjectData::IsDead() const {
    return StateCtrl && StateCtrl->IsDead();
}

// ---- Its size

void NorwendObjectData::SetSizes(const NorwendData::PersonTableData& person, float baseBodyRadius, float svModelScale,
                                 Ptr<const NorwendData::PersonTableData> costume) {
    // An infinite scale or NaN would spread to the sizes multiplied by it.
    const float scale = std::isfinite(svModelScale) ? svModelScale : 1;
    // A costume changes the two heights and nothing else; collider and scales stay the person's.
    // One with height 1.2 and addUiHeight 0.3 at scale 2 gives Height 2.4 and UIHeight 2.7.
    const auto& tall = costume ? *costume : person;
    SvModelScale = scale;
    Height = tall.height * scale;
    UIHeight = Height + tall.addUiHeight;
    ColliderHeight = person.colliderHeight;
    ColliderPositionOffset = person.ColliderPositionOffset();
    BaseBodyRadius = baseBodyRadius;
    BodyRadius = baseBodyRadius * scale;
    ModelScale = person.modelScale * scale;
    FxScale = person.fxScale * scale;
}

Ptr<const NorwendData::PersonTableData> NorwendObjectData::GetCostumePerson(std::uint64_t costumeCode) {
    using Token = Norwend::Network::mission_protocol::enum_item_code_token;
    return DataUtility::ToCodeToken(costumeCode) == Token::character
               ? PersonTableHelper::GetPersonDataByReferenceCharacterCode(costumeCode)
               : PersonTableHelper::GetPersonDataByCostumeCode(costumeCode);
}

// ---- What belongs to it

SceneObject& NorwendObjectData::CollisionRootTransform() const {
    const auto socket = MobPartObjectCtrl ? MobPartObjectCtrl->Socket() : nullptr;
    return socket ? *socket : GetObject();
}
void NorwendObjectData::ClearAttachedEffect() {
    // The list is emptied before the first call, since an effect that goes dormant takes itself
    // out of it, which would upset a loop over the list itself.
    for (const auto& effect : std::exchange(AttachedEffectTransformCtrl, {}))
        if (effect)
            effect->OnDormancy();
}

NorwendObjectData::Weapons NorwendObjectData::GetWeapons() const {
    auto found = GetObject().FindAllBelow<WeaponController>(true);
    // With an old pair and a new one found, four in all, the first two go. Then each slot takes
    // the first of its type, or null.
    if (found.size() > 2)  // those of a new model come last
        found.erase(found.begin(), found.end() - 2);
    const auto first = [&](Norwend::SlotSwitchType type) -> Ref<WeaponController> {
        const auto weapon =
            std::find_if(found.begin(), found.end(), [=](const auto* one) { return one->SwitchType == type; });
        return weapon == found.end() ? nullptr : *weapon;
    };
    return {first(Norwend::SlotSwitchType::Main), first(Norwend::SlotSwitchType::Sub)};
}

std::vector<Ref<EffectTransformController>> NorwendObjectData::GetWeaponEffects() const {
    const auto* effects = GetObject().FindAbove<EquipmentEffectController>();
    return effects ? effects->WeaponAttachedEffectControllers() : std::vector<Ref<EffectTransformController>>();
}

// ---- How it is seen

void NorwendObjectData::SetLayer(int layer) {
    // Reaches the object and what Children() gives; it doesn't go further down by itself.
    GetObject().layer = layer;
    for (auto* child : GetObject().Children())
        child->layer = layer;
}

// What is put away just now, such as effects on its bones, comes back with it.
void NorwendObjectData::SetVisible(bool visible) {
    for (auto* renderer : GetObject().FindAllBelow<Renderer>(true))
        renderer->SetEnabled(visible);
    for (auto* collider : GetObject().FindAllBelow<Collider>(true))
        collider->SetEnabled(visible);
    const auto effects = AttachedEffectTransformCtrl;  // who falls asleep leaves it
    // Dormant effects are left alone, so showing the object doesn't switch them on.
    for (const auto& effect : effects)
        if (effect && !effect->IsDormancy())
            effect->GetObject().SetActive(visible);
    // Has to follow the loops above, which have switched the renderers on without asking the
    // conditions.
    if (visible && ConditionCtrl)
        ConditionCtrl->OnResetModel();  // who is invisible isn't seen for other reasons
}

// ---- Its models

void NorwendObjectData::LoadAllMotion() {
    // Registered before the pose is set, so that ForceReflectNowMotion comes when they are known.
    if (MotionCtrl)
        for (const MOTION_ID id : GetAllMotionIds())
            MotionCtrl->RegisterMotion(id);
    if (ActionCtrl)
        ActionCtrl->ForceReflectNowMotion();  // nobody is seen without a pose
}
std::vector<MOTION_ID> NorwendObjectData::GetAllMotionIds() const {
    return {};
}

// Calls a method of a controller if there is one. The types of the arguments come from the method
// alone, thanks to type_identity_t, so a model is converted to what the method takes. T must come
// out the same from both sides, so a method that the controller merely inherits doesn't compile
// here.
template <class T, class... A>
static void Tell(const Ref<T>& controller, void (T::*of)(A...), std::type_identity_t<A>... model) {
    if (controller)
        (controller.Get()->*of)(model...);
}

// A null motionCtrl is allowed and leaves baseModelSettings null, too. MotionCtrl isn't changed
// here, so setting it is up to the caller.
void NorwendObjectData::OnResetModel(Ref<MotionController> motionCtrl) {
    Tell(ColorCtrl, &CharacterMaterialColorController::OnResetModel);
    Tell(FootCtrl, &CharacterFootController::OnResetModel);
    Tell(FaceCtrl, &CharacterFaceController::OnResetModel, motionCtrl);
    Tell(AttentionCtrl, &CharacterAttentionController::OnResetModel, motionCtrl);
    Tell(MobPartObjectCtrl, &MobPartObjectController::OnResetModel);
    // Players and mobs are left out here and in OnModelSwitch.
    if (!IsMoveCharacter())
        Tell(TransmissionObjectCtrl, &BattleTransmissionObjectController::OnResetModel);
    if (MaterialChanger)
        MaterialChanger->OnResetModel();
    Tell(StateCtrl, &ObjectStateController::OnResetModel);
    Tell(ConditionCtrl, &ConditionController::OnResetModel);
    baseModelSettings = motionCtrl ? motionCtrl->GetObject().Find<CharacterBaseModelSetting>() : nullptr;
}

// Unlike OnResetModel it tells neither MobPartObjectCtrl nor MaterialChanger, while conditions get
// the same call in both.
void NorwendObjectData::OnModelSwitch(Ref<MotionController> motionCtrl) {
    Tell(ColorCtrl, &CharacterMaterialColorController::OnModelSwitch);
    Tell(FootCtrl, &CharacterFootController::OnModelSwitch);
    Tell(FaceCtrl, &CharacterFaceController::OnModelSwitch, motionCtrl);
    Tell(AttentionCtrl, &CharacterAttentionController::OnModelSwitch, motionCtrl);
    if (!IsMoveCharacter())
        Tell(TransmissionObjectCtrl, &BattleTransmissionObjectController::OnModelSwitch);
    Tell(StateCtrl, &ObjectStateController::OnModelSwitch);
    Tell(ConditionCtrl, &ConditionController::OnResetModel);
    baseModelSettings = motionCtrl ? motionCtrl->GetObject().Find<CharacterBaseModelSetting>() : nullptr;
}
