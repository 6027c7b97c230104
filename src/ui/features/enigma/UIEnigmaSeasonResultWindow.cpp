#include "UIEnigmaSeasonResultWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIEnigmaSeasonResultWindow::SetUp(std::uint32_t, const World&, const Score&, const Treasures&) {
    NOT_BUILT("UIEnigmaSeasonResultWindow::SetUp");
}

COMPONENT(UIEnigmaSeasonResultWindow);
