/*
 * Holds the progress of a skill in use: the skill, its target, the action being played and two
 * clocks. Run sets them up, each new action moves them on, and OnUpdate advances the clocks in
 * between. The public getters only read them, so others can follow the skill without changing it.
 */
#pragma once
#include "world/states/ObjectStateBase.h"

namespace NorwendData {
struct SkillActionData;
}

namespace Norwend::ObjectState {

// Uses a skill. It consists of several actions, each with a movement, perhaps a bullet and a look at the target; the
// server tells when the next one comes.
class SkillAttackRemote : public ObjectStateBase {
public:
    // skillActionData is the action that opened the skill and stays while later ones play, as its
    // times decide whether a movement continues; the current action is in playing_.
    struct ActiveSkillParameter {
        Ptr<const NorwendData::SkillData> skillData{};
        Ptr<const NorwendData::SkillActionData> skillActionData{};
        std::optional<Vector3> TargetPosition{};
    };
    const ActiveSkillParameter& ActiveSkill() const { return skill_; }
    // Null as soon as the movement is over, even if playing_ is still set.
    Ptr<const NorwendData::SkillActionData> PlayingAction() const { return IsPlayingAction() ? playing_ : nullptr; }
    Ref<NorwendObjectData> SkillActionTarget() const { return target_; }
    int PlayingActionIndex() const { return index_; }  // -1 before the first
    bool IsRunningLastAction() const { return index_ == lastIndex_; }

    void OnSkillActionUpdate(const battle_skillaction_struct& message, Ref<NorwendObjectData> target) override;
    void OnUpdateSkillTarget(const battle_skillaction_struct& message, Ref<NorwendObjectData> target,
                             std::uint64_t nextHitTime) override;

private:
    Routine Run(ObjectStateExtend extend) override;
    void OnUpdate() override;
    void OnEnd(std::optional<OBJECT_STATE> next) override;
    void OnActionEnd();

    void FireSkillAction(Ptr<const NorwendData::SkillData> skill);
    void SkillActionUpdate(std::uint64_t skillCode, std::uint64_t skillActionCode, int index,
                           std::optional<Vector3> position);
    bool PlaySkillAction(bool isContinuousAttack);
    void InvokeOffline(float from);
    void CreateBulletInTime();
    void UpdateTrackingTarget(std::optional<float> delay = {});

    ActiveSkillParameter skill_;
    Ref<NorwendObjectData> target_;
    Ptr<const NorwendData::SkillActionData> playing_;
    int index_ = -1, lastIndex_ = 0;
    // actionTime_ starts again with each action, totalTime_ only with the skill.
    float actionTime_ = 0, totalTime_ = 0;
    bool isActive_ = false, hasBullet_ = false;
};

}  // namespace Norwend::ObjectState
