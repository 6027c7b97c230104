/*
 * Tells its listeners of a press only when the held state changes.
 */
#include "UINorwendBattleFieldMenuButton.h"

#include "engine/ComponentType.h"

COMPONENT(UINorwendBattleFieldMenuButton);

void UINorwendBattleFieldMenuButton::OnPress(bool down) {
    Button::OnPress(down);
    if (std::exchange(isPressed_, down) != down)
        OnStartEndPress(down);
}
