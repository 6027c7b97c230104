/*
 * Runs the battles against bosses and ranks people by the points they make there. A start handler
 * checks the request, describes the battle as a Hunt and gives it to Begin; when the fight ends,
 * OnEnd writes the result into the player's BossRecord and sends what he has reached. The rankings
 * join these records with points worked out for the residents. RecordOf has to be used wherever a
 * record is changed or shown to its owner, because it clears what is out of date. For legends, a
 * party first gathers its wish and its formations in two maps, which live as long as this topic.
 */
#include <algorithm>
#include <utility>

#include "localworld/Days.h"
#include "localworld/Fight.h"
#include "localworld/Rankings.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/AreaBossClearRewardData.h"
#include "masterdata/AreaBossDifficultyData.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/DailyBossAchievedRewardData.h"
#include "masterdata/DailyBossData.h"
#include "masterdata/DailyBossDifficultyData.h"
#include "masterdata/DailyBossRewardData.h"
#include "masterdata/DailyBossScheduleData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/DropData.h"
#include "masterdata/DropItemData.h"
#include "masterdata/LegendaryBossAchiRewardData.h"
#include "masterdata/LegendaryBossData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/Rows.h"
#include "protocol/contents_reward_type.h"
#include "protocol/dailyboss_playerdata_struct.h"
#include "protocol/dailyboss_ranking_guilddata_struct.h"
#include "protocol/dailyboss_ranking_userdata_struct.h"
#include "protocol/enum_battle_content_type.h"
#include "protocol/enum_bosschallenge_multiplay_mode.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_legendaryboss_team_member_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/legendaryboss_playerdata_struct.h"
#include "protocol/legendaryboss_ranking_guilddata_struct.h"
#include "protocol/legendaryboss_ranking_teamdata_struct.h"
#include "protocol/legendaryboss_ranking_userdata_struct.h"
#include "protocol/legendaryboss_team_member_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/result_item_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Bosses that are fought for points: that of the day and that of the week alone, legends also with one's party. People
// of this world have fought them all.
class Bosses : public Topic {
public:
    explicit Bosses(Players& players) : Topic(players, "boss") {
        using Server = DispatcherServer;
        On(&Server::C2A_request_dailyboss_playerdata, &Bosses::OnDaily);
        On(&Server::C2A_request_dailyboss_battlestart_customteam, &Bosses::OnDailyStart);
        On(&Server::C2A_request_dailyboss_add_trylimit, &Bosses::OnAddTry);
        On(&Server::C2A_request_dailyboss_user_ranking_range, &Bosses::OnRange<List::Players>);
        On(&Server::C2A_request_dailyboss_user_ranking_select, &Bosses::OnSelect<List::Players>);
        On(&Server::C2A_request_dailyboss_guild_ranking_range, &Bosses::OnRange<List::Guilds>);
        On(&Server::C2A_request_dailyboss_guild_ranking_select, &Bosses::OnSelect<List::Guilds>);
        On(&Server::C2A_request_legendaryboss_playerdata, &Bosses::OnLegend);
        On(&Server::C2A_request_legendaryboss_team_ranking_range, &Bosses::OnLegendTeams);
        On(&Server::C2A_request_legendaryboss_user_ranking_range, &Bosses::OnRange<List::LegendPlayers>);
        On(&Server::C2A_request_legendaryboss_user_ranking_select, &Bosses::OnSelect<List::LegendPlayers>);
        On(&Server::C2A_request_legendaryboss_guild_ranking_range, &Bosses::OnRange<List::LegendGuilds>);
        On(&Server::C2A_request_legendaryboss_guild_ranking_select, &Bosses::OnSelect<List::LegendGuilds>);
        On(&Server::C2A_request_legendaryboss_begin_ready, &Bosses::OnBeginReady);
        On(&Server::C2A_request_legendaryboss_teamdata, &Bosses::OnTeamData);
        On(&Server::C2A_request_legendaryboss_use_formation, &Bosses::OnUseFormation);
        On(&Server::C2A_request_legendaryboss_change_status, &Bosses::OnChangeStatus);
        On(&Server::C2A_request_legendaryboss_battlestart, &Bosses::OnLegendStart);
        players.OnPrize.Add(this, &Bosses::OnPrize);
        LineForConnected("day", "another day begins: everybody may try anew", &Bosses::BeginDay);
        RefuseLine("no battle against a boss begins any more");
    }

private:
    using Status = enum_legendaryboss_team_member_status;

