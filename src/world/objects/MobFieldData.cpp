/*
 * Drives a field monster through its chase and its return to the pool. An emotion aimed at
 * somebody starts the chase, OnFrame counts its time down, and SetChaseMode switches the timer and
 * the gait together, so IsChasing and the run action agree.
 */
#include "MobFieldData.h"

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/looks/CharacterModelSwitchController.h"
#include "characters/looks/RangeSwitchModelControlBase.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/FieldNpcData.h"
#include "world/states/ConditionController.h"

COMPONENT(Norwend::Zoz::MobFieldData);

namespace Norwend::Zoz {

void MobFieldData::Initialize(const Record& info) {
    BlockInhabitantData::Initialize(info);
    // Cleared first, since an object used again would otherwise keep its former battle when the
    // new record has no arguments.
    BattleData = nullptr;
    if (!EventArg().empty())
        BattleData = &DatabaseAsset::GetInstance().GetBattleData(static_cast<std::uint32_t>(EventArg()[0]));
    SetChaseMode(false);
}

// ---- Chasing

void MobFieldData::SetChaseMode(bool on) {
    activeChaseTime_.reset();
    // Each call starts the full time afresh. Without an NPC row the time is 0, and the chase ends
    // on the first enabled frame that takes any time.
    if (on)
        activeChaseTime_ = NpcData ? NpcData->chaseTime : 0;
    MoveActionID = RotationActionID = on ? ACTION_ID::F_RUN : ACTION_ID::F_WALK;
}

void MobFieldData::OnRecvEmotion(std::uint32_t emotioncode, std::uint32_t subtargetobjectid) {
    if (subtargetobjectid)  // it means somebody
        SetChaseMode(true);
    BlockInhabitantData::OnRecvEmotion(emotioncode, subtargetobjectid);
}

void MobFieldData::OnFrame() {
    // IsEnable is tested before the subtraction, so the chase time stands still while the monster
    // is disabled.
    if (IsEnable && activeChaseTime_ && (*activeChaseTime_ -= Time::Delta()) < 0)
        SetChaseMode(false);
}

// ---- The pool

void MobFieldData::OnRecycleState() {
    if (ConditionCtrl)
        ConditionCtrl->OnRecycleState();
    if (RangeSwithModelCtrl)
        RangeSwithModelCtrl->OnRecycleState();
    if (ModelSwitchCtrl)
        ModelSwitchCtrl->OnRecycleState();
    if (ActionCtrl)
        ActionCtrl->RemoveActionEffect();
    SetIsInPool(true);
}

}  // namespace Norwend::Zoz
