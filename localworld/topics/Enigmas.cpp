/*
 * Keeps how far the guilds have come in areas they clear together during a season, and answers the
 * clients' requests about it. Progress comes in through OnDeed for players and HelpIn for
 * residents; both call Advance, which lets Fell change the guild's Run, stores everything, and
 * tells the guild's players inside. The shared state is seasons_, one Season by guild id, and it
 * has to be reached through Of, which loads the kept record and fills in a new guild's past first.
 * EndSeason turns the seasons into results and rewards and clears them, so references from Of must
 * not be held across it.
 */
#include <algorithm>
#include <cmath>

#include "engine/Contains.h"
#include "engine/Log.h"
#include "localworld/Days.h"
#include "localworld/OwnFlags.h"
#include "localworld/Packing.h"
#include "localworld/Residents.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/EnigmaCharacterBuffData.h"
#include "masterdata/EnigmaData.h"
#include "masterdata/EnigmaOrderData.h"
#include "masterdata/EnigmaRankRewardData.h"
#include "masterdata/EnigmaScoreRewardData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "protocol/area_data_struct.h"
#include "protocol/enigma_area_initialize_struct.h"
#include "protocol/enigma_battle_notify_struct.h"
#include "protocol/enigma_board_message_struct.h"
#include "protocol/enigma_guild_ranking_struct.h"
#include "protocol/enigma_history_account_struct.h"
#include "protocol/enigma_history_struct.h"
#include "protocol/enigma_player_ranking_struct.h"
#include "protocol/enigma_progress_information_struct.h"
#include "protocol/enigma_score_information_struct.h"
#include "protocol/enigma_status_information_struct.h"
#include "protocol/enigma_treasure_information_struct.h"
#include "protocol/enigma_world_result_information_struct.h"
#include "protocol/enum_enigma_history_icon.h"
#include "protocol/enum_enigma_order_state.h"
#include "protocol/enum_guild_auth_level.h"
#include "protocol/enum_result_state.h"
#include "protocol/quest_clear_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Icon = enum_enigma_history_icon;

// ---- What there is to do, the same in each Enigma

namespace {

// Allies have kEcho at all times and gain kTailwind once guard 1 is down; enemies have kBarnacles
// until guard 2 is down. Passives works this out anew from the run, so it is not stored.
constexpr std::uint32_t kTailwind = 6001, kBarnacles = 6002, kEcho = 6003;  // passive effects

// Who waits there. It falls once so many of its kind have been beaten.
struct Guard {
    // The index counts from 1, so a guard is found at kGuards[index - 1]; 0 is no valid index.
    std::uint32_t index, home;  // its place in the block's table, and who of a dungeon it is
    float x, z;                 // where it stands
    std::uint64_t kind;
    std::uint32_t count, score;  // for each
    const char *one, *many;
    std::uint32_t chest;  // that it has watched over, of 3 kinds
};
// Rows must stay in the order of their index, since IsDown, HomeOf and Orders pick them by
// position. The eight Mosslings bring 8 * 40 = 320 points, and Fell adds 500 for the last of them,
// or 2000 where the guard is the core.
constexpr Guard kGuards[] = {{1, 21, -26, 18, 610000001, 8, 40, "a Mossling", "Mosslings", 1},
                             {2, 22, 24, 22, 610000002, 6, 60, "an Ember Fox", "Ember Foxes", 2},
                             {3, 23, 14, -34, 610000003, 4, 100, "a Tide Crab", "Tide Crabs", 3}};
// The clock stands in halls below the ground, which are smaller than the open land of the others.
struct Home {
    float x, z;
    // Shifts both coordinates towards zero whatever their sign: {-26, 18}.Before(9, 6) is {-17,
    // 12}. It does not stop at zero, so a shift must be smaller than the coordinate, as it is for
    // the places in both tables.
    Home Before(float aside, float ahead) const {  // towards the middle
        return {x - std::copysign(aside, x), z - std::copysign(ahead, z)};
    }
};
// Gives the place of a guard in a certain Enigma. Enter and Write both ask here, so that the area
// and the map in the history agree.
Home HomeOf(const Guard& guard, std::uint32_t enigma) {
    constexpr std::uint32_t kClock = 1;
    // In the order of kGuards, one place for each guard.
    constexpr Home kInTheHalls[] = {{-17, 18}, {17, 17}, {14, -14}};
    return enigma == kClock ? kInTheHalls[guard.index - 1] : Home{guard.x, guard.z};
}
// The first is the index of the guard whose fall closes an Enigma; the second is the life shown
// for each one still to beat, so two Ember Foxes left of six are 2000 of 6000.
constexpr std::uint32_t kCore = 3, kLife = 1000;  // what each of them adds to it

struct Task {
    // The guard is an index into kGuards counted from 1, and the minutes run from the first start
    // of the guild, not from that of each player.
    std::uint32_t code, guard, count, minutes;  // 0: no limit
};
// Task 3 wants one Tide Crab within 30 minutes; the others have no limit. Orders sets passives on
// the first two by position, so new tasks belong at the end.
constexpr Task kTasks[] = {{1, 1, 4, 0}, {2, 2, 5, 0}, {3, 3, 1, 30}};

const auto& Tables() {
    return *WorldTables().PartialData;
}

// How far a guild is in one Enigma.
struct Run {
    // May grow beyond the guard's count, since beating more of them still scores. Left does the
    // capping.
    std::map<std::uint32_t, std::uint32_t> felled;  // by guard
    // Holds the bonuses for fallen guards and finished tasks too, credited to whoever brought them
    // about.
    std::map<std::uint32_t, std::uint32_t> earned;  // by account
    std::vector<std::uint32_t> achieved;            // tasks
    // Entries are added at the end and none is taken out, which keeps an entry's index equal to
    // its position plus one.
    std::vector<enigma_history_struct> history;
    std::uint64_t began = 0;  // when somebody came for the first time
    // Set by Advance to one minute after the core has fallen. It stays 0 while the run is open,
    // and also when it is skipped.
    std::uint64_t closes = 0;
    bool isSkipped = false;

