#pragma once
#include <vector>

#include "protocol/Forward.h"
#include "ui/framework/WindowBase.h"

// The members of a war group.
class UIWarPlayerListWindow : public WindowBase {
public:
    void ShowPlayerList(const std::string& groupName, std::uint32_t species,
                        const std::vector<Norwend::Network::mission_protocol::war_group_member_struct>& members);
};