    using Key = std::uint32_t;  // of a ranking: a schedule's code, or a legend's own
    // Gives the record as it stands today, creating an empty one at the first use. If its term is
    // over, everything in it goes, the best points too; if just the day has changed, the best
    // points stay and only the tries and the bought ones return to zero.
    static BossRecord& RecordOf(Player& player, Key key, Term term) {
        player.NoteToday();  // what belongs to a day or week before is kept for its reward
        BossRecord& record = player.bosses[key];
        // Has to be asked before the day is noted below, since it needs the day on which the
        // record was last used.
        if (Days().IsOver(term, record.day))
            record = {};
        if (Days().NoteToday(record.day))
            record.tries = record.bought = 0;
        return record;
    }
    static BossRecord& RecordOf(Player& player, const NorwendData::DailyBossScheduleData& schedule) {
        return RecordOf(player, schedule.code, TermOfBoss(schedule.code));
    }

    // ---- Of the day and the week

    static Ptr<const NorwendData::DailyBossScheduleData> ScheduleOf(std::uint32_t type) {
        // Type 0 means the boss of the day, any other type that of the week. Both ends of the time
        // span belong to it, and if several rows fit, the last one is taken. Without a fitting row
        // the result is null.
        const std::uint64_t now = NowInSeconds();
        Ptr<const NorwendData::DailyBossScheduleData> found;
        for (const auto& row : WorldTables().DailyBossScheduleTable)
            if ((TermOfBoss(row.code) == Term::Week) == (type != 0) && row.beginAt <= now && now <= row.endAt)
                found = &row;
        return found;
    }
    // The pointer leads into the table itself, so the table has to outlive it; null means that no
    // row has this code.
    template <class Table>
    static auto RowOf(const Table& table, std::uint32_t code) {
        const auto found = std::find_if(table.begin(), table.end(), [=](const auto& row) { return row.code == code; });
        return found == table.end() ? nullptr : &*found;
    }
    void OnDaily(Player& player, std::uint32_t type) {
        const auto schedule = ScheduleOf(type);
        dailyboss_playerdata_struct data;
        // Without a schedule the client still gets an answer, with empty data.
        if (schedule) {
            const BossRecord& record = RecordOf(player, *schedule);
            data = {schedule->dailybosscode, record.tries, record.bought, record.best, record.best};
        }
        player.sender.A2C_response_dailyboss_playerdata(0, data);
    }
    void OnDailyStart(Player& player, std::uint32_t type, std::uint32_t difficulty,
                      const battleformation_struct& team) {
        const auto answer = [&](std::uint32_t result) { player.sender.A2C_response_dailyboss_battlestart(result); };
        const auto schedule = ScheduleOf(type);
        // A refusal by the operator's line looks to the client as if no boss were scheduled.
        if (!schedule || refuses_)
            return answer(enum_result_state::error_dailyboss_no_schedule);
        const auto boss = RowOf(WorldTables().DailyBossTable, schedule->dailybosscode);
        BossRecord& record = RecordOf(player, *schedule);
        // Only the boss of the day is limited. With a tryLimit of 3 and one bought, the fourth
        // start passes, because 3 is less than 4, and the fifth is refused. Tries against the boss
        // of the week are counted without being tested.
        if (!type && record.tries >= boss->tryLimit + record.bought)
            return answer(enum_result_state::error_dailyboss_limit_trycount);
        for (const auto& row : WorldTables().DailyBossDifficultyTable)
            if (row.code == boss->code && row.difficulty == difficulty) {
                // Spent only once the difficulty is found, so a request for an unknown one costs
                // no try. The client hears of the success before the fight begins.
                ++record.tries;
                answer(0);
                return Begin({{&player, team}}, {.key = schedule->code,
                                                 .battle = row.battleCode,
                                                 .seconds = static_cast<double>(row.limitTime),
                                                 .rate = row.pointRate,
                                                 .term = TermOfBoss(schedule->code),
                                                 .boss = boss->code,
                                                 .difficulty = difficulty});
            }
        answer(enum_result_state::error_dailyboss_mastercode);
    }
    void OnAddTry(Player& player) {
        const auto schedule = ScheduleOf(0);
        const auto boss = schedule ? RowOf(WorldTables().DailyBossTable, schedule->dailybosscode) : nullptr;
        // The test for the boss also covers a missing schedule, because boss is null then; so it
        // has to stand before the schedule is read. The limit is tested before anything is paid.
        if (!boss || RecordOf(player, *schedule).bought >= boss->tryLimitExtra)
            return player.sender.A2C_response_dailyboss_add_trylimit(
                enum_result_state::error_dailyboss_limit_add_limitcount, 0);
        const auto price = static_cast<std::uint32_t>(WorldSetting("DIRECTBUY_SHOPCODE_DAILYBOSS_EXTRACOUNT", 1));
        if (!player.belongings.Take(Norwend::Zoz::DataUtility::TokenToCode(enum_item_code_token::stone), price))
            return player.sender.A2C_response_dailyboss_add_trylimit(enum_result_state::error_shop_price_less, 0);
        // The same record as above, so the answer carries the count that includes the new try.
        player.sender.A2C_response_dailyboss_add_trylimit(0, ++RecordOf(player, *schedule).bought);
    }

