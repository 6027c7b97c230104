#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/tutorial/FacilityTutorial.h"
#include "ui/windows/WindowManager.h"

// The chart table has reached the level at which it drives by itself.
class UITutorialAutopilot : public FacilityTutorial {
public:
    UITutorialAutopilot() : FacilityTutorial(Norwend::Models::UserFlagKey::IndexTutorialAutopilot) {}

private:
    Routine Teach() override;
    bool ComesAgain() const override { return false; }  // its first words count as all of it
};
COMPONENT(UITutorialAutopilot);

Routine UITutorialAutopilot::Teach() {
    co_await UntilAllIsTold();
    Norwend::Zoz::TutorialManager::SendTutorialEnd(key_);
    co_await PlayDrama(0);
}
