/*
 * Builds a page from a prefab below the given object, writes the reason into its label, and quits
 * the program when the player closes it.
 */
#include "StartTrouble.h"

#include "engine/Assets.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Scene.h"

COMPONENT(StartTrouble);

void StartTrouble::Show(SceneObject& top, const std::string& reason) {
    const auto page = std::dynamic_pointer_cast<Prefab>(Assets::LoadFile("UI/Parts_Title/First/StartTrouble.prefab"));
    page->Make(top).Get<StartTrouble>().reasonLabel->text = reason;
}

void StartTrouble::OnClickClose() {
    GetScene().QuitApp();
}
