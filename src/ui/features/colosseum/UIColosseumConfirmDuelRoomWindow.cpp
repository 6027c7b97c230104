/*
 * Opens the window for the player's choice, a new room, joining or watching, and then closes
 * itself.
 */
#include "UIColosseumConfirmDuelRoomWindow.h"

#include "engine/ComponentType.h"
#include "ui/features/colosseum/UIColosseumJoinDuelRoomWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIColosseumConfirmDuelRoomWindow);

using JoinWindow = UIColosseumJoinDuelRoomWindow;

void UIColosseumConfirmDuelRoomWindow::OnClickNew() {
    WindowManager::CreateAndOpen(WindowIndex::ColosseumCreateDuelRoomWindow);
    Close();
}
// Called as ::Open, since plain Open inside the members would find the window's own. The type is
// captured by value, so it outlasts this call.
static void Open(JoinWindow::OpenType type) {
    WindowManager::CreateAndOpen<JoinWindow>([type](JoinWindow& window) { window.Setup(type); });
}
void UIColosseumConfirmDuelRoomWindow::OnClickJoin() {
    ::Open(JoinWindow::OpenType::Join);
    Close();
}
void UIColosseumConfirmDuelRoomWindow::OnClickWatch() {
    ::Open(JoinWindow::OpenType::Watch);
    Close();
}
