#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/tutorial/TutorialWindow.h"

using Norwend::Zoz::TutorialManager;

// All tutorials that are only told. Which drama is whose stands in TutorialManager.
class UIDramaTutorial : public TutorialWindow {
public:
    void Close() override;

private:
    Routine Teach() override;
    std::string_view Key() const {
        return ThisWindowIndex ? TutorialManager::MenuKeyOf(*ThisWindowIndex) : std::string_view();
    }
};
COMPONENT(UIDramaTutorial);

void UIDramaTutorial::Close() {
    if (const auto key = Key(); IsOpen() && !key.empty())
        TutorialManager::SendTutorialEnd(key);
    TutorialWindow::Close();
}

Routine UIDramaTutorial::Teach() {
    const auto key = Key();
    if (!TutorialManager::GetInstance() || key.empty() || TutorialManager::IsTutorialEnd(key))
        co_return;
    if (key == Norwend::Models::UserFlagKey::IndexTutorialFriend)  // who leaves in the middle isn't told again
        TutorialManager::SendTutorialEnd(key);
    co_await PlayDrama(TutorialManager::GetMenuDramaId(key), 0);
}
