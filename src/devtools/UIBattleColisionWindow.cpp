/*
 * Lists the fighters of a battle under the titles Player and Enemy and hands each click on to a
 * UIBattleDebugMonitor. Open calls the monitor's Initialize first, because the rows are built from
 * the lists it fills. Close takes away the rows alone, while Clear also empties the monitor, so
 * that the next Open gathers the fighters anew.
 */
#include "UIBattleColisionWindow.h"

#include "devtools/UIBattleDebugMonitor.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "world/objects/BattleObjectData.h"

COMPONENT(UIBattleCameraTargetCell);
COMPONENT(UIBattleColisionWindow);

void UIBattleCameraTargetCell::SetUp(BattleObjectData& data, const Callback<BattleObjectData&>& onClickButton) {
    data_ = data;
    onClickTargetButton_ = onClickButton;
    targetName->text = data.Name;
}
void UIBattleCameraTargetCell::OnClickButton() {
    // Until SetUp has run there is nobody to report, and a click does nothing.
    if (data_)
        onClickTargetButton_(*data_);
}

void UIBattleColisionWindow::Open() {
    debugMonitor->Initialize();
    PrepareCameraTargetCell();
    WindowBase::Open();
}
void UIBattleColisionWindow::Close() {
    ClearWindow();
    WindowBase::Close();
}
void UIBattleColisionWindow::Clear() {
    ClearWindow();
    debugMonitor->Clear();
}
void UIBattleColisionWindow::ClearWindow() {
    // The exchange empties lines_ before anything is destroyed, so a second call finds no rows
    // left to destroy.
    for (const auto& line : std::exchange(lines_, {}))
        if (line)
            line->Destroy();
}

void UIBattleColisionWindow::AddTitle(const char* text) {
    auto& title = separatorTemplate.Copy(*uiGrid);
    title.text = text;
    lines_.emplace_back(title.GetObject());
}
void UIBattleColisionWindow::PrepareCameraTargetCell() {
    // Old rows go first, or filling the grid twice would show each fighter twice.
    ClearWindow();
    const Callback<BattleObjectData&> choose(debugMonitor.Get(), &UIBattleDebugMonitor::SetTargetBattleObjectData);
    // The title comes even when its list is empty; empty entries in the list get no cell.
    const auto add = [&](const char* title, const std::vector<Ref<BattleObjectData>>& list) {
        AddTitle(title);
        for (const auto& one : list)
            if (one) {
                auto& cell = cameraTargetCellTemplate.Copy(*uiGrid);
                cell.SetUp(*one, choose);
                lines_.emplace_back(cell.GetObject());
            }
    };
    add("Player", debugMonitor->PlayerList());
    add("Enemy", debugMonitor->EnemyList());
}

void UIBattleColisionWindow::OnClickAttackColision() {
    debugMonitor->SwitchActiveAttackColision();
}
void UIBattleColisionWindow::OnClickBodyCollision() {
    debugMonitor->SwitchActiveBodyCollision();
}
void UIBattleColisionWindow::OnClickCameraMove() {
    debugMonitor->InvalidCamera();
}
