#include "UITowerMenu.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UITowerMenu::SetUp(std::uint32_t /*towerEventCode*/, std::uint32_t /*floor*/) {
    NOT_BUILT("UITowerMenu::SetUp");
}

COMPONENT(UITowerMenu);