    // ---- The battle

    static constexpr Key kChallenges = 4'000'000'000;  // nobody is ranked there
    // Everything about a battle that is needed again when it ends. The callbacks of the fight keep
    // copies of it, so it should hold plain values and no pointers to things that may go away.
    struct Hunt {
        // Area bosses are moved up by kChallenges, so that they can't collide with schedules and
        // legends in a player's records: boss 12 has the key 4'000'000'012. With 32 bits this
        // leaves room for codes up to 294'967'295.
        Key key = 0;
        // Zero means that there is no such battle; OnLegendStart refuses it.
        std::uint32_t battle = 0;
        double seconds = 0;
        float rate = 1;
        bool isLegend = false;
        Term term = Term::Ever;  // for which its points count
        std::uint32_t boss = 0, difficulty = 0;
    };
    // Hands the fight its callbacks. They capture the hunt by copy, because the caller's one is
    // often a temporary that is gone long before the fight ends; a captured reference would
    // dangle.
    void Begin(const FightTeams& teams, const Hunt& hunt) {
        BeginFight(
            players, teams,
            {.code = hunt.battle,
             .ends = [=, this](Player& player, const Fight& fight, bool isWon) { OnEnd(player, fight, isWon, hunt); },
             .isForPoints = hunt.key < kChallenges,
             .limit = hunt.seconds,
             .showsClock =
                 [hunt](auto& to, const FightClock& clock, bool isNew) {
                     using To = FightClock::Sender;
                     // Challenges are marked as legends too, so they share these clock messages.
                     if (hunt.isLegend)
                         clock.Tell(to, isNew, &To::A2C_legendaryboss_timer_set, &To::A2C_legendaryboss_timer_start,
                                    &To::A2C_legendaryboss_timer_pause);
                     else
                         clock.Tell(to, isNew, &To::A2C_dailyboss_timer_set, &To::A2C_dailyboss_timer_start,
                                    &To::A2C_dailyboss_timer_pause);
                 },
             .returns = [hunt](const Fight& fight) { return StateOf(fight, hunt); }});
    }
    // Of a legend the player has points, of others the harm that clients make points of.
    static battle_player_return_struct StateOf(const Fight& fight, const Hunt& hunt) {
        using Content = enum_battle_content_type;
        battle_player_return_struct state{.score_target_code = hunt.boss, .difficulty = hunt.difficulty};
        // A challenge has isLegend set as well, so the key has to tell the two apart; testing
        // isLegend alone would report both as the same content.
        state.content_type = !hunt.isLegend            ? Content::dailyboss
                             : hunt.key >= kChallenges ? Content::bosschallenge
                                                       : Content::legendaryboss;
        // A rate of 1 leaves the harm as it is. OnEnd applies the real rate for the ranking.
        state.damage_point = fight.Points(hunt.isLegend ? hunt.rate : 1);
        return state;
    }
    // Writes down the result of one player. The record is opened through RecordOf again, because a
    // day or a term may have ended during the battle.
    void OnEnd(Player& player, const Fight& fight, bool isWon, const Hunt& hunt) {
        // These go to the client as 0, 1 and 2, so their order is part of the message.
        enum { kWin, kLose, kTimeUp };
        BossRecord& record = RecordOf(player, hunt.key, hunt.term);
        // Read before the record changes, since the client is told the old best beside the new
        // points.
        const std::uint64_t before = record.best;
        const bool isFelled = hunt.term == Term::Week && isWon;  // which counts as its whole health
        // Multiplied as double and then cut to a whole number: a damage of 1001 at a rate of 1.5
        // gives 1501 points.
        const auto points = isFelled ? static_cast<std::uint64_t>(static_cast<double>(fight.Damage(false)) * hunt.rate)
                                     : fight.Points(hunt.rate);
        // A win counts first, even if the time has run out as well.
        const std::uint32_t result = isWon ? kWin : fight.IsTimeUp() ? kTimeUp : kLose;
        record.best = std::max(before, points);
        // The time belongs to the best points, so it is replaced only together with them. Equal
        // points keep the earlier time.
        if (points > before)
            record.milliseconds = fight.Milliseconds();
        // The exchange returns whether he had felled this boss before and marks it as felled in
        // the same step. So the first win passes false and brings the extra reward, and later ones
        // pass true.
        if (isWon && hunt.key >= kChallenges)
            GiveDrops(player, hunt, std::exchange(record.isFelled, true));
        // Gets the best points, not those of this battle, so a weaker attempt takes no step away.
        SendReached(player, hunt, record.best);
        if (hunt.isLegend)
            return player.sender.A2C_legendarybossbattle_result(result, before, points);
        player.sender.A2C_dailybossbattle_result(result, before, points);
        // Reached only for bosses of the day and the week, since legends have returned above; it
        // counts whether he won or lost.
        players.OnDeed.Raise(player, quest_clear_type::play_dailyboss, 0, 1);
    }

