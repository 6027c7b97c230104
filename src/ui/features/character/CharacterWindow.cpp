#include "CharacterWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void CharacterWindow::SetFilterButtonActive(bool /*active*/) {
    NOT_BUILT("CharacterWindow::SetFilterButtonActive");
}
void CharacterWindow::SetSortButtonActive(bool /*active*/) {
    NOT_BUILT("CharacterWindow::SetSortButtonActive");
}

COMPONENT(CharacterWindow);
