#include "core/NorwendBehaviour.h"
#include "devtools/DebugManager.h"
#include "engine/ComponentType.h"

// Whatever has it is there for developers alone, while they want to see more than players do (`console info`).
class ForDevelopers : public NorwendBehaviour {
private:
    void OnWake() override { DebugManager::onSwitched.Add(this, &ForDevelopers::Show); }
    void OnShown() override { Show(); }
    void Show() {
        GetObject().SetActive(DebugManager::IsDeveloper() &&
                              DebugManager::IsMenuActive(DebugManager::OptionTypes::DebugInfo));
    }
};
COMPONENT(ForDevelopers);
