#include "UIFriendRequestWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIFriendRequestWindow);

void UIFriendRequestWindow::Setup(const Norwend::Models::FriendInfo&, const Norwend::Models::GuildInfo&, Mode) {
    NOT_BUILT("UIFriendRequestWindow::Setup");
}
