#include "EffectTransformController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/NorwendObjectData.h"

COMPONENT(EffectTransformController);

void EffectTransformController::AttachTarget(const EffectRequest& request) {
    isTemporaryHide_ = false;
    attachedObjectData = request.targetObjectData;
    if (!request.target)
        return;
    effectTarget_ = request.target;
    if (attachedObjectData)
        attachedObjectData->AttachedEffectTransformCtrl.emplace_back(this);
    const float part = positionType == PositionType::Center ? 0.5f : positionType == PositionType::OverHead ? 1.0f : 0;
    localPosition_ = {0, request.targetHeight * part, 0};
    localPositionOffSet_ = request.positionOffSet;
    defaultFxScale_ = request.fxScale;
    if (enableScale)
        GetObject().SetLocalScale(Vector3::One() * request.fxScale);
    UpdateTransform();
}

void EffectTransformController::RecycleAttachTarget(const EffectRequest& request) {
    if (myEffectCtrl)
        myEffectCtrl->RecycleInitialize(request);
    AttachTarget(request);
}

void EffectTransformController::UpdateTransform() {
    if (!effectTarget_)
        return;
    const Pose target = effectTarget_->WorldPose();
    if (inheritsPosition)
        GetObject().SetPosition(target.position + localPosition_ + localPositionOffSet_);
    if (inheritsRotation)
        GetObject().SetRotation(target.rotation);
    if (inheritsScale)
        GetObject().SetLocalScale(target.scale * defaultFxScale_);
}

void EffectTransformController::OnLateFrame() {
    if (!effectTarget_)
        return OnDormancy();
    if (!myEffectCtrl || myEffectCtrl->IsDormancy())
        return;
    myEffectCtrl->SetEffectEnable(effectTarget_->IsActiveInHierarchy() && !isTemporaryHide_,
                                  EffectController::HiddenWithTarget);
    UpdateTransform();
}

void EffectTransformController::SetTemporaryHide(bool hide) {
    if (!IsDormancy())
        isTemporaryHide_ = hide;
}
bool EffectTransformController::IsDormancy() const {
    return myEffectCtrl && myEffectCtrl->IsDormancy();
}
void EffectTransformController::OnDormancy() {
    if (myEffectCtrl)
        myEffectCtrl->OnDormancy();
}
