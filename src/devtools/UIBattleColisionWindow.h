/*
 * Declares a window and the cell it copies for each fighter. A cell knows neither the window nor
 * the monitor: it reports a click through the callback given to SetUp. The window's other buttons
 * pass straight to the debug monitor.
 */
#pragma once
#include "ui/windows/WindowBase.h"

class BattleObjectData;
class Label;
class UIBattleDebugMonitor;

class UIBattleCameraTargetCell : public NorwendBehaviour {
public:
    void SetUp(BattleObjectData& data, const Callback<BattleObjectData&>& onClickButton);

private:
    void OnClickButton();
    Bound<Label> targetName{"targetName"};
    Ref<BattleObjectData> data_;
    // Kept by the cell itself, since the click comes long after SetUp has returned.
    Callback<BattleObjectData&> onClickTargetButton_;
    Handler onClickButton_{"OnClickButton", this, &UIBattleCameraTargetCell::OnClickButton};
};

// Lets developers see the bodies and the reach of those who fight, and look at one of them from above.
class UIBattleColisionWindow : public WindowBase {
public:
    void Open() override;
    void Close() override;
    void Clear();  // what it has shown is gone, too

private:
    void ClearWindow();
    void PrepareCameraTargetCell();
    void AddTitle(const char* text);
    void OnClickAttackColision();
    void OnClickBodyCollision();
    void OnClickCameraMove();
    void OnClickClose() { Close(); }

    Bound<UIBattleDebugMonitor> debugMonitor{"debugMonitor"};
    // Both templates are copied into uiGrid, so titles and cells share one column of rows in the
    // order they were added.
    Template<UIBattleCameraTargetCell> cameraTargetCellTemplate{"cameraTargetCellTemplate"};
    Template<Label> separatorTemplate{"separatorTemplate"};
    Bound<SceneObject> uiGrid{"uiGrid"};
    // Titles and cells alike: a row made without an entry here would outlive ClearWindow.
    std::vector<Ref<SceneObject>> lines_;
    using Window = UIBattleColisionWindow;
    Handler onClickAttackCollision_{"OnClickAttackColision", this, &Window::OnClickAttackColision};
    Handler onClickBodyCollision_{"OnClickBodyCollision", this, &Window::OnClickBodyCollision};
    Handler onClickCameraMove_{"OnClickCameraMove", this, &Window::OnClickCameraMove};
    BackHandler onClickClose_{"OnClickClose", this, &Window::OnClickClose};
};
