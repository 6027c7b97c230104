#include "FieldPlayerCharacters.h"

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/PlayerModelLoader.h"
#include "characters/looks/PreloadLook.h"
#include "core/constants/EffectTransformID.h"
#include "core/settings/Config.h"
#include "engine/Scene.h"
#include "masterdata/lookups/Characters.h"
#include "models/war/WarModel.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/AnotherPlayerFieldData.h"
#include "world/objects/AvatarNpcFieldData.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/objects/ServantFieldData.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;

// ---- What they look like

static PlayerModelData LookOf(const field_player_display_information& info) {
    const auto& character = info.displayercharacter;
    const auto& staff = character.changestaff;
    PlayerModelData look;
    look.isFieldAvator = true;
    if (staff.is_active)
        look.SetPlayerInfo(staff.code, false, staff.avatar, character.equipment);
    else
        look.SetPlayerInfo(character.code, false, character.avatar, character.equipment);
    return look;
}
static PlayerModelData LookOf(const block_avatar_object_struct& info) {
    PlayerModelData look;
    look.SetPlayerInfo(info.base_info.baseinformatin.code, false, info.avatar, {});
    return look;
}
static PlayerModelData LookOf(const characterinformation_struct& info) {
    PlayerModelData look;
    look.SetPlayerInfo(info.code, true, info.avatar, info.equipment);
    return look;
}

// ---- What all of them share

static Routine PreloadPlayer(const PlayerModelData& look) {
    return PreloadLook(look, ActionSet::FieldPlayer, ActionCategory::LOAD_TYPE::FIELD_PLAYER);
}

// Players who have taken a monster's shape stand in a circle.
static void ShowCircle(FieldObjectData& data) {
    if (data.IsPlayer() && !data.IsAvatarNpc() && data.EffectRoot &&
        CharacterTableHelper::IsMonster(data.charaData()) && Config::GetGameConfig().CreateChangeAvaterEffect.value())
        data.EffectRoot->CreateTransformEffectToController({.id = EffectTransformID::ChangeAvaterItemActitivationCircle,
                                                            .loop = true,
                                                            .targetObjectData = data,
                                                            .target = data.GetObject(),
                                                            .targetHeight = 1},
                                                           {});
}

static void LoadModel(FieldObjectData& data, const PlayerModelData& look, int makeType,
                      const FieldSelfPlayerCharacter::Steps& steps = {}) {
    data.FacePatternPersonCode = look.FacePatternPersonCode;
    const auto bind = [&data, look, waitLoad = steps.waitLoad](MotionController& motion) {
        CharacterBase::BindModel(data, motion.GetObject(), look, waitLoad);
        ShowCircle(data);
    };
    data.GetObject().Require<PlayerModelLoader>().RequestMakeModelViaBlankModel(
        look, data.GetAllMotionIds(), makeType, {&data, bind}, steps.onSwappedFormalModel);
}

static void LoadActions(FieldObjectData& data, const PlayerModelData& look) {
    ActionFiles(ActionSet::FieldPlayer, look).LoadAction(*data.ActionCtrl);
}

static void Equip(FieldObjectData& data, const PlayerModelData& look, const char* name, bool usePersonTableOffset) {
    LoadActions(data, look);
    CharacterBase::AddHitFieldCollider(data, usePersonTableOffset);
    data.GetObject().name = name + std::to_string(data.ObjectID);
    data.TakePlace();
}

template <class Data>
static Data& Begin(ObjectKind kind) {
    return NorwendObjectData::SetupObjectComponent<Data>(currentScene->Root().AddChild("PlayerObject"), kind);
}

static void RemoveModels(FieldObjectData& data) {
    data.GetObject().Require<PlayerModelLoader>().RemoveModels();
}

// Players may see others in a simpler form.
static int OthersMakeType() {
    return Config::GetGameConfig().DisplayAnotherPlayerType.value();
}
static void LoadOther(AnotherPlayerFieldData& data, const PlayerModelData& look) {
    const int makeType = OthersMakeType();
    // In a war he still has to find them, by their names.
    data.IsLeftOut = makeType == PlayerModelLoader::KeepEmptyModel && !Models::WarModel::Get().IsNowWarMode();
    LoadModel(data, look, makeType);
}

