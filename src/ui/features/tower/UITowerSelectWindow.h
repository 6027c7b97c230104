#pragma once
#include <vector>

#include "protocol/Forward.h"
#include "ui/windows/PlainWindow.h"

// The towers that the player may choose from.
class UITowerSelectWindow : public PlainWindow {
public:
    void Setup(const std::vector<Norwend::Network::mission_protocol::tower_schedule_data_struct>& schedules);
};
