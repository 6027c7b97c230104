/*
 * Draws one floor of the current tower as a row with marks and enemies, and handles the touches on
 * it. SetUp fills in label and marks at once, while the enemies come from a routine that starts a
 * frame later and spreads its work over frames. OnShown restarts that routine, both when the row
 * appears and when it is set up while visible. Without a current tower the floor can't be chosen,
 * and neither enemies nor details are shown.
 */
#include "UITowerTableCell.h"

#include "UITowerFloorDetailWindow.h"
#include "UITowerMenu.h"
#include "UITowerRestrictedFloorDetailWindow.h"
#include "core/FrameBudget.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "field/managers/TowerManager.h"
#include "masterdata/MobData.h"
#include "masterdata/TextOf.h"
#include "masterdata/TowerData.h"
#include "masterdata/TowerFloorData.h"
#include "models/formation/ParameterRegulationHelper.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UITowerGridMobCell);
COMPONENT(UITowerTableCell);

using namespace Norwend::Zoz;

void UITowerGridMobCell::SetUp(const TowerEnemy& enemy, bool displayHp) {
    icon->Set(enemy.mob->Icon());
    hpPart->SetActive(displayHp);
    hpBar->SetValue(enemy.hp);
}

void UITowerTableCell::SetUp(TowerFloor floor, State state) {
    // Floor and state are stored first, because RefreshSelectFloor, CanBeChosen and OnShown read
    // them from the members.
    floor_ = floor;
    state_ = state;
    const auto* tower = CurrentTower();
    floorLabel->text = FormatText(TextOf("DIC_TOWERMENU_FLOOR_NUMBER_FORMAT"), floor->floor);
    RefreshSelectFloor();
    UIButtonExtentions::LetReact(*this, CanBeChosen());
    clearedFloorMark->SetActive(state.isCleared);
    // A floor that is both current and cleared gets just the cleared mark.
    currentFloorMark->SetActive(state.isCurrent && !state.isCleared);
    restrictedFloorMark->SetActive(
        tower && tower->Type != TowerType::Talonwisp &&
        !Norwend::Helper::ParameterRegulationHelper::GetRegulationList(floor->battleCode).empty());
    // A hidden row leaves its enemies to the moment when it is shown.
    if (IsShown())
        OnShown();
}
void UITowerTableCell::OnShown() {
    for (const auto& cell : enemyCells_)
        cell->GetObject().SetActive(false);
    // Stops the routine of the previous floor, which could otherwise go on to add its enemies to
    // this one.
    enemies_.Stop();
    if (floor_)
        enemies_ = Start(ShowEnemies());
}
void UITowerTableCell::RefreshSelectFloor() const {
    const auto towers = TowerManager::GetInstance();
    selectedFloorMark->SetActive(towers && floor_ && towers->SelectedFloor() == floor_->floor);
}

// Many rows come at once while the player scrolls.
Routine UITowerTableCell::ShowEnemies() {
    // A row that is set up again within this frame is stopped here, before it has made a single
    // cell.
    co_await NextFrame();
    const auto* tower = CurrentTower();
    if (!tower || (state_.isCleared && !OrEmpty(tower->TowerData).isRepeatable))
        co_return;
    const bool displayHp = OrEmpty(tower->TowerData).saveEnemy;
    const auto enemies = TowerEnemiesOf(*floor_, tower->EnemyHpRateList);
    FrameBudget budget;
    for (std::size_t i = 0; i < enemies.size(); ++i) {
        // Cells are copied on demand and kept. After a floor with five enemies, one with three
        // reuses cells 0 to 2, and the other two stay hidden by OnShown.
        if (i == enemyCells_.size())
            enemyCells_.emplace_back(enemyCell.Copy(*enemyGrid));
        enemyCells_[i]->GetObject().SetActive(true);
        enemyCells_[i]->SetUp(enemies[i], displayHp);
        // Asked after an enemy is drawn, so that each turn gets at least one done, however little
        // time there is.
        if (budget.IsSpent()) {
            co_await NextFrame();
            budget = FrameBudget();
        }
    }
}

bool UITowerTableCell::CanBeChosen() const {
    const auto* tower = CurrentTower();
    return tower && OrEmpty(tower->TowerData).isRepeatable && (state_.isCurrent || state_.isCleared);
}
void UITowerTableCell::OnClickFloor() {
    if (!CanBeChosen())
        return;
    // Stored before the menu refreshes, so that the refresh finds the new choice.
    TowerManager::GetInstance()->SetSelectedFloor(floor_->floor);
    if (const auto menu = WindowManager::GetWindow<UITowerMenu>())
        menu->ShowTowerReflesh();
}
void UITowerTableCell::OnClickInformation() {
    const auto* tower = CurrentTower();
    if (!tower)
        return;
    // Copied for the callbacks, because this row may stand for another floor by the time the
    // window is set up.
    const auto floor = floor_;
    const auto rates = tower->EnemyHpRateList;
    if (tower->Type == TowerType::Talonwisp)
        WindowManager::CreateAndOpen<UITowerFloorDetailWindow>(
            [=](UITowerFloorDetailWindow& window) { window.SetUp(floor, rates); });
    else
        WindowManager::CreateAndOpen<UITowerRestrictedFloorDetailWindow>(
            [=, isCleared = state_.isCleared](UITowerRestrictedFloorDetailWindow& window) {
                window.SetUp(floor, rates, isCleared);
            });
}
