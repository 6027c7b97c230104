/*
 * Keeps the score on the screen up to date during a battle. OnFrame asks Score five times a
 * second, and SetScore plays the tweens and changes the labels if the number is new.
 */
#include "UIBattleScoreCounter.h"

#include "battle/party/BattleManager.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "field/managers/DailyBossManager.h"
#include "field/managers/RaidManager.h"
#include "models/enigma/EnigmaModel.h"

COMPONENT(UIBattleScoreCounter);

using namespace Norwend;
using namespace Norwend::Zoz;

void UIBattleScoreCounter::OnShown() {
    // Hidden until a score other than 0 arrives. With wait_ at 0 the first frame already asks.
    scoreContainer->SetActive(false);
    beforeScore = 0;
    wait_ = 0;
}

void UIBattleScoreCounter::OnFrame() {
    constexpr float SCORE_INTERVAL = 0.2f;
    wait_ -= Time::Delta();
    if (wait_ > 0)
        return;
    wait_ = SCORE_INTERVAL;
    if (const auto score = Score())
        SetScore(*score);
}
std::optional<std::uint64_t> UIBattleScoreCounter::Score() {
    const auto battle = BattleManager::GetInstance();
    const auto bosses = DailyBossManager::GetInstance();
    const auto raids = RaidManager::GetInstance();
    if (!battle || Models::EnigmaModel::Get().IsNowEnigmaMode())
        return {};
    // A daily boss whose score isn't to be shown gives nothing; the raid below is tested only
    // outside daily boss battles.
    if (battle->IsDailyBossBattle && bosses && battle->IsDailyBossShowScore)
        return bosses->BattleTotalScore();
    if (!battle->IsDailyBossBattle && raids && battle->IsClRaidBattle())
        return raids->BattleTotalScore();
    return {};
}

void UIBattleScoreCounter::SetScore(std::uint64_t score) {
    // beforeScore starts at 0, so a first score of 0 changes nothing.
    if (std::exchange(beforeScore, score) == score)
        return;
    for (Tween* tween : {scoreCountUpTween.Get(), scoreBackCountUpTween.Get()}) {
        tween->ResetToBeginning();
        tween->PlayForward();
    }
    scoreLabel->text = scoreLabelBack->text = AmountText(score);
    if (score)
        scoreContainer->SetActive(true);
}