    // The cap matters because the numbers are unsigned: with 10 felled of 8 the plain difference
    // would wrap to a huge number instead of 0.
    std::uint32_t Left(const Guard& guard) const {
        const auto found = felled.find(guard.index);
        return found == felled.end() ? guard.count : guard.count - std::min(guard.count, found->second);
    }
    // Takes an index from 1 to 3, without a check.
    bool IsDown(std::uint32_t guard) const { return !Left(kGuards[guard - 1]); }
    // Skipping closes a run just as the fall of the core does, and so opens the next Enigma in
    // OnTop.
    bool IsClosed() const { return IsDown(kCore) || isSkipped; }
    // Summed whenever it is asked for, so there is no second total that could drift from what the
    // accounts have earned.
    std::uint32_t Score() const {
        std::uint32_t score = 0;
        for (const auto& [account, points] : earned)
            score += points;
        return score;
    }
    template <class Pack>
    void Keep(Pack& pack) {
        // This order is the kept format. Moving, adding or removing a field makes records that
        // were stored before unreadable, and Load then begins with no seasons.
        pack(felled, earned, achieved, history, began, closes, isSkipped);
    }
};
using Chests = std::map<std::uint32_t, std::uint32_t>;  // how many, by kind
std::vector<enigma_treasure_information_struct> Told(const Chests& chests) {
    std::vector<enigma_treasure_information_struct> treasures;
    for (const auto& [kind, count] : chests)
        treasures.push_back({kind, count});
    return treasures;
}
// And in the season.
struct Season {
    // Looking up a code with [] creates an empty run, which is open, has no score and has not
    // begun. Readers such as OnTop rely on that instead of testing for it.
    std::map<std::uint32_t, Run> runs;  // by Enigma
    Chests chests;
    std::vector<enigma_board_message_struct> board;
    // Source of message ids. It keeps rising when messages are erased, so that an id is not given
    // twice within a season.
    std::uint32_t written = 0;

    std::uint32_t Score() const {
        std::uint32_t score = 0;
        for (const auto& [code, run] : runs)
            score += run.Score();
        return score;
    }
    template <class Pack>
    void Keep(Pack& pack) {
        pack(runs, chests, board, written);
    }
};
// What remains of a guild's season after it has been cleared. The number destroyed counts broken
// cores of all guilds together, so it is the same for every guild ranked at that season's end.
struct Result {
    std::uint32_t score = 0, rank = 0, destroyed = 0;
    Chests chests;
    template <class Pack>
    void Keep(Pack& pack) {
        pack(score, rank, destroyed, chests);
    }
};

}  // namespace

// Areas that a guild clears together, one after the other. People of this world help whoever goes there, and have been
// there before.
class Enigmas : public Topic {
public:
    // Requests come first, then events raised by the players object, then the lines. None of them
    // may assume that the record is loaded, which is why they go through Of or call Load
    // themselves.
    explicit Enigmas(Players& players) : Topic(players, "enigma") {
        On(&DispatcherServer::C2A_request_enigma_top_information, &Enigmas::OnTop);
        On(&DispatcherServer::C2A_request_enigma_progress, &Enigmas::OnProgress);
        On(&DispatcherServer::C2A_request_enigma_ranking, &Enigmas::OnRanking);
        On(&DispatcherServer::C2A_request_enigma_result_information, &Enigmas::OnResult);
        On(&DispatcherServer::C2A_request_enigma_history_information, &Enigmas::OnHistory);
        On(&DispatcherServer::C2A_request_enigma_board, &Enigmas::OnBoard);
        On(&DispatcherServer::C2A_request_enigma_board_add, &Enigmas::OnWrite);
        On(&DispatcherServer::C2A_request_enigma_board_delete, &Enigmas::OnErase);
        On(&DispatcherServer::C2A_request_enigma_guild_member, &Enigmas::OnMembers);
        On(&DispatcherServer::C2A_request_enigma_formation, &Enigmas::OnTeam);
        On(&DispatcherServer::C2A_request_update_enigma_formation, &Enigmas::OnChangeTeam);
        On(&DispatcherServer::C2A_request_enigma_start, &Enigmas::OnStart);
        On(&DispatcherServer::C2A_request_skip_enigma, &Enigmas::OnSkip);
        On(&DispatcherServer::C2A_request_enigma_exit_area, &Enigmas::Leave);
        On(&DispatcherServer::C2A_request_instancedungeon_exit, &Enigmas::Leave);  // its guard asks so
        players.OnEnterEnigma.Add(this, &Enigmas::Enter);
        players.OnDeed.Add(this, &Enigmas::OnDeed);
        players.OnLogin.Add(this, &Enigmas::OnLogin);
        LineForConnected("help", "somebody helps everybody who is in an Enigma", &Enigmas::Help);
        LineForAll("tired", "nobody of everybody's team can fight in Enigmas any more", &Enigmas::TireAll);
        Line("end", "the season ends: guilds get their rewards, and the next one begins", &Enigmas::EndSeason);
    }

private:
    // ---- Whose it is

    Season& Of(std::uint32_t guildId) {
        // Loading has to come before the lookup: Load fills seasons_, and empties it when reading
        // fails, which would leave the reference below pointing at nothing.
        if (!isLoaded_)
            Load();
        // The first question about a guild creates its season. The reference stays good while
        // other guilds are added, because a map does not move its entries. Players without a guild
        // share the season under id 0.
        const auto [season, isNew] = seasons_.try_emplace(guildId);
        if (isNew)
            Remember(guildId, season->second);
        return season->second;
    }
    // Gives 0 for an account without a guild, which OnStart and OnDeed take as a reason to do
    // nothing.
    std::uint32_t GuildOf(std::uint32_t account) const {
        const Guild* guild = players.guilds.Of(account);
        return guild ? guild->Id() : 0;
    }
    Season& Of(const Player& player) { return Of(GuildOf(player.id)); }

