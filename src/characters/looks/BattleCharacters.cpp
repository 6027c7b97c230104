/*
 * Builds the players, monsters and things of a battle from the server's records. Each gets an
 * object under the scene root with its data component, and the data is initialized before
 * colliders, actions and models are added. Monsters and things take their model at once through
 * TakeArt, which may copy one from the battle's object cache. A player's model goes through
 * PlayerModelLoader, and a callback binds it to the data.
 */
#include "BattleCharacters.h"

#include "battle/party/BattleManager.h"
#include "battle/party/GimmickBattleData.h"
#include "battle/party/MobBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModelSwitchController.h"
#include "characters/looks/CharacterModels.h"
#include "characters/looks/PlayerModelLoader.h"
#include "characters/looks/PreloadLook.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "characters/parts/MobPartObjectController.h"
#include "core/settings/Config.h"
#include "engine/Scene.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/FieldNpcEffectData.h"
#include "masterdata/MobData.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Maps.h"
#include "protocol/battle_monster_struct.h"

namespace Norwend::Zoz {

template <class Data>
static Data& Begin(ObjectKind kind) {
    return NorwendObjectData::SetupObjectComponent<Data>(currentScene->Root().AddChild("Fighter"), kind);
}

// What adorns some people in some battles.
static void ShowNpcEffect(NorwendObjectData& data) {
    const auto battle = BattleManager::GetInstance();
    // Without a battle, its table row or a person behind the object, no lookup is made and nothing
    // is shown. A row whose code is 0 counts as none.
    const auto row = battle && battle->TableData && data.PersonData()
                         ? FieldNpcEffectTableHelper::GetFieldNpcEffectData(data.PersonCode(), battle->TableData->code)
                         : nullptr;
    if (row && row->code) {
        CharacterBase::SetUpFieldNpcEffect(data, row->code, {});
        CharacterBase::LoopFieldNpcSound(data, row->code);
    }
}

static void TakeModel(NorwendObjectData& data, MotionController& motion, const WornModels& worn) {
    if (data.ModelSwitchCtrl)
        data.ModelSwitchCtrl->Initialize(data, motion, worn);
    MobPartObjectController::OnCreateRangeSwitchMobModel(data);
}

// ---- Players' characters

PlayerBattleData& BattlePlayerCharacter::MakePlayerCharacter(const Record& info, bool isJoin, bool isBeastJoin) {
    PlayerModelData look;
    look.SetPlayerInfo(info);
    auto& data = Begin<PlayerBattleData>(ObjectKind::BattlePlayer);
    data.Initialize(::ObjectType::Player, info);
    ActionFiles(ActionSet::BattlePlayer, look).LoadAction(*data.ActionCtrl);
    CharacterBase::AddHitBattleCollider(data);
    data.GetObject().name = "Player_" + std::to_string(info.baseinformation.battleobjectid);

    auto& loader = data.GetObject().Require<PlayerModelLoader>();
    // The callback keeps its own copy of the look, so it stays usable even when it runs after this
    // method has returned and the local is gone.
    const PlayerModelLoader::OnLoadMotion bind(&data, [&data, look](MotionController& motion) {
        CharacterBase::BindModel(data, motion.GetObject(), look);
        TakeModel(data, motion, CharacterBase::WornOf(look));
    });
    // Matters only for isJoin. The player himself and a joining beast are made whole; for somebody
    // else who joins, the setting DisplayAnotherPlayerType decides.
    const bool isWhole = data.IsSelf() || isBeastJoin;
    if (isJoin)
        loader.RequestMakeModelViaBlankModel(
            look, data.GetAllMotionIds(),
            isWhole ? PlayerModelLoader::MakeWholeModel : Config::GetGameConfig().DisplayAnotherPlayerType.value(),
            bind);
    else
        loader.MakeModelViaEmpty(look, data.GetAllMotionIds(), bind);
    // Needn't wait for the loader: the effect and the sound are tied to the fighter's object, not
    // to its model.
    ShowNpcEffect(data);
    return data;
}

// ---- Monsters and things

Routine BattleMobCharacter::Preload(Ptr<const NorwendData::MobData> row) {
    // The row is dereferenced at once and must not be null. Look and action set are the same as in
    // MakeCharacter, so what is loaded here is what TakeArt asks for.
    return PreloadLook(BuildModelData(*row), ActionSet::BattleMob);
}
Routine BattleGimmickCharacter::Preload(Ptr<const NorwendData::GimmickData> row) {
    return PreloadLook(BuildModelData(*row), ActionSet::BattleGimmick);
}

// Those who look alike are copies of the first one; who holds weapons or is a part isn't like any other.
static SceneObject* MakeArt(const BuildModelData& look) {
    const auto battle = BattleManager::GetInstance();
    if (!battle || !CharacterModels::IsShared(look))
        return CharacterModels::Make(look);
    auto& cache = battle->ObjectCache;
    // The body code alone is the key. Of two monsters with body 501, the first makes and registers
    // the model, the second skips that, and both take theirs from Get(501).
    if (!cache.IsCached(look.body.code))
        if (auto* first = CharacterModels::Make(look))
            cache.Register(look.body.code, *first);
    auto* copy = cache.Get(look.body.code);
    if (copy)
        CharacterBaseModelSetting::Of(*copy);  // copies don't take along what it has found
    return copy;
}

// If no model can be made, the fighter stays without one but keeps its data and actions, and the
// callers still return it. Actions are loaded first, so ActionCtrl has them when BindModel
// attaches the motion controller.
static void TakeArt(NorwendObjectData& data, const BuildModelData& look, ActionSet set) {
    data.ActionCtrl->SetVariationCode(look.personCode);
    ActionFiles(set, look).LoadAction(*data.ActionCtrl);
    auto* art = MakeArt(look);
    if (!art)
        return;
    CharacterBase::BindModel(data, *art, look);
    // Must follow BindModel, which puts the MotionController on the model that Get fetches here.
    TakeModel(data, art->Get<MotionController>(), CharacterBase::WornOf(look));
}

MobBattleData* BattleMobCharacter::MakeCharacter(const Record& info) {
    // Asked before Begin, so an unknown code leaves no empty object in the scene.
    const auto row = MobTableHelper::GetMobData(info.code);
    if (!row)
        return nullptr;
    auto& data = Begin<MobBattleData>(ObjectKind::BattleMob);
    data.GetObject().name = "Mob_" + std::to_string(info.baseinformation.battleobjectid);
    data.Initialize(::ObjectType::Mob, *row, info);
    // A parent id of 0 means that it stands alone. The part controller has to be set before
    // AddHitBattleCollider, which asks it whether the collider needs an object of its own.
    if (const auto& socket = info.baseinformation.modelsocket; socket.parentobjectid) {  // a part of another one
        const auto holder = MobTableHelper::GetMobData(socket.socketmodelcode);
        data.MobPartObjectCtrl = data.GetObject().Require<MobPartObjectController>();
        // A part with index 3 on a holder with index 1 gives SetPart(data, 3, 1); if the holder's
        // code is unknown, the last number is 0.
        data.MobPartObjectCtrl->SetPart(data, row->partsIndex, holder ? holder->partsIndex : 0);
    }
    CharacterBase::AddHitBattleCollider(data);  // a part's own one moves with it
    TakeArt(data, BuildModelData(*row), ActionSet::BattleMob);
    ShowNpcEffect(data);
    return &data;
}

// Serves both kinds of record. The name comes after Initialize because it reads the id from the
// data, not from the record.
template <class Record>
static GimmickBattleData& MakeGimmick(const NorwendData::GimmickData& row, const Record& info) {
    auto& data = Begin<GimmickBattleData>(ObjectKind::BattleGimmick);
    data.Initialize(::ObjectType::Gimmick, row, info);
    data.GetObject().name = "Gimmick_" + std::to_string(data.ObjectID);
    TakeArt(data, BuildModelData(row), ActionSet::BattleGimmick);
    return data;
}
GimmickBattleData& BattleGimmickCharacter::MakeCharacter(const NorwendData::GimmickData& row,
                                                         const Network::mission_protocol::battle_gimmick_struct& info) {
    return MakeGimmick(row, info);
}
GimmickBattleData& BattleGimmickCharacter::MakeCharacter(const NorwendData::GimmickData& row,
                                                         const Network::mission_protocol::battle_item_struct& item) {
    return MakeGimmick(row, item);
}

}  // namespace Norwend::Zoz
