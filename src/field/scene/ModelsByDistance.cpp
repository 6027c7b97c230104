#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/actions/HeadLook.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModels.h"
#include "characters/looks/RangeSwitchModelControlBase.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "characters/parts/MobPartObjectController.h"
#include "core/SceneObjectExtensions.h"
#include "core/assets/ResourcesPath.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/OBJECT_APPEARANCE_TYPE.h"
#include "protocol/enum_baseobject_type.h"
#include "world/effects/EffectController.h"
#include "world/objects/SelfPlayerFieldData.h"

// What inhabitants look like from where the player stands, with models out of the field's pool.

namespace Norwend::Zoz {

using Appearance = NorwendData::OBJECT_APPEARANCE_TYPE;

void RangeSwitchModelControlBase::Initialize(FieldObjectData& objectData, Ptr<const NorwendData::FieldNpcData> npcData,
                                             Vector3 rangeTargetPosition) {
    objectData_ = objectData;
    npcData_ = npcData;
    const bool isRaid = objectData.BaseInfo().type == Network::mission_protocol::enum_baseobject_type::raid;
    UpdateRangeInfo(isRaid ? Appearance::NEAR
                           : WeatherManager::GetAppearanceType(rangeTargetPosition, GetObject().Position(),
                                                               objectData.IsEnemy(), 1));
}

void RangeSwitchModelControlBase::OnFrame() {
    elapsed_ += Time::Delta();
    const auto field = FieldManager::GetInstance();
    if (elapsed_ < UpdateCoolTime || !field)
        return;
    elapsed_ = 0;
    if (field->Self)
        UpdateRange(*field->Self);
}

void RangeSwitchModelControlBase::UpdateRange(FieldObjectData& rangeTarget) {
    if (!rangeTarget.IsEnable || !npcData_)
        return;
    const Appearance type =
        npcData_->visibleInAllDistance
            ? Appearance::NEAR
            : WeatherManager::GetAppearanceType(rangeTarget.GetObject().Position(), GetObject().Position(),
                                                rangeTarget.IsEnemy(), GetViewLimitScale());
    if (type != (switching_.IsRunning() ? wanted_ : active_))
        UpdateRangeInfo(type);
}

// ---- Models

static bool IsShared(const std::optional<BuildModelData>& look) {
    return look && CharacterModels::IsShared(*look);
}

SceneObject& RangeSwitchModelControlBase::MakeModel(const RangeSwitcher& info, Appearance type) const {
    const auto field = FieldManager::GetInstance();
    SceneObject* model = nullptr;
    if (IsShared(info.look) && field) {
        const std::uint32_t code = info.look->body.code;
        model = field->GetPoolObject(code);
        if (!model && !field->ObjectCache.IsCached(code))
            if (auto* first = CharacterModels::Make(*info.look))
                field->ObjectCache.Register(code, *first);
        if (!model)
            model = field->ObjectCache.Get(code);
    } else if (info.look) {
        model = CharacterModels::Make(*info.look);
    }
    if (!model)
        model = &GetScene().Root().AddChild("Nothing");
    CharacterBase::ZodoCharacter(*model, GetObject());
    if (type == Appearance::FAR && npcData_->distantModelScale > 0 && GetObject().WorldScale().x > 0)
        model->SetLocalScale(Vector3::One() * (npcData_->distantModelScale / GetObject().WorldScale().x));
    if (info.look)
        CharacterBaseModelSetting::Of(*model);  // copies don't take along what it has found
    model->Require<Animation>().cullingType = Animation::Culling::BasedOnRenderers;
    // The parts of a giant move with its body.
    const bool isLimb = info.look && info.look->partIndex &&
                        ResourcesPath::ModelTypeToKind(info.look->body.Type()) == MODEL_KIND::PARTS_MOB;
    if (info.look && !isLimb)
        model->Require<MotionController>().motionLoader = MotionLoader(*info.look);
    SceneObjectExtensions::SetActiveForChildren(*model, !isHidden_);
    return *model;
}

void RangeSwitchModelControlBase::Show(Appearance type) {
    if (active_)
        Hide(rangeInfoList_[*active_]);
    active_ = type;
    RangeSwitcher& info = rangeInfoList_[type];
    auto& data = *objectData_;
    if (!info.Model)
        info.Model = MakeModel(info, type);
    info.Model->SetActive(true);
    auto& motion = info.Model->Require<MotionController>();
    data.MotionCtrl = motion;
    if (data.ActionCtrl) {
        auto& actions = *data.ActionCtrl;
        actions.AttachActionList(info.ActionDataList);
        actions.SetVariationCode(type == Appearance::NEAR ? data.PersonCode() : 0);
        if (info.look && info.ActionDataList->empty())
            ActionFiles(Actions(), *info.look).LoadAction(actions);
        actions.AttachAnimationController(motion);
        actions.LoadMotionFromActionList(ActionCategory::LOAD_TYPE::FIELD);
        data.StartIdleAction();
    }
    CharacterBase::OnModelSwitch(data, motion, info.look ? CharacterBase::WornOf(*info.look) : WornModels());
    MobPartObjectController::OnCreateRangeSwitchMobModel(data);
    // That of a monster belongs to it in any form.
    const bool hasEffect = data.IsMob() ? !data.fieldNpcEffectCtrl : type == Appearance::NEAR;
    if (hasEffect)
        CharacterBase::SetUpFieldNpcEffect(data, npcData_->fieldNpcEffectCode,
                                           {this, &RangeSwitchModelControlBase::TakeEffect});
    if (data.IsMob() && type == Appearance::NEAR)
        RealTimeTalkManager::Request(RealTimeTalkManager::MobAppearDay);
}

void RangeSwitchModelControlBase::Hide(RangeSwitcher& info) {
    if (!objectData_->IsMob())
        objectData_->fieldNpcEffectCtrl.End();
    if (objectData_->ActionCtrl)
        objectData_->ActionCtrl->RemoveActionEffect();
    if (!info.Model)
        return;
    if (auto* head = info.Model->Find<HeadLook>())  // the next one to have it looks elsewhere
        head->effect = 0;
    const auto field = FieldManager::GetInstance();
    const bool isPooled = IsShared(info.look) && !MobPartObjectController::HasParts(*objectData_);
    if (isPooled && field && field->StackPoolObject(info.look->body.code, *info.Model))
        info.Model = nullptr;
    else
        info.Model->SetActive(false);
}

}  // namespace Norwend::Zoz
