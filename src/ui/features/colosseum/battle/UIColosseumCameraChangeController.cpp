/*
 * Moves the battle camera to its next view and labels the button with the view it is in now.
 */
#include "UIColosseumCameraChangeController.h"

#include "battle/colosseum/ColosseumCameraControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"

COMPONENT(UIColosseumCameraChangeController);

using Norwend::Zoz::TextOf;

void UIColosseumCameraChangeController::OnClickCameraChange() {
    if (auto* camera = CameraUtil::Control<ColosseumCameraControl>())
        camera->ChangeCameraType();
    // The label is read back from the camera, which decides the order of the views itself, so this
    // must follow the change.
    ShowView();
}
void UIColosseumCameraChangeController::ShowView() {
    using View = ColosseumCameraControl::CameraType;
    const auto* camera = CameraUtil::Control<ColosseumCameraControl>();
    // With no battle camera the label falls back to the first view, so the button is never left
    // without a text.
    switch (camera ? camera->cameraType() : View::PlayerCamera) {
        case View::PlayerCamera:
            buttonLabel->text = TextOf("DIC_COLOSSEUM_CAMERA") + "１";
            break;
        case View::EnemyCamera:
            buttonLabel->text = TextOf("DIC_COLOSSEUM_CAMERA") + "２";
            break;
        case View::TopView:
            buttonLabel->text = TextOf("DIC_COLOSSEUM_CAMERA_TOP");
            break;
    }
}
