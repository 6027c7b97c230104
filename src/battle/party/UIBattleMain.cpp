/*
 * Registers the display of the party battle as an engine component.
 */
#include "UIBattleMain.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIBattleMain::Show() {
    NOT_BUILT("UIBattleMain::Show");
}
void UIBattleMain::Hide() {
    NOT_BUILT("UIBattleMain::Hide");
}

COMPONENT(UIBattleMain);
