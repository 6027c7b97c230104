#include <algorithm>
#include <utility>

#include "localworld/Fight.h"
#include "localworld/Levels.h"
#include "localworld/Rankings.h"
#include "localworld/Rewards.h"
#include "localworld/SampleInventory.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/ArenaCharacterBuffData.h"
#include "masterdata/ArenaData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "protocol/arena_battle_history_struct.h"
#include "protocol/arena_enemy_deck_information.h"
#include "protocol/arena_ranking_struct.h"
#include "protocol/arena_season_information_struct.h"
#include "protocol/arena_season_result_information_struct.h"
#include "protocol/enum_arena_battle_history_type.h"
#include "protocol/enum_arena_entry_status.h"
#include "protocol/enum_arena_ranking_type.h"
#include "protocol/enum_arena_season_phase.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The arena, in which the people of this world have left teams to be attacked. A season lasts a week.
class Arena : public Topic {
public:
    explicit Arena(Players& players) : Topic(players, "arena") {
        using Server = DispatcherServer;
        On(&Server::C2A_request_arena_top_information, &Arena::OnTop);
        On(&Server::C2A_request_arena_previous_season_information, &Arena::OnLastSeason);
        On(&Server::C2A_request_arena_ranking, &Arena::OnRanking);
        On(&Server::C2A_request_arena_enemy_decks, &Arena::OnOpponents);
        On(&Server::C2A_request_arena_battle_start, &Arena::OnStart);
        On(&Server::C2A_request_arena_update_self_defense_deck, &Arena::OnDefense);
        On(&Server::C2A_request_arena_battle_history, &Arena::OnHistory);
        LineForConnected("attack", "somebody attacks everybody's defence, and loses", &Arena::AttackAll);
        Line("end", "the season is over, and the next one begins", &Arena::EndSeason);
        RefuseLine("no battle of the arena begins any more");
    }

private:
    static constexpr std::uint32_t kBattle = 1701, kTeam = 6, kOffer = 4;
    static constexpr std::uint64_t kWeek = 7 * 24 * 3600;

    // ---- The season

    std::uint64_t Week() const { return NowInSeconds() / kWeek + ended_; }
    // The tables have two seasons, which take turns.
    static std::uint32_t CodeOf(std::uint64_t week) { return 1 + week % 2; }

