#include <algorithm>
#include <set>
#include <utility>

#include "localworld/Blocks.h"
#include "localworld/Chapters.h"
#include "localworld/Clock.h"
#include "localworld/FirstSteps.h"
#include "localworld/FollowedQuests.h"
#include "localworld/OwnFlags.h"
#include "localworld/QuestKinds.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/QuestBoardData.h"
#include "masterdata/QuestData.h"
#include "masterdata/QuestItemExtendRewardData.h"
#include "masterdata/Rows.h"
#include "masterdata/WeeklyMissionData.h"
#include "masterdata/WeeklyMissionQuestData.h"
#include "protocol/drama_struct.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_quest_category.h"
#include "protocol/enum_result_state.h"
#include "protocol/flag_struct.h"
#include "protocol/itemextend_reward_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// A player's quests, in the order of their lives: they come, he follows one of each kind, what he does counts for them,
// and they end with what they bring and the next one. What people tell of them is in Stories.cpp, and QuestWays.cpp
// leads to them.
class Quests : public Topic {
public:
    explicit Quests(Players& players) : Topic(players, "quest") {
        On(&DispatcherServer::C2A_request_quest_list, &Quests::OnList);
        On(&DispatcherServer::C2A_request_feed_info, &Quests::OnFeeds);
        On(&DispatcherServer::C2A_select_feed, &Quests::OnSelect);
        On(&DispatcherServer::C2A_request_active_quest, &Quests::OnFollow);
        On(&DispatcherServer::C2A_request_quest_clear, &Quests::OnClear);
        On(&DispatcherServer::C2A_response_quest_order_window, &Quests::OnOffer);
        On(&DispatcherServer::C2A_request_order_quest, &Quests::OnOrder);
        On(&DispatcherServer::C2A_request_destroy_quest, &Quests::OnDestroy);
        On(&DispatcherServer::C2A_request_board_order_quest, &Quests::OnBoard);
        On(&DispatcherServer::C2A_end_eventscene, &Quests::OnSceneEnd);
        On(&DispatcherServer::C2A_end_area_initialize, &Quests::OnArrival);
        players.OnLedToFight.Add(this, &Quests::OnBattle);
        players.OnNorwendBattle.Add(this, &Quests::OnWagons);
        players.OnDeed.Add(this, &Quests::OnDeed);
        players.OnQuestGiven.Add(this, &Quests::OnOrder);
        LineForConnected("achieve CODE", "everybody has done what this quest asks for", &Quests::Fulfil);
        LineForConnected("offer CODE", "everybody is offered this quest, and can follow it at once", &Quests::Offer);
        Line("most COUNT", "nobody takes on more quests, once he has so many", &Quests::SetMost);
        Line("raid", "a raid has appeared somewhere", &Quests::TellOfRaid);
        Line("war", "a war can be entered", &Quests::TellOfWar);
    }

private:
    static constexpr std::uint32_t kFoxes = 2;
    static constexpr std::uint32_t kCards = 8, kSoup = FirstSteps::kSoup;
    static constexpr std::uint32_t kLantern = 22, kLastResort = 23;
    static constexpr std::uint32_t kWagons = 24;  // for whoever has been in a battle between Norwends
    static constexpr std::uint32_t kPot = 25;     // leads to something for the wagon
    // The first lessons do what the first two ask for, so that these are there already: what he does counts at once.
    static constexpr std::uint32_t kLearnt[] = {7, 6};
    static constexpr std::uint32_t kFirst[] = {11, 5, 12, kLantern, kPot, 17, 18, 19};
    static constexpr std::uint32_t kEachWeek[] = {44, 41, 4};  // the lowest steps of its ladders
    // Which one follows: through the first evening, after Orla's crate, to the last ferry, along a chain, and up the
    // ladders of a week. Nobody has to play cards to hear the rest of the story. Orla tells of her crate herself, and
    // that is what he sees first.
    static constexpr std::pair<std::uint32_t, std::uint32_t> kThen[] = {
        {7, 6},   {6, 11},  {11, 1},  {1, 10},  {1, 8},      {1, 9},   {8, 9},   {9, kSoup},
        {10, 61}, {61, 62}, {62, 63}, {63, 64}, {kSoup, 80}, {80, 81}, {81, 82}, {82, 83},
        {83, 84}, {84, 85}, {12, 13}, {13, 14}, {41, 42},    {42, 43}, {44, 45}, {kPot, 26}};
    using Quest = quest_order_struct;
    using Category = enum_quest_category;
    using Row = NorwendData::QuestData;
    struct Work {
        FollowedQuests followed;
        std::vector<std::uint32_t> waiting{};  // they end by themselves once he is back in the field
        bool isAway = false;                   // in a battle, until his field is built again
        bool isAmongWagons = false;            // in a room or battle of theirs, likewise
        bool hasBegun = false;
        bool wonElsewhere = false;  // his last battle wasn't against anybody who stands in the field
    };

