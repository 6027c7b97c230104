#pragma once
#include "models/colosseum/ColosseumFormation.h"
#include "models/colosseum/ColosseumReplayModel.h"

enum class ReplayMenuType { MineHistory, WorldHistory, SingleHistory, Debug };  // whose battles a list shows

// A recorded battle as lists show it.
struct ColosseumReplayEntry {
    using Battle = Norwend::Models::ColosseumReplayModel::Battle;
    struct Side {
        std::string playerName, guildName;
        Norwend::Models::ColosseumFormationTeam team;
    };
    Battle battle;  // with its score of likes and who has shared it
    std::string fileName;
    Side left, right;
    std::uint32_t result = 0;  // of the left side: enum_colosseum_result_state
    bool IsShared() const;     // by now

    // The decks are those of the replay that was read last.
    static ColosseumReplayEntry OfLastFile(const Battle& battle);
    // None where the decks aren't known any more.
    static std::optional<ColosseumReplayEntry> OfPlayer(const Battle& battle);  // whose recording is on this device
    static std::optional<ColosseumReplayEntry> OfWorld(const Battle& battle);   // of which somebody has shared his
};
