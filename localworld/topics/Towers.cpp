/*
 * Runs the towers: which are open, how far each player has climbed, the battle on each floor, its
 * rewards and the rankings. A request names an event, TowerOf turns it into the tower scheduled
 * now, and the player's Climb for that tower holds the progress that the handlers read and change.
 * OnStartFloor checks the team and begins a fight, whose end calls OnEnd to store wounds, score,
 * rewards and the next floor. Rankings are built afresh for each request from residents and
 * connected players. Script lines at the end change progress, flags and the time limit.
 */
#include "localworld/Fight.h"
#include "localworld/Rankings.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial3.h"
#include "masterdata/TowerData.h"
#include "masterdata/TowerFloorData.h"
#include "masterdata/TowerFloorRewardData.h"
#include "masterdata/TowerScheduleData.h"
#include "masterdata/TowerSeasonRewardData.h"
#include "masterdata/TowerSelectData.h"
#include "protocol/contents_reward_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/tower_playerdata_struct.h"
#include "protocol/tower_ranking_guilddata_struct.h"
#include "protocol/tower_ranking_userdata_struct.h"
#include "protocol/tower_schedule_data_struct.h"
#include "protocol/tower_skip_floor_struct.h"
#include "protocol/towerbattle_result_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Towers, which a player climbs floor by floor, anew in each season. In some of them wounds last until then.
class Towers : public Topic {
public:
    explicit Towers(Players& players) : Topic(players, "tower") {
        using Server = DispatcherServer;
        On(&Server::C2A_request_tower_open_in_session, &Towers::OnOpen);
        On(&Server::C2A_request_tower_playerdata, &Towers::OnData);
        On(&Server::C2A_request_tower_battlestart_customteam, &Towers::OnStart);
        On(&Server::C2A_request_tower_select_floor_start, &Towers::OnStartFloor);
        On(&Server::C2A_request_tower_skip_floor, &Towers::OnSkip);
        On(&Server::C2A_request_tower_reset, &Towers::OnReset);
        On(&Server::C2A_request_tower_user_ranking_range, &Towers::OnUsers);
        On(&Server::C2A_request_tower_user_ranking_select, &Towers::OnChosen);
        On(&Server::C2A_request_tower_guild_ranking_range, &Towers::OnGuilds);
        On(&Server::C2A_request_tower_guild_ranking_select, &Towers::OnChosenGuilds);
        players.OnPrize.Add(this, &Towers::OnPrize);
        LineForConnected("climb TOWER FLOOR", "everybody has come to this floor", &Towers::ClimbTo);
        LineForConnected("release", "the tower that is locked opens to everybody", &Towers::Release);
        Line("limit SECONDS", "the next battles in towers last no longer", &Towers::SetLimit);
    }

private:
    // ---- Which towers there are

    static std::uint32_t TowerOf(std::uint32_t event) {
        // Both ends of a schedule are inclusive. If several rows of an event are running, the last
        // one in the table wins; 0 means that no tower is open.
        const std::uint64_t now = NowInSeconds();
        std::uint32_t code = 0;
        for (const auto& row : WorldTables().TowerScheduleTable)
            if (row.eventType == event && row.beginAt <= now && now <= row.endAt)
                code = row.towerCode;
        return code;
    }
    static const NorwendData::TowerData* RowOf(std::uint32_t code) {
        for (const auto& row : WorldTables().TowerTable)
            if (row.code == code)
                return &row;
        return nullptr;
    }
    static const NorwendData::TowerFloorData* FloorOf(std::uint32_t tower, std::uint32_t floor) {
        for (const auto& row : WorldTables().TowerFloorTable)
            if (row.towerCode == tower && row.floor == floor)
                return &row;
        return nullptr;
    }
    void OnOpen(Player& player) {
        std::vector<tower_schedule_data_struct> towers;
        // An event without a running tower is left out of the list. Looking up the climb creates
        // an empty one for a player who has never been there.
        for (const std::uint32_t event : {0, 1, 2, 3, 101})
            if (const std::uint32_t code = TowerOf(event)) {
                const Climb& climb = player.towers[code];
                towers.push_back({event, code, code, climb.highest, climb.tries});
            }
        player.sender.A2C_response_tower_open_in_session(towers);
    }

    // ---- How far he has come