    Attacks& AttacksOf(Player& player) const {
        Attacks& attacks = player.arena;
        const std::uint64_t week = Week();
        if (const std::uint64_t before = std::exchange(attacks.week, week); before != week) {
            player.lastArena = {before, attacks.attackScore, attacks.defenseScore};
            if (const std::uint32_t score = attacks.attackScore + attacks.defenseScore) {
                attacks.lastScore = score;
                attacks.lastRank = RankOf(player.id, LastPlaces());
            }
            attacks.attackScore = attacks.defenseScore = 0;
            attacks.used.clear();
        }
        return attacks;
    }
    Ranking PlacesOf(Player& player) const {
        for (Player* one : players.Connected())
            AttacksOf(*one);  // which may begin his season
        return ScoresOf(player);
    }
    Ranking ScoresOf(const Player& player) const {
        constexpr std::uint64_t kOfALevel = 45;
        Ranking places = PlacesOfResidents(players, [](const Resident& one) { return one.level * kOfALevel; });
        for (Player* one : players.Connected())
            if (const Attacks& attacks = one->arena; one == &player || attacks.attackScore)
                places.push_back(PlaceFor(players, one->id, attacks.attackScore));
        return Ranked(places);
    }
    bool WasThere(const Player& player) const {
        const ArenaResult& last = player.lastArena;
        return last.week + 1 == Week() && last.attackScore + last.defenseScore;
    }
    Ranking LastPlaces() const {
        constexpr std::uint64_t kOfALevel = 50, kLuck = 35;
        Ranking places = PlacesOfResidents(
            players, [](const Resident& one) { return one.level * kOfALevel + one.id * kLuck % 300; });
        for (Player* one : players.Connected()) {
            AttacksOf(*one);
            if (WasThere(*one))
                places.push_back(PlaceFor(players, one->id, one->lastArena.attackScore + one->lastArena.defenseScore));
        }
        return Ranked(places);
    }
    // All steps that he has reached are paid at the end.
    static void Reward(Player& player, std::uint32_t score) {
        StackItems rewards;
        for (const auto& [step, pack] : WorldTables().PartialData->ArenaScoreRewardTable)
            if (step <= score)
                rewards.push_back({pack, 1});
        GiveRewards(player, rewards);
        player.TellChanges();
    }
    static arena_time_information_struct TimeOf(std::uint64_t weeksAgo) {
        constexpr std::uint64_t kSecond = 1000;
        const std::uint64_t begin = (NowInSeconds() / kWeek - weeksAgo) * kWeek;
        return {Now(), begin * kSecond, (begin + kWeek) * kSecond};
    }
    void OnTop(Player& player) {
        Attacks& attacks = AttacksOf(player);
        const arena_season_information_struct season{.arena_code = CodeOf(Week()),
                                                     .time_info = TimeOf(0),
                                                     .entry_status = enum_arena_entry_status::entry,
                                                     .phase = enum_arena_season_phase::battle,
                                                     .attack_score = attacks.attackScore,
                                                     .defense_score = attacks.defenseScore,
                                                     .rank = RankOf(player.id, PlacesOf(player))};
        std::vector<arena_season_result_information_struct> last;
        if (const std::uint32_t score = std::exchange(attacks.lastScore, 0)) {
            last.push_back({CodeOf(Week() - 1), score, attacks.lastRank});
            Reward(player, score);
        }
        if (attacks.defense.empty())
            attacks.defense = DefenseOf(player);
        player.sender.A2C_response_arena_top_information(season, attacks.used, attacks.defense, last);
    }
    void OnLastSeason(Player& player) {
        AttacksOf(player);
        arena_season_information_struct season{
            .arena_code = CodeOf(Week() - 1), .time_info = TimeOf(1), .phase = enum_arena_season_phase::after_battle};
        if (WasThere(player)) {
            season.entry_status = enum_arena_entry_status::entry;
            season.attack_score = player.lastArena.attackScore;
            season.defense_score = player.lastArena.defenseScore;
            season.rank = RankOf(player.id, LastPlaces());
        }
        player.sender.A2C_response_arena_previous_season_information(0, season);
    }
    void OnRanking(Player& player, std::uint32_t arena, std::uint32_t type, std::uint32_t count) {
        Ranking places = arena == CodeOf(Week()) ? PlacesOf(player) : LastPlaces();
        if (type == enum_arena_ranking_type::guild)
            places = GuildsOf(places);
        else if (type == enum_arena_ranking_type::friends)
            std::erase_if(places,
                          [&](const Place& one) { return one.id != player.id && !player.company.IsFriend(one.id); });
        std::vector<arena_ranking_struct> rows;
        for (const Place& place : Part(places, 1, count))
            rows.push_back({place.rank, static_cast<std::uint32_t>(place.points), place.id, place.name,
                            place.guild.guild_id, place.guild.guild_name, place.guild.flag_id});
        player.sender.A2C_response_arena_ranking(arena, type, rows);
    }

    // ---- Teams

