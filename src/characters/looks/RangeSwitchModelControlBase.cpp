/*
 * Switches a field character between models by its distance. UpdateRangeInfo starts LoadAndShow
 * for one appearance type, which asks the derived class for the look, preloads its files and then
 * calls Show. Each type has its entry in rangeInfoList_, so a look is worked out once and a model
 * that exists isn't preloaded again. active_ names the entry that the queries read, and
 * OnRecycleState clears it.
 */
#include "RangeSwitchModelControlBase.h"

#include "app/GraphicsConfig.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/looks/PreloadLook.h"
#include "core/SceneObjectExtensions.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/OBJECT_APPEARANCE_TYPE.h"
#include "world/effects/EffectController.h"
#include "world/objects/FieldObjectData.h"

COMPONENT(Norwend::Zoz::RangeSwitchModelControlBase);
COMPONENT(Norwend::Zoz::RangeSwitchMobModelController);
COMPONENT(Norwend::Zoz::RangeSwitchNpcModelController);

namespace Norwend::Zoz {

using Appearance = NorwendData::OBJECT_APPEARANCE_TYPE;

// ---- What it looks like from there

static float ViewLimitScale(int setting) {
    return GraphicsConfig::GetViewLimitScale(static_cast<GraphicsConfig::ViewLimitDistance>(setting));
}

float RangeSwitchMobModelController::GetViewLimitScale() const {
    return ViewLimitScale(Config::GetGameConfig().ViewLimitMob.value());
}
// NEAR has a look for every row, FAR just for rows with a distant model. Any other type gives
// none, which LoadAndShow takes as nothing to load.
std::optional<BuildModelData> RangeSwitchMobModelController::LookOf(const NorwendData::FieldNpcData& row,
                                                                    Appearance type) const {
    if (type == Appearance::NEAR || (type == Appearance::FAR && row.UseDistantModel()))
        return BuildModelData(row, type);
    return std::nullopt;
}
ActionSet RangeSwitchMobModelController::Actions() const {
    return ActionSet::FieldMob;
}

float RangeSwitchNpcModelController::GetViewLimitScale() const {
    return ViewLimitScale(Config::GetGameConfig().ViewLimitNpc.value());
}
std::optional<BuildModelData> RangeSwitchNpcModelController::LookOf(const NorwendData::FieldNpcData& row,
                                                                    Appearance type) const {
    return type == Appearance::NEAR ? std::optional(BuildModelData(row)) : std::nullopt;
}
ActionSet RangeSwitchNpcModelController::Actions() const {
    return ActionSet::FieldNpc;
}

void RangeSwitchModelControlBase::UpdateRangeInfo(Appearance type) {
    if (!objectData_ || !npcData_)
        return;
    // At most one switch runs. If FAR is wanted while NEAR is still loading, the routine for NEAR
    // is stopped and doesn't reach its Show.
    switching_.Stop();
    wanted_ = type;
    switching_ = Start(LoadAndShow(type));
}

// ---- Models

Routine RangeSwitchModelControlBase::LoadAndShow(Appearance type) {
    RangeSwitcher& info = rangeInfoList_[type];
    // A filled ActionDataList marks the entry as prepared. The look can't serve for that, since it
    // may rightly be empty.
    if (!info.ActionDataList) {
        info.ActionDataList = Shared<ActionList>::Make();
        info.look = LookOf(*npcData_, type);
    }
    if (info.look && !info.Model)
        co_await PreloadLook(*info.look, Actions(), ActionCategory::LOAD_TYPE::FIELD);
    // The owner may have gone during the preload, so it is checked again.
    if (objectData_)
        Show(type);
}

// It may arrive when its owner isn't seen any more.
void RangeSwitchModelControlBase::TakeEffect(EffectController& effect) {
    // A mob holds effects at any active type, others only at NEAR. An effect that isn't held is
    // put to rest at once.
    if (objectData_ && active_ && (objectData_->IsMob() || active_ == Appearance::NEAR))
        objectData_->fieldNpcEffectCtrl.Hold(effect);
    else
        effect.Dormancy();
}

// ---- What others ask and tell

const RangeSwitchModelControlBase::RangeSwitcher* RangeSwitchModelControlBase::ActiveRangeInfo() const {
    // at() throws for a type without an entry, so active_ may only name one that is in the list.
    return active_ ? &rangeInfoList_.at(*active_) : nullptr;
}
Appearance RangeSwitchModelControlBase::ActiveAppearanceType() const {
    return active_.value_or(Appearance::NEAR);
}
SceneObject* RangeSwitchModelControlBase::ActiveRootObject() const {
    const auto* info = ActiveRangeInfo();
    return info ? info->Model.Get() : nullptr;
}
bool RangeSwitchModelControlBase::IsActiveEmptyModel() const {
    const auto* info = ActiveRangeInfo();
    return !info || !info->look;
}

void RangeSwitchModelControlBase::OnRecycleState() {
    // Stopped first, so that no load can finish and show a model after the recycling. Hide needs
    // active_, which is therefore cleared last.
    switching_.Stop();
    if (active_ && objectData_)
        Hide(rangeInfoList_[*active_]);
    if (objectData_)
        objectData_->fieldNpcEffectCtrl.End();
    active_.reset();
}

void RangeSwitchModelControlBase::OnHideStateCharacter(bool isHide) {
    isHidden_ = isHide;
    // Goes over the models of all types, not just the active one, so that a later switch doesn't
    // bring back one in the wrong state.
    for (const auto& [type, info] : rangeInfoList_)
        SceneObjectExtensions::SetActiveForChildren(info.Model, !isHide);
}

}  // namespace Norwend::Zoz
