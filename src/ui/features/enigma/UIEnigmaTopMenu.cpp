#include "UIEnigmaTopMenu.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIEnigmaTopMenu::Init(std::uint32_t, const Statuses&, const Time&, const Score&, const Treasures&) {
    NOT_BUILT("UIEnigmaTopMenu::Init");
}

COMPONENT(UIEnigmaTopMenu);