    // Turns the reward rows of the boss into steps of points and items, then calls the function of
    // the same name in the namespace. The qualified name is needed there, because this member
    // hides the other one.
    static void SendReached(Player& player, const Hunt& hunt, std::uint64_t best) {
        const auto& tables = WorldTables();
        std::vector<ScoreStep> steps;
        if (hunt.isLegend) {
            const auto boss = Norwend::Zoz::FirstRow(tables.PartialData->LegendaryBossTable,
                                                     &NorwendData::LegendaryBossData::legendaryBossCode, hunt.key);
            for (const auto& row : tables.PartialData->LegendaryBossAchiRewardTable)
                if (boss && row.rewardCode == boss->achievedRewardCode) {
                    steps.push_back({row.score});
                    // The two arrays run side by side: the count at a place belongs to the code at
                    // the same place.
                    for (std::size_t i = 0; i < row.itemCodes.size(); ++i)
                        AddTo(steps.back().rewards, row.itemCodes[i], row.itemCounts[i]);
                }
            return LocalWorld::SendReached(player, ScoreList::Legend, hunt.key, best, steps,
                                           "For your points against a legend");
        }
        // The key here is the code of a schedule, so the boss, and through it the rewards, is
        // reached in two steps. If either is missing, nothing is sent.
        const auto schedule = RowOf(tables.DailyBossScheduleTable, hunt.key);
        const auto boss = schedule ? RowOf(tables.DailyBossTable, schedule->dailybosscode) : nullptr;
        if (!boss)
            return;
        for (const auto& row : WorldTables2().dailyBossAchievedRewardTable.Find(boss->achievedRewardCode)) {
            steps.push_back({row.score});
            for (const auto& item : row.rewardItems)
                AddTo(steps.back().rewards, item.itemCode, item.count);
        }
        LocalWorld::SendReached(player, ScoreList::BossOfTheWeek, hunt.key, best, steps,
                                "For your points against the boss of the week");
    }
    // The client shows them once he is back in the field.
    static void GiveDrops(Player& player, const Hunt& hunt, bool again) {
        // Two lists are filled side by side: one is shown to the client, the other is given to the
        // player. Whatever is added to one has to be added to the other.
        std::vector<result_item_struct> got;
        StackItems rewards;
        for (const std::uint64_t drop : WorldTables().BattleTable.Find(hunt.battle)->dropCodes)
            if (const auto row = WorldTables().DropTable.Find(drop))
                for (const auto& item : row->items) {
                    // Nothing is left to chance: each item of a drop comes, and with its highest
                    // count.
                    got.push_back({item.code, item.countMax});
                    AddTo(rewards, item.code, item.countMax);
                }
        // Taking kChallenges off again gives the boss's own code, 12 for the key 4'000'000'012.
        // These items come on top of the drops, at the first win only.
        if (const auto first = WorldTables().PartialData2->AreaBossClearRewardTable.Find(hunt.key - kChallenges);
            first && !again)
            for (const auto& item : first->allItems) {
                got.push_back({item.itemCode, item.count});
                AddTo(rewards, item.itemCode, item.count);
            }
        GiveRewards(player, rewards);
        player.sender.A2C_bosschallenge_dropitem_result(got);
    }

