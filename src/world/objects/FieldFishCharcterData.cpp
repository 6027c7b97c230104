#include "FieldFishCharcterData.h"

#include "characters/actions/ActionController.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "world/states/ObjectStateController.h"

COMPONENT(Norwend::Zoz::FieldFishCharcterData);

namespace Norwend::Zoz {

bool FieldFishCharcterData::IsCostumeChanged() const {
    const auto owned = Models::ItemInventoryModel::Get().GetCharacterFromBase(characterBaseCode);
    // Without an owned character the answer is false. An empty avatar leaves the costume code as
    // the sole comparison.
    return owned && (owned->CostumeCode() != costumeCode || (!avatar.empty() && owned->Avatars != avatar));
}

void FieldFishCharcterData::UpdateFishCharacterRotation() {
    if (!linkedFieldObjectData)
        return;
    GetObject().SetLocalRotation(linkedFieldObjectData->GetObject().LocalRotation());
    if (StateCtrl)
        StateCtrl->SetFreeRotateAngle(GetObject().LocalAngles().y);
}

void FieldFishCharcterData::WaitForMotion(float seconds, Callback<> onEnd) {
    waiting_ = seconds;
    onWaited_ = std::move(onEnd);
    // A wait of zero or less ends inside this call, so onEnd may run before WaitForMotion returns.
    if (seconds <= 0)
        CallOnce(onWaited_);
}
void FieldFishCharcterData::OnFrame() {
    // The first test stops the countdown once it has run out. With 0.5 left and frames of 0.2, it
    // goes to 0.3, 0.1 and -0.1, and the callback comes on the third frame.
    if (waiting_ > 0 && (waiting_ -= Time::Delta()) <= 0)
        CallOnce(onWaited_);
}

// ---- Motions: others are only seen to throw and to wait

std::vector<MOTION_ID> FieldFishCharcterData::GetAllMotionIds() const {
    if (!IsSelfPlayer)
        return {MOTION_ID::F_FISH_IDLE, MOTION_ID::F_FISH_THROW, MOTION_ID::F_FISH_WAIT};
    return ActionCtrl ? ActionCtrl->GetMotionFromActionList(ActionCategory::LOAD_TYPE::FIELD_FISH)
                      : std::vector<MOTION_ID>();
}
void FieldFishCharcterData::LoadAllMotion() {
    NorwendObjectData::LoadAllMotion();
    if (ActionCtrl)
        ActionCtrl->PlayAction();
}

}  // namespace Norwend::Zoz
