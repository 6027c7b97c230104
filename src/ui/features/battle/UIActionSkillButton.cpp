#include "UIActionSkillButton.h"

#include <cmath>

#include "battle/party/BattleManager.h"
#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/SkillData.h"
#include "masterdata/lookups/Skills.h"
#include "ui/features/battle/UIBattleMain.h"
#include "ui/widgets/EffectOver.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIActionSkillButton);

using Norwend::EffectID;

// The player may learn of it in the middle of a battle.
UIActionSkillButton::UIActionSkillButton() {
    if (const auto battle = BattleManager::GetInstance())
        battle->OnBattleStartEffectFinishedAction.Add(this, &UIActionSkillButton::OnBattleStartEffectFinished);
}

void UIActionSkillButton::SetSkill(BattleObjectData& owner, std::uint32_t slot) {
    owner_ = owner;
    slot_ = slot;
    const auto row = Skill()->GetSkillData();
    isMovingSkill_ = row && Norwend::Zoz::SkillActionTableHelper::IsMovingSkill(row);
    isCoolDowning_ = false;
    if (row && row->icon)
        skillIcon->Set(*row->icon);
    if (nameLabel)
        nameLabel->text = row ? row->name.Str() : "";
    preparation->SetActive(false);
    OnFrame();
}

void UIActionSkillButton::ShowName(bool isSeen) {
    UIUtility::SetActive(nameLabel, isSeen);
}

bool UIActionSkillButton::IsAvailableSkill() const {
    const auto* skill = Skill();
    return skill && skill->IsUsable() && !IsBlocked && !UnavailableByCondition && !UnavailableByStamina;
}

void UIActionSkillButton::OnFrame() {
    const auto* skill = Skill();
    if (!skill || !skill->NormalSkill)
        return;
    skillIconUnavailableByConditionFilter->SetActive(UnavailableByCondition || IsBlocked);
    skillIconUnavailableByStaminaFilter->SetActive(UnavailableByStamina);
    UpdateCoolTime(*skill->NormalSkill);
    if (!IsAvailableSkill())
        preparation->SetActive(false);  // used, or not possible any more
}

void UIActionSkillButton::UpdateCoolTime(const BattleSkillParam::BattleSkillData& skill) {
    const bool isCooling = skill.IsCooldown(), isCounting = isCooling && skill.IsAlive();
    coolTimeOverlay->GetObject().SetActive(isCooling);
    coolTimeOverlay->fillAmount = skill.CoolTimeMax > 0 ? skill.CoolTimeRate() : 1;
    skillTimeLabel->text = isCounting ? std::to_string(static_cast<int>(std::floor(skill.CoolTime + 1))) : "";
    if (std::exchange(isCoolDowning_, isCooling) && !isCooling && IsAvailableSkill() && hasBattleBegun_)
        PlayEffect(EffectID::SkillCoolTimeFinish);
}

void UIActionSkillButton::CreatePreparationEffect() {
    preparation->SetActive(true);
    PlayEffect(EffectID::SkillIgnite);
}
void UIActionSkillButton::PlayEffect(int id) {
    if (!UIBattleMain::IsHide())
        PlayEffectOver(id, GetObject());
}