    // ---- Rankings, with the people of this world

    Ranking PeopleFor(Key key) {
        // The factor for a level has to stay above 612, the largest remainder, so that a higher
        // level beats a lower one. At level 50 a resident with the id 7 has 31'000 + 700 % 613 =
        // 31'087 points for the key 100. Level 50 ends at 31'612 and level 51 begins at 31'620. As
        // nothing is random, the same key gives the same points at each request.
        constexpr std::uint64_t kOfALevel = 620, kSlow = 45'000;
        Ranking places =
            PlacesOfResidents(players, [=](const Resident& one) { return one.level * kOfALevel + one.id * key % 613; });
        // Higher levels are quicker: 47'000 at level 50, 145'000 at level 1. This needs levels
        // above zero and a list that still holds residents only, because each id is looked up
        // among them.
        for (Place& place : places)
            place.milliseconds = kSlow + 100'000 / FindResident(place.id)->level;
        return places;
    }
    Ranking PlayersFor(Key key, Term term) {
        Ranking places = PeopleFor(key);
        for (const Player* one : players.Connected()) {  // whoever looks at them changes nothing
            const auto record = one->bosses.find(key);
            // A record may still hold points of a term that is over, because it is cleared only
            // when RecordOf opens it; so the term is tested here too. Whoever has no points isn't
            // listed.
            if (record != one->bosses.end() && record->second.best && !Days().IsOver(term, record->second.day))
                places.push_back(PlaceFor(players, one->id, record->second.best, record->second.milliseconds));
        }
        return Ranked(places);
    }
    // For his own place, and for that of his guild.
    void OnPrize(Player& player, const Ended& ended, StackItems& prizes) {
        // Other kinds of prizes leave the schedule null, and through it the boss, so they end at
        // the test below.
        const auto schedule = ended.type == contents_reward_type::dailyboss
                                  ? RowOf(WorldTables().DailyBossScheduleTable, ended.code)
                                  : nullptr;
        const auto boss = schedule ? RowOf(WorldTables().DailyBossTable, schedule->dailybosscode) : nullptr;
        if (!boss)
            return;
        // Both ends of a range belong to it: a row from 2 to 5 rewards rank 2 as well as rank 5.
        // Boss and guild rewards come from the same table under different codes.
        const auto add = [&](std::uint32_t rewards, std::uint32_t rank) {
            for (const auto& row : WorldTables().DailyBossRewardTable.Find(rewards))
                if (row.rankBegin <= rank && rank <= row.rankEnd)
                    for (const auto& item : row.rewardItems)
                        AddTo(prizes, item.itemCode, item.count);
        };
        // Ranked by the points handed over with the ended term, not by his record, which may
        // already belong to the next one. Only residents stand beside him; other connected players
        // aren't counted.
        Ranking places = PeopleFor(ended.code);
        // He has to be the last one added, because his guild is read from the back of the list
        // below.
        places.push_back(PlaceFor(players, player.id, ended.points));
        add(boss->rewardCode, RankOf(player.id, Ranked(places)));
        add(boss->guildRewardCode, RankOf(places.back().guild.guild_id, GuildsOf(places)));
    }
    // Fills any kind of row: each test asks at compile time whether the row type has the field, so
    // one function serves players, guilds and teams. A renamed field would be left empty without
    // an error.
    template <class Row>
    static std::vector<Row> RowsOf(const Ranking& places) {
        std::vector<Row> rows;
        for (const Place& place : places) {
            Row& row = rows.emplace_back();
            row.rank = place.rank;
            row.damagepoint = place.points;
            if constexpr (requires { row.guildinfo; })
                row.guildinfo = place.guild;
            if constexpr (requires { row.accountid; }) {
                row.accountid = place.id;
                row.name = place.name;
            }
            // Each team on the list is a single player, with his own time.
            if constexpr (requires { row.members; }) {
                row.cleartime = place.milliseconds;
                row.members = {{place.name, place.guild}};
            }
        }
        return rows;
    }

