/*
 * Turns the results of a room or battle search into entries for a list and keeps the latest list
 * for a short while. An entry is built from either a room or a battle, and its game code is looked
 * up in the tables for type, mode and map.
 */
#include "NorwendBattleRoomInfos.h"

#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/norwendbattle/NorwendBattleModel.h"

namespace Norwend::Models {

NorwendBattleRoomSearchInfo::NorwendBattleRoomSearchInfo(
    const Network::mission_protocol::norwendbattle_room_search_room& room)
    : RoomInfo(room) {
    SetGameData(room.gamecode);
}
NorwendBattleRoomSearchInfo::NorwendBattleRoomSearchInfo(
    const Network::mission_protocol::norwendbattle_battle_search_battle& battle)
    : BattleInfo(battle) {
    SetGameData(battle.gamecode);
}

void NorwendBattleRoomSearchInfo::SetGameData(std::uint32_t gameCode) {
    GameData = Zoz::NorwendBattleTableHelper::GetNorwendBattleGameData(gameCode);
    // An unknown code leaves type and mode at 0 and the map name empty.
    if (!GameData)
        return;
    GameType = GameData->gameType;
    GameMode = GameData->gameMode;
    MapName = NorwendBattleModel::GetMapName(*GameData);
}
bool NorwendBattleRoomSearchInfo::CanParticipateJoin() const {
    return BattleInfo && BattleInfo->participate_time_limit && BattleInfo->players != BattleInfo->maxplayers &&
           GameTime::Now() < GameTime(BattleInfo->participate_time_limit);
}

bool NorwendBattleRoomSearchInfoListCache::IsFresh() const {
    // No time yet means that nothing was fetched. The difference is in milliseconds: 29,999 is
    // still fresh, 30,000 isn't.
    return LastGetTime && GameTime::Now() - LastGetTime < cacheFreshTimeLimit * 1000;
}
void NorwendBattleRoomSearchInfoListCache::UpdateCache(List list) {
    LastGetTime = GameTime::Now();
    RoomInfoCacheList = std::move(list);
}

}  // namespace Norwend::Models
