#include "UIWarSeasonResultWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIWarSeasonResultWindow::PlayResultAnnouncement(
    const std::vector<Norwend::Network::mission_protocol::war_species_information_struct>& /*speciesInfo*/,
    const Norwend::Network::mission_protocol::war_group_information_struct& /*selfGroupInfo*/) {
    NOT_BUILT("UIWarSeasonResultWindow::PlayResultAnnouncement");
}

COMPONENT(UIWarSeasonResultWindow);
