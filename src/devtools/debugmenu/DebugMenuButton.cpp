/*
 * Shows its button according to DebugManager::IsDeveloper, asked again at each OnShown, and opens
 * the PreproDebug window when the button is clicked.
 */
#include "core/NorwendBehaviour.h"
#include "devtools/DebugManager.h"
#include "engine/ComponentType.h"
#include "ui/windows/WindowManager.h"

// Opens the developers' menu, and is there for them alone.
class DebugMenuButton : public NorwendBehaviour {
private:
    void OnShown() override { button->SetActive(DebugManager::IsDeveloper()); }
    void OnClickDebugMenu() { WindowManager::CreateAndOpen(WindowIndex::PreproDebug); }

    Bound<SceneObject> button{"OnClickDebugMenu"};
    Handler onClick_{"OnClickDebugMenu", this, &DebugMenuButton::OnClickDebugMenu};
};
COMPONENT(DebugMenuButton);
