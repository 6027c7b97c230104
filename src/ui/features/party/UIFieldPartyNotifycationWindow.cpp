#include "UIFieldPartyNotifycationWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIFieldPartyNotifycationWindow::OpenUpSendInviteJoinParty(const std::string&) {
    NOT_BUILT("UIFieldPartyNotifycationWindow::OpenUpSendInviteJoinParty");
}
void UIFieldPartyNotifycationWindow::OpenUpRecieveInviteJoinParty(const Norwend::Models::FieldPartyInfo&,
                                                                  const Callback<>&, const Callback<>&) {
    NOT_BUILT("UIFieldPartyNotifycationWindow::OpenUpRecieveInviteJoinParty");
}

COMPONENT(UIFieldPartyNotifycationWindow);
