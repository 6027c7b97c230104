#pragma once
#include <vector>

#include "protocol/Forward.h"
#include "ui/windows/PlainWindow.h"

// The members of a war group.
class UIWarPlayerListWindow : public PlainWindow {
public:
    void ShowPlayerList(const std::string& groupName, std::uint32_t species,
                        const std::vector<Norwend::Network::mission_protocol::war_group_member_struct>& members);
};
