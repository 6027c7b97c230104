#include "UIBattleFinishPanel.h"

#include <algorithm>
#include <cmath>

#include "core/constants/EffectID.h"
#include "core/settings/Config.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

void UIBattleFinishPanel::Begin(int effectId, Vector3 effectPlace) {
    isMove_ = true;
    shownFor_ = 0;
    effect_.PlayOnScreen(
        {.id = effectId, .loop = true, .target = outcomeLabel->GetObject().GetParent()},
        {this, [effectPlace](EffectController& effect) { effect.GetObject().SetLocalPosition(effectPlace); }});
}
void UIBattleFinishPanel::ShowOutcome(Outcome outcome, int effectId, Vector3 place) {
    const bool isWin = outcome == Outcome::Win;
    outcomeLabel->GetObject().SetActive(true);
    outcomeLabel->GetObject().SetLocalPosition(place);
    outcomeLabel->text = Norwend::Zoz::TextOf(isWin                        ? "DIC_BATTLE_RESULT_RAID_WIN"
                                              : outcome == Outcome::TimeUp ? "DIC_BATTLE_RESULT_RAID_TIMEOUT"
                                                                           : "DIC_BATTLE_RESULT_RAID_LOSE");
    outcomeLabel->color = isWin ? Color{1, 0.88f, 0.54f, 1} : Color{0.62f, 0.71f, 0.85f, 1};
    outcomeLabel->effectColor = isWin ? Color{0.35f, 0.23f, 0.06f, 1} : Color{0.06f, 0.13f, 0.24f, 1};
    Begin(effectId, place);
    if (!isWin)
        return;
    pose_.Take();
    VictoryPose::PlayCamera(winningCameraAnimation);
}
void UIBattleFinishPanel::ShowOutcomeOfBoss(bool isWin, bool isTimeUp, Vector3 place) {
    using Norwend::EffectID;
    if (isWin)
        ShowOutcome(Outcome::Win, EffectID::WeeklyBossWin, place);
    else if (isTimeUp)
        ShowOutcome(Outcome::TimeUp, EffectID::DailyBossTimeUp, place);
    else
        ShowOutcome(Outcome::Lose, EffectID::DailyBossLose, place);
}
void UIBattleFinishPanel::End() {
    isMove_ = false;
    effect_.End();
}
void UIBattleFinishPanel::OnHidden() {
    End();
    VictoryPose::StopCamera();
}

float UIBattleFinishPanel::Patience() const {
    return Norwend::Zoz::Config::GetGameConfig().AutoResultButton.value() ? autoWaitLimitTime : 0;
}
float UIBattleFinishPanel::LeftSeconds() const {
    return std::max(Patience() - shownFor_, 0.0f);
}
void UIBattleFinishPanel::OnFrame() {
    if (!isMove_ || Patience() <= 0)
        return;
    shownFor_ += Time::Delta();
    if (LeftSeconds() <= 0)
        End();
}

// ---- With a countdown

void UIBattleFinishCountdown::OnFrame() {
    UIBattleFinishPanel::OnFrame();
    const float left = SecondsToTell();
    timeoutLabel->GetObject().SetActive(left > 0);
    timeoutLabel->text = FormatText(Norwend::Zoz::TextOf(TextKey()), static_cast<int>(std::ceil(left)));
}
void UIBattleFinishCountdown::BeginCountdown(bool isWin) {
    using Norwend::EffectID;
    ShowOutcome(isWin ? Outcome::Win : Outcome::Lose, isWin ? EffectID::BattleWin : EffectID::WarBattleLose,
                {0, 380, 0});
}
float UIBattleFinishCountdown::Patience() const {
    const float patience = UIBattleFinishPanel::Patience();
    return patience > 0 ? patience : timeoutSeconds.Get();
}
