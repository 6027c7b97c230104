#include "UIGuildInviteDialog.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIGuildInviteDialog);

void UIGuildInviteDialog::SetUp(const Norwend::Network::mission_protocol::target_field_player_information_struct&) {
    NOT_BUILT("UIGuildInviteDialog::SetUp");
}
