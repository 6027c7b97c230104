#pragma once
#include "models/friend/OtherPlayers.h"
#include "protocol/instancedungeon_list_struct.h"

namespace Norwend::Models {

// A room in the list of a dungeon's rooms.
struct InstanceDungeonInfo {
    explicit InstanceDungeonInfo(const Network::mission_protocol::instancedungeon_list_struct& room)
        : Code(room.code),
          InstanceDungeonId(room.instancedungeonid),
          Name(room.name),
          LimitTimeRoot(room.limittime),
          LimitTime(MillisecondsToLocalDate(room.limittime)),
          Members(room.members),
          UsePassword(room.usepassword) {}

    std::uint32_t Code;               // of the dungeon
    std::uint32_t InstanceDungeonId;  // of the room
    std::string Name;
    std::uint64_t LimitTimeRoot;  // its end, in the server's milliseconds
    DateTime LimitTime;           // local
    std::vector<std::uint32_t> Members;
    std::uint32_t UsePassword;
};

}  // namespace Norwend::Models
