#pragma once
#include "protocol/Forward.h"
#include "ui/windows/PlainWindow.h"

// Invites another player into the player's guild.
class UIGuildInviteDialog : public PlainWindow {
public:
    void SetUp(const Norwend::Network::mission_protocol::target_field_player_information_struct& player);
};