    // Each list is asked for by ranks, or for those whom the player knows.
    enum class List { Players, Guilds, LegendPlayers, LegendGuilds };
    template <List list>
    Ranking PlacesOn(Key key) {
        // Legends count for a season; for the others the key is a schedule's code, which tells
        // whether it is the day or the week. Guild lists are made from the same ranking of
        // players, so both agree.
        constexpr bool isOfLegend = list == List::LegendPlayers || list == List::LegendGuilds;
        const Ranking places = PlayersFor(key, isOfLegend ? Term::Season : TermOfBoss(key));
        return list == List::Guilds || list == List::LegendGuilds ? GuildsOf(places) : places;
    }
    // The last branch stands for LegendGuilds, so a new list needs a branch before it.
    template <List list>
    static void Tell(Player& player, std::uint32_t option, const Ranking& places) {
        auto& to = player.sender;
        if constexpr (list == List::Players)
            to.A2C_response_dailyboss_user_ranking(option, RowsOf<dailyboss_ranking_userdata_struct>(places));
        else if constexpr (list == List::Guilds)
            to.A2C_response_dailyboss_guild_ranking(option, RowsOf<dailyboss_ranking_guilddata_struct>(places));
        else if constexpr (list == List::LegendPlayers)
            to.A2C_response_legendaryboss_user_ranking(option, RowsOf<legendaryboss_ranking_userdata_struct>(places));
        else
            to.A2C_response_legendaryboss_guild_ranking(option, RowsOf<legendaryboss_ranking_guilddata_struct>(places));
    }
    template <List list>
    void OnRange(Player& player, Key key, std::uint32_t option, std::uint32_t begin, std::uint32_t end) {
        Tell<list>(player, option, Part(PlacesOn<list>(key), begin, end));
    }
    template <List list>
    void OnSelect(Player& player, Key key, std::uint32_t option, const std::vector<std::uint32_t>& ids) {
        Tell<list>(player, option, Chosen(PlacesOn<list>(key), ids));
    }

