/*
 * Builds the list of feeds in two parts: fixed places at the top, then the remaining feeds by
 * OrderNum. Each fixed place takes a running feed or, for quests, a record made from the quest
 * itself; failing that it may stay as an empty place of a given type. ListFeeds drops places that
 * have neither, then appends what IsInOrder lets through. A feed type that gets a fixed place must
 * therefore be refused by IsInOrder, or it would be listed twice.
 */
#include "ListedFeeds.h"

#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/hud/MenuSettingsModel.h"
#include "models/login/UserFlagModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_menumode.h"
#include "protocol/enum_quest_category.h"
#include "protocol/quest_list_flag.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Type = enum_feed_type;
using Category = enum_quest_category;
using Record = Shared<FeedBaseInfo>;

namespace {

// The first match in the map's own order; null when nothing matches.
template <class Match>
Record FirstOf(const FeedModel::Feeds& feeds, Match matches) {
    for (const auto& [id, feed] : feeds)
        if (matches(*feed))
            return feed;
    return nullptr;
}
Record FirstOfType(const FeedModel::Feeds& feeds, std::uint32_t type) {
    return FirstOf(feeds, [type](const FeedBaseInfo& feed) { return feed.FeedType == type; });
}
// Wraps a quest as if it were a running feed, for places where the feeds hold none of that type.
Record MakeQuestFeed(const QuestInfo& quest, std::int32_t type) {
    return Shared<FeedQuestInfo>::Make(FeedModel::MakeDummyQuestFeedInfo(quest, enum_feed_category::active, type));
}
bool HasQuests(const QuestModel::Categories& categories) {
    return !QuestModel::Get().GetInfoByCategories(categories).empty();
}

// A running feed wins over the quest list. With neither, record and EmptyType are both unset and
// ListFeeds removes the place.
ListedFeed MainQuest(const FeedModel::Feeds& feeds) {
    if (const auto feed = FirstOfType(feeds, Type::active_main))
        return {feed};
    const auto quests = QuestModel::Get().GetInfoByCategories({Category::main_quest});
    return {quests.empty() ? nullptr : MakeQuestFeed(*quests.front(), Type::active_main)};
}
// The one that he follows is there before the server has told the rest.
ListedFeed OtherQuest(const FeedModel::Feeds& feeds) {
    if (const auto feed = FirstOfType(feeds, Type::active_quest))
        return {feed};
    const auto& quests = QuestModel::Get();
    // A followed main quest is passed over here, because MainQuest already has a place for it.
    if (const auto followed = quests.GetQuestInfo(quests.ActiveQuestCode); followed && !followed->IsMain())
        return {MakeQuestFeed(*followed, Type::active_quest)};
    // The empty place is kept only if there is a story or sub quest, or if the multi start
    // condition holds; otherwise type 0 lets it vanish.
    const bool isPlace = HasQuests({Category::story_quest, Category::sub_quest}) ||
                         Zoz::ConditionalExpressionTableHelper::IsConditionalExpression(
                             Zoz::ConditionalExpressionTableHelper::CODE_MULTI_START);
    return {nullptr, isPlace ? Type::active_quest : 0u};
}

// A reward that is ready comes first.
ListedFeed Mission(const FeedModel::Feeds& feeds, std::int32_t type, std::uint32_t category, const char* flag) {
    // Until the menu flag is set the place is missing altogether, even when such a quest runs.
    if (!UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(flag))
        return {};
    const auto quests = QuestModel::Get().GetInfoByCategories({category});
    const auto ready = std::find_if(quests.begin(), quests.end(), [](const auto& quest) {
        return quest->Stateflag() == quest_list_flag::get_bounty;
    });
    // A quest with a bounty to collect replaces the running feed of this type, even if that feed
    // is for another quest.
    const auto feed =
        ready == quests.end() ? FirstOfType(feeds, static_cast<std::uint32_t>(type)) : MakeQuestFeed(**ready, type);
    // A code of 0 switches the check off. Otherwise the daily quest with this code is held back
    // until its login bonus flag is set, and the place falls through to the empty type below.
    const std::uint32_t ticketQuest = Zoz::GameSettingsHelper::InstanceDungeonDailyQuestCode();
    const bool isTooEarly = feed && type == Type::active_daily && ticketQuest && feed->Code == ticketQuest &&
                            !UserFlagModel::GetCategory(UserFlagKey::CategoryGameSetting)
                                 ->GetFlag(UserFlagKey::IndexGameSettingLoginbonusDungeonTicket);
    if (feed && !isTooEarly)
        return {feed};
    return {nullptr, quests.empty() ? 0 : static_cast<std::uint32_t>(type)};
}

// Relies on the war notices having consecutive values; a new type numbered between these two
// counts as one as well.
bool IsWarNotice(const FeedBaseInfo& feed) {
    return feed.FeedType >= Type::info_war_start_entry && feed.FeedType <= Type::info_war_round_start;
}
bool IsSupport(const FeedBaseInfo& feed) {
    return feed.FeedCategory == enum_feed_category::support;
}

// What has no place of its own, and isn't a raid.
bool IsInOrder(const FeedBaseInfo& feed) {
    // The first four types and the enigma result have fixed places. Further war notices or support
    // feeds beyond the first are refused too, so they don't appear at all.
    switch (feed.FeedType) {
        case Type::active_main:
        case Type::active_quest:
        case Type::active_mission:
        case Type::active_daily:
        case Type::info_enigma_result:
        case Type::info_raid_appearance:
        case Type::info_doom_raid_appearance:
        case Type::info_event_raid_appearance:
            return false;
        case Type::strength_norwend_facility:
        case Type::strength_norwend_parts:
            return MenuSettingsModel::MenuMode() != enum_menumode::tutorial;
        default:
            return !IsWarNotice(feed) && !IsSupport(feed);
    }
}

}  // namespace

std::vector<ListedFeed> ListFeeds(const FeedModel::Feeds& feeds) {
    // The order here is the order on the screen.
    std::vector<ListedFeed> listed{
        MainQuest(feeds),
        OtherQuest(feeds),
        Mission(feeds, Type::active_mission, Category::mission, UserFlagKey::IndexMenuFeedMssion),
        Mission(feeds, Type::active_daily, Category::daily, UserFlagKey::IndexMenuFeedDaily),
        {FirstOf(feeds, IsWarNotice)},
        {FirstOf(feeds, IsSupport)},
        {FirstOfType(feeds, Type::info_enigma_result)},
    };
    std::erase_if(listed, [](const ListedFeed& one) { return !one.Record && !one.EmptyType; });
    // Counted after the removal and before the appending, so that it marks where the sorted part
    // begins. Fixed places must stay out of the sort: their order is given, and an empty one has
    // no record to compare.
    const auto fixed = static_cast<std::ptrdiff_t>(listed.size());
    for (const auto& [id, feed] : feeds)
        if (IsInOrder(*feed))
            listed.push_back({feed});
    // Feeds with the same OrderNum keep the order they have in the map.
    std::stable_sort(listed.begin() + fixed, listed.end(),
                     [](const auto& a, const auto& b) { return a.Record->OrderNum < b.Record->OrderNum; });
    return listed;
}

}  // namespace Norwend::Models
