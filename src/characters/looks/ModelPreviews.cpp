/*
 * Builds models for the interface. A routine works out a Moves from the look, loads the model and
 * its motions, makes the scene object and passes it through Present, which fits it with
 * controllers and starts its idle action; then the object goes to onBuilt. Loading has to come
 * before making, and Present before whatever needs the object's NorwendObjectData. Norwends get a
 * cover and parts as well, and RepairNorwendCharacter later finds such a model by its name and
 * mounts the parts again if they differ from the list.
 */
#include "ModelPreviews.h"

#include <algorithm>

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/actions/ActionIds.h"
#include "characters/actions/LibraryDetailRandomMotionChanger.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModels.h"
#include "characters/looks/FieldNorwendParts.h"
#include "characters/looks/NorwendCharacter.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "characters/parts/CharacterFaceController.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/NetworkManager.h"
#include "engine/Collider.h"
#include "engine/Rendering.h"
#include "engine/Tween.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/ItemInventoryModel.h"
#include "world/objects/NorwendFieldData.h"

namespace Norwend::Zoz {

namespace {

using LOAD_TYPE = ActionCategory::LOAD_TYPE;

// What moves it, and which of its actions come along.
struct Moves {
    MotionLoader loader;
    ActionFiles files;
    // Preload and Present both read this, so whoever wants another category has to set it before
    // the first of them runs. Otherwise motions would be asked for that weren't loaded ahead.
    LOAD_TYPE category = LOAD_TYPE::MINIMUM;
    std::uint32_t idle = ACTION_ID::F_IDLE;
    std::vector<std::uint32_t> additionalActionIds{};
    std::uint32_t variation = 0;  // the person whose own lines of the actions count
};

// Only looks that have a personCode get a variation; for others it stays 0. A person named by the
// action files goes before that of the look.
template <class Look>
Moves MovesOf(const Look& look, ActionSet set, const std::string& addActionPath) {
    Moves moves{MotionLoader(look), ActionFiles(set, look)};
    moves.files.Add(addActionPath);
    if constexpr (requires { look.personCode; })
        moves.variation = moves.files.personCode.value_or(look.personCode);
    return moves;
}

// Both arguments are copies, since the routine goes on after the call that started it, when the
// caller's own may be gone.
template <class Look>
Routine Preload(Look look, Moves moves) {
    const auto motions = ActionController::GetMotionIds(moves.files.paths, moves.category, moves.additionalActionIds);
    co_await CharacterModels::Preload(look);
    co_await moves.loader.PreloadMotionAsync(motions);
}

// Shows the model, standing idle; what moves it is the result.
MotionController* Present(SceneObject& model, std::uint32_t objectId, const Moves& moves, const WornModels& worn,
                          float scale = 1) {
    // The order counts: the controllers are put on the model before FindControllers, because
    // data.ActionCtrl is used from there on. The variation is set before the actions are loaded,
    // and the motions are loaded before the idle one is played.
    model.name = "Character_" + std::to_string(objectId);
    model.SetActive(true);
    auto& data = model.Require<NorwendObjectData>();
    model.Require<CharacterMaterialColorController>();
    model.Require<ActionController>();
    model.Require<CharacterFaceController>();
    model.Require<EquipmentEffectController>();
    data.FindControllers();
    data.Initialize();
    data.ObjectID = objectId;
    data.ModelScale = scale;
    // With 0 the controller keeps the variation it has.
    if (moves.variation)
        data.ActionCtrl->SetVariationCode(moves.variation);
    moves.files.LoadAction(*data.ActionCtrl);
    CharacterBase::BindModel(data, model, moves.loader, worn);
    // These are loaded one by one by their ids, besides those that the category brings. Preload
    // was given the same ids, so their motions are there already.
    for (const std::uint32_t id : moves.additionalActionIds)
        data.ActionCtrl->LoadMotionFromID(id);
    data.ActionCtrl->LoadMotionFromActionList(moves.category);
    data.MotionCtrl->InstantPlayMotion(data.ActionCtrl->MotionOf(moves.idle));
    data.ActionCtrl->StartAction(moves.idle);
    return data.MotionCtrl.Get();
}

// Works only after Present, which puts the NorwendObjectData on the model; here it is fetched, not
// added.
void Adorn(SceneObject& model, std::uint32_t fieldNpcEffectCode) {
    auto& data = model.Get<NorwendObjectData>();
    CharacterBase::SetUpFieldNpcEffect(data, fieldNpcEffectCode, {});
    CharacterBase::LoopFieldNpcSound(data, fieldNpcEffectCode);
}

// The collection shows what else somebody does.
void PlayAtRandom(MotionController& motion, const Ref<Component>& detailWindow) {
    // Without a window nothing is added, and the model keeps to its idle action.
    if (detailWindow)
        motion.GetObject().Require<LibraryDetailRandomMotionChanger>().Initialize(motion, true);
}

// One black material is shared by all renderers found below the model. Their lists are filled, not
// replaced, so a renderer with three materials still has three. What is added to the model later
// isn't blackened.
void TurnIntoSilhouette(SceneObject& model) {
    const auto shadow = Shared<Material>::Make();
    shadow->Set("_Color", Color::Black());
    for (auto* renderer : model.FindAllBelow<Renderer>(true))
        std::ranges::fill(renderer->Materials(), shadow);
}

}  // namespace

// ---- People and mobs

Routine ModelPreviews::MakePlayerCharacter(PlayerModelData model, std::uint32_t objectId, OnBuilt onBuilt,
                                           PlayerOptions options) {
    co_await NextFrame();  // a window may change its mind
    // The additional ids and the person must be in place before Preload, which takes a copy of the
    // moves; a later change wouldn't be loaded.
    Moves moves = MovesOf(model, ActionSet::PreviewPlayer, options.addActionPath);
    moves.additionalActionIds = options.additionalActionIds;
    // Another person's variation is set in two places: in the files, from which the actions are
    // loaded, and in the moves, from which Present sets the controller's code. 0 leaves both as
    // MovesOf made them.
    if (options.variationPersonCode)
        moves.files.personCode = moves.variation = options.variationPersonCode;
    co_await Preload(model, moves);
    auto* object = CharacterModels::Make(model);
    if (!object)
        co_return;
    if (options.isSilhouette)
        TurnIntoSilhouette(*object);
    // A silhouette gets no worn models, since they are bound only in Present, after the
    // blackening, and so wouldn't be black.
    const WornModels worn = options.isSilhouette ? WornModels() : CharacterBase::WornOf(model);
    // A drama shows everybody at scale 1: a look with a modelScale of 1.5 is 1.5 elsewhere, but 1
    // there.
    auto* motion = Present(*object, objectId, moves, worn, options.isFromDrama ? 1 : model.modelScale);
    if (options.addEffectCode)
        Adorn(*object, options.addEffectCode);
    PlayAtRandom(*motion, options.detailWindow);
    onBuilt(object, motion);
}

Routine ModelPreviews::MakeBattlePlayerCharacter(PlayerModelData model, std::uint32_t objectId, OnBuilt onBuilt) {
    // Category and idle action are changed together and before Preload, so that the motion of
    // B_IDLE is looked for among those of battle.
    Moves moves = MovesOf(model, ActionSet::BattlePlayer, "");
    moves.category = LOAD_TYPE::BATTLE;
    moves.idle = ACTION_ID::B_IDLE;
    co_await Preload(model, moves);
    if (auto* object = CharacterModels::Make(model))
        onBuilt(object, Present(*object, objectId, moves, CharacterBase::WornOf(model)));
}

// What people and mobs share. The two callers aren't routines themselves: their moves are locals
// that end with the call, so they are taken by value here.
static Routine MakeInhabitant(BuildModelData model, Moves moves, std::uint32_t objectId, ModelPreviews::OnBuilt onBuilt,
                              float scale) {
    co_await Preload(model, moves);
    auto* object = CharacterModels::Make(model);
    if (!object)
        co_return;
    auto* motion = Present(*object, objectId, moves, CharacterBase::WornOf(model), scale);
    Adorn(*object, model.fieldNpcEffectCode);
    onBuilt(object, motion);
}

Routine ModelPreviews::MakeNpcCharacter(BuildModelData model, std::string addActionPath, std::uint32_t objectId,
                                        OnBuilt onBuilt, bool isFromDrama) {
    const Moves moves = MovesOf(model, ActionSet::PreviewPlayer, addActionPath);
    return MakeInhabitant(model, moves, objectId, std::move(onBuilt), isFromDrama ? 1 : model.modelScale);
}

// Differs from an NPC in its set of actions, and in that the model's own scale always counts.
Routine ModelPreviews::MakeMobCharacter(BuildModelData model, std::string addActionPath, std::uint32_t objectId,
                                        OnBuilt onBuilt) {
    const Moves moves = MovesOf(model, ActionSet::PreviewMob, addActionPath);
    return MakeInhabitant(model, moves, objectId, std::move(onBuilt), model.modelScale);
}

// ---- Bosses

Routine ModelPreviews::MakeBoss(BuildModelData model, std::string addActionPath, std::uint32_t objectId,
                                OnBuilt onBuilt, OnRootObject onRootObject, Ref<Component> detailWindow) {
    const Moves moves = MovesOf(model, ActionSet::PreviewPlayer, addActionPath);
    co_await Preload(model, moves);
    const Ref<SceneObject> object = CharacterModels::Make(model);
    if (!object)
        co_return;
    auto* motion = Present(*object, objectId, moves, CharacterBase::WornOf(model), model.modelScale);
    Adorn(*object, model.fieldNpcEffectCode);
    PlayAtRandom(*motion, detailWindow);
    // The root is told first and onBuilt follows, when the body already stands idle. Such a root
    // is what MakeBossParts wants for its rootObject.
    onRootObject(object.Get());
    onBuilt(object.Get(), motion);
}

Routine ModelPreviews::MakeBossParts(BuildModelData model, std::string addActionPath, std::uint32_t objectId,
                                     OnBuilt onBuilt, Ref<SceneObject> rootObject) {
    const Moves moves = MovesOf(model, ActionSet::PreviewPlayer, addActionPath);
    co_await Preload(model, moves);
    auto* object = CharacterModels::Make(model);
    if (!object)
        co_return;
    // The root is looked at only after the loading, during which it may have gone. PartReflect
    // then decides whether the part fits the body; if it doesn't, the part is destroyed before it
    // is presented, and onBuilt isn't called.
    if (!rootObject || !CharacterBaseModelSetting::Of(*rootObject).PartReflect(*object)) {
        object->Destroy();
        co_return;
    }
    onBuilt(object, Present(*object, objectId, moves, CharacterBase::WornOf(model), model.modelScale));
}

// ---- The Norwend

// The player touches a part where it is seen; windows colour it and let it swell.
static void AddPartsUIComponent(NorwendPartsFieldData& part) {
    // The collider takes the mesh of the renderer itself, so the touched shape is the one seen; a
    // part without a renderer gets none. The tween is switched off, so the part keeps its size
    // until somebody switches it on.
    auto& object = part.GetObject();
    if (const auto* renderer = object.FindBelow<SkinnedRenderer>(true))
        object.Require<MeshCollider>().mesh = renderer->mesh;
    object.Require<CharacterMaterialColorController>();
    object.Require<TweenScale>().SetEnabled(false);
}

// The hidden ones too, so that they can be chosen.
static void Mount(NorwendFieldData& norwend, const ModelPreviews::Parts& parts) {
    FieldNorwendParts::MakeNorwendParts(norwend, parts, true, AddPartsUIComponent);
}

Routine ModelPreviews::MakeNorwendCharacter(NorwendModelData model, std::string addActionPath, std::uint32_t objectId,
                                            std::uint64_t coverCode, Parts parts, OnBuilt onBuilt) {
    co_await CharacterModels::Preload(model);
    // Mount makes the parts without waiting, so their models are loaded beforehand. A part whose
    // code has no row is passed over here.
    for (const auto& record : parts)
        if (const auto row = NorwendPartsTableHelper::GetItem(record.code)) {
            const NorwendModelCode code{row->partModel};
            co_await CharacterModels::Preload(code);
        }
    // Motions are those of the base model alone, and no variation is set, unlike in MovesOf.
    Moves moves{MotionLoader(model.base), ActionFiles(ActionSet::PreviewNorwend)};
    moves.files.Add(addActionPath);
    const auto motions = ActionController::GetMotionIds(moves.files.paths, moves.category);
    co_await moves.loader.PreloadMotionAsync(motions);
    auto* object = CharacterModels::Make(model);
    if (!object)
        co_return;
    // NorwendFieldData is put on before Present asks for a NorwendObjectData, of which it is a
    // kind.
    auto& data = object->Require<NorwendFieldData>();
    data.baseNorwendModel = *object;
    // The 0 says that no cover is in force yet, so the materials are always asked for, even if the
    // usual cover is wanted.
    data.norwendCoverCode = NorwendCharacter::CreateCoverMaterial(*object, 0, coverCode);
    Mount(data, parts);
    auto* motion = Present(*object, objectId, moves, {});
    // Present has just named it, so this must come after: with objectId 7, "Character_7" becomes
    // "Norwend_7", the name by which RepairNorwendCharacter finds it.
    object->name = CreateNorwendObjectName(objectId);
    onBuilt(object, motion);
}

Routine ModelPreviews::MakeNorwendFacilityCharacter(NorwendModelCode model, std::uint32_t objectId, OnBuilt onBuilt) {
    constexpr std::uint32_t kOnTheGround = 1;
    const bool isOnTheGround = model.Category() == kOnTheGround;
    const Moves moves =
        MovesOf(model, isOnTheGround ? ActionSet::NorwendFacilityGround : ActionSet::NorwendFacility, "");
    co_await Preload(model, moves);
    // The motions of its work belong to a second category, which Preload doesn't cover, as the
    // moves have only one. They are loaded ahead here, and given to the controller once Present
    // has put it on the model.
    const auto work = ActionController::GetMotionIds(moves.files.paths, LOAD_TYPE::CL_RESERVATION);
    co_await moves.loader.PreloadMotionAsync(work);
    auto* object = CharacterModels::Make(model);
    if (!object)
        co_return;
    // In this group it gets its light from a ModelLightComponent that is set to the same type, not
    // from that of the characters in the world.
    object->Require<CharaMaterialControl>().charaMaterialControlType = CharaMaterialControlType::UI_NorwendFacility;
    auto* motion = Present(*object, objectId, moves, {});
    object->Get<ActionController>().LoadMotionFromActionList(LOAD_TYPE::CL_RESERVATION);
    onBuilt(object, motion);
}

void ModelPreviews::RepairNorwendCharacter(SceneObject& view, std::uint32_t objectId, const Parts& parts,
                                           const OnBuilt& onBuilt) {
    auto* object = view.FindDescendant(CreateNorwendObjectName(objectId));
    auto* norwend = object ? object->Find<NorwendFieldData>() : nullptr;
    // A part counts as mounted only if serial, visibility, place in the grid and row all agree.
    const auto isMounted = [](const Ref<NorwendPartsFieldData>& part, const auto& record) {
        return part && part->Serial == record.serial && part->Invisible == (record.invisible != 0) &&
               part->GetPartsGridStruct() == record.grid &&
               part->NorwendPartsData == NorwendPartsTableHelper::GetItem(record.code);  // it may have been built up
    };
    // The lists are compared in order and length, so the same parts in another order count as
    // different, too. One difference is enough for the whole list to be mounted again. Without
    // such a Norwend in the view nothing happens.
    if (!norwend || std::equal(norwend->NorwendPartsData.begin(), norwend->NorwendPartsData.end(), parts.begin(),
                               parts.end(), isMounted))
        return;
    Mount(*norwend, parts);
    onBuilt(object, object->Find<MotionController>());
}

}  // namespace Norwend::Zoz
