#include <algorithm>
#include <set>
#include <utility>

#include "localworld/Blocks.h"
#include "localworld/Chapters.h"
#include "localworld/Clock.h"
#include "localworld/FirstSteps.h"
#include "localworld/OwnFlags.h"
#include "localworld/QuestKinds.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/DataUtility.h"
#include "masterdata/Records.h"
#include "masterdata/Rows.h"
#include "protocol/drama_struct.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_quest_category.h"
#include "protocol/enum_result_state.h"
#include "protocol/feed_struct.h"
#include "protocol/flag_struct.h"
#include "protocol/itemextend_reward_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"
#include "protocol/vector3_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Feed = enum_feed_type;

// A player's quests, in the order of their lives: they come, he follows one of each kind and is led to it, what he does
// counts for them, and they end with what they bring and the next one. What people tell of them is in Stories.cpp.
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
        On(&DispatcherServer::C2A_request_order_quest, &Quests::OnOrder);
        On(&DispatcherServer::C2A_request_destroy_quest, &Quests::OnDestroy);
        On(&DispatcherServer::C2A_request_board_order_quest, &Quests::OnBoard);
        On(&DispatcherServer::C2A_end_eventscene, &Quests::OnSceneEnd);
        On(&DispatcherServer::C2A_end_area_initialize, &Quests::OnArrival);
        players.OnLedToFight.Add(this, &Quests::OnBattle);
        players.OnDeed.Add(this, &Quests::OnDeed);
        players.OnQuestGiven.Add(this, &Quests::OnOrder);
        Line("achieve CODE", "everybody has done what this quest asks for", &Quests::Achieve);
        Line("offer CODE", "everybody is offered this quest, and can follow it at once", &Quests::Offer);
        Line("raid", "a raid has appeared somewhere", &Quests::TellOfRaid);
        Line("war", "a war can be entered", &Quests::TellOfWar);
    }

