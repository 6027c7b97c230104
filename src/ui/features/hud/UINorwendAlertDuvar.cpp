#include "UINorwendAlertDuvar.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINorwendAlertDuvar);

static bool IsThere() {
    return static_cast<bool>(WindowManager::GetWindow(WindowIndex::NorwendAlertDuvar));
}
bool UINorwendAlertDuvar::IsBattleEventStacked() {
    return IsThere() && NOT_BUILT("UINorwendAlertDuvar::IsBattleEventStacked");
}
void UINorwendAlertDuvar::ShowWaitDuvar() {
    if (IsThere())
        NOT_BUILT("UINorwendAlertDuvar::ShowWaitDuvar");
}
