/*
 * Holds the behaviour that characters, monsters and Norwends of the field share. Initialize takes
 * the name and id from a server record but doesn't store it; SetBaseInfo does that. TakePlace and
 * SetBlock go through the virtual BaseInfo, so they work on whichever record a kind keeps. Action
 * ids set by SetActions are what StartIdleAction later plays, and emotions become requests to the
 * state controller.
 */
#include "FieldObjectData.h"

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "characters/parts/WeaponController.h"
#include "core/LayerUtility.h"
#include "core/NetworkManager.h"
#include "engine/CharacterController.h"
#include "engine/ComponentType.h"
#include "field/scene/FieldManager.h"
#include "masterdata/EmotionTableData.h"
#include "masterdata/PersonTableData.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/guild_information_struct.h"
#include "world/effects/EffectTransformController.h"
#include "world/objects/Places.h"
#include "world/states/ObjectStateController.h"

COMPONENT(Norwend::Zoz::FieldObjectData);

namespace Norwend::Zoz {

using ActionCategory = Norwend::ActionCategory;

const Network::mission_protocol::guild_information_struct& FieldObjectData::GuildInfo() const {
    // The method returns a reference, so kinds without a guild need an object that outlives the
    // call; this one is shared by all of them.
    static const Network::mission_protocol::guild_information_struct none;
    return none;
}

void FieldObjectData::Initialize(const BaseInformation& info) {
    Initialize();
    Name = info.name;
    ObjectID = info.objectid;
    RemainingBattleCount = EndlessBattles;
}

void FieldObjectData::Reset() {
    if (CharacterCtrl)
        CharacterCtrl->SetEnabled(true);
}

void FieldObjectData::SetBlock(std::uint32_t blockId) {
    const_cast<BaseInformation&>(BaseInfo()).position.blockid = blockId;  // every kind's record is its own
}

void FieldObjectData::TakePlace() {
    const auto& point = BaseInfo().position.position;
    // Coordinates that aren't numbers never reach the transform: the object stays where it was and
    // a warning is logged. The direction below is applied either way.
    if (const Vector3 place = NetworkManager::s3cVector(point); Places::IsNumber(place))
        GetObject().SetPosition(place);
    else
        Log::Warning("a place that is none, for object " + std::to_string(ObjectID));
    if (StateCtrl)
        StateCtrl->DirectRotate(static_cast<float>(point.direction));
}

std::uint64_t FieldObjectData::CostumeOf(const Codes& avatar) {
    constexpr std::size_t kUniform = Network::mission_protocol::enum_avatar_index::uniform;
    // The list may be shorter than the uniform's index, so the size is checked first; a short list
    // counts as no costume.
    return avatar.size() > kUniform ? avatar[kUniform] : 0;
}

void FieldObjectData::SetActions(std::uint32_t idle, std::uint32_t move) {
    IdleActionID = idle;
    MoveActionID = move;
    // Turning starts out as a walk whatever the move action is. A kind that turns differently has
    // to set this after the call.
    RotationActionID = ACTION_ID::F_WALK;
}

void FieldObjectData::SetPerson(const NorwendData::PersonTableData& person, float baseBodyRadius, float svModelScale,
                                Ptr<const NorwendData::PersonTableData> costume) {
    SetSizes(person, baseBodyRadius, svModelScale, costume);
    // Overwrites the flag with the person's own, so a caller that wants another value must set it
    // after SetPerson.
    UseFineAction = person.useFineAction;
    RealTimeVoiceCode = person.series;
}

// ---- What it does

void FieldObjectData::StartIdleAction() {
    if (ActionCtrl)
        ActionCtrl->StartAction(IdleActionID);
}

std::vector<MOTION_ID> FieldObjectData::GetAllMotionIds() const {
    return ActionCtrl ? ActionCtrl->GetMotionFromActionList(ActionCategory::LOAD_TYPE::FIELD)
                      : std::vector<MOTION_ID>();
}

void FieldObjectData::OnRecvEmotion(std::uint32_t emotioncode, std::uint32_t /*subtargetobjectid*/) {
    if (!StateCtrl)
        return;
    // Both action ids start out unset. A table row gives the start action, and a loop action if
    // its id isn't 0. A code without a row is itself taken as the loop action, so an unlisted code
    // 5 loops action 5. Code 0 without a row still requests the reaction, with neither id.
    ObjectState::ReactionExtend reaction{emotioncode, {}};
    if (const auto row = Models::ItemInventoryModel::IsContainsEmotionData(emotioncode)) {
        reaction.startActionId = row->firstActionID;
        if (row->loopActionID)
            reaction.loopActionId = row->loopActionID;
    } else if (emotioncode) {
        reaction.loopActionId = emotioncode;
    }
    StateCtrl->RequestState(ObjectState::OBJECT_STATE::REACTION, reaction);
}

// ---- How it is seen

void FieldObjectData::SetPlayerLayer() {
    // The player's own object is tested first, because it goes to a layer of its own and also gets
    // point lighting on its materials.
    if (FieldManager::IsSelfObjectID(ObjectID)) {
        SetLayer(LayerUtility::MyCharacter.Layer());
        if (auto* colors = GetObject().FindBelow<CharacterMaterialColorController>(true))
            colors->IsEnablePointLight = true;
        return;
    }
    // People of the field share the enemy layer with monsters; what remains goes to the friend
    // layer.
    SetLayer(IsNpc() || IsEnemy() ? LayerUtility::Enemy.Layer() : LayerUtility::Friend.Layer());
}
void FieldObjectData::SetMobLayer() {
    // For an object that is no enemy this leaves the layer untouched.
    if (IsEnemy())
        SetLayer(LayerUtility::Enemy.Layer());
}
void FieldObjectData::SetNpcLayer() {
    if (IsNpc())
        SetLayer(LayerUtility::Enemy.Layer());
}

void FieldObjectData::SwitchSlotShowState(int slotIndex, bool isShow) {
    ShowSlot(GetWeapons(), GetWeaponEffects(), slotIndex, isShow);
}

void FieldObjectData::ShowSlot(const Weapons& weapons, const std::vector<Ref<EffectTransformController>>& effects,
                               int slotIndex, bool isShow) {
    // A named empty reference lets the choice below bind to an existing object in every case. A
    // slot other than 0 or 1 ends up here and is then ignored.
    const Ref<WeaponController> none;
    const auto& weapon = slotIndex == 0 ? weapons.main : slotIndex == 1 ? weapons.sub : none;
    // A weapon that is already in the wanted state returns early, so its effects aren't touched
    // again.
    if (!weapon || weapon->GetObject().IsActive() == isShow)
        return;
    weapon->GetObject().SetActive(isShow);
    for (const auto& effect : effects)
        if (effect && effect->ModelID == weapon->ModelId)
            effect->SetTemporaryHide(!isShow);
}

}  // namespace Norwend::Zoz
