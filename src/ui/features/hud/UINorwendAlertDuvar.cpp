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

static bool IsSpeaking() {
    const auto window = WindowManager::GetWindow(WindowIndex::NorwendAlertDuvar);
    return window && window->IsOpen();
}
bool UINorwendAlertDuvar::StackMoveDuvar(std::uint32_t, std::uint32_t) {
    return IsSpeaking() && NOT_BUILT("UINorwendAlertDuvar::StackMoveDuvar");
}
bool UINorwendAlertDuvar::StackEventDuvar(std::uint32_t, std::uint32_t) {
    return IsSpeaking() && NOT_BUILT("UINorwendAlertDuvar::StackEventDuvar");
}
bool UINorwendAlertDuvar::StackObjectTouchDuvar(std::uint32_t) {
    return IsSpeaking() && NOT_BUILT("UINorwendAlertDuvar::StackObjectTouchDuvar");
}