    static bool IsDone(std::uint32_t tower, const Climb& climb) { return !FloorOf(tower, climb.floor); }
    static tower_playerdata_struct Describe(std::uint32_t event, std::uint32_t tower, const Climb& climb) {
        // A finished climb stands on a floor that doesn't exist, so the client is shown the
        // highest one instead.
        const bool isDone = IsDone(tower, climb);
        tower_playerdata_struct data{.towercode = tower,
                                     .event_type = event,
                                     .highest_floor = climb.highest,
                                     .floor = isDone ? climb.highest : climb.floor,
                                     .total_cleartime = climb.milliseconds,
                                     .total_score = climb.score,
                                     .enemyhprate = climb.enemies,
                                     .clear_top_floor = isDone};
        for (const auto& [serial, left] : climb.fighters)
            data.characters.push_back({serial, left});
        return data;
    }
    void OnData(Player& player, std::uint32_t event) {
        const std::uint32_t tower = TowerOf(event);
        if (!tower)
            return player.sender.A2C_response_tower_playerdata(enum_result_state::error_tower_schedule, {});
        player.sender.A2C_response_tower_playerdata(0, Describe(event, tower, player.towers[tower]));
    }
    void OnSkip(Player& player, std::uint32_t event, std::uint32_t count) {
        const std::uint32_t tower = TowerOf(event);
        Climb& climb = player.towers[tower];
        // How far he may skip is written in the row of the highest floor he has won, so somebody
        // without such a row can't skip at all.
        const auto* highest = FloorOf(tower, climb.highest);
        std::vector<tower_skip_floor_struct> skipped;
        // With the climb at floor 3, a skipableFloor of 10 and a count of 7, floors 3 to 9 are
        // skipped and the climb goes on at 10. Skipping gives no rewards or score and leaves the
        // highest floor alone. It is all or nothing: one floor too many, or a count of 0, leaves
        // the list empty, which is answered as an error.
        if (highest && climb.floor + count <= highest->skipableFloor)
            for (; count; --count)
                skipped.push_back({climb.floor++});
        player.sender.A2C_response_tower_skip_floor(
            skipped.empty() ? std::uint32_t{enum_result_state::error_tower_unkown} : 0, event,
            static_cast<std::uint32_t>(skipped.size()), Describe(event, tower, climb), skipped);
    }
    void OnReset(Player& player, std::uint32_t event) {
        const std::uint32_t tower = TowerOf(event);
        Climb& climb = player.towers[tower];
        // The test for the tower comes first, because RowOf returns null for a tower that isn't in
        // the table.
        const bool isResetable = tower && RowOf(tower)->isResetable;
        // Fields not named here go back to their defaults: the current floor, score, time, wounds
        // and enemies. The highest floor stays, so OnEnd can tell a floor climbed anew from a
        // first win.
        if (isResetable)
            climb = {.highest = climb.highest, .tries = climb.tries};
        player.sender.A2C_response_tower_reset(isResetable ? 0 : std::uint32_t{enum_result_state::error_tower_unkown},
                                               event, Describe(event, tower, climb));
    }

    // ---- The battle

