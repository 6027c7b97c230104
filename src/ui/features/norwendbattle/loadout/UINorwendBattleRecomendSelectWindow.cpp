/*
 * Passes the chosen type to the callback, then closes the window.
 */
#include "UINorwendBattleRecomendSelectWindow.h"

#include "engine/ComponentType.h"

COMPONENT(UINorwendBattleRecomendSelectWindow);

void UINorwendBattleRecomendSelectWindow::Choose(RecomendAccessoryType type) {
    onChosen_(type);
    Close();
}
