#include "localworld/FollowedQuests.h"

#include <algorithm>
#include <utility>

#include "localworld/Players.h"
#include "localworld/QuestKinds.h"
#include "localworld/WorldTables.h"
#include "masterdata/DataUtility.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/QuestData.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_quest_category.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

static constexpr std::int32_t kKinds[] = {enum_feed_type::active_main, enum_feed_type::active_quest,
                                          enum_feed_type::active_mission, enum_feed_type::active_daily};

static std::uint32_t IdOf(const feed_struct& feed) {
    return feed.feed_base.id;
}
static feed_struct FeedOf(const Player& player, std::int32_t kind) {
    return FollowedQuests::MakeFeed(enum_feed_category::active, kind, QuestKinds::Followed(player, kind));
}

feed_struct FollowedQuests::MakeFeed(std::int32_t category, std::int32_t type, std::uint64_t code) {
    feed_struct feed;
    feed.feed_base = {Norwend::Zoz::DataUtility::GenerateFeedId(category, type, 0), enum_feed_status::running};
    feed.code = code;
    return feed;
}
FollowedQuests::Marks FollowedQuests::MarksOf(const Player& player) {
    Marks marks{};
    for (const auto& quest : player.quests)
        if (const auto row = WorldTables().QuestTable.Find(quest.code)) {
            const std::size_t place = row->category == enum_quest_category::mission ? 1
                                      : row->category == enum_quest_category::daily ? 2
                                                                                    : 0;
            marks[place] = marks[place] ? marks[place] : quest.code;
        }
    return marks;
}

void FollowedQuests::Begin(const Player& player) {
    for (const std::int32_t kind : kKinds)
        if (const feed_struct feed = FeedOf(player, kind); feed.code)
            feeds_.push_back(feed);
}
void FollowedQuests::Add(Player& player, const Feed& feed) {
    std::erase_if(feeds_, [&](const feed_struct& one) { return IdOf(one) == IdOf(feed); });
    feeds_.push_back(feed);
    player.sender.A2C_update_feed({}, {feed});
}
void FollowedQuests::Remove(Player& player, std::uint32_t feedId) {
    const auto found = std::ranges::find(feeds_, feedId, IdOf);
    if (found == feeds_.end())
        return;
    feed_struct gone = *found;
    gone.feed_base.status = enum_feed_status::deleted;
    feeds_.erase(found);
    player.sender.A2C_update_feed({gone}, {});
}

void FollowedQuests::TellList(Player& player) {
    marks_ = MarksOf(player);
    player.sender.A2C_response_quest_list(marks_[0], marks_[1], marks_[2], player.quests);
}
void FollowedQuests::TellChanges(Player& player) {
    for (const std::int32_t kind : kKinds) {
        const feed_struct feed = FeedOf(player, kind);
        const auto known = std::ranges::find(feeds_, IdOf(feed), IdOf);
        if (!feed.code)
            Remove(player, IdOf(feed));
        else if (known == feeds_.end() || known->code != feed.code)
            Add(player, feed);
    }
    const Marks now = MarksOf(player), before = std::exchange(marks_, now);
    if (now[0] != before[0])
        player.sender.A2C_response_active_quest(0, now[0]);
    if (now[1] != before[1])
        player.sender.A2C_response_active_mission(0, now[1]);
    if (now[2] != before[2])
        player.sender.A2C_response_active_daily(0, now[2]);
}

}  // namespace LocalWorld