    void OnLegendTeams(Player& player, std::uint32_t key, std::uint32_t option, std::uint32_t begin,
                       std::uint32_t end) {
        using Team = legendaryboss_ranking_teamdata_struct;
        const Ranking places = PlayersFor(key, Term::Season);
        // His own row is sent whichever part he asks for; if he has no points yet, it is an empty
        // one.
        const auto own = RowsOf<Team>(Chosen(places, {player.id}));
        player.sender.A2C_response_legendaryboss_team_ranking_range(option, own.empty() ? Team() : own.front(),
                                                                    RowsOf<Team>(Part(places, begin, end)));
    }

    // ---- Legends. A party gets ready together; its leader chooses.

    struct Wish {
        // A boss of zero means that nothing has been chosen; MembersOf relies on it.
        std::uint32_t boss = 0, difficulty = 0, mode = 0;
    };
    struct Readiness {
        std::uint32_t status = Status::ready_wait;
        battleformation_struct team;
    };
    // OnBeginReady clears the wishes of the whole party before it sets one, and the start of the
    // battle removes the starter's.
    std::map<std::uint32_t, Wish> wishes_;          // by who leads
    // Looking somebody up creates an entry that waits with an empty formation, so nobody has to be
    // entered beforehand.
    std::map<std::uint32_t, Readiness> readiness_;  // by player

