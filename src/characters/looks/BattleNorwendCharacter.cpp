/*
 * Makes a Norwend ready for battle, with its cover and the parts mounted on it. The body's model
 * is itself the fighter's object; Equip gives it actions, a collider and motions, then has
 * MakeNorwendParts build an object for each known part and mount it. Preload goes through the same
 * body and parts beforehand, so that their looks are loaded when MakeCharacter asks for them.
 * Equip and MakeNorwendParts work on plain BattleObjectData and don't depend on MakeCharacter.
 */
#include "BattleNorwendCharacter.h"

#include "battle/party/NorwendBattleData.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/looks/BattleTransmissionObjectController.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModels.h"
#include "characters/looks/FieldNorwendParts.h"
#include "characters/looks/NorwendCharacter.h"
#include "characters/looks/PartsOnBody.h"
#include "characters/looks/PreloadLook.h"
#include "characters/looks/ShaderUtility.h"
#include "characters/parts/CharaMaterialControl.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/settings/Config.h"
#include "engine/Scene.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/lookups/Norwend.h"
#include "protocol/battle_norwend_struct.h"
#include "world/objects/NorwendPartsController.h"

namespace Norwend::Zoz {

// ---- The Norwend

bool BattleNorwendCharacter::CanMakeNorwend(const Record& info) {
    // A body code of 0 stands for no Norwend. Whether the table knows the code is only found out
    // in MakeCharacter, which then returns null.
    return info.bodycode != 0;
}

// Takes the record by value: the routine pauses at each co_await, and a caller's record might be
// gone when it goes on.
Routine BattleNorwendCharacter::Preload(Record info) {
    const NorwendModelData body(Tables().NorwendTable.Find(info.bodycode));
    co_await PreloadLook(body, ActionSet::BattleNorwend);
    for (const auto& part : info.parts)
        if (const auto row = NorwendPartsTableHelper::GetItem(part.equip.code)) {
            const NorwendModelCode look{row->partModel};
            co_await PreloadLook(look, ActionSet::BattleNorwendParts);
        }
}

NorwendBattleData* BattleNorwendCharacter::MakeCharacter(const Record& info) {
    const auto row = Tables().NorwendTable.Find(info.bodycode);
    const NorwendModelData look(row);
    auto* model = row ? CharacterModels::Make(look) : nullptr;
    if (!model)
        return nullptr;
    model->name = "Player_" + std::to_string(info.baseinformation.battleobjectid);
    model->SetActive(true);
    // The component sits on the model itself, so BindModel later sees that model and object are
    // one and doesn't hang it on a parent.
    auto& data = NorwendObjectData::SetupObjectComponent<NorwendBattleData>(*model, ObjectKind::BattleNorwend);
    data.Initialize(::ObjectType::Norwend, *row, info);
    data.SetNorwendBody(*model);
    NorwendCharacter::AddNorwendCover(data, info.cover);
    // Needs the data initialized: AddHitBattleCollider makes no collider while BaseBodyRadius
    // isn't above 0.
    data.NorwendPartsData = BattleNorwendParts::Equip(data, *model, look, info.parts);
    return &data;
}

// ---- Its parts

// One fights also where the player doesn't want to see any.
static SceneObject& MakeArt(const NorwendModelCode& look) {
    // An empty object also stands in when Make yields no model. Callers thus get a reference in
    // either case, and the part still has its data, actions and place.
    auto* model = Config::GetGameConfig().CreateNorwendParts.value() ? CharacterModels::Make(look) : nullptr;
    return model ? *model : currentScene->Root().AddChild("NorwendParts");
}

// It takes the colours of the Norwend: a hit is seen on all of it.
static void ColourAlike(BattleObjectData& norwend, NorwendPartsBattleData& part) {
    // If either control is missing, the part doesn't follow the colours, but its renderers still
    // get the battle shader below.
    if (norwend.ColorCtrl && part.MaterialCtrl)
        norwend.ColorCtrl->SyncMaterialColor.Add(part.MaterialCtrl.Get(), &CharaMaterialControl::OnUpdateParameter);
    CharacterRenderers renderers;
    for (auto* renderer : part.GetObject().FindAllBelow<Renderer>(true))
        renderers.emplace_back(renderer);
    NorwendShaderUtility::ChangeNorwendBattleShader(renderers);
}

BattleNorwendParts::Parts BattleNorwendParts::MakeNorwendParts(BattleObjectData& norwend, const Records& infos) {
    Parts parts;
    std::vector<PartsOnBody::Part> onBody;
    for (const auto& info : infos) {
        const auto row = NorwendPartsTableHelper::GetItem(info.equip.code);
        // Unknown parts are left out, so positions in the result needn't match those in infos: of
        // a known, an unknown and a known one, the third ends up at index 1.
        if (!row)
            continue;
        const NorwendModelCode look{row->partModel};
        auto& model = MakeArt(look);
        model.name = FieldNorwendParts::CreateNorwendPartObjectName(info.baseinformation.battleobjectid);
        model.SetActive(true);
        auto& part =
            NorwendObjectData::SetupObjectComponent<NorwendPartsBattleData>(model, ObjectKind::BattleNorwendParts);
        part.Initialize(info, row);
        ActionFiles(ActionSet::BattleNorwendParts, look).LoadAction(*part.ActionCtrl);
        CharacterBase::BindModel(part, model, MotionLoader(look), WornModels());
        ColourAlike(norwend, part);
        // Bone, position and direction are read from the part, so this has to come after
        // Initialize.
        part.PositionCtrl->Mount(norwend.GetObject(), part.BoneName, part.Position, part.direction, row);
        // The flag needs an enabled position control and a position other than zero: a part at (0,
        // 0, 0) gets false, an enabled one at (0, 1, 0) true.
        onBody.push_back({&model, part.PositionCtrl->IsEnabled() && part.Position != Vector3()});
        parts.emplace_back(part);
    }
    // Waits until the loop is over, so that it gets all parts together, each already mounted.
    PartsOnBody::LetDown(norwend.GetObject(), std::move(onBody));
    return parts;
}

// The parts come last, as they are mounted on the body's object and join its ColorCtrl if it has
// one.
BattleNorwendParts::Parts BattleNorwendParts::Equip(BattleObjectData& norwend, SceneObject& model,
                                                    const NorwendModelData& look, const Records& infos) {
    norwend.TransmissionObjectCtrl = model.Require<BattleTransmissionObjectController>();
    ActionFiles(ActionSet::BattleNorwend, look).LoadAction(*norwend.ActionCtrl);
    CharacterBase::AddHitBattleCollider(norwend);
    CharacterBase::BindModel(norwend, model, MotionLoader(look.base), WornModels());
    NorwendCharacter::SetZodoEffect(norwend, look.base.code);
    return MakeNorwendParts(norwend, infos);
}

}  // namespace Norwend::Zoz
