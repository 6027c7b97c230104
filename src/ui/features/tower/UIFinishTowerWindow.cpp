/*
 * Fills the panel at the end of a tower battle from the result struct, then lets ShowOutcome play
 * the win or the lose effect. The tower's displayScore flag governs the score and total time
 * containers, while rewards need both a win and get_reward. The player sees the battle's own time
 * whatever that flag says.
 */
#include "UIFinishTowerWindow.h"

#include "core/constants/EffectID.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/managers/TowerManager.h"
#include "masterdata/TextOf.h"
#include "masterdata/TowerData.h"
#include "masterdata/lookups/Towers.h"
#include "protocol/towerbattle_result_struct.h"
#include "ui/widgets/UIRemainingTime.h"

COMPONENT(UIFinishTowerWindow);

using namespace Norwend::Zoz;

void UIFinishTowerWindow::Init(std::uint32_t towerCode, std::uint32_t floor,
                               const Norwend::Network::mission_protocol::towerbattle_result_struct& result,
                               bool isWin) {
    constexpr std::uint64_t kSecond = 1000, kMinute = 60;
    const auto towers = TowerManager::GetInstance();
    const bool isScored = OrEmpty(TowerTableHelper::GetTowerData(towerCode)).displayScore,
               hasRewards = isWin && result.get_reward;
    const std::uint64_t seconds = result.cleartime / kSecond;
    scoreContainer->SetActive(isWin);
    for (const auto* part : {&currentScoreContainer, &totalScoreContainer, &totalTimeContainer})
        (*part)->SetActive(isScored);
    currentScoreLabel->text = AmountText(result.score);
    totalScoreLabel->text = AmountText(result.total_score);
    // cleartime is cut to whole seconds first: 125900 gives 125, shown as 2 and 5. Minutes don't
    // roll over into hours here.
    currentTimeLabel->text = FormatText(TextOf("DIC_CMN_TIME_FORMAT"), seconds / kMinute, seconds % kMinute);
    totalTimeLabel->text = HoursMinutesSeconds("DIC_CMN_TIME_HMS_FORMAT", result.total_cleartime / kSecond);
    rewardLabel->SetActive(hasRewards);
    rewardGrid->GetObject().SetActive(hasRewards);
    // A missing manager counts as no retry, so the rewards are still listed.
    if (hasRewards)
        rewardGrid->SetUp(towerCode, floor, towers && towers->IsRetryChallenge);
    using Norwend::EffectID;
    if (isWin)
        ShowOutcome(Outcome::Win, EffectID::BattleWin, {0, 380, 0});
    else
        ShowOutcome(Outcome::Lose, EffectID::DailyBossLose, {0, 150, 0});
}
