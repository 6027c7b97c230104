#pragma once
#include "core/NorwendBehaviour.h"
#include "world/objects/BattleObjectData.h"

class Label;
class Sprite;
class UIIcon;

// A skill of one of the player's people. Tapped it finds its target, dragged out it is aimed (PreparationSkill). It
// counts down until it is ready again.
class UIActionSkillButton : public NorwendBehaviour {
public:
    UIActionSkillButton();
    void SetSkill(BattleObjectData& owner, std::uint32_t slot);
    void ShowName(bool isSeen);  // below it, where nothing else is
    Ref<BattleObjectData> Owner() const { return owner_; }
    BattleSkillParam* Skill() const { return owner_ ? owner_->GetSkill(slot_) : nullptr; }
    bool IsMovingSkill() const { return isMovingSkill_; }
    bool UnavailableByCondition = false, UnavailableByStamina = false;
    bool IsBlocked = false;  // until the player has learnt something else
    bool IsAvailableSkill() const;
    void CreatePreparationEffect();  // it has been asked for, and the server thinks about it

private:
    void OnFrame() override;
    void OnBattleStartEffectFinished() { hasBattleBegun_ = true; }
    void UpdateCoolTime(const BattleSkillParam::BattleSkillData& skill);
    void PlayEffect(int id);

    Bound<UIIcon> skillIcon{"skillIcon"};
    Bound<Sprite> coolTimeOverlay{"coolTimeOverlay"};
    Bound<Label> skillTimeLabel{"skillTimeLabel"}, nameLabel{"nameLabel", Absent};
    Bound<SceneObject> skillIconUnavailableByConditionFilter{"skillIconUnavailableByConditionFilter"},
        skillIconUnavailableByStaminaFilter{"skillIconUnavailableByStaminaFilter"}, preparation{"preparation"};
    Ref<BattleObjectData> owner_;
    std::uint32_t slot_ = 0;
    bool isMovingSkill_ = false, isCoolDowning_ = false, hasBattleBegun_ = false;
};
