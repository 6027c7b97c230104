/*
 * Asks whether the field camera should follow the player's unit, and saves the answer along with
 * his wish not to be asked again.
 */
#include "UIDirectMoveCameraCheckWindow.h"

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Toggle.h"
#include "ui/features/hud/FieldMenuControls.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::Config;

COMPONENT(UIDirectMoveCameraCheckWindow);

void UIDirectMoveCameraCheckWindow::Open() {
    WindowBase::Open();
    objCheck->Set(false, false);
}
void UIDirectMoveCameraCheckWindow::OnClickOk() {
    Config::GetGameConfig().IsFieldCameraTraceUnit.SetValue(true);
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>())
        menu->controls->ChangeAutoMoveCameraColor();
    // Confirming ends here too, because this is where the checkbox is saved and the window closed.
    OnClickCancel();
}
void UIDirectMoveCameraCheckWindow::OnClickCancel() {
    Config::GetGameConfig().IsSwipeFieldMoveCheck.SetValue(!objCheck->IsOn());
    Close();
}
