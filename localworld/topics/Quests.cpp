#include <algorithm>
#include <utility>

#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/DataUtility.h"
#include "masterdata/Records.h"
#include "protocol/Enums.h"
#include "protocol/feed_struct.h"
#include "protocol/flag_struct.h"
#include "protocol/itemextend_reward_struct.h"
#include "protocol/vector3_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Feed = enum_feed_type;

// A player's quests, with the way to them and what they bring. One after the other leads him through his first evening.
class Quests : public Topic {
public:
    explicit Quests(Players& players) : Topic(players, "quest") {
        On(&DispatcherServer::C2A_request_quest_list, &Quests::OnList);
        On(&DispatcherServer::C2A_request_feed_info, &Quests::OnFeeds);
        On(&DispatcherServer::C2A_select_feed, &Quests::OnSelect);
        On(&DispatcherServer::C2A_request_active_quest, &Quests::OnFollow);
        On(&DispatcherServer::C2A_request_start_auto_questtarget_move, &Quests::OnWay);
        On(&DispatcherServer::C2A_request_quest_clear, &Quests::OnClear);
        On(&DispatcherServer::C2A_response_quest_order_window, &Quests::OnOffer);
        On(&DispatcherServer::C2A_end_eventscene, &Quests::OnSceneEnd);
        players.OnDeed.Add(this, &Quests::OnDeed);
        Line("achieve CODE", "everybody has done what this quest asks for", &Quests::Achieve);
        Line("raid", "a raid has appeared somewhere", &Quests::TellOfRaid);
        Line("war", "a war can be entered", &Quests::TellOfWar);
    }

private:
    static constexpr std::uint32_t kFoxes = 2, kWell = 5;
    static constexpr std::uint32_t kFirst = 11;
    static constexpr std::pair<std::uint32_t, std::uint32_t> kThen[] = {{11, 6}, {6, 7}, {7, 1}, {1, 8}, {8, 9}};
    using Quest = quest_order_struct;
    using Row = NorwendData::QuestData;
    struct Work {
        std::vector<feed_struct> feeds;
        bool hasBegun = false;
    };
    static feed_struct MakeFeed(std::int32_t category, std::int32_t type, std::uint64_t code) {
        feed_struct feed;
        feed.feed_base = {Norwend::Zoz::DataUtility::GenerateFeedId(category, type, 0), enum_feed_status::running};
        feed.code = code;
        return feed;
    }
    static feed_struct FeedOf(const Row& row) {
        using Category = enum_quest_category;
        const std::int32_t type = row.category == Category::main_quest ? Feed::active_main
                                  : row.category == Category::mission  ? Feed::active_mission
                                  : row.category == Category::daily    ? Feed::active_daily
                                                                       : Feed::active_quest;
        return MakeFeed(enum_feed_category::active, type, row.code);
    }
    std::vector<feed_struct>& FeedsOf(Player& player) {
        Work& work = works_[player.id];
        if (std::exchange(work.hasBegun, true))
            return work.feeds;
        if (!std::exchange(player.hasBegun, true))
            player.quests = {{.code = kFirst, .stateflag = quest_list_flag::order, .param = {0}},
                             {.code = kWell, .stateflag = quest_list_flag::order, .param = {0}},
                             {.code = kFoxes, .stateflag = quest_list_flag::get_bounty, .param = {5}}};
        for (const Quest& quest : player.quests)
            if (const auto row = WorldTables().QuestTable.Find(quest.code))
                work.feeds.push_back(FeedOf(*row));
        return work.feeds;
    }

    void OnList(Player& player, std::uint32_t) {
        FeedsOf(player);
        std::uint32_t main = 0;
        for (const Quest& quest : player.quests)
            if (const auto row = WorldTables().QuestTable.Find(quest.code);
                row && row->category == enum_quest_category::main_quest)
                main = quest.code;
        player.sender.A2C_response_quest_list(main, 0, 0, player.quests);
    }
    void OnFollow(Player& player, std::uint32_t code) { player.sender.A2C_response_active_quest(0, code); }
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
    void Add(Player& player, const feed_struct& feed) {
        auto& feeds = FeedsOf(player);
        std::erase_if(feeds, [&](const feed_struct& one) { return one.feed_base.id == feed.feed_base.id; });
        feeds.push_back(feed);
        player.sender.A2C_update_feed({}, {feed});
    }

    // ---- Quests

    static Quest* Find(Player& player, std::uint32_t code) {
        const auto quest = std::find_if(player.quests.begin(), player.quests.end(),
                                        [code](const Quest& one) { return one.code == code; });
        return quest == player.quests.end() ? nullptr : &*quest;
    }
    void Order(Player& player, std::uint32_t code) {
        const auto row = WorldTables().QuestTable.Find(code);
        if (!row || Find(player, code) || IsCleared(player, *row))
            return;
        player.quests.push_back({.code = code, .stateflag = quest_list_flag::order, .param = {0}});
        player.sender.A2C_update_order_quest({player.quests.back()});
        Add(player, FeedOf(*row));
        if (row->category == enum_quest_category::main_quest)
            player.sender.A2C_response_active_quest(0, code);
    }
    void OnOffer(Player& player, std::uint32_t code, std::uint32_t answer) {
        if (answer)
            Order(player, code);
    }