    static battleformation_struct Form(const Player& player, std::uint32_t number,
                                       const std::vector<std::uint32_t>& serials) {
        battleformation_struct team{.formation_id = number,
                                    .formation_code = player.belongings.teams.formations.front().formation_code,
                                    .leader_serial = serials.empty() ? 0 : serials.front()};
        for (std::uint32_t slot = 1; slot <= kTeam; ++slot)
            team.slots.push_back({number, slot, slot <= serials.size() ? serials[slot - 1] : 0});
        return team;
    }
    static std::vector<battleformation_struct> DefenseOf(const Player& player) {
        constexpr std::uint32_t kTeams = 3;
        std::vector<battleformation_struct> teams;
        const auto& characters = player.belongings.inventory.character.characters;
        for (std::uint32_t number = 1; number <= kTeams; ++number) {
            std::vector<std::uint32_t> serials;
            for (std::size_t i = (number - 1) * kTeam; i < characters.size() && serials.size() < kTeam; ++i)
                serials.push_back(characters[i].serial);
            teams.push_back(Form(player, number, serials));
        }
        return teams;
    }
    void OnDefense(Player& player, const std::vector<battleformation_struct>& teams) {
        AttacksOf(player).defense = teams;
        player.sender.A2C_response_arena_update_self_defense_deck(0);
    }

    // Everybody has some of the heroes that there are, as far as he has come himself: at first three.
    static std::vector<characterinformation_struct> TeamOf(const Resident& one) {
        constexpr std::uint32_t kAtFirst = 2, kLevelsForEach = 5;
        static const auto all = SampleInventory().character.characters;
        const std::size_t size = std::min(kAtFirst + one.level / kLevelsForEach, kTeam);
        std::vector<characterinformation_struct> team;
        for (std::size_t i = one.id; team.size() < size; ++i)
            team.push_back(all[i % all.size()]);
        for (auto& character : team) {
            character.serial += one.id * 1000;  // nobody's own
            GrowTo(character, one.level);
        }
        return team;
    }
    static arena_battle_player_information_struct SideOf(const arena_player_information_struct& who,
                                                         const std::vector<characterinformation_struct>& team) {
        arena_battle_player_information_struct side{.info = who};
        for (const auto& character : team)
            side.deck.push_back(Shown(character));
        return side;
    }
    static arena_character_struct Shown(const characterinformation_struct& character) {
        return {character.serial, character.level.level, character.code, 0, PowerAt(character.level.level)};
    }
    arena_player_information_struct WhoIs(Player& asking, std::uint32_t account) {
        const Ranking found = Chosen(PlacesOf(asking), {account});
        return found.empty() ? arena_player_information_struct{account}
                             : arena_player_information_struct{
                                   account, found[0].name, static_cast<std::uint32_t>(found[0].points), found[0].rank};
    }

    // ---- Opponents

