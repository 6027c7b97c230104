#include "ModelZodoEffectController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(ModelZodoEffectController);

void ModelZodoEffectController::Initialize(NorwendObjectData&) {
    NOT_BUILT("ModelZodoEffectController::Initialize");
}
void ModelZodoEffectController::AddFixingZodoEffects(const std::vector<Ptr<const NorwendData::ModelZodoEffectData>>&) {
    NOT_BUILT("ModelZodoEffectController::AddFixingZodoEffects");
}
void ModelZodoEffectController::AddDynamicZodoEffect(DynamicZodoEffectType, std::uint32_t) {
    NOT_BUILT("ModelZodoEffectController::AddDynamicZodoEffect");
}
void ModelZodoEffectController::RemoveDynamicZodoEffect(DynamicZodoEffectType) {
    NOT_BUILT("ModelZodoEffectController::RemoveDynamicZodoEffect");
}
void ModelZodoEffectController::DeleteActiveList() {
    NOT_BUILT("ModelZodoEffectController::DeleteActiveList");
}
