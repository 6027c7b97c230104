#include "UICharacterListWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UICharacterListWindow::Setup(const Callback<const Shared<Character>&>&, const std::string&, std::uint32_t,
                                  const Func<bool, const Character&>&, const std::string&) {
    NOT_BUILT("UICharacterListWindow::Setup");
}

COMPONENT(UICharacterListWindow);