    static std::uint32_t WorthOf(const Resident& one) { return 100 + one.level * 5; }
    void OnOpponents(Player& player) {
        std::vector<arena_enemy_deck_information> decks;
        constexpr std::size_t kCount = std::size(kGuildPeople);
        for (std::uint32_t i = 0; i < kOffer; ++i) {
            const Resident& one = kGuildPeople[(offers_ * kOffer + i) % kCount];
            const auto guild = GuildShownOf(players, one.id);
            auto& deck = decks.emplace_back();
            deck.deck_id = one.id;
            deck.player_info = WhoIs(player, one.id);
            deck.guild_info = {guild.guild_id, guild.guild_name, static_cast<std::uint32_t>(guild.flag_id)};
            deck.defeat_score = WorthOf(one);
            std::vector<std::uint32_t> serials;
            for (const auto& character : TeamOf(one)) {
                deck.characters.push_back(Shown(character));
                serials.push_back(character.serial);
            }
            deck.norwend_battle_power = player.report.norwendPower;  // they have such wagons as his
            deck.formation = Form(player, 1, serials);
            deck.updated_at = Now();
        }
        ++offers_;
        player.sender.A2C_response_arena_enemy_decks(0, decks);
    }
    void OnStart(Player& player, std::uint64_t, const battleformation_struct& team, std::uint32_t deck) {
        const Resident* rival = FindResident(deck);
        if (!rival || refuses_)
            return player.sender.A2C_response_arena_battle_start(enum_result_state::error_arena_deck_updated);
        BeginFight(players, {{&player, team}},
                   {.code = kBattle,
                    .rivalId = rival->id,
                    .rivalName = rival->name,
                    .rivals = TeamOf(*rival),
                    .ends = [=, this](Player& one, const Fight&, bool isWon) { OnEnd(one, team, *rival, isWon); },
                    .limit = FightPlan::kLimitAgainstTeams,
                    .theirsHave = {WorldTables().PartialData->ArenaTable.Find(CodeOf(Week()))->enemyPassiveCode}});
    }
    void OnEnd(Player& player, const battleformation_struct& team, const Resident& rival, bool isWon) {
        Attacks& attacks = AttacksOf(player);
        std::vector<characterinformation_struct> heroes;
        for (const auto& slot : team.slots)
            if (const auto* hero = player.belongings.FindCharacter(slot.serial)) {
                heroes.push_back(*hero);
                attacks.used.push_back(slot.serial);
            }
        const std::uint32_t earned = isWon ? WorthOf(rival) * PercentFor(heroes) / 100 : 0;
        attacks.battles.insert(attacks.battles.begin(), {Now(), isWon, SideOf(WhoIs(player, player.id), heroes),
                                                         SideOf(WhoIs(player, rival.id), TeamOf(rival))});
        attacks.attackScore += earned;
        if (isWon) {
            constexpr std::uint64_t kArenaPoint = 14'000'000'012;
            player.belongings.Give(kArenaPoint, 30);
            player.sender.A2C_arena_battle_result_win(attacks.attackScore, earned);
        } else {
            player.sender.A2C_arena_battle_result_lose(attacks.attackScore, earned);
        }
    }
    std::uint32_t PercentFor(const std::vector<characterinformation_struct>& team) const {
        const auto& tables = *WorldTables().PartialData;
        const std::uint32_t season = CodeOf(Week());
        return 100 + BonusHeroes(team, tables.ArenaCharacterBuffTable.Find(season)) *
                         tables.ArenaTable.Find(season)->scoreUpRate;
    }
    void OnHistory(Player& player, std::uint32_t type) {
        const Attacks& attacks = AttacksOf(player);
        std::vector<arena_battle_history_struct> battles;
        if (type == enum_arena_battle_history_type::attack)
            battles = attacks.battles;
        else if (type == enum_arena_battle_history_type::defense)
            battles = attacks.defences;
        else
            for (std::uint64_t i = 0; i + 1 < std::size(kGuildPeople); ++i)
                battles.push_back({Now() - (i + 1) * 1'900'000, i % 3 != 0,
                                   SideOf(WhoIs(player, kGuildPeople[i].id), TeamOf(kGuildPeople[i])),
                                   SideOf(WhoIs(player, kGuildPeople[i + 1].id), TeamOf(kGuildPeople[i + 1]))});
        player.sender.A2C_response_arena_battle_history(type, battles);
    }

    // ---- For scripts

    void AttackAll(Player& player) {
        constexpr std::uint32_t kEarned = 40;
        const Resident& rival = kGuildPeople[0];
        Attacks& attacks = AttacksOf(player);
        std::vector<characterinformation_struct> heroes;
        for (const auto& team : attacks.defense)
            for (const auto& slot : team.slots)
                if (const auto* hero = player.belongings.FindCharacter(slot.serial); hero && heroes.size() < kTeam)
                    heroes.push_back(*hero);
        attacks.defences.insert(attacks.defences.begin(), {Now(), false, SideOf(WhoIs(player, rival.id), TeamOf(rival)),
                                                           SideOf(WhoIs(player, player.id), heroes)});
        attacks.defenseScore += kEarned;
    }
    void EndSeason() { ++ended_; }

    std::uint64_t ended_ = 0;  // seasons, before their time
    std::uint32_t offers_ = 0;
};
TOPIC(Arena);

}  // namespace LocalWorld