    // What those whom nobody plays have done before, some minutes after each other.
    void Remember(std::uint32_t guildId, Season& season) {
        Guild* guild = players.guilds.Find(guildId);
        if (!guild)
            return;
        // The invented past starts nine hours ago and moves forward with every deed, so that the
        // history reads in order.
        std::uint64_t time = Now() - 9 * 3600'000ull;
        for (const auto& member : guild->members) {
            if (!FindResident(member.account_id))
                continue;
            // An even account id beats two Mosslings twice; an odd one beats one Ember Fox and
            // then two Mosslings. They pass through Fell like real deeds, so scores, tasks and
            // history fit together.
            for (const std::uint32_t index : {1 + member.account_id % 2, 1u}) {
                Fell(season, 1, member.account_id, kGuards[index - 1], 1 + index % 2, time);
                // Between 20 and 26 minutes by account: id 10 leaves 20 + 3 = 23 minutes after
                // each deed.
                time += (20 + member.account_id % 7) * 60'000;
            }
            // Just the first resident finds the board empty, so a guild gets one such message
            // however many residents it has.
            if (season.board.empty())
                season.board.push_back({++season.written, member.account_id,
                                        "The foxes first, then the crab. Bring somebody who can swim.",
                                        NowInSeconds()});
        }
    }

    // All guilds are kept in this one record, so every Store writes the seasons of all of them.
    static constexpr std::uint32_t kPlace = 0xfffffffe;  // beside the guilds
    void Load() {
        // Set before anything else: NoteToday below may end the season, which asks Of for each
        // guild, and Of would call Load again without end.
        isLoaded_ = true;
        const std::string kept = players.accounts.LoadGame(kPlace);
        std::vector<std::uint32_t> curious;
        try {
            // On the first start there are no bytes, and everything keeps its initial value.
            if (Unpacker unpack(kept); !kept.empty())
                unpack(seasons_, results_, day_, curious);
        } catch (const Norwend::Network::DecodeException& error) {
            Log::Warning(std::string("The Enigmas begin anew, since another version kept them: ") + error.what());
            // Reading may have stopped halfway, so the seasons read until then are dropped as
            // well.
            seasons_.clear();
        }
        // These are the accounts that have not yet looked at the result of the last season.
        // OnResult takes them out one by one.
        players.enigmaResults = {curious.begin(), curious.end()};
        // A season that ended while the program was not running is settled here, after the old
        // seasons have been read and can be ranked.
        NoteToday();
    }
    void Store() {
        Packer pack;
        // The same four in the same order as in Load; a change in one place needs the same change
        // in the other.
        pack(seasons_, results_, day_, players.enigmaResults);
        players.accounts.SaveGame(kPlace, pack.Bytes());
    }

    // The season's end comes by itself, and waits for the next player where nobody is here.
    void NoteToday() {
        // Read before the call below, which is given day_ and may set it.
        const bool isKept = day_ != 0;  // not so by an earlier version
        // EndSeason stores by itself. The other branch saves a day that was noted for the first
        // time, so that a later start can tell whether the season has turned.
        if (Days().NoteToday(day_, Term::Season))
            EndSeason();
        else if (!isKept)
            Store();
    }
    void OnFrame() override {
        // Frames do not cause the loading; until the first login or request there is nothing to
        // compare with the date.
        if (isLoaded_)
            NoteToday();
    }
    // Loading at login also hands over who still has a result to see, before that player asks for
    // anything here.
    void OnLogin() {
        if (!isLoaded_)
            Load();
    }

    // ---- What happens there

    enigma_history_object_struct Mark(std::uint32_t icon, Home where, std::uint32_t direction = 0) const {
        enigma_history_object_struct mark;
        mark.icon = icon;
        mark.pos_dir = {where.x, 1, where.z, direction};
        mark.scale = {1, 1, 1};
        return mark;
    }
    void Write(Run& run, std::uint32_t code, std::uint32_t account, std::uint32_t icon, const std::string& text,
               std::uint32_t score, const Guard& where, std::uint64_t time) {
        // An entry carries a picture of the whole map as it is now, so the run must be changed
        // before this is called. Earlier entries keep the picture of their own time.
        enigma_history_struct entry;
        entry.enigma_code = code;
        entry.index = static_cast<std::uint32_t>(run.history.size() + 1);
        entry.time_stamp = time;
        entry.account_id = account;
        // Account 0 stands for something that happened to the Enigma and not for a person;
        // OnHistory looks up no name for it.
        entry.action = {icon, account, text, static_cast<std::int32_t>(score)};
        auto& map = entry.map_object;
        map.push_back(Mark(Icon::start_point, {-4, -2.5f}));
        for (const Guard& guard : kGuards) {
            const bool isDown = run.IsDown(guard.index), isCore = guard.index == kCore;
            map.push_back(Mark(isCore   ? isDown ? Icon::core_dead : Icon::core_alive
                               : isDown ? Icon::boss_dead
                                        : Icon::boss_alive,
                               HomeOf(guard, code)));
            // The chest is drawn 9 and 6 nearer to the middle: for the crabs in the open at {14,
            // -34} that is {5, -28}, and in the halls at {14, -14} it is {5, -8}.
            map.push_back(Mark(isDown ? Icon::treasure_open : Icon::treasure_close, HomeOf(guard, code).Before(9, 6)));
        }
        // The wall is on the map for as long as any Ember Fox is left.
        if (!run.IsDown(2))
            map.push_back(Mark(Icon::wall_appeared, {4, -18}, 20));
        // Nine in front of the guard along z, so that the two signs do not cover each other: {-26,
        // 18} gives {-26, 9}.
        map.push_back(Mark(Icon::player, HomeOf(where, code).Before(0, 9)));
        run.history.push_back(entry);
    }

