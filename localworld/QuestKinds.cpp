/*
 * Sorts quests into the kinds of the client's feed and finds which one the player follows in each.
 * Which quest that is gets worked out anew from the order of player.quests on every call, so a
 * change to that order can change the answer.
 */
#include "localworld/QuestKinds.h"

#include "localworld/WorldTables.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/QuestData.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_quest_category.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

std::int32_t QuestKinds::Of(const NorwendData::QuestData& row) {
    switch (row.category) {
        case enum_quest_category::main_quest:
            return enum_feed_type::active_main;
        case enum_quest_category::mission:
            return enum_feed_type::active_mission;
        case enum_quest_category::daily:
            return enum_feed_type::active_daily;
        default:
            return enum_feed_type::active_quest;
    }
}

std::uint32_t QuestKinds::Followed(const Player& player, std::int32_t kind) {
    // Codes without a row in the quest table are passed over, so they never hide a later quest of
    // this kind.
    for (const auto& quest : player.quests)
        if (const auto row = WorldTables().QuestTable.Find(quest.code); row && Of(*row) == kind)
            return quest.code;
    return 0;
}
bool QuestKinds::IsFollowed(const Player& player, const NorwendData::QuestData& row) {
    return Followed(player, Of(row)) == row.code;
}

}  // namespace LocalWorld
