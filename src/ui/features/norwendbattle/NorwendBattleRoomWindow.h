#pragma once
#include "protocol/Forward.h"
#include "ui/windows/PlainWindow.h"

// The room where players gather before a battle between Norwends.
class NorwendBattleRoomWindow : public PlainWindow {
public:
    void SetupRoomInfo(const Norwend::Network::mission_protocol::norwendbattle_room_struct& room, bool resetChat,
                       bool isJoinRoom);
};
