/*
 * Puts the result of a war battle on the panel: the three groups of characters, the enemy's loss
 * of health and the score, and then begins the inherited countdown, which is told whether the
 * battle was won.
 */
#include "UIFinishWarBattleWindow.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "ui/features/war/UIWarCharacterList.h"
#include "ui/widgets/MarkedPortrait.h"

COMPONENT(UIFinishWarBattleWindow);

using namespace Norwend::Zoz;

void UIFinishWarBattleWindow::Init(const DataWarBattleResult& result, bool isWin) {
    MarkedPortrait::Mark(*characters, 0);  // the enemy's
    characters->Show(result.alreadyDead, result.dead, result.live);
    hpDecreaseLabel->text = FormatText(TextOf("DIC_WAR_BATTLE_FINISH_HP_DECREASE_FORMAT"), result.hpDecrease);
    scoreLabel->text = AmountText(result.score);
    BeginCountdown(isWin);
}
