/*
 * Writes the score earned and the new total, then starts the countdown with the outcome of the
 * battle.
 */
#include "UIArenaFinishBattleWindow.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"

COMPONENT(UIArenaFinishBattleWindow);

void UIArenaFinishBattleWindow::Init(const DataArenaBattleResult& result, bool isWin) {
    scoreEarnedLabel->text = AmountText(result.EarnedScore);
    scoreTotalLabel->text = AmountText(result.CurrentScore);
    BeginCountdown(isWin);
}
