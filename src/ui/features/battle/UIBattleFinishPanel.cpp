#include "UIBattleFinishPanel.h"

#include <algorithm>

#include "core/Constants.h"
#include "core/settings/Config.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

void UIBattleFinishPanel::Begin(int effectId, Vector3 effectPlace) {
    isMove_ = true;
    shownFor_ = 0;
    effect_.PlayOnScreen({.id = effectId, .loop = true}, {this, [effectPlace](EffectController& effect) {
                                                              effect.GetObject().SetLocalPosition(effectPlace);
                                                          }});
}
int UIBattleFinishPanel::BossEffect(bool isWin, bool isTimeUp) {
    using Norwend::EffectID;
    return isWin ? EffectID::WeeklyBossWin : isTimeUp ? EffectID::DailyBossTimeUp : EffectID::DailyBossLose;
}
void UIBattleFinishPanel::End() {
    isMove_ = false;
    effect_.End();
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

void UIBattleFinishCountdown::ShowOutcome(bool isWin) {
    using Norwend::EffectID;
    UIUtility::SetActive(winTitle, isWin);
    UIUtility::SetActive(loseTitle, !isWin);
    Begin(isWin ? EffectID::BattleWin : EffectID::WarBattleLose, {0, 380, 0});
}
float UIBattleFinishCountdown::Patience() const {
    const float patience = UIBattleFinishPanel::Patience();
    return patience > 0 ? patience : timeoutSeconds.Get();
}
void UIBattleFinishCountdown::OnFrame() {
    UIBattleFinishPanel::OnFrame();
    timeoutLabel->text = FormatText(Norwend::Zoz::TextOf(TextKey()), static_cast<int>(LeftSeconds()));
}
