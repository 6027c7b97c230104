#pragma once
#include <vector>

#include "protocol/Forward.h"
#include "ui/windows/PlainWindow.h"

// How the species have done in a season of the war.
class UIWarSeasonResultWindow : public PlainWindow {
public:
    void PlayResultAnnouncement(
        const std::vector<Norwend::Network::mission_protocol::war_species_information_struct>& speciesInfo,
        const Norwend::Network::mission_protocol::war_group_information_struct& selfGroupInfo);
};
