#include "UICharacterEvolution.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UICharacterEvolution);

void UICharacterEvolution::SetUp(const Shared<Character>&) {
    NOT_BUILT("UICharacterEvolution::SetUp");
}