    // Starts from 100 and adds ten for each point of BonusHeroes: a result of 2 gives 120, and one
    // Tide Crab then brings 120 points instead of 100.
    static std::uint32_t PercentFor(Player& player, std::uint32_t code) {
        constexpr std::uint32_t kForEach = 10;
        std::vector<characterinformation_struct> team;
        // The first formation is the one that counts. Slots whose serial is not among the player's
        // characters are passed over.
        if (!player.enigmaTeam.formations.empty())
            for (const auto& slot : player.enigmaTeam.formations.front().slots)
                if (const auto* hero = player.belongings.FindCharacter(slot.serial))
                    team.push_back(*hero);
        return 100 + BonusHeroes(team, Tables().EnigmaCharacterBuffTable.Find(code)) * kForEach;
    }
    // Somebody has beaten so many of a guard's people.
    std::uint32_t Fell(Season& season, std::uint32_t code, std::uint32_t account, const Guard& guard,
                       std::uint32_t count, std::uint64_t time, std::uint32_t percent = 100) {
        Run& run = season.runs[code];
        // Taken before the count changes, so that the fall is noticed once. Whoever beats more of
        // them afterwards gets points, but no further chest or bonus.
        const bool wasDown = run.IsDown(guard.index);
        const std::string name = players.NameOf(account);
        // Multiplied before dividing, since 110 / 100 alone would be cut to 1. Three Ember Foxes
        // at 110 percent are 3 * 60 * 110 / 100 = 198.
        std::uint32_t score = count * guard.score * percent / 100;
        // Has to come before Write, which draws the map from this count.
        run.felled[guard.index] += count;
        const std::string whom = count == 1 ? guard.one : std::to_string(count) + " " + guard.many;
        Write(run, code, account, Icon::player, name + " has beaten " + whom + ".", score, guard, time);
        // Adds the points to the score of this deed and writes them as an entry of nobody, one
        // second later, so that the consequence stands behind the deed in time.
        const auto tell = [&](std::uint32_t icon, const std::string& text, std::uint32_t points) {
            score += points;
            Write(run, code, 0, icon, text, points, guard, time + 1000);
        };
        if (!wasDown && run.IsDown(guard.index)) {
            const bool isCore = guard.index == kCore;
            ++season.chests[guard.chest];
            tell(isCore ? Icon::core_dead : Icon::boss_dead,
                 isCore ? "The heart of the Enigma is broken." : "There are no more " + std::string(guard.many) + ".",
                 isCore ? 2000 : 500);
            tell(Icon::treasure_open, name + " has opened its chest.", 0);
        }
        // Reaching the number or jumping over it both count: from 3 to 5 Mosslings finishes the
        // task that wants 4. The code put into achieved keeps it from being finished twice.
        for (const Task& task : kTasks)
            if (task.guard == guard.index && run.felled[guard.index] >= task.count && !IsOver(run, task)) {
                run.achieved.push_back(task.code);
                const auto& row = RowOf(task);
                tell(Icon::order_achieved, "Order complete: " + row.title.Str(), static_cast<std::uint32_t>(row.score));
            }
        // The whole sum goes to one account: the last Mossling at 100 percent brings 40 + 500 =
        // 540, when its task was finished before.
        run.earned[account] += score;
        return score;
    }
    static const NorwendData::EnigmaOrderData& RowOf(const Task& task) {
        // Title and points of a task come from the master data by its code; only the conditions
        // are in kTasks.
        const auto row = Norwend::Zoz::FirstRow(Tables().EnigmaOrderTable,
                                                [&](const auto& order) { return order.code == task.code; });
        return NorwendData::OrEmpty(row);
    }
    static std::uint64_t EndOf(const Run& run, const Task& task) {
        // A time in milliseconds, or 0 for no limit. Thirty minutes are 1,800,000 after the run
        // began.
        return task.minutes ? run.began + task.minutes * 60'000ull : 0;
    }
    // Done, or too late.
    static bool IsOver(const Run& run, const Task& task) {
        // The minutes are tested first because EndOf gives 0 without a limit, and 0 lies before
        // now, so such a task would be over at once.
        return Contains(run.achieved, task.code) || (task.minutes && EndOf(run, task) < Now());
    }

    // ---- How it stands, as clients are told

