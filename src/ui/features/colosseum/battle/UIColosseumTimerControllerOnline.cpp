/*
 * Runs two countdowns, one for the turn and one for the battle, and corrects both when
 * ColosseumManager reports the time. OnFrame advances them while isPlayingTimer_ is set; ShowTurn
 * and ShowGame then derive the labels, the signals and the elixir boost from the numbers.
 * Initialize has to run first, because it sets battle_, through which the turn update and the
 * boost reach the gauges and cards. FinalizeTimer stops the clocks and lets go of battle_.
 */
#include "UIColosseumTimerControllerOnline.h"

#include <algorithm>
#include <cmath>

#include "battle/colosseum/ColosseumManager.h"
#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "masterdata/GameSettings.h"
#include "masterdata/TextOf.h"
#include "ui/features/colosseum/battle/UIColosseumBattleMainOnline.h"
#include "ui/features/colosseum/battle/UIColosseumCardsController.h"
#include "ui/features/colosseum/battle/UIColosseumElixirGaugeOnline.h"
#include "ui/widgets/EffectOver.h"
#include "ui/widgets/UIUtility.h"
#include "world/effects/EffectController.h"

COMPONENT(UIColosseumTimerControllerOnline);

using namespace Norwend::Zoz;

void UIColosseumTimerControllerOnline::Initialize(UIColosseumBattleMainOnline& battle) {
    // Clears what an earlier battle left. It empties battle_ too, so battle_ is set after it.
    FinalizeTimer();
    const auto manager = ColosseumManager::GetInstance();
    battle_ = battle;
    turnTime_ = GameSettings::Get<float>("COLOSSEUM_TURN_TIME", 0, "0");
    gameTime_ = lastGameTime_ = GameSettings::Get<float>("COLOSSEUM_BATTLE_TIME", 0, "0");
    boostTime_ =
        GameSettings::Get<float>("COLOSSEUM_ELIXIR_BOOST_TIME", manager->IDAndFlag->isEventBattle ? 1 : 0, "0");
    passed_ = boostShown_ = 0;
    // Starting at the full turn keeps the first ShowTurn from taking it for a new turn and kicking
    // a signal.
    secondsLeft_ = static_cast<int>(turnTime_);
    isBoostTime_ = false;
    gameTimerLabelTweenColor->SetEnabled(false);
    boostTimeLabelTweenAlpha->SetEnabled(false);
    boostTimeLabelTweenAlpha->Set(0);
    boostTimeLabel->text = FormatText(TextOf("DIC_COLOSSEUMBATTLE_BOOST_TIME_MESSAGE1"), static_cast<int>(boostTime_));
    boostRateLabel->text = FormatText(TextOf("DIC_COLOSSEUMBATTLE_BOOST_TIME_MESSAGE2"),
                                      GameSettings::Get<std::int32_t>("COLOSSEUM_ELIXIR_HEAL_RATE", 0, "0"));
    manager->OnUpdateColosseumSpawnTimer.Add(this, &UIColosseumTimerControllerOnline::UpdateColosseumSpawnTimer);
    manager->OnUpdateColosseumGameTimer.Add(this, &UIColosseumTimerControllerOnline::UpdateColosseumGameTimer);
    ShowTurn();
    // If the battle time is already within the boost time, this starts the boost at once, so
    // battle_ and the tweens must be ready by now.
    ShowGame();
    RequestPlayTimer();
}
void UIColosseumTimerControllerOnline::FinalizeTimer() {
    RequestStopTimer();
    battle_ = nullptr;
}
void UIColosseumTimerControllerOnline::RequestStopTimer() {
    isPlayingTimer_ = false;
    UIUtility::SetLabelText(timeupCountDownLabel, "");
}

void UIColosseumTimerControllerOnline::OnFrame() {
    // The boost message has its own clock, which goes on even while the timers are stopped. The
    // test for more than 0 lets PlayReverse run once per boost.
    if (boostShown_ > 0 && (boostShown_ -= Time::Delta()) <= 0)
        boostTimeLabelTweenAlpha->PlayReverse();
    if (!isPlayingTimer_)
        return;
    passed_ += Time::Delta();
    if (passed_ >= turnTime_)  // the server is late
        passed_ = 0;
    ShowTurn();
    // It never runs further ahead of the server than a turn.
    constexpr float kLeastTurn = 1;
    // With 120 told by the server and turns of 10 seconds, the clock runs down to about 110 and
    // then waits for the next report. With turns of a second or less it moves by reports alone.
    if (turnTime_ > kLeastTurn && gameTime_ + turnTime_ > lastGameTime_)
        gameTime_ -= Time::Delta();
    ShowGame();
}

