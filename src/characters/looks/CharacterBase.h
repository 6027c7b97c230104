#pragma once
#include "characters/actions/MotionLoader.h"
#include "characters/looks/CharacterModelData.h"
#include "engine/Callback.h"
#include "world/effects/EquipmentEffectController.h"

class EffectController;

// What all who bring characters into the world share:
//
//     auto& data = NorwendObjectData::SetupObjectComponent<MobFieldData>(object, ObjectKind::FieldMob);
//     data.Initialize(record);
//     ActionFiles(ActionSet::FieldMob, look).LoadAction(*data.ActionCtrl);
//     co_await CharacterModels::Preload(look);
//     co_await MotionLoader(look).PreloadMotionAsync(data.GetAllMotionIds());
//     if (auto* model = CharacterModels::Make(look))
//         CharacterBase::BindModel(data, *model, look);
//     CharacterBase::AddHitFieldCollider(data, true);
namespace Norwend::Zoz::CharacterBase {

WornModels WornOf(const PlayerModelData& look);
WornModels WornOf(const BuildModelData& look);

// Hangs a model on its object, which moves and is seen with it from now on. It may be the object itself.
void BindModel(NorwendObjectData& data, SceneObject& model, const MotionLoader& loader, const WornModels& worn,
               bool waitLoad = false);
template <class Look>
void BindModel(NorwendObjectData& data, SceneObject& model, const Look& look, bool waitLoad = false) {
    BindModel(data, model, MotionLoader(look), WornOf(look), waitLoad);
}
// One of several models that the object has is shown in place of another.
void OnModelSwitch(NorwendObjectData& data, MotionController& motionCtrl, const WornModels& worn);

void ZodoCharacter(SceneObject& model, SceneObject& parent);  // puts it there, upright and unscaled

// With what it meets others and the ground.
void AddHitFieldCollider(NorwendObjectData& data, bool usePersonTableOffset);
void AddHitBattleCollider(NorwendObjectData& data);

// An inhabitant's effect and colour of the tables.
void SetUpFieldNpcEffect(NorwendObjectData& target, std::uint32_t fieldNpcEffectCode,
                         const Callback<EffectController&>& onCreate);
void LoopFieldNpcSound(NorwendObjectData& target,
                       std::uint32_t fieldNpcEffectCode);  // that belongs to it, once for each

}  // namespace Norwend::Zoz::CharacterBase
