/*
 * Waits until all is told, closes the character windows if the player has them open, reports the
 * lesson's end and then plays its drama.
 */
#include "UITutorialAutopilot.h"

#include "core/Constants.h"
#include "engine/ComponentType.h"
#include "tutorial/TutorialManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UITutorialAutopilot);

UITutorialAutopilot::UITutorialAutopilot() : FacilityTutorial(Norwend::Models::UserFlagKey::IndexTutorialAutopilot) {}

Routine UITutorialAutopilot::Teach() {
    co_await UntilAllIsTold();
    WindowManager::Close(
        {WindowIndex::NorwendCharacterWindow, WindowIndex::CharacterPopupMenuWindow, WindowIndex::CharacterWindow});
    Norwend::Zoz::TutorialManager::SendTutorialEnd(key_);
    co_await PlayDrama(0);
}
