/*
 * Shows the points of a boss battle beside the best so far, then hands the outcome to the shared
 * finish panel.
 */
#include "UIFinishDailyBossWindow.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"

COMPONENT(UIFinishDailyBossWindow);

static std::string Points(std::uint64_t points) {
    return AmountText(points) + Norwend::Zoz::TextOf("DIC_DAILYBOSS_DAMAGE_POINT");
}
void UIFinishDailyBossWindow::Init(std::uint64_t damagePoint, std::uint64_t maxPoint, bool isWin, bool isTimeUp,
                                   bool isLegendary) {
    isLegendary_ = isLegendary;
    damagePointLabel->text = Points(damagePoint);
    maxPointLabel->text = Points(maxPoint);
    // Equal points are no record. maxPoint has to be the best from before this battle.
    newRecordeWindow->SetActive(damagePoint > maxPoint);
    rewardHint->SetActive(!isLegendary);
    ShowOutcomeOfBoss(isWin, isTimeUp, effectPositionObject->LocalPosition());
}
// A party goes on together, so nobody keeps the others waiting.
float UIFinishDailyBossWindow::Patience() const {
    // A base patience of 0 or less gives way to closeWaitTime.
    const float patience = UIBattleFinishCountdown::Patience();
    return isLegendary_ ? autoWaitLimitTime : patience > 0 ? patience : closeWaitTime;
}