    static std::vector<enigma_boss_information_struct> Bosses(const Run& run) {
        // Life is derived from who is left, so clients see a guard weaken in steps of kLife as its
        // kind is beaten.
        std::vector<enigma_boss_information_struct> bosses;
        for (const Guard& guard : kGuards) {
            auto& boss = bosses.emplace_back();
            boss.boss_code = boss.npc_index = guard.index;
            boss.now_hp = run.Left(guard) * kLife;
            boss.max_hp = guard.count * kLife;
        }
        // By position, so this relies on guards 1 and 2 being the first rows. What is announced
        // here must match what Passives does once they are down.
        bosses[0].passive_on_defeat.ally_passive_code = {kTailwind};
        bosses[1].remove_passive_on_defeat.enemy_passive_code = {kBarnacles};
        return bosses;
    }
    static enigma_passive_information_struct Passives(const Run& run) {
        enigma_passive_information_struct passives;
        if (run.IsDown(1))
            passives.ally_passive_code.push_back(kTailwind);
        passives.ally_passive_code.push_back(kEcho);
        if (!run.IsDown(2))
            passives.enemy_passive_code.push_back(kBarnacles);
        return passives;
    }
    static std::vector<enigma_order_struct> Orders(const Run& run) {
        std::vector<enigma_order_struct> orders;
        for (const Task& task : kTasks) {
            const Guard& guard = kGuards[task.guard - 1];
            // Looked up with find because the run is constant here; a guard without an entry
            // counts as 0.
            const auto felled = run.felled.find(task.guard);
            enigma_order_struct order;
            order.id = static_cast<std::uint32_t>(orders.size()) + 1;
            order.order_code = task.code;
            // A task that was done in time stays achieved after its time has run out, since
            // achieved is asked before timeout.
            order.state = !IsOver(run, task)                  ? enum_enigma_order_state::accepted
                          : Contains(run.achieved, task.code) ? enum_enigma_order_state::achieved
                                                              : enum_enigma_order_state::timeout;
            order.expired_at = EndOf(run, task);
            // Capped for display: seven Mosslings show as 4 of 4.
            order.now_count = std::min(felled == run.felled.end() ? 0 : felled->second, task.count);
            order.required_count = task.count;
            order.target_npc_index = {guard.index};
            order.icon_npc_index = guard.index;
            order.score_on_achieve = static_cast<std::uint32_t>(RowOf(task).score);
            orders.push_back(order);
        }
        orders[0].passive_on_achieve.ally_passive_code = {kTailwind};
        orders[1].remove_passive_on_achieve.enemy_passive_code = {kBarnacles};
        return orders;
    }
    static enigma_time_information_struct Times(const Run& run) {
        // The start is reckoned back from the end. The last value is 0 while the run is open, and
        // also from OnTop, which passes an empty run.
        return {Now(), EndOfSeason() - kSeasonLength, EndOfSeason(), run.closes};
    }
    std::vector<Player*> PlayersIn(std::uint32_t guild, std::uint32_t code) const {
        auto inside = players.Connected();
        // Both must match: guilds in the same Enigma each have a run of their own and do not see
        // each other's news.
        std::erase_if(inside,
                      [=, this](const Player* one) { return one->enigma != code || GuildOf(one->id) != guild; });
        return inside;
    }
    std::vector<enigma_ally_information_struct> Allies(std::uint32_t guild, std::uint32_t code) {
        // Not constant, because [] adds an entry of 0 for somebody who has earned nothing yet.
        // That leaves the run's score as it is.
        Run& run = Of(guild).runs[code];
        std::vector<enigma_ally_information_struct> allies;
        for (const Player* player : PlayersIn(guild, code))
            allies.push_back({player->id, player->ShownName(), run.earned[player->id]});
        if (const Resident* helper = HelperOf(guild))
            allies.push_back({helper->id, helper->name, run.earned[helper->id]});
        return allies;
    }
    // The first resident in the guild's list, so the same one helps as long as the list does not
    // change. Null when the guild is not found or has no resident.
    const Resident* HelperOf(std::uint32_t guildId) const {
        if (const Guild* guild = players.guilds.Find(guildId))
            for (const auto& member : guild->members)
                if (const Resident* resident = FindResident(member.account_id))
                    return resident;
        return nullptr;
    }

    // ---- The guild's pages

    void OnTop(Player& player) {
        Season& season = Of(player);
        std::vector<enigma_status_information_struct> statuses;
        // Enigmas open in the order of their table. The first is open from the start, and each
        // later one as soon as the one before is closed: with 1 closed and 2 not, 2 can be entered
        // and 3 is still locked.
        bool isOpen = true;  // the one before is over
        for (const auto& enigma : Norwend::Zoz::AllRows(Tables().EnigmaTable)) {
            const Run& run = season.runs[enigma->code];
            statuses.push_back({enigma->code, isOpen && !run.IsClosed(), isOpen, run.isSkipped, run.IsClosed()});
            isOpen = run.IsClosed();
        }
        player.sender.A2C_response_enigma_top_information(1, statuses, Times({}), Standing(GuildOf(player.id)),
                                                          Told(season.chests));
    }
    void OnProgress(Player& player, std::uint32_t code) {
        const Run& run = Of(player).runs[code];
        enigma_progress_information_struct progress;
        // The full measure is 8 + 6 + 4 = 18. Ten Mosslings and one crab count as 8 + 1 = 9, since
        // surplus ones do not make up for another guard.
        for (const Guard& guard : kGuards) {
            progress.progress_max += guard.count;
            progress.progress += guard.count - run.Left(guard);
        }
        // Besides the players inside, the helper is counted in Enigma 1 while it is open.
        progress.population = static_cast<std::uint32_t>(PlayersIn(GuildOf(player.id), code).size()) +
                              (!run.IsClosed() && code == 1 && HelperOf(GuildOf(player.id)) ? 1 : 0);
        progress.passive = Passives(run);
        player.sender.A2C_response_enigma_progress(progress);
    }
    // In the first hour they stood in the order in which they were founded.
    std::vector<enigma_guild_ranking_struct> Ranking() {
        std::vector<enigma_guild_ranking_struct> ranking;
        for (const auto& [id, guild] : players.guilds.All()) {
            // Asking Of for every guild also creates the seasons that do not exist yet, so guilds
            // that nobody has looked at are ranked with their residents' past.
            const std::uint32_t score = Of(id).Score(), place = static_cast<std::uint32_t>(ranking.size()) + 1;
            ranking.push_back({id, guild.head.guild_name, static_cast<std::uint32_t>(guild.setting.flag_id), score, 0,
                               score / 2, place});
        }
        // Stable, so that guilds with equal scores keep the order of the guild list and do not
        // swap places between two requests.
        std::stable_sort(ranking.begin(), ranking.end(),
                         [](const auto& a, const auto& b) { return a.score > b.score; });
        // Equal scores still get ranks one after the other. Without any score the rank is 0, which
        // RewardsFor takes as unranked.
        for (std::size_t i = 0; i < ranking.size(); ++i)
            ranking[i].rank = ranking[i].score ? static_cast<std::uint32_t>(i) + 1 : 0;
        return ranking;
    }
    // Builds the whole ranking for one place in it. A guild that is not listed gets score 0 and
    // rank 0.
    enigma_score_information_struct Standing(std::uint32_t guild) {
        for (const auto& place : Ranking())
            if (place.guild_id == guild)
                return {place.score, place.rank};
        return {};
    }
    std::map<std::uint32_t, std::uint32_t> EarnedIn(const Season& season) const {
        std::map<std::uint32_t, std::uint32_t> earned;
        for (const auto& [code, run] : season.runs)
            for (const auto& [account, score] : run.earned)
                earned[account] += score;
        return earned;
    }
    void OnRanking(Player& player) {
        const auto ranking = Ranking();
        const std::uint32_t guildId = GuildOf(player.id);
        const auto own =
            std::find_if(ranking.begin(), ranking.end(), [=](const auto& place) { return place.guild_id == guildId; });
        // The excerpt is the own guild with one neighbour on each side: at position 4 of 10 it is
        // positions 3 to 5. At the top the upper one is missing. Without a guild, own is the end,
        // and the excerpt is the last guild alone, or nothing when there are none.
        const auto from = own - std::min<std::ptrdiff_t>(own - ranking.begin(), 1);
        const auto to = own + std::min<std::ptrdiff_t>(ranking.end() - own, 2);
        std::vector<enigma_player_ranking_struct> members;
        if (const Guild* guild = players.guilds.Of(player.id)) {
            // A copy that may be changed, so that [] gives 0 for members who have earned nothing;
            // they are listed too, without a rank.
            auto earned = EarnedIn(Of(player));
            for (const auto& member : guild->members)
                members.push_back({member.account_id, players.NameOf(member.account_id), earned[member.account_id], 0});
        }
        std::stable_sort(members.begin(), members.end(),
                         [](const auto& a, const auto& b) { return a.score > b.score; });
        for (std::size_t i = 0; i < members.size(); ++i)
            members[i].rank = members[i].score ? static_cast<std::uint32_t>(i) + 1 : 0;
        player.sender.A2C_response_enigma_ranking(Standing(guildId), ranking, {from, to}, members);
    }
    void OnMembers(Player& player) {
        player.sender.A2C_response_enigma_guild_member(Allies(GuildOf(player.id), player.enigma));
    }
    void OnResult(Player& player) {
        // Called for the loading alone; otherwise the results below could still be empty.
        Of(player);
        // Stored only on the first look, when the account was really taken from the list.
        if (players.enigmaResults.erase(player.id))
            Store();
        // A guild without a result, such as one founded since, gets an empty one.
        const Result& result = results_[GuildOf(player.id)];
        player.sender.A2C_response_enigma_result_information(1, {result.destroyed}, {result.score, result.rank},
                                                             Told(result.chests));
    }
    // Entries before and behind a place, from the last one for 0.
    void OnHistory(Player& player, std::uint32_t code, std::uint32_t account, std::uint32_t start, std::uint32_t before,
                   std::uint32_t after) {
        std::vector<enigma_history_struct> earlier, later;
        std::map<std::uint32_t, enigma_history_account_struct> accounts;
        // Names and faces are gathered from the whole run before the filter, so people can include
        // some whose entries are not sent.
        for (const auto& entry : Of(player).runs[code].history) {
            if (entry.account_id)
                accounts[entry.account_id] = {entry.account_id, players.NameOf(entry.account_id),
                                              FaceOf(players.LeaderOf(entry.account_id).code)};
            // With start 10, before 3 and after 2, and no account asked for, entries 8, 9, 10, 11
            // and 12 are sent. With start 0 all count as earlier, which leaves the latest ones.
            if (!account || entry.account_id == account)
                (!start || entry.index <= start ? earlier : later).push_back(entry);
        }
        // Cuts from the front, so that those nearest to the starting place remain.
        if (earlier.size() > before)
            earlier.erase(earlier.begin(), earlier.end() - static_cast<std::ptrdiff_t>(before));
        // The minimum keeps this from growing the list with empty entries when fewer are there
        // than asked for.
        later.resize(std::min<std::size_t>(later.size(), after));
        earlier.insert(earlier.end(), later.begin(), later.end());
        std::vector<enigma_history_account_struct> people;
        for (const auto& [id, person] : accounts)
            people.push_back(person);
        player.sender.A2C_response_enigma_history_information(earlier, people);
    }

