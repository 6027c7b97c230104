#pragma once
#include "characters/looks/CharacterModelData.h"
#include "engine/Routine.h"

class SceneObject;

// Puts the models of characters together. Preload brings what they need into the store; Make takes it from there at
// once, leaves out what is missing, and gives an inactive object, or null without the base of the model:
//
//     co_await CharacterModels::Preload(data);
//     SceneObject* model = CharacterModels::Make(data);
namespace Norwend::Zoz::CharacterModels {

Routine Preload(PlayerModelData data);
Routine Preload(BuildModelData data);
Routine Preload(NorwendModelData data);
Routine Preload(NorwendModelCode code);  // a part of the Norwend, or a facility on it

bool IsShared(const BuildModelData& data);  // whole models without weapons are all alike: copies of the first will do

enum class CreationType { All, BodyOnly, FaceOnly };  // of an avatar; scenes join the two by themselves
SceneObject* Make(const PlayerModelData& data, CreationType type = CreationType::All);
SceneObject* Make(const BuildModelData& data);
SceneObject* Make(const NorwendModelData& data);
SceneObject* Make(NorwendModelCode code);

// Parts of an avatar that is there.
void ReplaceHair(SceneObject& model, const PlayerModelData& data);
void ReplaceFace(SceneObject& model, const PlayerModelData& data);
void ReplaceEyes(SceneObject& model, const PlayerModelData& data);

// The body of a Norwend that is there: another one in its place, or a further one beside it. Null, and nothing changes,
// without such a model.
SceneObject* RecreateBodyModel(SceneObject& norwend, const NorwendModelData& data);
SceneObject* CreateBodyModelCustomer(SceneObject& norwend, const NorwendModelData& data);

}  // namespace Norwend::Zoz::CharacterModels
