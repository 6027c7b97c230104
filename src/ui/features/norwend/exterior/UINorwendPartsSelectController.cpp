/*
 * Sorts a tap into one of three outcomes: it met a part, another collider claimed it, or neither.
 * SelectParts tries them in that order and stops at the first that fits. Initialization supplies
 * the camera, without which taps are dropped.
 */
#include "UINorwendPartsSelectController.h"

#include "core/LayerUtility.h"
#include "core/input/InputControl.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "engine/Physics.h"
#include "world/objects/NorwendFieldData.h"

using namespace Norwend::Zoz;

COMPONENT(UINorwendPartsSelectController);

void UINorwendPartsSelectController::Initialization(Camera& targetCamera,
                                                    const Callback<NorwendPartsFieldData&>& selectedNorwendParts,
                                                    const Callback<SceneObject*>& any) {
    norwendPartsSelectCamera = targetCamera;
    SelectedNorwendParts = selectedNorwendParts;
    selectAnything = any;
}

void UINorwendPartsSelectController::OnShown() {
    // The instance has to exist before its ScreenTapped can be followed.
    InputControl::makeInstance();
    Follow(InputControl::GetInstance()->ScreenTapped, &UINorwendPartsSelectController::SelectParts);
}

// Whoever touches a button means that and nothing behind it.
void UINorwendPartsSelectController::SelectParts(SceneObject* ui, Vector2 positionOnScreen) {
    constexpr const char* kBackground = "back";
    if (!norwendPartsSelectCamera)
        return;
    // A widget named "back" counts as empty space, so the ray is cast as if no widget had been
    // touched.
    if (!ui || ui->name == kBackground) {
        const auto hit = Physics::Raycast(norwendPartsSelectCamera->ScreenPointToRay(positionOnScreen),
                                          Physics::kEndless, LayerUtility::UiModel.Mask());
        if (hit) {
            if (auto* part = hit->GetObject().Find<NorwendPartsFieldData>())
                return SelectedNorwendParts(*part);
            // False lets the tap fall through to selectAnything.
            if (OnSelectedCollider(*hit->collider))
                return;
        }
    }
    // The widget is null when the tap met nothing at all, so the listener has to accept null.
    selectAnything(ui);
}
