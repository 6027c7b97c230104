/*
 * Shows a team's elixir as a number, a bar, a grey bar behind it and a fill for the next point.
 * InitializeUI binds it to a team and subscribes to the manager's events, which drive everything
 * else except the fill and the grey bar, moved by OnFrame. Amounts are read from the inventory
 * controller each time, while old_ holds the amount from the last elixir update so that Refresh
 * can tell a gain from a loss. Bonus and debt amounts are collected as they are reported and
 * settled in OnElixirUpdate.
 */
#include "UIColosseumElixirGaugeOnline.h"

#include <algorithm>

#include "battle/colosseum/ColosseumInventoryController.h"
#include "battle/colosseum/ColosseumManager.h"
#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "masterdata/GameSettings.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/EffectOver.h"
#include "ui/widgets/UIUtility.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

COMPONENT(UIColosseumElixirGaugeOnline);

using namespace Norwend::Zoz;

static void PlayAnew(Tween* tween) {
    if (!tween)
        return;
    tween->PlayForward();
    tween->ResetToBeginning();
}

// Without a team, manager or controller this gives 0, so the callers need no checks of their own
// once FinalizeUI has cleared teamID_.
std::uint32_t UIColosseumElixirGaugeOnline::Elixir() const {
    const auto manager = ColosseumManager::GetInstance();
    return teamID_ && manager && manager->RootInventoryController ? manager->RootInventoryController->Elixir(teamID_)
                                                                  : 0;
}
float UIColosseumElixirGaugeOnline::ElixirRange() const {
    const auto manager = ColosseumManager::GetInstance();
    return teamID_ && manager && manager->RootInventoryController
               ? manager->RootInventoryController->ElixirRange(teamID_)
               : 0;
}

void UIColosseumElixirGaugeOnline::InitializeUI(std::uint32_t teamId) {
    const auto manager = ColosseumManager::GetInstance();
    // Has to come before teamID_ is set, because it clears it. If the check below fails, the gauge
    // stays without a team and reads 0.
    FinalizeUI();
    if (!manager || !teamId || !manager->RootInventoryController)
        return;
    teamID_ = teamId;
    // Needs teamID_. Since old_ equals the current amount, the first Refresh sets the bar directly
    // and plays no sparks.
    old_ = Elixir();
    immediateAddElixirApplyNum_ = debtElixirApplyNum_ = 0;
    elixirTime_ = GameSettings::Get<float>("COLOSSEUM_ELIXIR_TIME", 0, "3");
    elapsed_ = 0;
    isGrayMoving_ = false;
    immediateAddElixirLabel->GetObject().SetActive(false);
    ShowDebt(false);
    Refresh();
    // Taken after Refresh has set the bar, so that both start level and no grey part shows.
    elixirGrayGauge->SetValue(elixirGauge->Value());
    using Me = UIColosseumElixirGaugeOnline;
    manager->OnUpdateColosseumSpawnTimer.Add(this, &Me::Refresh);
    manager->OnElixirUpdate.Add(this, &Me::OnElixirUpdate);
    manager->OnCreateCharacterSuccess.Add(this, &Me::OnCreateCharacterSuccess);
    manager->OnImmediateAddElixir.Add(this, &Me::OnRecvImmediateAddElixir);
    manager->OnElixirDebt.Add(this, &Me::OnRecvDebtElixir);
    manager->OnElixirDebtLiquidation.Add(this, &Me::OnRecvElixirDebtLiquidation);
}
void UIColosseumElixirGaugeOnline::FinalizeUI() {
    gain_.Stop();
    debtElixirEffectCtrl_.End();
    UIUtility::SetActive(elixirGageMaxEffectPos, false);
    UIUtility::SetActive(elixirGageSpurtAnim, false);
    teamID_ = 0;
}

// ---- How much there is

// What comes fills the bar after its sparks, what is spent is gone at once.
void UIColosseumElixirGaugeOnline::Refresh() {
    const std::uint32_t now = Elixir();
    // ElixirRange() is the filled share of the bar, and 1 or more counts as full.
    UIUtility::SetActive(elixirGageMaxEffectPos, ElixirRange() >= 1);
    // Stops sparks still under way, or an earlier gain would go on beside the new one or after
    // points were spent.
    gain_.Stop();
    // old_ isn't changed here but at the end of OnElixirUpdate, so another Refresh before that
    // compares with the same amount and starts the sparks again.
    if (now > old_)
        gain_ = Start(Gain(old_, now));
    else
        elixirGauge->SetValue(ElixirRange());
    if (now != old_)
        PlayAnew(upDownTween.Get());
    elixirLabel->text = std::to_string(now);
}
// Plays one spark for each new point: from 3 to 5 uses positions 3 and 4, counted from 0, with
// 0.08 seconds after each. The bar follows after 0.16 seconds and takes the share as it is then,
// not as it was at the start.
Routine UIColosseumElixirGaugeOnline::Gain(std::size_t from, std::size_t to) {
    constexpr float kBetween = 0.08f;
    for (; from < to; ++from) {
        PlayEffectOver(Norwend::EffectID::ColosseumElixirUp, gaugeEffectPos.Get(from));
        co_await Seconds(kBetween);
    }
    elixirGauge->SetValue(ElixirRange());
}