// ---- The player's own character

SelfPlayerFieldData& FieldSelfPlayerCharacter::MakePlayerCharacter(const field_self_playerinformation_struct& info,
                                                                   const Steps& steps) {
    const PlayerModelData look = LookOf(info.displayinfo);
    auto& data = Begin<SelfPlayerFieldData>(ObjectKind::FieldSelf);
    data.Initialize(info);
    data.OnEndLoadingModels = steps.OnEndLoadingModels;
    Equip(data, look, "Self_", false);
    LoadModel(data, look, PlayerModelLoader::MakeWholeModel, steps);
    return data;
}
void FieldSelfPlayerCharacter::RemakePlayerCharacter(SelfPlayerFieldData& fieldData, const Steps& steps) {
    const PlayerModelData look = LookOf(fieldData.PlayerInfo.displayinfo);
    fieldData.OnEndLoadingModels += steps.OnEndLoadingModels;
    RemoveModels(fieldData);
    fieldData.ActionCtrl->AttachActionList(nullptr);
    LoadActions(fieldData, look);
    LoadModel(fieldData, look, PlayerModelLoader::MakeWholeModel, steps);
}

// ---- Other players

Routine FieldAnotherPlayerCharacter::PreloadAsync(const Record& info) {
    return PreloadPlayer(LookOf(info.displayinfo));
}
AnotherPlayerFieldData& FieldAnotherPlayerCharacter::MakePlayerCharacter(const Record& info) {
    const PlayerModelData look = LookOf(info.displayinfo);
    auto& data = Begin<AnotherPlayerFieldData>(ObjectKind::FieldAnother);
    data.Initialize(info);
    data.ExplorerRank = info.displayinfo.explorer_rank;
    Equip(data, look, "Another", true);
    LoadOther(data, look);
    return data;
}
void FieldAnotherPlayerCharacter::RemakePlayerCharacter(AnotherPlayerFieldData& fieldData) {
    const PlayerModelData look = LookOf(fieldData.PlayerInfo.displayinfo);
    RemoveModels(fieldData);
    fieldData.ActionCtrl->AttachActionList(nullptr);
    LoadActions(fieldData, look);
    LoadOther(fieldData, look);
}

// ---- People of the block

Routine FieldAvatarNpcCharacter::PreloadAsync(const Record& info) {
    return PreloadPlayer(LookOf(info));
}
AvatarNpcFieldData& FieldAvatarNpcCharacter::MakePlayerCharacter(const Record& info) {
    const PlayerModelData look = LookOf(info);
    auto& data = Begin<AvatarNpcFieldData>(ObjectKind::FieldAvatarNpc);
    data.Initialize(info);
    Equip(data, look, "AvatarNpc", true);
    LoadModel(data, look, PlayerModelLoader::MakeWholeModel);
    return data;
}

// ---- Servants

static int MakeTypeOf(const ServantFieldData& servant) {
    return servant.TrackingTarget && servant.TrackingTarget->IsSelf() ? PlayerModelLoader::MakeWholeModel
                                                                      : OthersMakeType();
}

Routine FieldServantCharacter::PreloadAsync(const Record& info) {
    return PreloadPlayer(LookOf(info));
}
ServantFieldData& FieldServantCharacter::MakeServantCharacter(const Record& info, FieldObjectData& master) {
    const PlayerModelData look = LookOf(info);
    auto& data = Begin<ServantFieldData>(ObjectKind::FieldServant);
    data.Initialize(info, master);
    Equip(data, look, "Servant", true);
    LoadModel(data, look, MakeTypeOf(data));
    return data;
}
void FieldServantCharacter::RemakePlayerCharacter(ServantFieldData& fieldData) {
    RemoveModels(fieldData);
    LoadModel(fieldData, LookOf(fieldData.Info), MakeTypeOf(fieldData));
}

}  // namespace Norwend::Zoz