    void OnStart(Player& player, std::uint32_t event, const battleformation_struct& team) {
        // Floor 0 means that none was chosen, so the current one is fought.
        OnStartFloor(player, event, 0, team);
    }
    void OnStartFloor(Player& player, std::uint32_t event, std::uint32_t wanted, const battleformation_struct& team) {
        const std::uint32_t tower = TowerOf(event);
        const auto answer = [&](std::uint32_t result) { player.sender.A2C_response_tower_battlestart(result, event); };
        if (!tower)
            return answer(enum_result_state::error_tower_schedule);
        const auto& row = *RowOf(tower);
        Climb& climb = player.towers[tower];
        // Only a repeatable tower lets the player choose; elsewhere the wish is ignored and the
        // climb's own floor is used.
        const std::uint32_t floor = row.isRepeatable && wanted ? wanted : climb.floor;
        const auto* data = FloorOf(tower, floor);
        // He may go at most one floor above his highest: after winning 7 he can fight 8, but not
        // 9. This also refuses a finished climb, as its floor has no row.
        if (!data || floor > climb.highest + 1)
            return answer(enum_result_state::error_tower_mastercode);
        // Where wounds last, the list begins with everybody who has fought in this climb, not just
        // with the team. It is a copy, so a refused start leaves the climb as it was.
        auto heroes = row.saveCharacter ? climb.fighters : std::map<std::uint32_t, float>();
        bool canFight = false;
        for (const auto& slot : team.slots)
            if (player.belongings.FindCharacter(slot.serial))
                canFight |= heroes.emplace(slot.serial, 100).first->second > 0;
        if (!canFight)
            return answer(enum_result_state::error_tower_all_character_dead);
        // The limit counts different characters over the whole climb. With a limit of 10 and 8 who
        // have fought before, a team may bring two new ones, while old ones cost nothing.
        if (row.saveCharacter && heroes.size() > row.characterLimit)
            return answer(enum_result_state::error_tower_use_character_limit);
        // A try counts from here on, whether the battle is won or lost; the refusals above don't
        // count.
        ++climb.tries;
        answer(0);
        // The callback runs long after this method has returned, so it holds copies of tower and
        // floor. Enemies keep their wounds only on the current floor, since the climb stores them
        // for that one alone; on a chosen other floor they start afresh.
        BeginFight(
            players, {{&player, team}},
            {.code = data->battleCode,
             .ends = [=, this](Player& one, const Fight& fight, bool isWon) { OnEnd(one, fight, isWon, tower, floor); },
             .limit = limit_,
             .showsClock = [](auto& to, const FightClock& clock, bool) { to.A2C_tower_timer_start(clock.begin); },
             .heroesLeft = heroes,
             .monstersLeft = floor == climb.floor ? climb.enemies : std::vector<float>()});
    }
    void OnEnd(Player& player, const Fight& fight, bool isWon, std::uint32_t tower, std::uint32_t floor) {
        constexpr std::uint64_t kOfAFloor = 1000, kPatience = 120'000, kOfASecond = 5;
        const auto& row = *RowOf(tower);
        Climb& climb = player.towers[tower];
        // These are settled before anything below changes the climb. Raising the highest floor or
        // the current one first would make a first win look like a repeated one.
        const bool isNew = floor > climb.highest, isCurrent = floor == climb.floor;
        // With a highest floor of 2, the end of a battle on floor 9 changes neither the fighters'
        // wounds nor the score, and brings no reward.
        const bool counts = floor <= climb.highest + 1;  // else another season has begun meanwhile
        towerbattle_result_struct result{.cleartime = fight.Milliseconds()};
        if (row.saveCharacter && counts)
            for (const auto& [serial, left] : fight.HeroesLeft())
                climb.fighters[serial] = left;
        // A win clears the enemies' wounds, so that the next floor starts with fresh ones. After a
        // defeat they are kept only if the tower saves them.
        if (isCurrent)
            climb.enemies = !isWon && row.saveEnemy ? fight.MonstersLeft() : std::vector<float>();
        if (isWon && counts) {
            // Each floor is worth 1000 points, and each whole second left of two minutes 5 more.
            // Floor 12 won in 45,500 milliseconds leaves 74 whole seconds: 12,000 + 370 = 12,370.
            // The min keeps the unsigned difference from wrapping after a longer battle.
            result.score = floor * kOfAFloor + (kPatience - std::min(kPatience, result.cleartime)) / 1000 * kOfASecond;
            // In a repeatable tower only first wins add to the totals, or one easy floor fought
            // again and again would raise the score without end.
            if (isNew || !row.isRepeatable) {
                climb.score += result.score;
                climb.milliseconds += result.cleartime;
            }
            // With a highest floor of 8 and the climb back at 3 after a reset, winning 3 brings
            // nothing, winning a chosen 5 brings the retry items, and winning 9 the first-time
            // ones.
            result.get_reward = isNew || !isCurrent;  // climbing anew brings none
            if (result.get_reward)
                GiveFloor(player, tower, floor, isNew);
            climb.highest = std::max(climb.highest, floor);
            // A chosen floor that isn't the current one leaves the climb where it stands.
            if (isCurrent)
                ++climb.floor;
            if (IsDone(tower, climb))
                Release(player);
        }
        // The totals are copied only now, after the win has been added; a lost battle reports them
        // unchanged.
        result.total_cleartime = climb.milliseconds;
        result.total_score = climb.score;
        result.enemyhprate = climb.enemies;
        for (const auto& [serial, left] : climb.fighters)
            result.characters.push_back({serial, left});
        if (isWon)
            player.sender.A2C_towerbattle_result_win(tower, floor, result);
        else if (fight.IsTimeUp())
            player.sender.A2C_towerbattle_result_limitover(tower, floor, result);
        else
            player.sender.A2C_towerbattle_result_lose(tower, floor, result);
    }
    static void GiveFloor(Player& player, std::uint32_t tower, std::uint32_t floor, bool isNew) {
        StackItems rewards;
        // A floor without a reward row gives an empty list.
        if (const auto row = WorldTables().PartialData->TowerFloorRewardTable.Find(tower).Find(floor))
            for (const auto& item : isNew ? row->rewardItems : row->retryRewardItems)
                AddTo(rewards, item.code, item.count);
        GiveRewards(player, rewards);
    }

    // ---- Rankings

