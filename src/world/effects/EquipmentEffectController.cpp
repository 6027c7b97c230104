#include "EquipmentEffectController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(EquipmentEffectController);

void EquipmentEffectController::OnResetModel(NorwendObjectData&, Ref<MotionController>, const WornModels& worn, bool) {
    SetupEffects(worn);
}
void EquipmentEffectController::OnModelSwitch(NorwendObjectData&, Ref<MotionController>, const WornModels& worn) {
    SetupEffects(worn);
}
void EquipmentEffectController::SetupEffects(const WornModels&) {
    NOT_BUILT("EquipmentEffectController::SetupEffects");
    OnEndSetup.Raise();
}
Routine EquipmentEffectController::WaitSetupsEffects(WornModels worn) {
    SetupEffects(worn);
    co_return;
}
void EquipmentEffectController::Reset() {
    NOT_BUILT("EquipmentEffectController::Reset");
}
bool EquipmentEffectController::IsLoading() const {
    return false;
}
std::vector<Ref<EffectTransformController>> EquipmentEffectController::WeaponAttachedEffectControllers() const {
    return {};
}
std::vector<Ref<EffectTransformController>> EquipmentEffectController::BodyAttachedEffectControllers() const {
    return {};
}
