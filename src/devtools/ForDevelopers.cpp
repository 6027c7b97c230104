#include "core/NorwendBehaviour.h"
#include "devtools/DebugManager.h"
#include "engine/ComponentType.h"

// Whatever has it is there for developers alone.
class ForDevelopers : public NorwendBehaviour {
private:
    void OnShown() override {
        if (!DebugManager::IsDeveloper())
            GetObject().SetActive(false);
    }
};
COMPONENT(ForDevelopers);