    // ---- The board

    void OnBoard(Player& player) { player.sender.A2C_response_enigma_board(Of(player).board); }
    void OnWrite(Player& player, const std::string& message) {
        Season& season = Of(player);
        season.board.push_back({++season.written, player.id, message, NowInSeconds()});
        Store();
        player.sender.A2C_response_enigma_board_add(0);
    }
    void OnErase(Player& player, std::uint32_t id) {
        // Both id and author must match, so nobody can erase the message of another; the answer is
        // then the same as for an id that does not exist.
        const bool isThere = std::erase_if(
            Of(player).board, [&](const auto& message) { return message.id == id && message.account_id == player.id; });
        Store();
        player.sender.A2C_response_enigma_board_delete(isThere ? 0 : enum_result_state::error_invalid);
    }

    // ---- The team

    void OnTeam(Player& player) {
        player.sender.A2C_response_enigma_formation(player.enigmaTeam.formations, player.enigmaTeam.characters);
    }
    void OnChangeTeam(Player& player, const std::vector<battleformation_struct>& formations) {
        // The fights already used are kept apart from the formations, so changing the team does
        // not refresh a hero.
        player.enigmaTeam.formations = formations;
        player.sender.A2C_response_update_enigma_formation(0, formations, player.enigmaTeam.characters);
    }
    static constexpr std::uint32_t kFights = 10;  // for each hero, until the season ends
    void Tire(Player& player, std::uint32_t code) {
        if (player.enigmaTeam.formations.empty())
            return;
        auto& characters = player.enigmaTeam.characters;
        // Only the heroes of the first formation pay for the fight, the same ones that PercentFor
        // looks at.
        for (const auto& slot : player.enigmaTeam.formations.front().slots) {
            if (!slot.serial)
                continue;
            // Searched by serial without the code, so the ten fights of a hero are shared between
            // all Enigmas.
            const auto found = std::find_if(characters.begin(), characters.end(),
                                            [&](const auto& one) { return one.serial == slot.serial; });
            // The entry is made at the first fight and so starts with one used. From then on it
            // rises to the limit and stops there.
            if (found == characters.end())
                characters.push_back({slot.serial, code, 1, 1, kFights});
            else if (found->used_count < found->limit_used_count)
                ++found->used_count;
        }
        OnTeam(player);
    }

    // ---- In and out

