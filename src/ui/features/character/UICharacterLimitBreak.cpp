#include "UICharacterLimitBreak.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UICharacterLimitBreak);

void UICharacterLimitBreak::SetUp(const Shared<Character>&) {
    NOT_BUILT("UICharacterLimitBreak::SetUp");
}
