#include "RangeSwitchModelControlBase.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "masterdata/Records.h"

COMPONENT(Norwend::Zoz::RangeSwitchModelControlBase);
COMPONENT(Norwend::Zoz::RangeSwitchMobModelController);
COMPONENT(Norwend::Zoz::RangeSwitchNpcModelController);

namespace Norwend::Zoz {

void RangeSwitchModelControlBase::Initialize(FieldObjectData&, Ptr<const NorwendData::FieldNpcData>, Vector3) {
    NOT_BUILT("RangeSwitchModelControlBase::Initialize");
}
void RangeSwitchModelControlBase::UpdateRange(FieldObjectData&) {
    NOT_BUILT("RangeSwitchModelControlBase::UpdateRange");
}
NorwendData::OBJECT_APPEARANCE_TYPE RangeSwitchModelControlBase::ActiveAppearanceType() const {
    return NorwendData::OBJECT_APPEARANCE_TYPE::NEAR;
}
void RangeSwitchModelControlBase::OnRecycleState() {
    NOT_BUILT("RangeSwitchModelControlBase::OnRecycleState");
}
void RangeSwitchModelControlBase::OnHideStateCharacter(bool) {
    NOT_BUILT("RangeSwitchModelControlBase::OnHideStateCharacter");
}
SceneObject* RangeSwitchModelControlBase::ActiveRootObject() const {
    return NOT_BUILT("RangeSwitchModelControlBase::ActiveRootObject");
}
bool RangeSwitchModelControlBase::IsActiveEmptyModel() const {
    return !ActiveRootObject();
}

float RangeSwitchMobModelController::GetViewLimitScale() const {
    return NOT_BUILT("RangeSwitchMobModelController::GetViewLimitScale");
}
float RangeSwitchNpcModelController::GetViewLimitScale() const {
    return NOT_BUILT("RangeSwitchNpcModelController::GetViewLimitScale");
}

}  // namespace Norwend::Zoz