void UIColosseumElixirGaugeOnline::OnElixirUpdate() {
    elapsed_ = 0;
    Refresh();
    ShowImmediate();
    // The amount is unsigned, so taking at most what is there keeps 0 from wrapping round: 3
    // becomes 2, and 0 stays 0.
    debtElixirApplyNum_ -= std::min(debtElixirApplyNum_, 1u);
    ShowDebt(debtElixirApplyNum_ != 0);
    // Must stay last, since Refresh above needs the former amount to see what has changed.
    old_ = Elixir();
}

void UIColosseumElixirGaugeOnline::OnFrame() {
    elapsed_ += Time::Delta();
    // A full gauge shows a full fill, and so does a time of 0 or less, which also avoids dividing
    // by it. With 3 seconds a point, 1.5 elapsed seconds give 0.5.
    elixirTimeFillRateSprite->fillAmount =
        ElixirRange() >= 1 || elixirTime_ <= 0 ? 1 : Maths::Clamp01(elapsed_ / elixirTime_);
    if (!isGrayMoving_)
        return;
    // The smoothing time shrinks from 1 to 0 along with the clock, so the grey bar closes in ever
    // faster. The target is read anew each frame, in case the real bar moves meanwhile.
    grayTime_ = std::max(grayTime_ - Time::Delta(), 0.0f);
    const float end = elixirGauge->Value();
    const float next = Maths::SmoothDamp(elixirGrayGauge->Value(), end, grayVelocity_, grayTime_,
                                         std::numeric_limits<float>::max(), Time::Delta());
    elixirGrayGauge->SetValue(next);
    isGrayMoving_ = next != end;
}
void UIColosseumElixirGaugeOnline::GrayGaugeMoveSetting() {
    // A move under way isn't started again, which would give it a full second once more; it
    // follows the bar's new value anyway.
    if (isGrayMoving_ || elixirGrayGauge->Value() == elixirGauge->Value())
        return;
    isGrayMoving_ = true;
    grayTime_ = 1;
    grayVelocity_ = 0;
}

// The server tells how far the next point is.
void UIColosseumElixirGaugeOnline::OnCreateCharacterSuccess(std::uint32_t, std::uint32_t, const Card&,
                                                            float remaining) {
    // With 3 seconds a point and 1 remaining, elapsed_ becomes 2. Values outside 0 to elixirTime_
    // are ignored and the local count goes on.
    if (remaining >= 0 && remaining <= elixirTime_)
        elapsed_ = elixirTime_ - remaining;
}
void UIColosseumElixirGaugeOnline::ShowBoost() {
    UIUtility::SetActive(elixirGageSpurtAnim, true);
}

// ---- What skills give and take

void UIColosseumElixirGaugeOnline::OnRecvImmediateAddElixir(std::uint32_t teamId, std::uint32_t amount) {
    // Only adds up; ShowImmediate shows the sum at the next elixir update, so gifts of 1 and 2
    // appear as a single 3. Nothing is counted while the gauge is full.
    if (teamId == teamID_ && ElixirRange() < 1)
        immediateAddElixirApplyNum_ += amount;
}
void UIColosseumElixirGaugeOnline::ShowImmediate() {
    // Taking the sum and clearing it in one step keeps the next update from showing it again.
    const std::uint32_t amount = std::exchange(immediateAddElixirApplyNum_, 0);
    if (!amount)
        return;
    auto& label = immediateAddElixirLabel->GetObject();
    label.SetActive(true);
    immediateAddElixirLabel->text = FormatText(TextOf("DIC_COLOSSEUMBATTLE_IMMEDIATE_FORMAT"), amount);
    PlayAnew(immediateAddElixirTween.Get());
    PlayEffectOver(Norwend::EffectID::ColosseumElixirHeal, label);
}

void UIColosseumElixirGaugeOnline::OnRecvDebtElixir(std::uint32_t teamId, std::uint32_t amount) {
    if (teamId != teamID_)
        return;
    debtElixirApplyNum_ += amount;
    ShowDebt(true);
    PlayAnew(debtElixirTweener.Get());
    PlayDebt();
}
void UIColosseumElixirGaugeOnline::OnRecvElixirDebtLiquidation(std::uint32_t teamId) {
    if (teamId != teamID_)
        return;
    constexpr int kLiquidation = 1;
    // Cleared before ShowDebt, which writes this number into the label.
    debtElixirApplyNum_ = 0;
    ShowDebt(false);
    // The callback fires the trigger on the effect it is handed, so it needs no effect to exist
    // beforehand.
    PlayDebt({this, [](EffectController& effect) { effect.KickTrigger(kLiquidation); }});
}
void UIColosseumElixirGaugeOnline::PlayDebt(const Callback<EffectController&>& onArrived) {
    if (debtElixirEffectPos)
        debtElixirEffectCtrl_.PlayOnScreen(
            {.id = Norwend::EffectID::ColosseumElixirDamage, .target = *debtElixirEffectPos}, onArrived);
}
void UIColosseumElixirGaugeOnline::ShowDebt(bool isIndebted) {
    debtElixirRoot->SetActive(isIndebted);
    debtElixirStackLabel->text = FormatText(TextOf("DIC_COLOSSEUMBATTLE_DEBT_FORMAT"), debtElixirApplyNum_);
    elixirGaugeSprite->color = isIndebted ? debtColor : usualColor;
}
