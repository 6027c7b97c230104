/*
 * Makes the top menu known to the engine as a component.
 */
#include "NorwendBattleTopMenu.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(NorwendBattleTopMenu);

void NorwendBattleTopMenu::RequestTopInfo() {
    NOT_BUILT("NorwendBattleTopMenu::RequestTopInfo");
}
