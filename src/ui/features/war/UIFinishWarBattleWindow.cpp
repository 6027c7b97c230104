#include "UIFinishWarBattleWindow.h"

#include "core/Constants.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "ui/features/war/UIWarCharacterList.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIFinishWarBattleWindow);

using namespace Norwend::Zoz;

void UIFinishWarBattleWindow::Init(const DataWarBattleResult& result, bool isWin) {
    using Norwend::EffectID;
    UIUtility::SetActive(winTitle, isWin);
    UIUtility::SetActive(loseTitle, !isWin);
    characters->Show(result.alreadyDead, result.dead, result.live);
    hpDecreaseLabel->text = FormatText(TextOf("DIC_WAR_BATTLE_FINISH_HP_DECREASE_FORMAT"), result.hpDecrease);
    scoreLabel->text = std::to_string(result.score);
    Begin(isWin ? EffectID::BattleWin : EffectID::WarBattleLose, {0, 380, 0});
}
float UIFinishWarBattleWindow::Patience() const {
    const float patience = UIBattleFinishPanel::Patience();
    return patience > 0 ? patience : timeoutSeconds.Get();
}
void UIFinishWarBattleWindow::OnFrame() {
    UIBattleFinishPanel::OnFrame();
    timeoutLabel->text = FormatText(TextOf("DIC_WAR_BATTLE_FINISH_TIMEOUT_FORMAT"), static_cast<int>(LeftSeconds()));
}