    Ranking People() {
        // Residents have no climb of their own; their points follow from their level. One of level
        // 20 has 6,200.
        constexpr std::uint64_t kOfALevel = 310;
        return PlacesOfResidents(players, [](const Resident& one) { return one.level * kOfALevel; });
    }
    Ranking PlayersOf(std::uint32_t tower) {
        Ranking places = People();
        // Connected players without any score are left out. The list is ranked only after they
        // have joined the residents.
        for (Player* one : players.Connected())
            if (const Climb& climb = one->towers[tower]; climb.score)
                places.push_back(PlaceFor(players, one->id, climb.score, climb.milliseconds));
        return Ranked(places);
    }
    void OnPrize(Player& player, const Ended& ended, StackItems& prizes) {
        if (ended.type != contents_reward_type::tower)
            return;
        // For the prize the player is ranked against the residents alone, by the points his season
        // ended with. Other players don't push him down.
        Ranking places = People();
        places.push_back(PlaceFor(players, player.id, ended.points));
        const std::uint32_t rank = RankOf(player.id, Ranked(places));
        for (const auto& row : WorldTables().PartialData->TowerSeasonRewardTable.Find(ended.code))
            if (row.upperRank <= rank && rank <= row.lowerRank)
                for (const auto& item : row.rewardItems)
                    AddTo(prizes, item.code, item.count);
    }
    std::uint32_t HighestOf(std::uint32_t tower, std::uint32_t account) {
        const auto* resident = FindResident(account);
        // A resident's floor is made up from the level as well: level 42 gives 1 + 8 = 9. A
        // player's is the highest he has really won.
        return resident ? 1 + resident->level / 5 : players.Find(account).towers[tower].highest;
    }
    void TellUsers(Player& player, std::uint32_t tower, std::uint32_t option, const Ranking& places) {
        std::vector<tower_ranking_userdata_struct> rows;
        for (const Place& place : places)
            rows.push_back({place.rank, place.id, place.name, static_cast<std::uint32_t>(place.points),
                            static_cast<std::uint32_t>(place.milliseconds / 1000), HighestOf(tower, place.id),
                            place.guild});
        player.sender.A2C_response_tower_user_ranking(option, rows);
    }
    static void TellGuilds(Player& player, std::uint32_t option, const Ranking& places) {
        std::vector<tower_ranking_guilddata_struct> rows;
        for (const Place& place : places)
            rows.push_back({place.rank, static_cast<std::uint32_t>(place.points), place.guild});
        player.sender.A2C_response_tower_guild_ranking(option, rows);
    }
    void OnUsers(Player& player, std::uint32_t tower, std::uint32_t option, std::uint32_t begin, std::uint32_t end) {
        TellUsers(player, tower, option, Part(PlayersOf(tower), begin, end));
    }
    void OnChosen(Player& player, std::uint32_t tower, std::uint32_t option, const std::vector<std::uint32_t>& ids) {
        TellUsers(player, tower, option, Chosen(PlayersOf(tower), ids));
    }
    void OnGuilds(Player& player, std::uint32_t tower, std::uint32_t option, std::uint32_t begin, std::uint32_t end) {
        // The guilds' ranking is drawn from the players' one for the same tower, so a change to
        // PlayersOf moves both.
        TellGuilds(player, option, Part(GuildsOf(PlayersOf(tower)), begin, end));
    }
    void OnChosenGuilds(Player& player, std::uint32_t tower, std::uint32_t option,
                        const std::vector<std::uint32_t>& ids) {
        TellGuilds(player, option, Chosen(GuildsOf(PlayersOf(tower)), ids));
    }

    // ---- For scripts

    void ClimbTo(Player& player, std::uint32_t tower, std::uint32_t floor) {
        if (FloorOf(tower, floor) || FloorOf(tower, floor - 1))  // above the last one all are cleared
            player.towers[tower] = {.floor = floor, .highest = floor - 1};
    }
    // Battles already running keep the limit they were begun with, because it is handed over at
    // the start.
    void SetLimit(std::istream& rest) { rest >> limit_; }
    // The flags by which a group of towers opens: its client shows that once.
    void Release(Player& player) {
        // All groups in the table are opened, whichever tower was finished. An index of 0 means
        // that the entry has no flag.
        for (const auto& group : WorldTables().PartialData3->TowerSelectTable)
            for (std::size_t i = 0; i < group.releaseEffectFlagIndex.size(); ++i)
                if (const std::uint32_t index = group.releaseEffectFlagIndex[i]) {
                    const auto category = WorldSetting("FLAG_CATEGORY_CLIENTSETTING");
                    // The new bit is added to those already set: a bit count of 3 turns a flag of
                    // 5 into 13. Doing it again changes nothing, so OnEnd may call this after
                    // further wins. The 64-bit 1 allows bits above 31.
                    player.SetFlag(category, index,
                                   player.belongings.flags[category][index] |
                                       std::int64_t{1} << group.releaseEffectFlagBitcount[i]);
                }
    }

    double limit_ = 600;  // seconds; two healers could go on for ever
};
TOPIC(Towers);

}  // namespace LocalWorld
