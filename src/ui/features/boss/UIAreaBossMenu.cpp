#include "UIAreaBossMenu.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAreaBossMenu);

void UIAreaBossMenu::OpenFor(std::uint32_t bossCode) {
    WindowManager::CreateAndOpen<UIAreaBossMenu>(WindowIndex::AreaBossMenu, {},
                                                 [bossCode](UIAreaBossMenu& window) { window.Setup(bossCode); });
}

void UIAreaBossMenu::Setup(std::uint32_t) {
    NOT_BUILT("UIAreaBossMenu::Setup");
}
