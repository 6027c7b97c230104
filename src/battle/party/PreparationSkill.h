#pragma once
#include "battle/party/BattleObjectData.h"

class BattleManager;

// A skill that the player aims: it is used when he lets go.
class PreparationSkill : public Tracked {
public:
    explicit PreparationSkill(BattleManager& battle) : battle_(battle) {}
    void OnUpdate() {}  // late in each frame
    Ref<BattleObjectData> Owner() const { return owner_; }
    bool IsPreparing(const BattleObjectData& owner, const BattleSkillParam& skill) const {
        return owner_ == &owner && skill_ == &skill;
    }
    void CancelPreparationSkill(float /*preparationSkillArcPointHideTime*/) {}

private:
    BattleManager& battle_;
    Ref<BattleObjectData> owner_;
    const BattleSkillParam* skill_ = nullptr;
};
