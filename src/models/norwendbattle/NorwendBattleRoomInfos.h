#pragma once
#include <optional>

#include "core/GameTime.h"
#include "engine/Ref.h"
#include "masterdata/Forward.h"
#include "protocol/norwendbattle_battle_search_battle.h"
#include "protocol/norwendbattle_player_struct.h"
#include "protocol/norwendbattle_room_search_room.h"

// What the player sees of rooms and battles between Norwends before joining one.

namespace Norwend::Models {

// One result of a search: a room that waits for players, or a battle that is under way.
class NorwendBattleRoomSearchInfo : public Tracked {
public:
    explicit NorwendBattleRoomSearchInfo(const Network::mission_protocol::norwendbattle_room_search_room& room);
    explicit NorwendBattleRoomSearchInfo(const Network::mission_protocol::norwendbattle_battle_search_battle& battle);

    std::optional<Network::mission_protocol::norwendbattle_room_search_room> RoomInfo;
    std::optional<Network::mission_protocol::norwendbattle_battle_search_battle> BattleInfo;
    NorwendData::NorwendBattleGameType GameType{};  // 0 for a game that isn't in the tables
    NorwendData::NorwendBattleGameMode GameMode{};
    Ptr<const NorwendData::NorwendBattleGameData> GameData;
    std::string MapName;

    bool CanVisit() const { return BattleInfo && BattleInfo->can_visit; }
    bool CanParticipateJoin() const;

private:
    void SetGameData(std::uint32_t gameCode);
};

// The latest results for one type of game.
class NorwendBattleRoomSearchInfoListCache {
public:
    using List = std::vector<NorwendBattleRoomSearchInfo>;
    static constexpr int cacheFreshTimeLimit = 30;  // seconds

    GameTime LastGetTime = nullptr;
    List RoomInfoCacheList;

    bool IsFresh() const;
    void UpdateCache(List list);
};

struct RoomChatInfo {
    std::uint32_t AccountId = 0;
    std::string Message;
};

// A match that was found, until it starts.
struct NorwendBattleMatchingRoomInfo {
    std::uint64_t startTime = 0;
    std::vector<Network::mission_protocol::norwendbattle_player_struct> players;
};

}  // namespace Norwend::Models
