#pragma once
#include <optional>

#include "models/friend/OtherPlayers.h"
#include "protocol/guild_item_request_struct.h"
#include "protocol/leader_character_struct.h"

namespace Norwend::Models {

// An entry of a guild's log or board. Shared replays come as texts that other players' clients have written: what can't
// be read is left out, and the entry stays.
class GuildHistoryInfo {
public:
    struct ReplayTeamData {
        std::uint32_t AccountId = 0;
        std::uint32_t AuthLevel = 0;
        Network::mission_protocol::leader_character_struct LeaderCharacter;
        std::string Name;
        std::uint32_t Result = 0;
        Ptr<const NorwendData::CharacterData> LeaderCharacterData;
    };
    struct ReplayData {
        std::uint32_t HistoryId = 0;
        std::uint64_t StartDate = 0;
        std::optional<ReplayTeamData> Team1Data, Team2Data;
    };
    struct ShareReplayTeamData {
        std::uint32_t accountId = 0;
        std::string name, guildName;
        std::uint32_t guildFlag = 0;
        std::int32_t score = 0;
    };
    struct ShareReplayData {
        std::string comment;
        std::uint32_t historyId = 0, replayRank = 0, seasonId = 0;
        std::uint64_t startTime = 0;
        std::optional<ShareReplayTeamData> team1, team2;
    };

    GuildHistoryInfo() = default;
    explicit GuildHistoryInfo(const Network::mission_protocol::guild_history_data_struct& entry);
    GuildHistoryInfo(const Network::mission_protocol::enigma_board_message_struct& message, std::uint32_t guildId);

    std::uint32_t HistoryId = 0;
    std::uint32_t GuildId = 0;
    std::uint32_t AccountId = 0;        // whom it is about, or who wrote it
    std::vector<std::string> Keywords;  // of a comment, its text
    std::uint32_t LogType = 0;          // enum_guild_log_type
    Network::mission_protocol::guild_item_request_struct ItemRequest;
    std::uint64_t CreatedAtRoot = 0;  // in the server's seconds
    DateTime CreatedAt;               // local
    std::optional<ReplayData> Replay;
    std::optional<ShareReplayData> ShareReplay;

    // For the window that shows it.
    DateTime itemRequestCoolTime;
    std::int32_t FilterIconId = 0;  // from 1
    bool IsAddDraw = false;
};

}  // namespace Norwend::Models
