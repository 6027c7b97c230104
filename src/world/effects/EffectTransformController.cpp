#include "EffectTransformController.h"

#include <algorithm>

#include "characters/looks/RangeSwitchModelControlBase.h"
#include "core/LayerUtility.h"
#include "core/Utility.h"
#include "engine/ComponentType.h"
#include "engine/Rendering.h"
#include "engine/Until.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/NorwendObjectData.h"

using namespace Norwend::Zoz;
using Norwend::Utility;

COMPONENT(EffectTransformController);

void EffectTransformController::OnWake() {
    ownBoneName_ = targetBoneName;
    isOwnPresistent_ = isPresistentEffect;
}

void EffectTransformController::AttachTarget(const EffectRequest& request) {
    searching_.Stop();
    SetEnabled(true);
    isTemporaryHide_ = false;
    LeaveObject();
    attachedObjectData = request.targetObjectData;
    if (attachedObjectData)
        attachedObjectData->AttachedEffectTransformCtrl.emplace_back(this);
    // Whom it was for may have gone while it was being loaded.
    isOrphan_ = !request.target && !(request.target.WasNeverSet() && request.targetObjectData.WasNeverSet());
    if (!request.target)
        return;
    effectTarget_ = request.target;
    const float part = positionType == PositionType::Center ? 0.5f : positionType == PositionType::OverHead ? 1.0f : 0;
    localPosition_ = {0, request.targetHeight * part, 0};
    localPositionOffSet_ = request.positionOffSet;
    defaultFxScale_ = request.fxScale;
    if (enableScale)
        GetObject().SetLocalScale(Vector3::One() * request.fxScale);
    UpdateTransform();
    if (positionType == PositionType::Bone || positionType == PositionType::BoneInput)
        searching_ = Start(GoToBone());
}

// ---- Bones

static SceneObject* FindBone(const SceneObject& model, const std::string& beginning) {
    for (const auto* skin : model.FindAllBelow<SkinnedRenderer>())
        for (std::size_t i = 0; i < skin->bones.size(); ++i)
            if (SceneObject* bone = skin->bones.Get(i); bone && bone->name.starts_with(beginning))
                return bone;
    return nullptr;
}

Routine EffectTransformController::GoToBone() {
    constexpr double kPatience = 0.16;
    if (positionType == PositionType::BoneInput)
        co_await NextFrame();  // whoever has asked for the effect may name the bone meanwhile
    if (targetBoneName->empty())
        co_return;
    const auto hasModel = [this] {
        const auto range = attachedObjectData ? attachedObjectData->RangeSwithModelCtrl : nullptr;
        return !effectTarget_ ||
               (!(range && range->IsActiveEmptyModel()) && Utility::IsVisibleCharachter(*effectTarget_));
    };
    co_await Until([&] { return hasModel(); });
    co_await Until([&] { return !effectTarget_ || effectTarget_->FindBelow<SkinnedRenderer>(); }, kPatience);
    if (SceneObject* bone = effectTarget_ ? FindBone(*effectTarget_, targetBoneName) : nullptr)
        effectTarget_ = bone;
    UpdateTransform();
}

// ---- Each frame

void EffectTransformController::OnLateFrame() {
    if ((effectTarget_.WasNeverSet() && !isOrphan_) || !myEffectCtrl || myEffectCtrl->IsDormancy())
        return;
    if (!effectTarget_)
        return OnDormancy();
    UpdateTransform();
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
    UpdateVisibility();
    UpdateLayer();
}

void EffectTransformController::UpdateVisibility() {
    const bool isVisible =
        !isTemporaryHide_ && Utility::IsVisibleCharachter(*effectTarget_) && (!IsVisibleObject || IsVisibleObject());
    if (myEffectCtrl)
        myEffectCtrl->SetEffectEnable(isVisible, EffectController::HiddenWithTarget);
}

// Models of windows are drawn apart from the world.
void EffectTransformController::UpdateLayer() {
    const bool isInWindow = effectTarget_->layer == LayerUtility::UiModel.Layer();
    int& layer = GetObject().layer;
    if (isInWindow != (layer == LayerUtility::UiModel.Layer()))
        layer = isInWindow ? LayerUtility::UiModel.Layer() : LayerUtility::TransparentFX.Layer();
}

void EffectTransformController::SetTemporaryHide(bool hide) {
    if (!IsDormancy())
        isTemporaryHide_ = hide;
}

// ---- Its end

bool EffectTransformController::IsDormancy() const {
    return myEffectCtrl && myEffectCtrl->IsDormancy();
}
void EffectTransformController::OnDormancy() {
    if (myEffectCtrl)
        myEffectCtrl->OnDormancy();
}

void EffectTransformController::LeaveObject() {
    if (attachedObjectData)
        std::erase_if(attachedObjectData->AttachedEffectTransformCtrl,
                      [this](const auto& effect) { return !effect || effect == this; });
    attachedObjectData = nullptr;
}
void EffectTransformController::Detach() {
    searching_.Stop();
    LeaveObject();
    effectTarget_ = {};
    IsVisibleObject = {};
    TargetType = {};
    ModelID = 0;
    isTemporaryHide_ = isOrphan_ = false;
    targetBoneName = ownBoneName_;
    isPresistentEffect = isOwnPresistent_;
}
