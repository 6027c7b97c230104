#include "UIEventAchievmentListMenu.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEventAchievmentListMenu);

void UIEventAchievmentListMenu::OpenList() {
    WindowManager::CreateAndOpen<UIEventAchievmentListMenu>(WindowIndex::EventAchievementListWindow, {},
                                                            [](UIEventAchievmentListMenu& window) { window.Setup(); });
}

void UIEventAchievmentListMenu::Setup() {
    NOT_BUILT("UIEventAchievmentListMenu::Setup");
}
