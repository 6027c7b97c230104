#include "EquipmentEffectController.h"

#include <algorithm>

#include "characters/actions/MotionController.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/EquipmentEffectTableData.h"
#include "masterdata/EquipmentEffectTargetType.h"
#include "masterdata/lookups/Equipment.h"
#include "world/TheBattle.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectTransformController.h"
#include "world/objects/NorwendObjectData.h"

COMPONENT(EquipmentEffectController);

using Position = EffectTransformController::PositionType;

void EquipmentEffectController::OnResetModel(NorwendObjectData& objectData, Ref<MotionController> motionCtrl,
                                             const WornModels& worn, bool waitLoad) {
    if (motionCtrl && motionCtrl == attachedMotionCtrl_)
        return;
    attachedObjectData_ = objectData;
    attachedMotionCtrl_ = motionCtrl;
    if (waitLoad)
        Start(WaitSetupsEffects(worn));
    else
        SetupEffects(worn);
}

void EquipmentEffectController::SetupEffects(const WornModels& worn) {
    Add(worn);
    OnEndSetup.Raise();
}
Routine EquipmentEffectController::WaitSetupsEffects(WornModels worn) {
    Add(worn);
    co_await Until([this] { return !IsLoading(); });
    OnEndSetup.Raise();
}

void EquipmentEffectController::Add(const WornModels& worn) {
    Reset();
    AddEquipmentEffectList(worn.personCode, TargetType::Body, worn.body);
    AddEquipmentEffectList(worn.personCode, TargetType::Weapon, worn.weaponRight);
    AddEquipmentEffectList(worn.personCode, TargetType::Weapon, worn.weaponLeft);
}

void EquipmentEffectController::AddEquipmentEffectList(std::uint32_t personCode, TargetType targetType,
                                                       std::uint32_t modelId) {
    if (personCode == 0 || modelId == 0 || !Norwend::Zoz::DatabaseAsset::Initialized())
        return;
    const std::uint32_t battleCode = OrEmpty(Norwend::TheBattle::Row()).code;
    for (const auto& row :
         Norwend::Zoz::EquipmentEffectTableHelper::GetEquipmentEffects(personCode, targetType, modelId, battleCode)) {
        const auto take = [=](EffectController& effect) {
            const auto& follower = effect.myTransformCtrl;
            if (!follower)
                return effect.OnDormancy();
            if (follower->positionType == Position::BoneInput && !row->effectParentTransformName.IsEmpty())
                follower->targetBoneName = row->effectParentTransformName.Str();
            follower->isPresistentEffect = true;
            follower->TargetType = targetType;
            follower->ModelID = modelId;
        };
        effects_.emplace_back().PlayOn({.id = row->effectId,
                                        .loop = true,
                                        .targetObjectData = attachedObjectData_,
                                        .target = attachedMotionCtrl_ ? attachedMotionCtrl_->GetObject() : GetObject(),
                                        .targetHeight = attachedObjectData_ ? attachedObjectData_->Height : 0,
                                        .fxScale = attachedObjectData_ ? attachedObjectData_->SvModelScale : 1},
                                       {this, take});
    }
}

bool EquipmentEffectController::IsLoading() const {
    return std::any_of(effects_.begin(), effects_.end(), [](const HeldEffect& effect) { return effect.IsPending(); });
}

std::vector<Ref<EffectTransformController>> EquipmentEffectController::AttachedEffectList(TargetType type) const {
    std::vector<Ref<EffectTransformController>> found;
    for (const auto& held : effects_)
        if (auto* effect = held.Get(); effect && effect->myTransformCtrl && effect->myTransformCtrl->TargetType == type)
            found.push_back(effect->myTransformCtrl);
    return found;
}
std::vector<Ref<EffectTransformController>> EquipmentEffectController::WeaponAttachedEffectControllers() const {
    return AttachedEffectList(TargetType::Weapon);
}
