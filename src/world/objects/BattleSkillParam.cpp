/*
 * Counts down the cooldowns of one skill place. The server gives an absolute time in milliseconds,
 * which SetCoolTime turns into seconds left; UpdateCoolTime then takes the frame time off. Changes
 * made by the client go through NoteWhenReady, which writes the matching end time back, so that
 * OnApplicationPauseRelease can work out the rest anew. While transformed, NormalSkill is the
 * visible skill and DefaultSkill the hidden one.
 */
#include "BattleSkillParam.h"

#include "engine/Time.h"
#include "masterdata/SkillData.h"
#include "masterdata/lookups/Skills.h"
#include "world/objects/BattleObjectData.h"

using Norwend::GameTime;
using Norwend::Zoz::SkillTableHelper;

static float SecondsUntil(std::uint64_t serverTime) {
    // Negative once the time has passed: 2500 ms ago gives -2.5.
    return static_cast<float>(GameTime(serverTime) - GameTime::BattleNow()) / 1000;
}

// ---- One skill

bool BattleSkillParam::BattleSkillData::IsAlive() const {
    return ownerData && ownerData->NowHp() > 0;
}
void BattleSkillParam::BattleSkillData::RecoveryCoolTime(float rate) {
    // With CoolTimeMax 20 and a rate of 0.25, 5 seconds go: 8 become 3, and 3 become 0.
    CoolTime = std::max(0.0f, CoolTime - CoolTimeMax * rate);
}
float BattleSkillParam::BattleSkillData::ExtendCoolTimeWithDirectSec(float extendSec) {
    // With 8 of 10 seconds left, 5 more make 13; 10 are kept and 3 returned.
    const float extended = CoolTime + extendSec;
    CoolTime = std::min(extended, CoolTimeMax);
    return extended - CoolTime;
}

// ---- What the place holds

void BattleSkillParam::UpdateSkillData(BattleObjectData& ownerData, std::uint64_t id) {
    const auto row = SkillTableHelper::GetSkillData(id);
    // CoolTime isn't named and so starts at 0: a newly set skill is ready until a cool time is
    // given.
    NormalSkill = {.skillData = row, .Id = id, .CoolTimeMax = OrEmpty(row).coolTime, .ownerData = ownerData};
    workRecvTime_ = 0;
}

// Of several transformations the first one has hidden the place's own skill.
void BattleSkillParam::UpdateSkillDataByMetamorphose(BattleObjectData& ownerData, std::uint64_t id) {
    // A second transformation must not overwrite the saved skill with the first transformed one.
    if (!DefaultSkill)
        DefaultSkill = NormalSkill;
    UpdateSkillData(ownerData, id);
}

// It hasn't rested meanwhile.
void BattleSkillParam::ReturnToDefaultSkill() {
    if (!DefaultSkill)
        return;
    // Emptying DefaultSkill marks the transformation as over, so that the next one saves the skill
    // again.
    NormalSkill = std::exchange(DefaultSkill, std::nullopt);
    // The seconds left stay as they were; the full length goes back to the table's, even if the
    // server had sent another.
    NormalSkill->CoolTimeMax = OrEmpty(NormalSkill->skillData).coolTime;
    NoteWhenReady();
}

bool BattleSkillParam::IsSameSkill(const BattleSkillParam& param) const {
    return GetSkillData() && param.GetSkillData() && GetSkillData()->code == param.GetSkillData()->code;
}

// ---- When it is ready

void BattleSkillParam::SetCoolTime(std::optional<BattleSkillData>& skill, std::uint64_t svCoolTime,
                                   std::optional<std::uint64_t> svCoolTimeMax) {
    if (!skill)
        return;
    // A time already past gives a negative value here, which IsCooldown treats as ready.
    skill->CoolTime = svCoolTime ? SecondsUntil(svCoolTime) : 0;
    skill->CoolTimeMax = svCoolTimeMax ? static_cast<float>(*svCoolTimeMax) / 1000 : OrEmpty(skill->skillData).coolTime;
}
void BattleSkillParam::SetCoolTime(std::uint64_t svCoolTime, std::optional<std::uint64_t> svCoolTimeMax) {
    // Noted for the normal skill alone. A 0 lies far in the past, so after a pause it still means
    // ready.
    workRecvTime_ = svCoolTime;
    SetCoolTime(NormalSkill, svCoolTime, svCoolTimeMax);
}
void BattleSkillParam::SetDefaultSkillCoolTime(std::uint64_t svCoolTime, std::optional<std::uint64_t> svCoolTimeMax) {
    SetCoolTime(DefaultSkill, svCoolTime, svCoolTimeMax);
}
void BattleSkillParam::OnUseSkill(std::optional<std::uint64_t> svCoolTime, std::optional<std::uint64_t> svCoolTimeMax) {
    if (svCoolTime)
        SetCoolTime(*svCoolTime, svCoolTimeMax);
    else
        ChargeCoolTime();
}
void BattleSkillParam::ChargeCoolTime() {
    if (NormalSkill)
        NormalSkill->CoolTime = NormalSkill->CoolTimeMax;
    NoteWhenReady();
}
void BattleSkillParam::OnResetSkill() {
    if (NormalSkill)
        NormalSkill->CoolTime = 0;
    NoteWhenReady();
}

// No frame counts during a pause: after it, only this tells what is left.
void BattleSkillParam::NoteWhenReady() {
    workRecvTime_ = GameTime::BattleNow().AddSeconds(NormalCoolTime()).ConvertToServerTime();
}

void BattleSkillParam::UpdateCoolTime() {
    // Follows the battle's time scale and leaves DefaultSkill alone, so a hidden skill's cooldown
    // stands still.
    if (NormalSkill && NormalSkill->IsCooldown())
        NormalSkill->CoolTime = Maths::Clamp(NormalSkill->CoolTime - Time::Delta() * GameTime::battleTimeScale.scale,
                                             0.0f, std::max(0.0f, NormalSkill->CoolTimeMax));
}
void BattleSkillParam::OnApplicationPauseRelease() {
    // Replaces the counted value instead of subtracting from it, so the length of the pause
    // needn't be known.
    if (NormalSkill)
        NormalSkill->CoolTime = std::max(0.0f, SecondsUntil(workRecvTime_));
}

void BattleSkillParam::RecoveryCoolTime(float rate) {
    // The hidden skill changes too, so the effect isn't lost when the transformation ends.
    for (auto* skill : {&NormalSkill, &DefaultSkill})
        if (*skill)
            (*skill)->RecoveryCoolTime(rate);
    NoteWhenReady();
}
void BattleSkillParam::ExtendCoolTimeWithDirectSec(float extendSec) {
    for (auto* skill : {&NormalSkill, &DefaultSkill})
        if (*skill)
            (*skill)->ExtendCoolTimeWithDirectSec(extendSec);
    NoteWhenReady();
}