// ---- The turn

float UIColosseumTimerControllerOnline::SpawnTime() const {
    return std::max(turnTime_ - passed_, 0.0f);
}
std::string UIColosseumTimerControllerOnline::NowGameTimeString() const {
    return gameTimerLabel->text;
}

// Whoever was placed comes to the map, and what was dealt can be played.
void UIColosseumTimerControllerOnline::UpdateColosseumSpawnTimer() {
    for (auto* gauge : battle_->GetElixirGauge())
        gauge->GrayGaugeMoveSetting();
    auto& cards = battle_->GetCardsController();
    cards.SetNewCards();
    cards.RefreshCostColor();
    cards.DeleteAllWaittingEffects();
    if (spawnTimerObject->IsActiveInHierarchy())
        PlayEffectOver(Norwend::EffectID::ColosseumTimerEffect, *spawnTimerObject);
    // With turns of 10 seconds and passed_ at 0.3, OnFrame has already begun the turn. Setting
    // secondsLeft_ to 10 makes ShowTurn see no change, so the signal isn't given twice.
    if (passed_ < turnTime_ / 2)  // its own clock was a little earlier, and has given the signal
        secondsLeft_ = static_cast<int>(turnTime_);
    passed_ = 0;
    ShowTurn();
}

void UIColosseumTimerControllerOnline::ShowTurn() {
    const float left = SpawnTime();
    spawnTimerObject->SetLocalAngles({0, 0, turnTime_ > 0 ? left * 360 / turnTime_ : 0});
    // Seconds are compared rounded down but shown rounded up: with 5.4 left, second is 5 and the
    // label says 6.
    const int second = static_cast<int>(left);
    if (second == secondsLeft_)
        return;
    spawnTimerLabel->text = std::to_string(static_cast<int>(std::ceil(left)));
    // The tower of signals tells the last five seconds, and that a turn begins.
    constexpr int kNewTurn = 2, kFirst = 7;
    if (second > secondsLeft_)
        KickSignal(kNewTurn);
    // Catches up second by second, so a long frame skips no signal. Going from 5 to 4 gives 4 + 2
    // + 1 = 7, and reaching 0 gives 3; higher seconds give more than 7 and stay silent.
    while (secondsLeft_ > second)
        if (const int trigger = --secondsLeft_ + kNewTurn + 1; trigger <= kFirst)
            KickSignal(trigger);
    secondsLeft_ = second;
}
void UIColosseumTimerControllerOnline::KickSignal(int trigger) {
    if (const auto signal = ColosseumManager::GetInstance()->SignalEffectCtrl)
        signal->KickTrigger(trigger);
}

// ---- The battle

void UIColosseumTimerControllerOnline::UpdateColosseumGameTimer(std::uint32_t countTime) {
    constexpr std::uint32_t kMost = 3600;
    // Both take the same value, so the limit in OnFrame is measured from this report.
    gameTime_ = lastGameTime_ = static_cast<float>(std::min(countTime, kMost));
    ShowGame();
}
void UIColosseumTimerControllerOnline::ShowGame() {
    // 125.7 gives 125, so the format gets 2 and 5. A time below zero stays at 0.
    const int second = std::max(static_cast<int>(gameTime_), 0);
    gameTimerLabel->text = FormatText(TextOf("DIC_CMN_TIME_FORMAT"), second / 60, second % 60);
    // One higher than the rounded second: at 4.3 it shows 5, and it is empty once the time is up.
    timeupCountDownLabel->text =
        isPlayingTimer_ && gameTime_ > 0 && gameTime_ <= countDownStartTime ? std::to_string(second + 1) : "";
    if (!isBoostTime_ && static_cast<float>(second) <= boostTime_)
        StartBoost();
}
void UIColosseumTimerControllerOnline::StartBoost() {
    // Stays set until the next Initialize, so a later report with more time doesn't start the
    // boost again.
    isBoostTime_ = true;
    gameTimerLabelTweenColor->SetEnabled(true);
    boostTimeLabelTweenAlpha->PlayForward();
    boostShown_ = fadeoutDelayTime;
    for (auto* gauge : battle_->GetElixirGauge())
        gauge->ShowBoost();
}