    void OnSceneEnd(Player& player, std::uint64_t code) {
        Order(player, WorldTables().PartialData->QuestActiveTableForEventScene.Find(code));
    }

    // To whoever is meant, or to a place. In another area the client leads there first.
    void OnWay(Player& player, std::uint32_t code) {
        const auto row = WorldTables().QuestTable.Find(code);
        if (!row || row->areaCode != player.area || row->blockid != player.block)
            return;
        constexpr vector3_struct kBank{-9.2f, 1, 5.5f};
        constexpr std::uint32_t kMosslings[] = {11, 31};
        if (row->npcindexid)
            player.sender.A2C_show_moveguide_objectid(true, row->npcindexid);
        else if (row->clearType == quest_clear_type::fishing_count)
            player.sender.A2C_show_moveguide(true, kBank);
        else
            player.sender.A2C_show_moveguide_objectid(
                true, kMosslings[player.fought[kMosslings[0]] > player.fought[kMosslings[1]]]);
    }

    // What quests ask for is a number of something, a number, or somebody to talk to.
    static bool Asks(const Row& row, std::uint32_t deed, std::uint64_t what) {
        const bool hasTarget = row.clearParam2 || row.clearType == quest_clear_type::talk;
        return row.clearType == deed && (!hasTarget || !row.clearParam1 || row.clearParam1 == what);
    }
    void OnDeed(Player& player, std::uint32_t deed, std::uint64_t what, std::uint32_t count) {
        std::vector<std::uint32_t> done;
        for (Quest& quest : player.quests) {
            const auto row = WorldTables().QuestTable.Find(quest.code);
            if (!row || quest.stateflag != quest_list_flag::order || !Asks(*row, deed, what))
                continue;
            const std::uint64_t goal = row->clearParam2 ? row->clearParam2
                                       : row->clearType == quest_clear_type::talk
                                           ? 1
                                           : std::max<std::uint64_t>(row->clearParam1, 1);
            quest.param.resize(1);
            quest.param[0] = static_cast<std::uint32_t>(std::min<std::uint64_t>(quest.param[0] + count, goal));
            player.sender.A2C_update_order_quest({quest});
            if (quest.param[0] == goal)
                done.push_back(quest.code);
        }
        for (const std::uint32_t code : done)
            Achieve(player, code);
    }
    // Missions wait until the player takes their reward, the others end by themselves.
    void Achieve(Player& player, std::uint32_t code) {
        constexpr double kPause = 1.5;  // seconds, in which the field comes back
        Quest* quest = Find(player, code);
        const auto row = WorldTables().QuestTable.Find(code);
        if (!quest || !row)
            return;
        quest->stateflag = quest_list_flag::get_bounty;
        player.sender.A2C_update_order_quest({*quest});
        if (row->category == enum_quest_category::mission || row->category == enum_quest_category::daily)
            player.sender.A2C_achievement_quest(code, true);
        else
            After(kPause, [this, code, id = player.id] { OnClear(players.Find(id), code); });
    }
    void OnClear(Player& player, std::uint32_t code) {
        Quest* quest = Find(player, code);
        const auto row = WorldTables().QuestTable.Find(code);
        if (!row || !quest || quest->stateflag != quest_list_flag::get_bounty)
            return player.sender.A2C_response_quest_clear(enum_result_state::error_invalid, code, {}, {});
        StackItems rewards;
        for (const auto& reward : WorldTables().QuestRewardTable.Find(row->rewardCode))
            rewards.push_back({reward.itemCode, reward.count});
        GiveRewards(player, rewards);
        quest->stateflag = quest_list_flag::cleared;
        SetCleared(player, *row);
        player.sender.A2C_response_quest_clear(0, code, {}, {});
        player.sender.A2C_update_order_quest({*quest});
        std::erase_if(player.quests, [code](const Quest& one) { return one.code == code; });
        Remove(player, [code](const feed_struct& feed) { return feed.code == code; });
        for (const auto& [before, next] : kThen)
            if (before == code)
                Order(player, next);
    }

    static constexpr std::uint64_t kCleared = 9;  // the category of flags
    static bool IsCleared(Player& player, const Row& row) {
        return player.belongings.flags[kCleared][row.clearIndex] >> row.clearBitPosition & 1;
    }
    static void SetCleared(Player& player, const Row& row) {
        auto& flags = player.belongings.flags[kCleared];
        flags[row.clearIndex] |= std::int64_t{1} << row.clearBitPosition;
        player.sender.A2C_request_flag(kCleared, {{row.clearIndex, flags[row.clearIndex]}});
    }

    // ---- Lines

    void Achieve(std::istream& rest) {
        std::uint32_t code = 0;
        rest >> code;
        for (Player* player : players.Connected())
            Achieve(*player, code);
    }
    void AddForAll(const feed_struct& feed) {
        for (Player* player : players.Connected())
            Add(*player, feed);
    }
    void TellOfRaid(std::istream&) {
        AddForAll(MakeFeed(enum_feed_category::information, Feed::info_raid_appearance, 1));
    }
    void TellOfWar(std::istream&) {
        AddForAll(MakeFeed(enum_feed_category::information, Feed::info_war_start_entry, 0));
    }

    std::map<std::uint32_t, Work> works_;  // by account
};
TOPIC(Quests);

}  // namespace LocalWorld
