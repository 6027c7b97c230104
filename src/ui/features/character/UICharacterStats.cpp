#include "UICharacterStats.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UICharacterStats);

void UICharacterStats::SetUp(const Shared<Character>&, AbilityCharacterType, bool, bool, const Characters&) {
    NOT_BUILT("UICharacterStats::SetUp");
}
void UICharacterStats::SetBeastButtonsEnabled(bool) {
    NOT_BUILT("UICharacterStats::SetBeastButtonsEnabled");
}
