#include "FieldPutAway.h"

#include "core/Constants.h"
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
    for (const auto& object : std::exchange(world_, {}))
        if (object)
            object->SetActive(true);
    screen_.End();
}
