#include "UIMenuTutorialButton.h"

#include "engine/ComponentType.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/drama/UIDrama.h"

COMPONENT(UIMenuTutorialButton);

void UIMenuTutorialButton::SetUp(const std::string& tutorialKey) {
    key_ = tutorialKey;
    GetObject().SetActive(!key_.empty());
}

void UIMenuTutorialButton::OnClickTutorialButton() {
    if (const int drama = Norwend::Zoz::TutorialManager::GetMenuDramaId(key_))
        UIDrama::Play(drama, 0, {.reset = false});
}
