#include "engine/ComponentType.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/tutorial/TutorialWindow.h"

using Norwend::Zoz::TutorialManager;

// All tutorials that are only told. Which drama is whose stands in TutorialManager.
class UIDramaTutorial : public TutorialWindow {
private:
    Routine Teach() override;
};
COMPONENT(UIDramaTutorial);

// Seen from its beginning on: whoever leaves in the middle isn't told again.
Routine UIDramaTutorial::Teach() {
    const auto key = ThisWindowIndex ? TutorialManager::MenuKeyOf(*ThisWindowIndex) : std::string_view();
    if (!TutorialManager::GetInstance() || key.empty() || TutorialManager::IsTutorialEnd(key))
        co_return;
    TutorialManager::SendTutorialEnd(key);
    co_await PlayDrama(TutorialManager::GetMenuDramaId(key), 0);
}