    static Quest* Find(Player& player, std::uint32_t code) {
        const auto quest = std::find_if(player.quests.begin(), player.quests.end(),
                                        [code](const Quest& one) { return one.code == code; });
        return quest == player.quests.end() ? nullptr : &*quest;
    }
    static Quest New(Player& player, std::uint32_t code) {
        const auto row = WorldTables().QuestTable.Find(code);
        Quest quest{.code = code, .stateflag = quest_list_flag::order, .param = {0}};
        if (row && row->category == Category::daily) {
            quest.limit_time = EndOfWeek();
            quest.param[0] = std::min(DoneThisWeek(player, code), GoalOf(*row));
        }
        return quest;
    }
    Work& WorkOf(Player& player) {
        Work& work = works_[player.id];
        if (!work.hasBegun) {
            Begin(player);
            work.hasBegun = true;  // his client asks for all of it, and hears of what changes from now on
            work.followed.Begin(player);
        }
        return work;
    }
    // What he has when he first plays since the program began.
    void Begin(Player& player) {
        if (!std::exchange(player.hasBegun, true)) {
            player.belongings.flags.erase(OwnFlags::kWeek);  // he may have been here in a world that is forgotten
            for (const std::uint32_t code : kLearnt)
                if (players.newcomersArePoor)
                    player.quests.push_back(New(player, code));
                else if (const auto row = WorldTables().QuestTable.Find(code))
                    SetCleared(player, *row);  // he knows it all, and has what it opens
            for (const std::uint32_t code : kFirst)
                player.quests.push_back(New(player, code));
            player.quests.push_back(
                players.newcomersArePoor
                    ? New(player, kFoxes)
                    : Quest{.code = kFoxes, .stateflag = quest_list_flag::get_bounty, .param = {5}});
        }
        BeginWeek(player);
        for (const std::uint32_t code : Chapters::QuestsFor(player))
            if (!Find(player, code))
                player.quests.push_back(New(player, code));
        CatchUp(player);
        for (const Quest& quest : player.quests)  // somebody has left the game before they could end
            if (quest.stateflag == quest_list_flag::get_bounty && EndsByItself(quest.code))
                works_[player.id].waiting.push_back(quest.code);  // until he can read of it
    }
    // Whoever was here before there was more to tell goes on with it.
    void CatchUp(Player& player) {
        const auto add = [&](std::uint32_t code) {
            const auto row = WorldTables().QuestTable.Find(code);
            if (!row || row->revocation || Find(player, code) || HasEnded(player, code))
                return;
            player.quests.push_back(New(player, code));
            if (row->category == Category::main_quest && HasDone(player, *row))
                player.quests.back().stateflag = quest_list_flag::get_bounty;
        };
        for (const auto& [before, next] : kThen)
            if (HasEnded(player, before))
                add(next);
        add(kLantern);
        add(kPot);
        if (players.newcomersArePoor)
            std::ranges::for_each(kLearnt, add);
    }

    // ---- They come

