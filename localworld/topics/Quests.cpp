#include <algorithm>
#include <utility>

#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/DataUtility.h"
#include "protocol/Enums.h"
#include "protocol/feed_struct.h"
#include "protocol/itemextend_reward_struct.h"
#include "protocol/stack_item_struct.h"
#include "protocol/vector3_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Feed = enum_feed_type;

// What runs for a player: quests, with the way to them and what they bring, and a store that is being enlarged.
class Quests : public Topic {
public:
    explicit Quests(Players& players) : Topic(players, "quest") {
        On(&DispatcherServer::C2A_request_quest_list, &Quests::OnList);
        On(&DispatcherServer::C2A_request_feed_info, &Quests::OnFeeds);
        On(&DispatcherServer::C2A_select_feed, &Quests::OnSelect);
        On(&DispatcherServer::C2A_request_start_auto_questtarget_move, &Quests::OnWay);
        On(&DispatcherServer::C2A_request_quest_clear, &Quests::OnClear);
        On(&DispatcherServer::C2A_request_stackeditem_shortening_evolution, &Quests::OnShorten);
        Line("achieve CODE", "everybody has done what this quest asks for", &Quests::Achieve);
        Line("raid", "a raid has appeared somewhere", &Quests::TellOfRaid);
        Line("war", "a war can be entered", &Quests::TellOfWar);
    }

private:
    static constexpr std::uint32_t kMission = 2, kDaily = 4, kWell = 5;
    static constexpr std::uint64_t kStore = 22'000'000'001;
    struct Work {
        std::vector<feed_struct> feeds;
        bool hasBegun = false;
    };
    static std::uint64_t Now() {
        const auto now = std::chrono::system_clock::now().time_since_epoch();
        return static_cast<std::uint64_t>(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
    }
    static feed_struct MakeFeed(std::int32_t category, std::int32_t type, std::uint64_t code) {
        feed_struct feed;
        feed.feed_base = {Norwend::Zoz::DataUtility::GenerateFeedId(category, type, 0), enum_feed_status::running};
        feed.code = code;
        return feed;
    }
    std::vector<feed_struct>& FeedsOf(Player& player) {
        Work& work = works_[player.id];
        if (std::exchange(work.hasBegun, true))
            return work.feeds;
        player.quests.push_back({.code = kWell, .stateflag = quest_list_flag::order, .param = {1}});
        player.quests.push_back({.code = kMission, .stateflag = quest_list_flag::get_bounty, .param = {5}});
        player.quests.push_back({.code = kDaily, .stateflag = quest_list_flag::order, .param = {0}});
        constexpr std::uint64_t kMinutes = 20;
        work.feeds = {MakeFeed(enum_feed_category::active, Feed::active_quest, kWell),
                      MakeFeed(enum_feed_category::active, Feed::active_mission, kMission),
                      MakeFeed(enum_feed_category::active, Feed::active_daily, kDaily),
                      MakeFeed(enum_feed_category::timer, Feed::strength_norwend_facility, kStore)};
        work.feeds.back().expired_at = Now() + kMinutes * 60'000;
        return work.feeds;
    }

    void OnList(Player& player, std::uint32_t) {
        FeedsOf(player);
        player.sender.A2C_response_quest_list(0, 0, 0, player.quests);
    }
    void OnFeeds(Player& player, std::int32_t) { player.sender.A2C_send_feed_info(FeedsOf(player), 0); }
    void OnSelect(Player& player, std::uint32_t feedId, std::uint32_t status) {
        if (status == enum_feed_status::deleted)
            Remove(player, [feedId](const feed_struct& feed) { return feed.feed_base.id == feedId; });
    }
    template <class Match>
    void Remove(Player& player, Match matches) {
        auto& feeds = FeedsOf(player);
        const auto found = std::find_if(feeds.begin(), feeds.end(), matches);
        if (found == feeds.end())
            return;
        feed_struct gone = *found;
        gone.feed_base.status = enum_feed_status::deleted;
        feeds.erase(found);
        player.sender.A2C_update_feed({gone}, {});
    }
    void Add(const feed_struct& feed) {
        for (Player* player : players.Connected()) {
            auto& feeds = FeedsOf(*player);
            std::erase_if(feeds, [&](const feed_struct& one) { return one.feed_base.id == feed.feed_base.id; });
            feeds.push_back(feed);
            player->sender.A2C_update_feed({}, {feed});
        }
    }

    // ---- Quests

    // To the inn, to the well, and to the gate for the way to the harbour.
    void OnWay(Player& player, std::uint32_t quest) {
        const vector3_struct place = quest == kDaily  ? vector3_struct{-2, 1, 4.5f}
                                     : quest == kWell ? vector3_struct{-10, 1, -8}
                                                      : vector3_struct{-16, 1, -3};
        player.sender.A2C_show_moveguide(true, place);
    }
    void OnClear(Player& player, std::uint32_t code) {
        const auto quest = std::find_if(player.quests.begin(), player.quests.end(),
                                        [code](const auto& one) { return one.code == code; });
        const auto row = WorldTables().QuestTable.Find(code);
        if (!row || quest == player.quests.end() || quest->stateflag != quest_list_flag::get_bounty)
            return player.sender.A2C_response_quest_clear(enum_result_state::error_invalid, code, {}, {});
        for (const auto& reward : WorldTables().QuestRewardTable.Find(row->rewardCode))
            player.belongings.Give(reward.itemCode, reward.count);
        quest->stateflag = quest_list_flag::cleared;
        player.sender.A2C_response_quest_clear(0, code, {}, {});
        player.sender.A2C_update_order_quest({*quest});
        player.quests.erase(quest);
        Remove(player, [code](const feed_struct& feed) { return feed.code == code; });
    }

    // ---- What is being made

    void OnShorten(Player& player, std::uint64_t code, std::uint32_t serial,
                   const std::vector<stack_item_struct>& costs) {
        auto& feeds = FeedsOf(player);
        const auto job =
            std::find_if(feeds.begin(), feeds.end(), [code](const auto& feed) { return feed.code == code; });
        std::uint64_t seconds = 0;
        for (const auto& item : costs) {
            constexpr std::uint64_t kSecondsOfAStone = 60;
            const bool isStone = Norwend::Zoz::DataUtility::ToCodeToken(item.itemcode) == enum_item_code_token::stone;
            const auto row = WorldTables().StackedItemTable.Find(item.itemcode);
            seconds += (isStone ? kSecondsOfAStone
                        : row   ? static_cast<std::uint64_t>(row->effectParam)
                                : 0) *
                       item.count;
        }
        if (job == feeds.end() || !player.belongings.TakeAll(costs))
            return player.sender.A2C_response_stackeditem_shortening_evolution(enum_result_state::error_less_item, code,
                                                                               serial, costs, 0);
        job->expired_at = std::max(Now(), job->expired_at - std::min(job->expired_at, seconds * 1000));
        player.sender.A2C_response_stackeditem_shortening_evolution(0, code, serial, costs, job->expired_at);
        player.sender.A2C_update_feed({*job}, {});
    }

    // ---- Lines

    void Achieve(std::istream& rest) {
        std::uint32_t code = 0;
        rest >> code;
        for (Player* player : players.Connected())
            for (auto& quest : player->quests)
                if (quest.code == code) {
                    quest.stateflag = quest_list_flag::get_bounty;
                    player->sender.A2C_update_order_quest({quest});
                }
    }
    void TellOfRaid(std::istream&) { Add(MakeFeed(enum_feed_category::information, Feed::info_raid_appearance, 1)); }
    void TellOfWar(std::istream&) { Add(MakeFeed(enum_feed_category::information, Feed::info_war_start_entry, 0)); }

    std::map<std::uint32_t, Work> works_;  // by account
};
TOPIC(Quests);

}  // namespace LocalWorld
