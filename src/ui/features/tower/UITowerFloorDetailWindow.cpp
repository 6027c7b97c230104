/*
 * Fills a window with one floor's number, enemies and rewards; a null floor leaves it untouched.
 */
#include "UITowerFloorDetailWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/TowerFloorData.h"

COMPONENT(UITowerFloorDetailWindow);

void UITowerFloorDetailWindow::SetUp(TowerFloor floor, const std::vector<float>& enemyHpRates) {
    if (!floor)
        return;
    titleLabel->text = FormatText(Norwend::Zoz::TextOf("DIC_TOWERMENU_FLOOR_NUMBER_FORMAT"), floor->floor);
    mobGrid->SetUp(*floor, enemyHpRates);
    // The finish window passes its retry flag here; this view never counts as a retry.
    rewardGrid->SetUp(floor->towerCode, floor->floor, false);
}