    static std::int64_t& TakenUp(Player& player) { return player.belongings.flags[OwnFlags::kTakenUp][0]; }
    static void TakeUp(Player& player, std::uint32_t code) {
        if (const auto row = WorldTables().QuestTable.Find(code); row && row->category == Category::main_quest)
            TakenUp(player) = code;
    }
    // Where a quest goes that comes by itself: to that of the one from which it follows, or below all others. The first
    // of each kind is in sight, and stays there until it has ended, or the player chooses another one. Only cards that
    // he hasn't chosen himself give way: nobody has to play them to hear the rest of the story.
    static std::vector<Quest>::iterator PlaceFor(Player& player, const Row& row) {
        const std::int32_t kind = QuestKinds::Of(row);
        if (QuestKinds::Followed(player, kind) == kCards && TakenUp(player) != kCards)
            return std::ranges::find(player.quests, kCards, &Quest::code);
        return std::ranges::find_if(player.quests, [kind](const Quest& one) {
            const auto ended =
                one.stateflag == quest_list_flag::cleared ? WorldTables().QuestTable.Find(one.code) : nullptr;
            return ended && QuestKinds::Of(*ended) == kind;
        });
    }
    // It was there already when the step before it ended.
    static void MoveThere(Player& player, const Row& row) {
        const Quest quest = *Find(player, row.code);
        std::erase_if(player.quests, [&](const Quest& one) { return one.code == row.code; });
        player.quests.insert(PlaceFor(player, row), quest);
    }
    // Of what comes by itself, several at a time may do so: he is told afterwards which of them he follows.
    void Order(Player& player, std::uint32_t code, bool comesByItself = false) {
        const auto row = WorldTables().QuestTable.Find(code);
        if (!row || HasEnded(player, code))
            return;
        const bool isMain = row->category == Category::main_quest;
        if (Find(player, code)) {
            if (isMain && comesByItself && !QuestKinds::IsFollowed(player, *row))
                MoveThere(player, *row);
            return;
        }
        if (isMain && comesByItself && HasDone(player, *row) && LeadsOn(code))
            return Skip(player, *row);
        if (!comesByItself && player.quests.size() >= most_)
            return player.sender.A2C_request_quest_failorderwindow(code, most_);
        const Quest quest = New(player, code);
        player.quests.insert(comesByItself ? PlaceFor(player, *row) : player.quests.begin(), quest);
        player.sender.A2C_update_order_quest({quest});
        if (!comesByItself)
            TellFollowed(player);
        if (isMain ? HasDone(player, *row) : quest.param[0] == GoalOf(*row))
            Achieve(player, code);
    }
    // Somebody tells everybody of it who talks to him.
    static bool IsBroughtByScene(std::uint32_t code) {
        return std::ranges::any_of(WorldTables().PartialData->QuestActiveTableForEventScene,
                                   [code](const auto& entry) { return entry.value == code; });
    }
    // Nobody is led to what he has found by himself.
    static bool HasDone(Player& player, const Row& row) {
        for (const auto& [before, next] : kThen)
            if (before == row.code && IsBroughtByScene(next) && (Find(player, next) || HasEnded(player, next)))
                return true;
        const bool isAboutSomething = row.clearType == quest_clear_type::talk || (row.clearParam1 && row.clearParam2);
        // Older games have only counted these duels as such.
        const std::uint32_t deed =
            row.clearType == quest_clear_type::npc_colosseum ? quest_clear_type::play_duel : row.clearType;
        return !isAboutSomething && player.belongings.flags[OwnFlags::kDone][deed] >= GoalOf(row);
    }
    // Nobody is told of a quest that he has never seen, but he finds what it brings.
    void Skip(Player& player, const Row& row) {
        SendPresents(player, QuestRewards(row.rewardCode), "For what you'd already done: " + row.name.Str());
        SetCleared(player, row);
        players.OnQuestEnded.Raise(player, row.code);
        OrderNext(player, row.code);
    }
    static bool LeadsOn(std::uint32_t code) {
        return std::ranges::any_of(kThen,
                                   [code](const auto& step) { return step.first == code && step.second != kSoup; });
    }
    // Along a chain, and past what he has done already. Where it forks the first way is in sight.
    void OrderNext(Player& player, std::uint32_t ended) {
        for (const auto& [before, next] : kThen)
            if (before == ended && HasEnded(player, next) && LeadsOn(next))
                OrderNext(player, next);
            else if (before == ended)
                Order(player, next, true);
    }
    // Of each hero the one to which he has come.
    void OrderChapters(Player& player) {
        WorkOf(player);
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
        TakeUp(player, code);
        Order(player, code);
        if (Find(player, code))
            player.sender.A2C_play_drama({.code = kThanks, .index = 1});
    }
    void OnOrder(Player& player, std::uint32_t code) {
        TakeUp(player, code);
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
    // Whatever he has done in the last one, all ladders begin anew. What he has earned there comes as a present.
    void BeginWeek(Player& player) {
        std::int64_t& end = player.belongings.flags[OwnFlags::kWeek][0];
        for (const Quest& quest : player.quests)
            end = std::max(end, static_cast<std::int64_t>(quest.limit_time));
        if (end > static_cast<std::int64_t>(NowInSeconds()))
            return;
        end = static_cast<std::int64_t>(EndOfWeek());
        StackItems earned;
        for (const auto& row : Norwend::Zoz::AllRows(WorldTables().QuestTable)) {
            if (row->category != Category::daily)
                continue;
            const Quest* quest = Find(player, row->code);
            if (quest && quest->stateflag == quest_list_flag::get_bounty)
                for (const auto& item : QuestRewards(row->rewardCode))
                    AddTo(earned, item.itemcode, item.count);
            if (quest)
                GiveBack(player, row->code);
            if (HasEnded(player, row->code))
                SetCleared(player, *row, false);
        }
        SendPresents(player, earned, "Last week's missions");
        const std::uint64_t counts = WorldSetting("FLAG_WEEKLYMISSION_COUNT");
        for (const auto& [ladder, row] : WorldTables().PartialData->WeeklyMissionTable)
            player.SetFlag(counts, row->flagIndex, 0);
        for (const std::uint32_t code : kEachWeek)
            Order(player, code, true);
    }
    // Each step of a ladder counts the whole week. Null: the mission is no step of any.
    static Ptr<const NorwendData::WeeklyMissionData> LadderOf(std::uint32_t mission) {
        const auto& tables = *WorldTables().PartialData;
        const auto step = tables.WeeklyMissionQuestTable.Find(mission);
        return step ? tables.WeeklyMissionTable.Find(step->category) : nullptr;
    }
    static std::uint32_t DoneThisWeek(Player& player, std::uint32_t mission) {
        const auto ladder = LadderOf(mission);
        auto& counts = player.belongings.flags[WorldSetting("FLAG_WEEKLYMISSION_COUNT")];
        return ladder ? static_cast<std::uint32_t>(counts[ladder->flagIndex]) : 0;
    }

    // ---- Of each kind one is followed (QuestKinds.h)

    void TellFollowed(Player& player) {
        if (Work& work = works_[player.id]; work.hasBegun)
            work.followed.TellChanges(player);
    }
    // By itself it is the next one of its kind; a hero's story goes first. Something with a way to it is always left.
    void FollowNext(Player& player, std::int32_t kind) {
        if (kind != enum_feed_type::active_quest)
            return;
        auto& quests = player.quests;
        const auto next = std::ranges::find(quests, QuestKinds::Followed(player, kind), &Quest::code);
        const auto story = std::ranges::find_if(quests, [](const Quest& quest) {
            const auto row = WorldTables().QuestTable.Find(quest.code);
            return row && row->category == Category::story_quest;
        });
        if (next == quests.end())
            Order(player, kLastResort, true);
        else if (story != quests.end())
            std::rotate(next, story, std::next(story));
    }
    // Whoever wants to follow none of a kind goes on with this one.
    void OnFollow(Player& player, std::uint32_t code) {
        if (!Find(player, code))
            return player.sender.A2C_response_active_quest(0, FollowedQuests::MarksOf(player)[0]);  // as before
        works_[player.id].followed.ForgetMarks();
        TakeUp(player, code);
        std::stable_partition(player.quests.begin(), player.quests.end(),
                              [code](const Quest& quest) { return quest.code == code; });
        TellFollowed(player);
    }
    void OnSelect(Player& player, std::uint32_t feedId, std::uint32_t status) {
        if (status == enum_feed_status::deleted)
            WorkOf(player).followed.Remove(player, feedId);
        player.sender.A2C_request_select_feed(feedId);
    }
    void OnFeeds(Player& player) {
        auto feeds = WorkOf(player).followed.Feeds();
        players.OnFeeds.Raise(player, feeds);
        player.sender.A2C_send_feed_info(feeds, 0);
    }
    void OnList(Player& player) { WorkOf(player).followed.TellList(player); }

    // ---- What he does counts

    // What quests ask for is a number of something, a number, or somebody to talk to.
    static bool Asks(const Row& row, std::uint32_t deed, std::uint64_t what) {
        const bool hasTarget = row.clearParam2 || row.clearType == quest_clear_type::talk;
        return row.clearType == deed && (!hasTarget || !row.clearParam1 || row.clearParam1 == what);
    }
    // Monsters of one kind trouble somebody where they live: those of towers and of other places don't count.
    bool IsThere(const Player& player, const Row& row) {
        return !row.clearParam1 || !row.areaCode ||
               (row.areaCode == player.area && row.blockid == player.block && !works_[player.id].wonElsewhere);
    }
    // Who has several things to tell tells them one after the other, and a word in passing ends no hero's chapter.
    static bool IsTold(Player& player, const Row& row) {
        return player.told ? player.told == row.code : row.category != Category::story_quest;
    }
    static std::uint32_t GoalOf(const Row& row) {
        const std::uint64_t goal = row.clearParam2                           ? row.clearParam2
                                   : row.clearType == quest_clear_type::talk ? 1
                                                                             : row.clearParam1;
        return static_cast<std::uint32_t>(std::max<std::uint64_t>(goal, 1));
    }
    void OnDeed(Player& player, std::uint32_t deed, std::uint64_t what, std::uint32_t count) {
        player.belongings.flags[OwnFlags::kDone][deed] += count;
        if (deed == quest_clear_type::battle_count_win)  // told before whom he has beaten in it
            works_[player.id].wonElsewhere = !what;
        std::vector<std::uint32_t> done;
        std::set<std::uint32_t> ladders;
        for (Quest& quest : player.quests) {
            const auto row = WorldTables().QuestTable.Find(quest.code);
            if (!row || !Asks(*row, deed, what) || (deed == quest_clear_type::talk && !IsTold(player, *row)) ||
                (deed == quest_clear_type::destory_enemy && !IsThere(player, *row)))
                continue;
            if (const auto ladder = LadderOf(quest.code); ladder && ladders.insert(ladder->category).second)
                player.SetFlag(WorldSetting("FLAG_WEEKLYMISSION_COUNT"), ladder->flagIndex,
                               DoneThisWeek(player, quest.code) + count);
            if (quest.stateflag != quest_list_flag::order)
                continue;  // he has yet to claim it
            const std::uint32_t goal = GoalOf(*row);
            quest.param.resize(1);
            quest.param[0] = std::min(std::max(quest.param[0] + count, DoneThisWeek(player, quest.code)), goal);
            player.sender.A2C_update_order_quest({quest});
            if (quest.param[0] == goal)
                done.push_back(quest.code);
        }
        for (const std::uint32_t code : done)
            Achieve(player, code);
        if (deed == quest_clear_type::norwendbattle_gamecode_clear)
            Order(player, kWagons, true);
    }
    void Fulfil(Player& player, std::uint32_t code) {
        const auto row = WorldTables().QuestTable.Find(code);
        if (Quest* quest = Find(player, code); row && quest)
            quest->param = {GoalOf(*row)};
        Achieve(player, code);
    }
    void Achieve(Player& player, std::uint32_t code) {
        Quest* quest = Find(player, code);
        if (!quest)
            return;
        quest->stateflag = quest_list_flag::get_bounty;
        player.sender.A2C_update_order_quest({*quest});
        Chapters::NoteTold(player, code);  // the hero's page may be open before the quest has ended
        if (!player.isInField && works_[player.id].isAmongWagons)  // he reads it in the next room
            player.sender.T2C_norwendbattle_quest_result({*quest});
        if (EndsByItself(code))
            EndSoon(player, code);
        else
            player.sender.A2C_achievement_quest(code, true);
    }

    // ---- They end

    void OnBattle(Player& player) { works_[player.id].isAway = true; }
    void OnWagons(Player& player) { works_[player.id].isAmongWagons = true; }
    void OnArrival(Player& player) {
        works_[player.id].isAway = works_[player.id].isAmongWagons = false;
        OrderChapters(player);  // somebody new may have a story
        BeginWeek(player);
        TellFollowed(player);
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
            if (Work& work = works_[player.id]; work.isAway || Blocks::IsDungeon(player.area) || !player.IsConnected())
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
        OrderNext(player, code);  // what comes now is followed in its place
        if (row->category == Category::story_quest) {
            players.OnDeed.Raise(player, quest_clear_type::story_quest_clear, code, 1);
            OrderChapters(player);
        }
        Erase(player, *row);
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
        player.sender.A2C_update_order_quest({{.code = code, .stateflag = quest_list_flag::blank}});
        if (const auto row = WorldTables().QuestTable.Find(code))
            Erase(player, *row);
    }
    void Erase(Player& player, const Row& row) {
        const bool wasFollowed = QuestKinds::IsFollowed(player, row);
        std::erase_if(player.quests, [&](const Quest& one) { return one.code == row.code; });
        if (wasFollowed)
            FollowNext(player, QuestKinds::Of(row));
        TellFollowed(player);
    }

    // ---- Lines

    void SetMost(std::istream& rest) { rest >> most_; }
    void Offer(Player& player, std::uint32_t code) { player.sender.A2C_request_quest_order_window(code, 0); }
    void AddNews(std::int32_t type, std::uint64_t code) {
        const auto feed = FollowedQuests::MakeFeed(enum_feed_category::information, type, code);
        for (Player* player : players.Connected())
            WorkOf(*player).followed.Add(*player, feed);
    }
    void TellOfRaid() { AddNews(enum_feed_type::info_raid_appearance, 1); }
    void TellOfWar() { AddNews(enum_feed_type::info_war_start_entry, 0); }

    std::map<std::uint32_t, Work> works_;  // by account
    std::uint32_t most_ = 40;
};
TOPIC(Quests);

}  // namespace LocalWorld
