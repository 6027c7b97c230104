/*
 * Turns the damage of a boss battle into the running score battleTotalScore_. Setting a timer also
 * activates a counter, which takes the point rate and the boss's base character code from the
 * tables and sets the starting score. Damage notices are then filtered by IsScoreTarget and added
 * by AddScore. Damage whose objects aren't known yet waits in unknownTargetDamages_ until
 * RcvFinishInitializeBattleAction counts it.
 */
#include "DailyBossManager.h"
#include "battle/party/BattleManager.h"
#include "battle/party/MobBattleData.h"
#include "masterdata/BossType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DailyBossData.h"
#include "masterdata/DailyBossDifficultyData.h"
#include "masterdata/LegendaryBossData.h"
#include "masterdata/LegendaryBossDifficultyData.h"
#include "masterdata/MobData.h"
#include "masterdata/lookups/Bosses.h"
#include "masterdata/lookups/Characters.h"
#include "protocol/enum_battleobject_attribute.h"

// What the display of a boss battle counts.

namespace Norwend::Zoz {

using namespace Network::mission_protocol;

void DailyBossManager::DailyTimerSet(std::uint64_t limit) {
    TimerSet(limit);
    ActivateDailyScoreCounter(0);
}
void DailyBossManager::LegendaryTimerSet(std::uint64_t limit) {
    TimerSet(limit);
    ActivateLegendaryScoreCounter(0);
}

// Converts only what fits: a float outside the range of uint64 has no defined conversion, and
// 1.8e19 lies a little below 2^64. Anything below 1, negative or NaN gives 0, as does anything
// from 1.8e19 up; 2.9 gives 2.
static std::uint64_t Truncated(float score) {
    return score >= 1 && score < 1.8e19f ? static_cast<std::uint64_t>(score) : 0;
}
static std::uint64_t BaseCodeOf(std::uint64_t characterCode, std::uint64_t otherwise) {
    const auto row = CharacterTableHelper::GetCharacterData(characterCode);
    return row ? row->baseCharacterCode : otherwise;
}

// What isn't in the tables stays as it was in the battle before.
void DailyBossManager::ActivateDailyScoreCounter(std::uint64_t damagePoint) {
    unknownTargetDamages_.clear();
    if (CurrentDailyBossDifficultyData)
        pointRate_ = CurrentDailyBossDifficultyData->pointRate;
    if (CurrentDailyBossData)
        bossCharacterCode_ = BaseCodeOf(CurrentDailyBossData->libraryCharacterCode, bossCharacterCode_);
    // The rate has to be read first, as the starting damage is scaled by it: a rate of 1.5 and 100
    // damage start the score at 150. The legendary counter takes its starting value unscaled.
    battleTotalScore_ = Truncated(pointRate_ * static_cast<float>(damagePoint));
}
void DailyBossManager::ActivateLegendaryScoreCounter(std::uint64_t damagePoint) {
    unknownTargetDamages_.clear();
    battleTotalScore_ = damagePoint;
    const auto difficulty =
        LegendaryBossTableHelper::GetLegendaryBossDifficultyData(CurrentBossCode, CurrentDifficulty);
    if (!difficulty)
        return;
    pointRate_ = difficulty->pointRate;
    if (const auto boss = LegendaryBossTableHelper::GetLegendaryBossData(difficulty->legendaryBossCode))
        bossCharacterCode_ = BaseCodeOf(boss->libraryCode, bossCharacterCode_);
}

// ---- Damage. Some of it arrives before those whom it hits.

void DailyBossManager::OnRecvDamageNotify(const battle_damage_struct& damage) {
    const auto battle = BattleManager::GetInstance();
    if (!battle || !battle->IsDailyBossBattle)
        return;
    const auto target = battle->GetBattleData(damage.targetobjectid);
    if (target && battle->GetBattleData(damage.fromobjectid))
        AddBossDamage(*target, damage.damage.value);
    else if (damage.fromobjectid && damage.skillcode)
        unknownTargetDamages_[damage.targetobjectid].push_back(damage.damage.value);
}
void DailyBossManager::OnRecvConditionDamageNotify(const battle_condition_damage_struct& damage) {
    const auto battle = BattleManager::GetInstance();
    if (!battle || !battle->IsDailyBossBattle)
        return;
    if (const auto target = battle->GetBattleData(damage.targetobjectid))
        AddBossDamage(*target, damage.damage);
    else
        unknownTargetDamages_[damage.targetobjectid].push_back(damage.damage);
}
void DailyBossManager::RcvFinishInitializeBattleAction() {
    Answered();
    // Emptying the member first means that held damage is counted once. What belongs to a target
    // that is still unknown now is dropped with the local copy.
    const auto held = std::exchange(unknownTargetDamages_, {});
    for (const auto& [id, damages] : held)
        if (const auto target = BattleManager::GetInstance()->GetBattleData(id))
            for (const std::int32_t damage : damages)
                AddBossDamage(*target, damage);
}

// The boss, else the leader of the others.
static Ref<BattleObjectData> FindLegendaryBoss() {
    // The attribute is the outer loop, so a boss anywhere in the list wins over a leader that
    // stands before it.
    for (const std::int32_t attribute : {enum_battleobject_attribute::boss, enum_battleobject_attribute::leader})
        for (const auto& [id, one] : BattleManager::GetInstance()->CharacterList)
            if (one && one->Attribute == attribute)
                return one;
    return nullptr;
}
bool DailyBossManager::IsScoreTarget(const BattleObjectData& target) const {
    switch (CurrentBossType) {
        case BossType::Daily:
        case BossType::Weekly: {
            const auto mob = dynamic_cast<const MobBattleData*>(&target) ? target.mobData() : nullptr;
            return mob && mob->baseCharacterCode == bossCharacterCode_;
        }
        case BossType::Legendary:
            return FindLegendaryBoss().Get() == &target;
        default:
            return false;
    }
}
void DailyBossManager::AddBossDamage(const BattleObjectData& target, std::int32_t damage) {
    if (damage > 0 && IsScoreTarget(target))
        AddScore(target, damage);
}
// A weekly boss that has fallen counts as a whole.
void DailyBossManager::AddScore(const BattleObjectData& target, std::int32_t damage) {
    if (BattleManager::GetInstance()->IsBattleResult)
        return;
    // A dead weekly boss replaces the score instead of adding to it, so further hits leave it at
    // rate times MaxHp. Otherwise the fraction is cut off at each hit: with a rate of 0.5 and a
    // score of 10, a hit of 5 gives 12.5, kept as 12.
    battleTotalScore_ =
        CurrentBossType == BossType::Weekly && target.IsDead()
            ? Truncated(pointRate_ * static_cast<float>(target.MaxHp))
            : Truncated(pointRate_ * static_cast<float>(damage) + static_cast<float>(battleTotalScore_));
}

}  // namespace Norwend::Zoz
