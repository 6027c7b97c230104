/*
 * Hides the field's windows and world for a story and remembers what it hid, so that End can bring
 * it back. A second End finds the list empty.
 */
#include "FieldPutAway.h"

#include "core/constants/WindowTag.h"
#include "engine/Scene.h"
#include "ui/windows/WindowManager.h"

void FieldPutAway::HideWindows() {
    WindowManager::GetOpenedWindows(WindowTag::Field | WindowTag::Battle, WindowTag::Child,
                                    [this](WindowBase&, WindowIndex index) { screen_.Want({index}); });
    screen_.Want({ScreenState::Hide3DUI, BattlePart::HideDisplay});
}

void FieldPutAway::HideWorld() {
    for (const char* name : {"FieldRootObject", "CameraRoot"})
        if (auto* object = currentScene->FindObject(name)) {
            object->SetActive(false);
            world_.emplace_back(object);
        }
}

void FieldPutAway::End() {
    // Going backwards reaches CameraRoot before FieldRootObject, as HideWorld added it last.
    // Objects destroyed meanwhile are skipped.
    for (; !world_.empty(); world_.pop_back())  // the cameras first: others look for them
        if (const auto object = world_.back())
            object->SetActive(true);
    screen_.End();
}
