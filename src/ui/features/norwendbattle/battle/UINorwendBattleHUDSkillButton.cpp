/*
 * Keeps the shots and waiting times of one button, which holds a weapon, an action or nothing.
 * Both Setups fill in the magazine and the times, then end in Show, which puts the rest back to
 * its start. OnUsedSkill spends a shot and starts the gauge through Fill; Pass empties that by the
 * time gone by, and refills the magazine if it had run out. Touches leave through onClickSkill_,
 * and the choice comes back through OnSkillSelected.
 */
#include "UINorwendBattleHUDSkillButton.h"

#include <algorithm>
#include <cmath>

#include "UINorwendBattleFieldMenuButton.h"
#include "UINorwendBattleSkillButtonEffect.h"
#include "battle/norwend/characters/NorwendBattleFieldPartsController.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "engine/Time.h"
#include "masterdata/NorwendBattleBulletType.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "protocol/enum_norwendbattle_condition_effect_type.h"
#include "protocol/enum_norwendbattle_skill_type.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendBattleHUDSkillButton);

using Condition = Norwend::Network::mission_protocol::enum_norwendbattle_condition_effect_type;
using SkillType = Norwend::Network::mission_protocol::enum_norwendbattle_skill_type;
using NorwendData::NorwendBattleBulletType;

// ---- What it is for

void UINorwendBattleHUDSkillButton::Setup(PartsSlot slot, const NorwendBattleFieldPartCharacter* part, Skill skill,
                                          const OnSkill& onClick) {
    Slot = slot;
    PartsData = part && part->partInfo ? part->partInfo->CBPartsData : nullptr;
    // Without a part there is no skill either, so the magazine and times below are 0: such a slot
    // neither reloads nor fires.
    SkillData = PartsData ? skill : nullptr;
    isActionSkill_ = false;
    magazineSize_ = SkillData ? PartsData->magazineSize : 0;
    coolTime_ = SkillData ? PartsData->GetSkillCT() : 0;
    reloadTime_ = SkillData ? PartsData->reloadTime : 0;
    Show(onClick);
}
void UINorwendBattleHUDSkillButton::Setup(Skill actionSkill, const OnSkill& onClick) {
    constexpr float kReloadTime = 0.1f;
    PartsData = nullptr;
    SkillData = actionSkill;
    // OnUsedSkill takes no shot from these, so their single one stays and only coolTime_ holds
    // them back. Another action spends its one shot, and waits kReloadTime for it instead.
    isActionSkill_ = SkillData && (SkillData->skillType == SkillType::action_jump ||
                                   SkillData->bulletType == NorwendBattleBulletType::Rush);
    magazineSize_ = SkillData ? 1 : 0;
    coolTime_ = SkillData ? SkillData->baseCT : 0;
    reloadTime_ = kReloadTime;
    Show(onClick);
}
void UINorwendBattleHUDSkillButton::Show(const OnSkill& onClick) {
    onClickSkill_ = onClick;
    isStunned_ = isSelected_ = false;
    SetupTargetCanFireAuto(false);
    ShowCanFireAutoSpr(false);
    emtpyRoot->SetActive(false);
    skillDisabledSprite->SetActive(false);
    selectedSprite->SetActive(false);
    for (SceneObject* part : {&skillButton->GetObject(), &skillIcon->GetObject()})  // nobody presses an empty one
        part->SetActive(static_cast<bool>(SkillData));
    bulletLeftRootObj->SetActive(SkillData && !isActionSkill_);
    if (SkillData) {
        skillIcon->spriteName = SkillData->iconName.Str();
        FindSprite(skillIcon->atlas, skillIcon->spriteName);  // it has to be drawn before the battle begins
    }
    ResetSkill();
}

float UINorwendBattleHUDSkillButton::FireRange() const {
    return PartsData ? PartsData->GetSkillFireRange() : SkillData ? SkillData->baseFireRangeFar : 0;
}

// ---- Fingers

void UINorwendBattleHUDSkillButton::OnShown() {
    skillButton->OnStartEndPress = {this, &UINorwendBattleHUDSkillButton::OnStartEndPress};
    Pass();
}
// A weapon that isn't selected yet calls back twice in one touch, at the press and at the release;
// a selected one only at the release. An action never calls back at the release.
void UINorwendBattleHUDSkillButton::OnStartEndPress(bool pressed) {
    const bool isWeapon = static_cast<bool>(PartsData);  // one touch chooses it, and fires it when it ends
    if (pressed ? !isSelected_ : isWeapon)
        onClickSkill_(*this);
}
void UINorwendBattleHUDSkillButton::OnSkillSelected(UINorwendBattleHUDSkillButton& selected) {
    isSelected_ = &selected == this;
    selectedSprite->SetActive(isSelected_);
}