    void OnStart(Player& player, std::uint32_t code) {
        const auto enigma = Tables().EnigmaTable.Find(code);
        // Unknown Enigmas, players without a guild and players in a war are refused before a run
        // is touched.
        if (!enigma || !GuildOf(player.id) || player.isInWar)
            return player.sender.A2C_response_error_enigma_start(enum_result_state::error_invalid);
        Run& run = Of(player).runs[code];
        if (run.IsClosed())
            return player.sender.A2C_response_error_enigma_start(enum_result_state::error_enigma_already_closed);
        // Set by the first visitor alone. Setting it again would push back the end of timed tasks
        // each time somebody comes in.
        if (!run.began)
            run.began = Now();
        Store();
        // Has to be set before the player is led there, because Enter takes the run from it.
        player.enigma = code;
        // Every visit gets a number of its own. Timers carry it along, and do nothing if the
        // player has meanwhile started again.
        const std::uint32_t visit = ++visits_[player.id];
        players.OnLead.Raise(player, enigma->areaCode);
        // Keeps the id and not the reference, since the player is looked up anew when the 25
        // seconds are over.
        After(25, [=, this, id = player.id] { HelpAgain(id, visit); });
    }
    void OnSkip(Player& player, std::uint32_t code) {
        using Rank = enum_guild_auth_level;
        using Refusal = enum_result_state;
        Guild* guild = players.guilds.Of(player.id);
        const auto* member = guild ? guild->Find(player.id) : nullptr;
        Run& run = Of(player).runs[code];
        // The first reason that fits is the one told. Being skipped is asked before being closed,
        // because a skipped run counts as closed too and would get the wrong answer.
        const std::uint32_t refusal = !member || !Tables().EnigmaTable.Find(code) ? Refusal::error_invalid
                                      : member->authlevel != Rank::master && member->authlevel != Rank::sub_master
                                          ? Refusal::error_enigma_skip_permission
                                      : run.isSkipped  ? Refusal::error_enigma_already_skiped
                                      : run.IsClosed() ? Refusal::error_enigma_already_closed
                                                       : Refusal::success;
        if (refusal)
            return player.sender.A2C_response_error_enigma_skip(refusal);
        run.isSkipped = true;
        // Written after the run is marked. The first guard serves only as the place where the
        // player's sign is drawn.
        Write(run, code, player.id, Icon::skiped, "The guild leaves it to others.", 0, kGuards[0], Now());
        Store();
    }
    void Leave(Player& player) {
        // The code is taken and set to 0 in one step, so a second call finds 0 and does not lead
        // the player out again.
        if (std::exchange(player.enigma, 0))
            players.OnLead.Raise(player, 0);
    }

    // Whoever has fallen is gone.
    void Enter(Player& player, area_data_struct& area, enigma_area_initialize_struct& enigma) {
        const std::uint32_t guild = GuildOf(player.id);
        const Run& run = Of(guild).runs[player.enigma];
        // One pass does two things: it moves the guards that still stand to their places in this
        // Enigma, and takes out the fallen ones. Objects that are no guards stay as they are.
        for (auto& block : area.blocks)
            std::erase_if(block.blockobjects, [&](blockobject_struct& one) {
                for (const Guard& guard : kGuards)
                    if (guard.home == one.baseinformatin.objectid) {
                        one.blocknpctableindex = guard.index;
                        auto& place = one.baseinformatin.position.position;
                        const Home home = HomeOf(guard, player.enigma);
                        // Only x and z are replaced; height and direction remain those of the
                        // area.
                        place = {home.x, place.y, home.z, place.direction};
                        return run.IsDown(guard.index);
                    }
                return false;
            });
        enigma = {Times(run), {player.enigma, run.Score()}, Bosses(run), Allies(guild, player.enigma), Passives(run),
                  Orders(run)};
    }

    // ---- Fights

    void OnDeed(Player& player, std::uint32_t deed, std::uint64_t what, std::uint32_t count) {
        // He may have left the game before he saw how it went.
        const auto code = player.enigma
                              ? player.enigma
                              : static_cast<std::uint32_t>(player.belongings.flags[OwnFlags::kEnigmaOfDeeds][0]);
        if (!code || !GuildOf(player.id))  // he may have left that, too
            return;
        // A battle won costs the team one fight, whoever was beaten in it.
        if (deed == quest_clear_type::battle_count_win)
            Tire(player, code);
        if (deed != quest_clear_type::destory_enemy)
            return;
        // Enemies of other kinds bring nothing. The count may be above one, and Advance takes it
        // as a single deed with one history entry.
        for (const Guard& guard : kGuards)
            if (guard.kind == what)
                Advance(GuildOf(player.id), code, player.id, guard, count, PercentFor(player, code));
    }
    void Advance(std::uint32_t guild, std::uint32_t code, std::uint32_t account, const Guard& guard,
                 std::uint32_t count, std::uint32_t percent = 100) {
        Run& run = Of(guild).runs[code];
        // Remembered from before the deed and compared afterwards, so that a chest or the closing
        // is announced only by the deed that caused it.
        const bool wasClosed = run.IsClosed(), wasDown = run.IsDown(guard.index);
        std::vector<std::uint32_t> open;  // tasks that this brings on
        for (const Task& task : kTasks)
            if (task.guard == guard.index && !IsOver(run, task))
                open.push_back(task.code);
        // Changes the run that is already referred to here, so everything read from it below is
        // the new state.
        const std::uint32_t score = Fell(Of(guild), code, account, guard, count, Now(), percent);
        // Matches the 60 seconds after which the players are led out further below.
        if (!wasClosed && run.IsClosed())
            run.closes = Now() + 60'000;
        // Before the news goes out, so that what players are told has been kept.
        Store();
        const enigma_battle_notify_struct news{
            FaceOf(players.LeaderOf(account).code), players.NameOf(account), guard.one, {}, {}, score};
        for (Player* player : PlayersIn(guild, code)) {
            auto& client = player->sender;
            // The one who won is left out of this news, but gets all the rest.
            if (player->id != account)
                client.A2C_notify_enigma_battle_win(news);
            for (const std::uint32_t task : open)
                client.A2C_notify_enigma_order_progress(news.from, guard.one, task, true, news.icon);
            if (!wasDown && run.IsDown(guard.index))
                client.A2C_notify_enigma_get_treasure(news.from, guard.chest, news.icon, 0);
            // The full state follows each deed, so a client need not work anything out from the
            // news before it.
            client.A2C_enigma_update_boss_information(Bosses(run));
            client.A2C_enigma_update_order(Orders(run));
            client.A2C_enigma_update_passive_information(Passives(run));
            client.A2C_enigma_update_enigma_information({code, run.Score()});
            client.A2C_enigma_update_ally_information(Allies(guild, code));
            if (!wasClosed && run.IsClosed()) {
                client.A2C_notify_enigma_clear(run.closes);
                After(60, [this, id = player->id, visit = visits_[player->id]] {
                    if (visits_[id] == visit)  // else he is in another one by now
                        Leave(players.Find(id));
                });
            }
        }
    }

