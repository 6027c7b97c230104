/*
 * Turns and nudges one part through the controller that Set hands in. The axis in use lives in the
 * controller's currentControlMode, not here: SetMode writes it and shows the matching rotate area,
 * and Turn reads it back on each press. While no controller is held, the handlers do nothing.
 */
#include "UINorwendPartsEdit.h"

#include "engine/ComponentType.h"
#include "ui/widgets/HoldPressButton.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "world/objects/NorwendFieldData.h"

COMPONENT(UINorwendPartsEdit);

void UINorwendPartsEdit::OnWake() {
    // The three axes share one handler per direction, because Turn takes the axis from the mode
    // and not from the button.
    for (auto* button : {&XRotateLeftButton, &YRotateLeftButton, &ZRotateLeftButton})
        (*button)->SetActionHoldPress(this, &UINorwendPartsEdit::OnClickLeft);
    for (auto* button : {&XRotateRightButton, &YRotateRightButton, &ZRotateRightButton})
        (*button)->SetActionHoldPress(this, &UINorwendPartsEdit::OnClickRight);
}

void UINorwendPartsEdit::Set(UINorwendPartsController& controller) {
    partsController = controller;
    // Comes after the assignment, since SetMode writes the mode into the stored controller.
    SetMode(CONTROLLER_MODE::X_ROTATE);
    if (controller.FieldData && controller.FieldData->NorwendPartsData)
        moveButtonPartIcon->Setup(*controller.FieldData->NorwendPartsData);
}

void UINorwendPartsEdit::SetMode(CONTROLLER_MODE mode) {
    if (partsController)
        partsController->currentControlMode = mode;
    ChangeView(mode);
}
void UINorwendPartsEdit::ChangeView(CONTROLLER_MODE mode) {
    UIUtility::SetActive(XRotateArea, mode == CONTROLLER_MODE::X_ROTATE);
    UIUtility::SetActive(YRotateArea, mode == CONTROLLER_MODE::Y_ROTATE);
    UIUtility::SetActive(ZRotateArea, mode == CONTROLLER_MODE::Z_ROTATE);
}
void UINorwendPartsEdit::OnClickModeChange() {
    // Wraps after the third mode: from 2, (2 + 1) % 3 gives 0. This relies on the modes being
    // numbered 0 to 2.
    if (partsController)
        SetMode(static_cast<CONTROLLER_MODE>((static_cast<int>(partsController->currentControlMode) + 1) % 3));
}

void UINorwendPartsEdit::Turn(float degrees) {
    if (!partsController)
        return;
    const auto mode = partsController->currentControlMode;
    // With Y_ROTATE and 5 degrees this passes {0, 5, 0}.
    partsController->TurnParts({mode == CONTROLLER_MODE::X_ROTATE ? degrees : 0,
                                mode == CONTROLLER_MODE::Y_ROTATE ? degrees : 0,
                                mode == CONTROLLER_MODE::Z_ROTATE ? degrees : 0});
}
void UINorwendPartsEdit::Nudge(Vector3 way) {
    if (partsController)
        partsController->MoveParts(way);
}