// ---- Shots, and the time between them

void UINorwendBattleHUDSkillButton::OnUsedSkill() {
    if (!isActionSkill_ && bulletLeft_ > 0) {
        --bulletLeft_;
        ShowBullets();
    }
    // Asked after the shot was taken: with a magazine of 3, the first two shots leave 2 and 1 and
    // start coolTime_, the third leaves 0 and starts reloadTime_.
    Fill(IsReloading() ? reloadTime_ : coolTime_);
}
void UINorwendBattleHUDSkillButton::ReloadMagazine(float percentage) {
    if (percentage <= 0)
        return;
    // Has to come before bulletLeft_ changes, which IsReloading reads. A reload under way ends
    // here, but a pause between two shots goes on.
    if (IsReloading())
        filled_ = 0;
    // Rounded up, but not past a full magazine: 30 percent of 5 is 1.5, so 2 shots come back, or 1
    // if 4 were left.
    const float more = std::ceil(static_cast<float>(magazineSize_) * percentage / 100);
    bulletLeft_ += static_cast<std::uint32_t>(std::min(more, static_cast<float>(magazineSize_ - bulletLeft_)));
    ShowBullets();
}
void UINorwendBattleHUDSkillButton::ResetSkill() {
    filled_ = 0;
    bulletLeft_ = magazineSize_;
    ShowBullets();
}
void UINorwendBattleHUDSkillButton::ShowBullets() {
    bulletLeftLabel->text = std::to_string(bulletLeft_);
    fillGuageSprite->GetObject().SetActive(filled_ > 0);
}

void UINorwendBattleHUDSkillButton::Fill(float seconds) {
    // Settles the time until now, which the next Pass would otherwise take off the new gauge.
    Pass();
    filled_ = 1;
    fillTime_ = std::max(seconds, 0.001f);
    ShowBullets();
}
void UINorwendBattleHUDSkillButton::Pass() {
    const auto passed = static_cast<float>(Time::Now() - std::exchange(passedAt_, Time::Now()));
    if (filled_ <= 0)
        return;
    // With a fillTime_ of 3 seconds and a rate of 1.2, half a second takes 0.5 / 3 * 1.2 = 0.2 off
    // the gauge.
    filled_ -= passed / fillTime_ * (IsReloading() ? RTReducRate : CTReducRate);
    fillGuageSprite->fillAmount = std::max(filled_, 0.0f);
    if (filled_ > 0)
        return;
    if (IsReloading())
        bulletLeft_ = magazineSize_;
    ShowBullets();
}

// ---- What it could hit by itself

void UINorwendBattleHUDSkillButton::SetupTargetCanFireAuto(bool canFire) {
    constexpr float kSeen = 0.7f;
    IsCanAutoFire = canFire;
    targetSymbloSprite->SetAlpha(canFire ? kSeen : 0);
}
void UINorwendBattleHUDSkillButton::SetupCanFireAutoSprPos(Vector3 fieldPos, Vector3 uiPos) {
    TargetPos = fieldPos;
    targetSymbloSprite->GetObject().SetPosition(uiPos);
}
void UINorwendBattleHUDSkillButton::ShowCanFireAutoSpr(bool show) {
    UIUtility::SetActive(targetSymbloSprite, show);
}

// ---- What helps and hinders it

void UINorwendBattleHUDSkillButton::OnChangeBuff(std::int32_t type, float rate) {
    if (!SkillData)
        return;
    if (skillBuffEffect)
        skillBuffEffect->UpdateEffect(type, rate);
    if (type == Condition::stan) {
        // A rate of 1 ends the condition, and any other stuns: IsSkillCanFire is then false,
        // though the gauge goes on emptying.
        isStunned_ = rate != 1;
        skillDisabledSprite->SetActive(isStunned_);
    }
}
void UINorwendBattleHUDSkillButton::ClearBuffEffect() {
    if (skillBuffEffect)
        skillBuffEffect->ClearAll();
}

void UINorwendBattleHUDSkillButton::OnHUDEditoStart() {
    if (skillBuffEffect)
        skillBuffEffect->OnHUDEditoStart();
    // Show has switched off the button and icon of an empty slot, so this marks its place
    // meanwhile.
    emtpyRoot->SetActive(!SkillData);
}
void UINorwendBattleHUDSkillButton::OnHUDEditoEnd() {
    if (skillBuffEffect)
        skillBuffEffect->OnHUDEditoEnd();
    emtpyRoot->SetActive(false);
}
