/*
 * Shows the floor about to be fought, its enemies and the player's team, and offers to start, skip
 * or reset. What those choices do is left to callbacks that the opener sets.
 */
#include "UITowerBattleStartWindow.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/managers/TowerManager.h"
#include "masterdata/TextOf.h"
#include "masterdata/TowerFloorData.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UITowerBattleStartWindow);

using namespace Norwend::Zoz;

void UITowerBattleStartWindow::SetUp(const PlayerPrefsFormationData& formation, bool isSkipFloorButtonActive,
                                     bool isEnableFloorSkip, bool isResetButtonActive) {
    const auto towers = TowerManager::GetInstance();
    const auto floor = towers ? towers->GetCurrentFloorData() : nullptr;
    // Without a current floor there is nothing to ask about, so the window closes before anything
    // is filled.
    if (!floor)
        return Close();
    floorLabel->text = FormatText(TextOf("DIC_TOWERMENU_FLOOR_NUMBER_FORMAT"), floor->floor);
    mobGrid->SetUp(*floor, towers->Current->EnemyHpRateList);
    playerGrid->SetUp(formation, floor->battleCode);
    skipFloorButton->GetObject().SetActive(isSkipFloorButtonActive);
    // OnClickSkipFloor reads this state back to choose between the dialog and the skip.
    skipFloorButton->SetState(isEnableFloorSkip ? Button::State::Normal : Button::State::Disabled, true);
    resetButton->GetObject().SetActive(isResetButtonActive);
}
void UITowerBattleStartWindow::Choose(Callback<> action) {
    // action was taken by value, so it can still be called once the window is closed.
    Close();
    action();
}
// It only looks disabled, and says why.
void UITowerBattleStartWindow::OnClickSkipFloor() {
    if (skipFloorButton->GetState() == Button::State::Disabled)
        CommonDialogManager::Open_Ok(TextOf("DIC_TOWERMENU_CANTSKIP_DIALOG"));
    else
        Choose(OnSkipFloor);
}
