#pragma once
#include "core/NetworkManager.h"
#include "protocol/SenderClient.h"

// Says something to the server where the player's room is; false when he isn't connected.
//
//     SendToRoom([](SenderClient& sender) { sender.C2T_request_norwendbattle_room_start(0); });
template <class F>
bool SendToRoom(F send) {
    using Norwend::Zoz::NetworkManager;
    if (!NetworkManager::ExistSender())
        return false;
    send(*NetworkManager::GetInstance()->GetSender());
    return true;
}
