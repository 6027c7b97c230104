#include "UIArenaFinishBattleWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"

COMPONENT(UIArenaFinishBattleWindow);

void UIArenaFinishBattleWindow::Init(const DataArenaBattleResult& result, bool isWin) {
    scoreEarnedLabel->text = std::to_string(result.EarnedScore);
    scoreTotalLabel->text = std::to_string(result.CurrentScore);
    BeginCountdown(isWin);
}