    void OnLegend(Player& player, std::uint32_t boss) {
        player.sender.A2C_response_legendaryboss_playerdata(0, {boss, RecordOf(player, boss, Term::Season).best});
    }
    // Without a party he is alone with himself. Otherwise the list of connected players is copied
    // and thinned out, so members who are away don't appear.
    std::vector<Player*> PartyOf(Player& player) const {
        if (!player.party)
            return {&player};
        auto party = players.Connected();
        std::erase_if(party, [&](const Player* one) { return one->party != player.party; });
        return party;
    }
    // One member's wish holds for the whole party, whoever of them asks; the first one found is
    // taken.
    Wish WishOf(Player& player) {
        for (const Player* one : PartyOf(player))
            if (const auto found = wishes_.find(one->id); found != wishes_.end())
                return found->second;
        return {};
    }
    std::vector<legendaryboss_team_member_struct> MembersOf(Player& player) {
        std::vector<legendaryboss_team_member_struct> members;
        for (Player* one : PartyOf(player)) {
            const Readiness& readiness = readiness_[one->id];
            auto& member = members.emplace_back();
            member.accountid = one->id;
            // As long as nothing is chosen, everybody is shown as blank, whatever status is
            // stored. The conversion gives both branches the same type.
            member.status = WishOf(player).boss ? readiness.status : std::uint32_t{Status::blank};
            member.formation.formation_code = readiness.team.formation_code;
            // Serials that the player no longer owns are skipped, so the list may be shorter than
            // the formation.
            for (const auto& slot : readiness.team.slots)
                if (const auto* character = one->belongings.FindCharacter(slot.serial))
                    member.formation.characters.push_back({character->code, character->level.level});
        }
        return members;
    }
    // Everybody gets the whole state, not just the change, so it has to be called after the maps
    // are updated.
    void TellParty(Player& player) {
        const Wish wish = WishOf(player);
        for (Player* one : PartyOf(player))
            one->sender.A2C_update_legendaryboss_teamdata(wish.boss, wish.difficulty, MembersOf(player), wish.mode);
    }
    // A new choice replaces any earlier one in the party and makes everybody confirm again.
    // Formations stay, so nobody has to pick his team twice.
    void OnBeginReady(Player& player, std::uint32_t boss, std::uint32_t difficulty, std::uint32_t mode) {
        for (const Player* one : PartyOf(player)) {
            wishes_.erase(one->id);
            readiness_[one->id].status = Status::ready_wait;
        }
        wishes_[player.id] = {boss, difficulty, mode};
        TellParty(player);
    }
    void OnTeamData(Player& player) {
        const Wish wish = WishOf(player);
        player.sender.A2C_response_legendaryboss_teamdata(wish.boss, wish.difficulty, MembersOf(player), wish.mode);
    }
    void OnUseFormation(Player& player, const battleformation_struct& team) {
        readiness_[player.id].team = team;
        TellParty(player);
    }
    void OnChangeStatus(Player& player, std::uint32_t status) {
        readiness_[player.id].status = status;
        TellParty(player);
    }
    void OnLegendStart(Player& player, std::uint32_t boss, std::uint32_t difficulty, bool isChallenge,
                       std::uint32_t mode) {
        // Whoever starts the battle comes first, and his own status isn't asked: starting it is
        // his consent.
        FightTeams teams{{&player, readiness_[player.id].team}};
        bool areReady = !refuses_;
        for (Player* one : PartyOf(player))
            if (one != &player && one->isInField) {  // nobody is led away from his cards
                // One member in the field who isn't ready stops the battle for all. Of a party of
                // three with one outside the field, the other two can start once the second is
                // ready.
                areReady &= readiness_[one->id].status == Status::ready;
                teams.emplace_back(one, readiness_[one->id].team);
            }
        // An unknown boss or difficulty gives an empty Hunt, whose battle of zero is refused below
        // together with a party that isn't ready.
        const auto hunt = isChallenge ? ChallengeOf(boss, difficulty, mode) : LegendOf(boss, difficulty);
        if (!areReady || !hunt.battle)
            return player.sender.A2C_response_legendaryboss_battlestart(enum_result_state::error_dailyboss_unkown, boss,
                                                                        difficulty);
        // Everybody who takes part is told before the fight begins, not only the one who asked.
        for (const auto& [one, team] : teams)
            one->sender.A2C_response_legendaryboss_battlestart(0, boss, difficulty);
        wishes_.erase(player.id);
        Begin(teams, hunt);
    }
    template <class Table>
    static auto DifficultyOf(const Table& table, std::uint32_t boss, std::uint32_t difficulty) {
        const auto found = std::find_if(table.begin(), table.end(), [=](const auto& row) {
            return row.legendaryBossCode == boss && row.difficulty == difficulty;
        });
        return found == table.end() ? nullptr : &*found;
    }
    // The values are given by position, so they have to follow the order of the fields in Hunt; a
    // field put in between would shift them.
    static Hunt LegendOf(std::uint32_t boss, std::uint32_t difficulty) {
        const auto row = DifficultyOf(WorldTables().PartialData->LegendaryBossDifficultyTable, boss, difficulty);
        return row ? Hunt{boss,
                          row->battleCode,
                          static_cast<double>(row->limitTime),
                          row->pointRate,
                          true,
                          Term::Season,
                          boss,
                          difficulty}
                   : Hunt();
    }
    // Few are enough for an easier battle.
    static Hunt ChallengeOf(std::uint32_t boss, std::uint32_t difficulty, std::uint32_t mode) {
        using Mode = enum_bosschallenge_multiplay_mode;
        const auto row = DifficultyOf(WorldTables().PartialData2->AreaBossDifficultyTable, boss, difficulty);
        if (!row)
            return {};
        // Any mode besides solo and duo gets the battle for a full party.
        const std::uint32_t battle = mode == Mode::solo  ? row->battleCodeSolo
                                     : mode == Mode::duo ? row->battleCodeDuo
                                                         : row->battleCode;
        // The rate stays at 1 and the term at Ever, as Hunt sets them; the key from kChallenges on
        // makes OnEnd give drops.
        return {.key = kChallenges + boss,
                .battle = battle,
                .seconds = static_cast<double>(row->limitTime),
                .isLegend = true,
                .boss = boss,
                .difficulty = difficulty};
    }

    // Resets the same two counts as a new day does in RecordOf, for every record at once; best
    // points and first wins stay.
    void BeginDay(Player& player) {
        for (auto& [key, record] : player.bosses)
            record.tries = record.bought = 0;
    }
};
TOPIC(Bosses);

}  // namespace LocalWorld