private:
    static constexpr std::uint32_t kFoxes = 2;
    static constexpr std::uint32_t kSoup = 21;  // a word at the end of the first evening
    static constexpr std::uint32_t kLantern = 22, kLastResort = 23;
    static constexpr std::uint32_t kFirst[] = {11, 5, 12, kLantern, 17, 18, 19};
    static constexpr std::uint32_t kEachWeek[] = {41, 44, 4};  // the lowest steps of its ladders
    // Which one follows: through the first evening, after Orla's crate, to the last ferry, along a chain, and up the
    // ladders of a week.
    static constexpr std::pair<std::uint32_t, std::uint32_t> kThen[] = {
        {11, 6},  {6, 7},   {7, 1},   {1, 8},      {8, 9},   {9, kSoup}, {10, 61},
        {61, 62}, {62, 63}, {63, 64}, {kSoup, 80}, {80, 81}, {81, 82},   {82, 83},
        {83, 84}, {84, 85}, {12, 13}, {13, 14},    {41, 42}, {42, 43},   {44, 45}};
    using Quest = quest_order_struct;
    using Category = enum_quest_category;
    using Row = NorwendData::QuestData;
    struct Work {
        std::vector<feed_struct> feeds;
        std::vector<std::uint32_t> waiting{};  // they end by themselves once he is back in the field
        bool isFighting = false;
        bool hasBegun = false;
    };

    static Quest* Find(Player& player, std::uint32_t code) {
        const auto quest = std::find_if(player.quests.begin(), player.quests.end(),
                                        [code](const Quest& one) { return one.code == code; });
        return quest == player.quests.end() ? nullptr : &*quest;
    }
    static Quest New(std::uint32_t code) {
        const auto row = WorldTables().QuestTable.Find(code);
        Quest quest{.code = code, .stateflag = quest_list_flag::order, .param = {0}};
        if (row && row->category == Category::daily)
            quest.limit_time = EndOfWeek();
        return quest;
    }
    std::vector<feed_struct>& FeedsOf(Player& player) {
        if (!std::exchange(works_[player.id].hasBegun, true))
            Begin(player);
        return works_[player.id].feeds;
    }
    // What he has when he first plays since the program began.
    void Begin(Player& player) {
        if (!std::exchange(player.hasBegun, true)) {
            player.belongings.flags.erase(OwnFlags::kWeek);  // he may have been here in a world that is forgotten
            for (const std::uint32_t code : kFirst)
                player.quests.push_back(New(code));
            player.quests.push_back(
                players.newcomersArePoor
                    ? New(kFoxes)
                    : Quest{.code = kFoxes, .stateflag = quest_list_flag::get_bounty, .param = {5}});
        }
        for (const std::uint32_t code : Chapters::QuestsFor(player))
            if (!Find(player, code))
                player.quests.push_back(New(code));
        CatchUp(player);
        for (const Quest& quest : player.quests)  // of each kind the first one is followed
            if (const auto row = WorldTables().QuestTable.Find(quest.code); row && !Followed(player, *row))
                works_[player.id].feeds.push_back(FeedOf(*row));
        for (const Quest& quest : player.quests)  // somebody has left the game before they could end
            if (quest.stateflag == quest_list_flag::get_bounty && EndsByItself(quest.code))
                EndSoon(player, quest.code);
        BeginWeek(player);
    }
    // Whoever was here before there was more to tell goes on with it.
    void CatchUp(Player& player) {
        const auto add = [&](std::uint32_t code) {
            const auto row = WorldTables().QuestTable.Find(code);
            if (row && !row->revocation && !Find(player, code) && !HasEnded(player, code))
                player.quests.push_back(New(code));
        };
        for (const auto& [before, next] : kThen)
            if (HasEnded(player, before))
                add(next);
        add(kLantern);
    }

    // ---- They come

    // What comes by itself never takes the place of what the player follows: that stays in sight until it has ended.
    void Order(Player& player, std::uint32_t code, bool comesByItself = false) {
        const auto row = WorldTables().QuestTable.Find(code);
        if (!row || Find(player, code) || HasEnded(player, code))
            return;
        const bool isMain = row->category == Category::main_quest;
        if (isMain && comesByItself && HasDone(player, *row) && LeadsOn(code))
            return Skip(player, *row);
        player.quests.push_back(New(code));
        player.sender.A2C_update_order_quest({player.quests.back()});
        const bool isFollowed = !comesByItself || !Followed(player, *row);
        if (isFollowed)
            Follow(player, *row);
        if (!isMain)
            return;
        if (isFollowed)
            player.sender.A2C_response_active_quest(0, code);
        if (HasDone(player, *row))
            Achieve(player, code);
    }
    // Nobody is led to what he has found by himself.
    static bool HasDone(Player& player, const Row& row) {
        const bool isAboutSomething = row.clearType == quest_clear_type::talk || (row.clearParam1 && row.clearParam2);
        return !isAboutSomething && player.belongings.flags[OwnFlags::kDone][row.clearType] >= GoalOf(row);
    }
    // It brings what it would have, but nobody is told of a quest that he has never seen.
    void Skip(Player& player, const Row& row) {
        GiveRewards(player, QuestRewards(row.rewardCode));
        SetCleared(player, row);
        players.OnQuestEnded.Raise(player, row.code);
        OrderNext(player, row.code);
    }
    static bool LeadsOn(std::uint32_t code) {
        return std::ranges::any_of(kThen,
                                   [code](const auto& step) { return step.first == code && step.second != kSoup; });
    }
    // Along a chain.
    void OrderNext(Player& player, std::uint32_t ended) {
        for (const auto& [before, next] : kThen)
            if (before == ended)
                Order(player, next, true);
    }
    // Of each hero the one to which he has come.
    void OrderChapters(Player& player) {
        FeedsOf(player);
        for (const std::uint32_t code : Chapters::QuestsFor(player))
            Order(player, code, true);
    }
    void OnSceneEnd(Player& player, std::uint64_t code) {
        Order(player, WorldTables().PartialData->QuestActiveTableForEventScene.Find(code));
    }
    // Whoever accepts hears a word about it, and walks off then.
    void OnOffer(Player& player, std::uint32_t code, std::uint32_t answer) {
        constexpr std::uint32_t kAccepted = 0, kThanks = 60;
        if (answer != kAccepted)
            return;
        Order(player, code);
        player.sender.A2C_play_drama({.code = kThanks, .index = 1});
    }
    void OnOrder(Player& player, std::uint32_t code) {
        Order(player, code);
        player.sender.A2C_response_order_quest(Find(player, code) ? 0 : enum_result_state::error_invalid, code);
    }
    // To take a notice of the board, to give it back, or to be paid for it.
    void OnBoard(Player& player, std::uint32_t code, std::uint32_t type) {
        enum { kTake, kGiveBack, kReport };
        const auto& notices = WorldTables2().QuestBoardTable;
        const auto notice =
            std::find_if(notices.begin(), notices.end(), [code](const auto& row) { return row.code == code; });
        const Quest* quest = notice == notices.end() ? nullptr : Find(player, notice->questCode);
        const bool isAllowed =
            notice != notices.end() &&
            (type == kTake
                 ? !quest && (!notice->useItemCode || player.belongings.Take(notice->useItemCode, notice->useItemCount))
             : type == kReport ? quest && quest->stateflag == quest_list_flag::get_bounty
                               : quest != nullptr);
        if (isAllowed && type == kTake)
            Order(player, notice->questCode);
        else if (isAllowed && type == kReport)
            OnClear(player, notice->questCode);
        else if (isAllowed)
            GiveBack(player, notice->questCode);
        player.sender.A2C_response_board_order_quest(isAllowed ? 0 : enum_result_state::error_invalid, code, type);
    }

    // ---- Missions of the day, which last until Sunday

    static std::uint64_t EndOfWeek() {
        constexpr std::uint64_t kWeek = 7 * 24 * 3600, kFirstMonday = 4 * 24 * 3600;
        return (NowInSeconds() - kFirstMonday) / kWeek * kWeek + kWeek + kFirstMonday;
    }
    // Whatever he has done in the last one, all ladders begin anew. What he has earned there is his.
    void BeginWeek(Player& player) {
        std::int64_t& end = player.belongings.flags[OwnFlags::kWeek][0];
        for (const Quest& quest : player.quests)
            end = std::max(end, static_cast<std::int64_t>(quest.limit_time));
        if (end > static_cast<std::int64_t>(NowInSeconds()))
            return;
        end = static_cast<std::int64_t>(EndOfWeek());
        for (const auto& row : Norwend::Zoz::AllRows(WorldTables().QuestTable))
            if (row->category == Category::daily && (Find(player, row->code) || HasEnded(player, row->code)))
                TakeAway(player, *row);
        const std::uint64_t counts = WorldSetting("FLAG_WEEKLYMISSION_COUNT");
        for (const auto& [ladder, row] : WorldTables().PartialData->WeeklyMissionTable)
            player.SetFlag(counts, row->flagIndex, 0);
        for (const std::uint32_t code : kEachWeek)
            Order(player, code, true);
    }
    void TakeAway(Player& player, const Row& row) {
        if (const Quest* quest = Find(player, row.code); quest && quest->stateflag == quest_list_flag::get_bounty)
            GiveRewards(player, QuestRewards(row.rewardCode));
        SetCleared(player, row, false);
        GiveBack(player, row.code);
    }
    static void CountForWeek(Player& player, std::uint32_t ladder, std::int64_t count) {
        const std::uint64_t category = WorldSetting("FLAG_WEEKLYMISSION_COUNT");
        if (const auto row = WorldTables().PartialData->WeeklyMissionTable.Find(ladder))
            player.SetFlag(category, row->flagIndex, player.belongings.flags[category][row->flagIndex] + count);
    }

    // ---- Of each kind one is followed (QuestKinds.h): the client has a feed for it

    static feed_struct MakeFeed(std::int32_t category, std::int32_t type, std::uint64_t code) {
        feed_struct feed;
        feed.feed_base = {Norwend::Zoz::DataUtility::GenerateFeedId(category, type, 0), enum_feed_status::running};
        feed.code = code;
        return feed;
    }
    static feed_struct FeedOf(const Row& row) {
        return MakeFeed(enum_feed_category::active, QuestKinds::Of(row), row.code);
    }
    // The one of its kind whose way is shown.
    std::uint32_t Followed(Player& player, const Row& row) {
        for (const feed_struct& feed : works_[player.id].feeds)
            if (feed.feed_base.id == FeedOf(row).feed_base.id)
                return static_cast<std::uint32_t>(feed.code);
        return 0;
    }
    void Follow(Player& player, const Row& row) {
        Add(player, FeedOf(row));
        std::stable_partition(player.quests.begin(), player.quests.end(), [&](const Quest& quest) {
            return quest.code == row.code;  // it is followed again at the next login
        });
    }
    // Another one of its kind, a hero's story first. Something with a way to it is always left.
    void FollowNext(Player& player, const Row& ended) {
        if (Followed(player, ended))
            return;
        Ptr<const Row> next;
        for (const Quest& quest : player.quests)
            if (const auto row = WorldTables().QuestTable.Find(quest.code);
                row && QuestKinds::Of(*row) == QuestKinds::Of(ended) &&
                (!next || (row->category == Category::story_quest && next->category != row->category)))
                next = row;
        if (next)
            return Follow(player, *next);
        if (QuestKinds::Of(ended) == Feed::active_quest)
            Order(player, kLastResort);
    }
    void Add(Player& player, const feed_struct& feed) {
        auto& feeds = FeedsOf(player);
        std::erase_if(feeds, [&](const feed_struct& one) { return one.feed_base.id == feed.feed_base.id; });
        feeds.push_back(feed);
        player.sender.A2C_update_feed({}, {feed});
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
    void OnFollow(Player& player, std::uint32_t code) {
        const auto row = WorldTables().QuestTable.Find(code);
        if (!row || !Find(player, code))
            return player.sender.A2C_response_active_quest(0, 0);
        Follow(player, *row);
        if (row->category == Category::mission)
            player.sender.A2C_response_active_mission(0, code);
        else if (row->category == Category::daily)
            player.sender.A2C_response_active_daily(0, code);
        else
            player.sender.A2C_response_active_quest(0, code);
    }
    void OnSelect(Player& player, std::uint32_t feedId, std::uint32_t status) {
        if (status == enum_feed_status::deleted)
            Remove(player, [feedId](const feed_struct& feed) { return feed.feed_base.id == feedId; });
    }
    void OnFeeds(Player& player, std::int32_t) { player.sender.A2C_send_feed_info(FeedsOf(player), 0); }
    void OnList(Player& player, std::uint32_t) {
        FeedsOf(player);
        std::uint32_t followed[3] = {};  // a quest, a mission, and one of the day
        for (const Quest& quest : player.quests)
            if (const auto row = WorldTables().QuestTable.Find(quest.code)) {
                const int kind = row->category == Category::mission ? 1 : row->category == Category::daily ? 2 : 0;
                if (!followed[kind])
                    followed[kind] = Followed(player, *row);
            }
        player.sender.A2C_response_quest_list(followed[0], followed[1], followed[2], player.quests);
    }

    // ---- He is led there

    // To whoever is meant, or to a place: first through the gate, where that is in the other block. In another area the
    // client leads there first. What can be done anywhere begins here.
    void OnWay(Player& player, std::uint32_t code) {
        const auto row = WorldTables().QuestTable.Find(code);
        if (!row || (row->areaCode && row->areaCode != player.area))
            return;
        if (row->areaCode && row->blockid != player.block)
            return LeadToGate(player);  // behind it the client asks again
        constexpr vector3_struct kBank{-9.2f, 1, 5.5f};
        if (row->npcindexid)
            player.sender.A2C_show_moveguide_objectid(true, row->npcindexid);
        else if (const auto place = Blocks::FindPlace(player.area, player.block, row->locationid))
            player.sender.A2C_show_moveguide(true, {place->Position.x, place->Position.y, place->Position.z});
        else if (row->clearType == quest_clear_type::fishing_count)
            player.sender.A2C_show_moveguide(true, kBank);
        else if (const std::uint32_t monster = MonsterFor(player, *row))
            player.sender.A2C_show_moveguide_objectid(true, monster);
    }
    static void LeadToGate(Player& player) {
        if (const auto gate = Blocks::GateIn(player.area, player.block))
            player.sender.A2C_show_moveguide(true, {gate->Position.x, gate->Position.y, gate->Position.z});
    }
    // Of those that the quest is about the one whom he hasn't fought for longest: the others may still be away.
    static std::uint32_t MonsterFor(const Player& player, const Row& row) {
        const auto foughtAt = [&](std::uint32_t id) {
            const auto fought = player.fought.find(id);
            return fought == player.fought.end() ? SteadyClock::time_point::min() : fought->second;
        };
        const auto kinds = Norwend::Zoz::AllRows(WorldTables().MobTable, &NorwendData::MobData::baseCharacterCode,
                                                 row.clearParam1);  // some of a kind have names of their own
        const auto isMeant = [&](const std::string& name) {
            return !row.clearParam1 ||
                   std::ranges::any_of(kinds, [&](const auto& mob) { return mob->name.Str() == name; });
        };
        std::uint32_t found = 0;
        for (const auto& unit : Blocks::In(player.area, player.block))
            if (const auto id = static_cast<std::uint32_t>(unit.UniqueID);
                unit.Type == Blocks::BlockEventType::MONSTER && isMeant(unit.UnitName) &&
                (!found || foughtAt(id) < foughtAt(found)))
                found = id;
        return found;
    }

    // ---- What he does counts

    // What quests ask for is a number of something, a number, or somebody to talk to.
    static bool Asks(const Row& row, std::uint32_t deed, std::uint64_t what) {
        const bool hasTarget = row.clearParam2 || row.clearType == quest_clear_type::talk;
        return row.clearType == deed && (!hasTarget || !row.clearParam1 || row.clearParam1 == what);
    }
    // Who has several things to tell tells them one after the other, and a word in passing ends no hero's chapter.
    static bool IsTold(Player& player, const Row& row) {
        const std::int64_t told = player.belongings.flags[OwnFlags::kTold][0];
        return told ? told == row.code : row.category != Category::story_quest;
    }
    static std::uint32_t GoalOf(const Row& row) {
        const std::uint64_t goal = row.clearParam2                           ? row.clearParam2
                                   : row.clearType == quest_clear_type::talk ? 1
                                                                             : row.clearParam1;
        return static_cast<std::uint32_t>(std::max<std::uint64_t>(goal, 1));
    }
    void OnDeed(Player& player, std::uint32_t deed, std::uint64_t what, std::uint32_t count) {
        player.belongings.flags[OwnFlags::kDone][deed] += count;
        std::vector<std::uint32_t> done;
        std::set<std::uint32_t> ladders;
        for (Quest& quest : player.quests) {
            const auto row = WorldTables().QuestTable.Find(quest.code);
            if (!row || quest.stateflag != quest_list_flag::order || !Asks(*row, deed, what) ||
                (deed == quest_clear_type::talk && !IsTold(player, *row)))
                continue;
            if (const auto mission = WorldTables().PartialData->WeeklyMissionQuestTable.Find(quest.code);
                mission && ladders.insert(mission->category).second)
                CountForWeek(player, mission->category, count);
            const std::uint32_t goal = GoalOf(*row);
            quest.param.resize(1);
            quest.param[0] = std::min(quest.param[0] + count, goal);
            player.sender.A2C_update_order_quest({quest});
            if (quest.param[0] == goal)
                done.push_back(quest.code);
        }
        for (const std::uint32_t code : done)
            Achieve(player, code);
    }
    void Achieve(Player& player, std::uint32_t code) {
        Quest* quest = Find(player, code);
        if (!quest)
            return;
        quest->stateflag = quest_list_flag::get_bounty;
        player.sender.A2C_update_order_quest({*quest});
        if (EndsByItself(code))
            EndSoon(player, code);
        else
            player.sender.A2C_achievement_quest(code, true);
    }

    // ---- They end

    void OnBattle(Player& player) { works_[player.id].isFighting = true; }
    void OnArrival(Player& player, std::uint32_t) {
        works_[player.id].isFighting = false;
        OrderChapters(player);  // somebody new may have a story
        BeginWeek(player);
        if (!Blocks::IsDungeon(player.area))
            for (const std::uint32_t code : std::exchange(works_[player.id].waiting, {}))
                EndSoon(player, code);
    }
    // Whoever is taught how to wear and to grow hears of it afterwards, unless that takes too long.
    void EndSoon(Player& player, std::uint32_t code, int patience = 60) {
        constexpr double kPause = 1.5;  // seconds, in which the field comes back
        After(kPause, [=, this, id = player.id] {
            Player& player = players.Find(id);
            const auto state = player.belongings.flags[FirstSteps::kTutorials][FirstSteps::kState];
            if (Work& work = works_[player.id];
                work.isFighting || Blocks::IsDungeon(player.area) || !player.IsConnected())
                work.waiting.push_back(code);
            else if (patience && state & FirstSteps::kHasFought && FirstSteps::Next(state) == FirstSteps::kMenu)
                EndSoon(player, code, patience - 1);
            else if (Find(player, code))  // he may have ended it himself
                OnClear(player, code);
        });
    }
    void OnClear(Player& player, std::uint32_t code) {
        Quest* quest = Find(player, code);
        const auto row = WorldTables().QuestTable.Find(code);
        if (!row || !quest || quest->stateflag != quest_list_flag::get_bounty)
            return player.sender.A2C_response_quest_clear(enum_result_state::error_invalid, code, {}, {});
        StackItems rewards = QuestRewards(row->rewardCode);
        const auto extended = AddExtended(player, *row, rewards);
        GiveRewards(player, rewards);
        quest->stateflag = quest_list_flag::cleared;
        SetCleared(player, *row);
        player.sender.A2C_response_quest_clear(0, code, extended, {});
        player.sender.A2C_update_order_quest({*quest});
        std::erase_if(player.quests, [code](const Quest& one) { return one.code == code; });
        Remove(player, [code](const feed_struct& feed) { return feed.code == code; });
        OrderNext(player, code);
        if (row->category == Category::story_quest) {  // its hero's next chapter comes, and is followed before others
            players.OnDeed.Raise(player, quest_clear_type::story_quest_clear, code, 1);
            OrderChapters(player);
        }
        FollowNext(player, *row);
        players.OnQuestEnded.Raise(player, code);
    }
    // For things that he owns. Those of a group are steps: the last one counts.
    static std::vector<itemextend_reward_struct> AddExtended(const Player& player, const Row& row,
                                                             StackItems& rewards) {
        std::vector<Ptr<const NorwendData::QuestItemExtendRewardData>> owned;
        for (const auto& [number, group] :
             WorldTables().PartialData->QuestItemExtendRewardTable.Find(row.itemextendRewardCode))
            for (const auto& data : group)
                if (player.belongings.CountOf(data.itemCode)) {
                    if (number && !owned.empty() && owned.back()->groupCode == number)
                        owned.pop_back();
                    owned.push_back(&data);
                }
        std::vector<itemextend_reward_struct> given;
        for (const auto& data : owned) {
            given.push_back({data->code, data->itemCode});
            std::ranges::copy(QuestRewards(data->rewardsCode), std::back_inserter(rewards));
        }
        return given;
    }
    static void SetCleared(Player& player, const Row& row, bool isCleared = true) {
        if (row.repeat)
            return;
        const std::int64_t before = player.belongings.flags[kEndedQuests][row.clearIndex];
        const std::int64_t bit = std::int64_t{1} << row.clearBitPosition;
        player.SetFlag(kEndedQuests, row.clearIndex, isCleared ? before | bit : before & ~bit);
    }
    void OnDestroy(Player& player, std::uint32_t code) {
        const auto row = WorldTables().QuestTable.Find(code);
        if (row && row->revocation)
            GiveBack(player, code);
    }
    void GiveBack(Player& player, std::uint32_t code) {
        std::erase_if(player.quests, [code](const Quest& one) { return one.code == code; });
        player.sender.A2C_update_order_quest({{.code = code, .stateflag = quest_list_flag::blank}});
        Remove(player, [code](const feed_struct& feed) { return feed.code == code; });
        if (const auto row = WorldTables().QuestTable.Find(code))
            FollowNext(player, *row);
    }

    // ---- Lines

    void Achieve(std::istream& rest) {
        std::uint32_t code = 0;
        rest >> code;
        for (Player* player : players.Connected())
            Achieve(*player, code);
    }
    void Offer(std::istream& rest) {
        std::uint32_t code = 0;
        rest >> code;
        for (Player* player : players.Connected())
            player->sender.A2C_request_quest_order_window(code, 0);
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