    // As long as the player is there, somebody else beats one of them now and then. The core is left to him.
    void HelpAgain(std::uint32_t id, std::uint32_t visit) {
        Player& player = players.Find(id);
        // Ends the chain: no further call is planned once the player has left, lost the connection
        // or begun another visit. Otherwise two chains could run for one player after a new start.
        if (visits_[id] != visit || !player.enigma || !player.IsConnected())
            return;
        HelpIn(GuildOf(id), player.enigma);
        After(60, [=, this] { HelpAgain(id, visit); });
    }
    // Of three fights he loses one.
    void HelpIn(std::uint32_t guild, std::uint32_t code) {
        const Resident* helper = HelperOf(guild);
        const Run& run = Of(guild).runs[code];
        // The first guard still standing, so Mosslings go before Ember Foxes. When only the core
        // is left, nothing happens.
        const auto guard = std::ranges::find_if(
            kGuards, [&](const Guard& one) { return one.index != kCore && !run.IsDown(one.index); });
        if (!helper || guard == std::end(kGuards))
            return;
        // The count runs on across all guilds: fights 3, 6, 9 and so on are lost.
        const bool loses = ++fights_ % 3 == 0;
        const enigma_battle_notify_struct news{FaceOf(players.LeaderOf(helper->id).code), helper->name, guard->one};
        for (Player* player : PlayersIn(guild, code)) {
            player->sender.A2C_notify_enigma_battle_challenge(news);
            if (loses)
                player->sender.A2C_notify_enigma_battle_lose(news);
        }
        // One at a time and at 100 percent, along the same way as a player's deed, so it can also
        // finish tasks and open a chest.
        if (!loses)
            Advance(guild, code, helper->id, *guard, 1);
    }

    // ---- Lines

    void Help(Player& player) {
        if (player.enigma)
            HelpIn(GuildOf(player.id), player.enigma);
    }
    void TireAll(Player& player) {
        // As many rounds as a hero has fights, which brings each to the limit however many were
        // used before; Tire does not go beyond it.
        for (std::uint32_t fights = 0; fights < kFights; ++fights)
            Tire(player, player.enigma);
        player.sender.A2C_notify_enigma_character_not_available(0);
    }
    void EndSeason() {
        // Must come first: it creates the missing seasons, whose runs are counted next, and it
        // needs the scores that are cleared at the end.
        const auto ranking = Ranking();
        std::uint32_t destroyed = 0;
        for (const auto& [id, season] : seasons_)
            for (const auto& [code, run] : season.runs)
                destroyed += run.IsDown(kCore);
        for (const auto& place : ranking) {
            // The chests are copied now, since the season that holds them is cleared below.
            results_[place.guild_id] = {place.score, place.rank, destroyed, Of(place.guild_id).chests};
            for (const auto& member : players.guilds.Find(place.guild_id)->members)
                if (!FindResident(member.account_id)) {
                    Player& player = players.Find(member.account_id);
                    player.enigmaTeam.characters.clear();
                    // Without this, a deed reported late could be counted in the new season
                    // through the fallback in OnDeed.
                    player.belongings.flags.erase(OwnFlags::kEnigmaOfDeeds);
                    players.enigmaResults.insert(player.id);
                    GiveRewards(player, RewardsFor(place));
                }
        }
        // Nobody may stay inside, because the run he was in is about to vanish.
        for (Player* player : players.Connected())
            Leave(*player);
        // New seasons are made by Of when next asked for, and begin with the residents' past
        // again.
        seasons_.clear();
        Store();
        players.TellChanges();
    }
    static StackItems RewardsFor(const enigma_guild_ranking_struct& place) {
        StackItems rewards;
        // Both limits belong to the range, and the upper one is the smaller number: a row from 2
        // to 5 fits rank 3. Rank 0 gets nothing here.
        for (const auto& reward : Norwend::Zoz::AllRows(Tables().EnigmaRankRewardTable))
            if (place.rank && reward->upperLimitRank <= place.rank && place.rank <= reward->lowerLimitRank)
                AddTo(rewards, reward->rewardItemCode, 1);
        // These add up: with rows at 1000 and 3000 points, a score of 3500 gets both.
        for (const auto& reward : Norwend::Zoz::AllRows(Tables().EnigmaScoreRewardTable))
            if (reward->score <= place.score)
                AddTo(rewards, reward->rewardItemCode, 1);
        return rewards;
    }

    std::map<std::uint32_t, Season> seasons_;        // by guild
    // Overwritten guild by guild at a season's end, and kept with the seasons.
    std::map<std::uint32_t, Result> results_;        // of the last one
    std::uint64_t day_ = 0;                          // on which the first two were right
    // Not stored, so the turn of losing begins anew with each start of the program.
    std::uint32_t fights_ = 0;                       // of helpers
    // These only count up and are not stored; they need to differ just between timers that are
    // still waiting.
    std::map<std::uint32_t, std::uint32_t> visits_;  // to Enigmas, by player
    bool isLoaded_ = false;
};
TOPIC(Enigmas);

}  // namespace LocalWorld
