#include "UINorwendBattleEquipLoadWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UINorwendBattleEquipLoadWindow);

void UINorwendBattleEquipLoadWindow::Setup() {
    NOT_BUILT("UINorwendBattleEquipLoadWindow::Setup");
}
