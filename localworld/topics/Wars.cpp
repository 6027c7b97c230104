#include <algorithm>
#include <functional>
#include <utility>

#include "engine/Contains.h"
#include "engine/Log.h"
#include "localworld/FieldBlocks.h"
#include "localworld/Fight.h"
#include "localworld/Levels.h"
#include "localworld/Packing.h"
#include "localworld/Rankings.h"
#include "localworld/Rewards.h"
#include "localworld/SampleInventory.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/DataUtility.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/WarOrderRewardTableData.h"
#include "masterdata/WarSpeciesRewardTableData.h"
#include "masterdata/WarTableData.h"
#include "masterdata/WarWinRewardTableData.h"
#include "protocol/area_data_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_response_war_team_confirm.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_war_ally_status.h"
#include "protocol/enum_war_battle_log_filter.h"
#include "protocol/enum_war_battle_result_type.h"
#include "protocol/enum_war_phase.h"
#include "protocol/enum_war_ranking_type.h"
#include "protocol/enum_war_round_result_type.h"
#include "protocol/enum_war_situation.h"
#include "protocol/feed_struct.h"
#include "protocol/war_area_initialize_struct.h"
#include "protocol/war_battle_defense_deck_struct.h"
#include "protocol/war_battle_log_struct.h"
#include "protocol/war_enemy_detail_struct.h"
#include "protocol/war_group_member_struct.h"
#include "protocol/war_mini_map_information_struct.h"
#include "protocol/war_other_player_result_struct.h"
#include "protocol/war_ranking_struct.h"
#include "protocol/war_species_information_struct.h"
#include "protocol/war_time_information_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Phase = enum_war_phase;
using Feed = enum_feed_type;

namespace {

constexpr std::uint32_t kWar = 1, kArea = 331, kBattle = 1901, kRounds = 3;
constexpr std::uint32_t kOurs = 100, kTheirs = 200;                        // groups
constexpr std::uint32_t kHumans = 1, kElves = 2, kDwarves = 3, kOrks = 4;  // species
constexpr std::uint32_t kTeams = 2, kMembers = 3;                          // of each defender
constexpr std::uint32_t kWatchtower = 990003001, kPalisade = 990003002;    // map icons

// Who defends the other side's field.
struct Guard {
    std::uint32_t id, number, account;  // the number on the map
    float x, z;
    std::uint32_t direction, passive;  // the latter protects him
    std::uint32_t ObjectId() const { return 7000 + id; }
    std::uint32_t Serial(std::uint32_t team, std::uint32_t place) const { return id * 100 + team * 10 + place + 1; }
};
constexpr Guard kGuards[] = {{901, 1, 505, 5, -1.5f, 270, 7001}, {902, 2, 507, 24, 20, 200, 7002}};
const Guard* FindGuard(std::uint32_t object) {
    const auto found = std::find_if(std::begin(kGuards), std::end(kGuards),
                                    [=](const Guard& guard) { return guard.ObjectId() == object; });
    return found == std::end(kGuards) ? nullptr : found;
}

// Those who stand on the players' side anyway.
constexpr std::uint32_t kAllies[] = {501, 502};

// What a player has done in the season.
struct Soldier {
    std::vector<war_battle_defense_deck_struct> decks;
    std::uint32_t wins = 0, losses = 0;
    std::uint64_t score = 0, roundScore = 0;
    std::uint32_t attacks = 0;  // in this round
    std::vector<std::uint32_t> used;
    std::uint32_t Defenders() const {
        std::uint32_t count = 0;
        for (const auto& deck : decks)
            count += static_cast<std::uint32_t>(std::ranges::count_if(deck.character_serial, std::identity()));
        return count;
    }
    template <class Pack>
    void Keep(Pack& pack) {
        pack(decks, wins, losses, score, roundScore, attacks, used);
    }
};
// How a round has ended.
struct Outcome {
    war_group_information_struct ours, theirs;
    std::map<std::uint32_t, std::uint64_t> scores;  // of the players
    template <class Pack>
    void Keep(Pack& pack) {
        pack(ours, theirs, scores);
    }
};
struct Season {
    std::uint32_t phase = Phase::entry, round = 0;
    std::uint64_t began = 0, roundBegan = 0, ends = 0;  // the last: of the phase
    std::map<std::uint32_t, Soldier> soldiers;
    std::vector<std::uint32_t> fallen;  // of the guards' characters, in this round
    std::uint32_t lost = 0;             // of the players' side
    std::map<std::uint32_t, std::vector<war_battle_log_struct>> attacks, defences;  // by round
    std::map<std::uint32_t, Outcome> outcomes;                                      // likewise
    template <class Pack>
    void Keep(Pack& pack) {
        pack(phase, round, began, roundBegan, ends, soldiers, fallen, lost, attacks, defences, outcomes);
    }
};

}  // namespace

// The war between the species. Whoever signs up fights on the side of the humans, with some people of this world,
// against others of them. It goes on by itself.
class Wars : public Topic {
public:
    explicit Wars(Players& players) : Topic(players, "war") {
        On(&DispatcherServer::C2A_request_war_top_information, &Wars::OnTop);
        On(&DispatcherServer::C2A_request_war_update_defense_deck, &Wars::OnDecks);
        On(&DispatcherServer::C2A_request_war_start, &Wars::OnStart);
        On(&DispatcherServer::C2A_request_war_exit_area, &Wars::OnExit);
        On(&DispatcherServer::C2A_request_war_group_member, &Wars::OnMembers);
        On(&DispatcherServer::C2A_request_war_defense_deck_information, &Wars::OnDeck);
        On(&DispatcherServer::C2A_request_war_battle_log, &Wars::OnLog);
        On(&DispatcherServer::C2A_request_war_ranking, &Wars::OnRanking);
        On(&DispatcherServer::C2A_request_war_mini_map, &Wars::OnMap);
        On(&DispatcherServer::C2A_block_objecttouch, &Wars::OnTouch);
        On(&DispatcherServer::C2A_request_war_enemy_detail, &Wars::OnEnemy);
        On(&DispatcherServer::C2A_response_war_team_confirm, &Wars::OnConfirm);
        On(&DispatcherServer::C2A_request_feed_info, &Wars::OnFeeds);
        On(&DispatcherServer::C2A_select_feed, &Wars::OnFeed);
        players.OnEnterWar.Add(this, &Wars::Enter);
        On(&DispatcherServer::debugcommand, &Wars::OnCommand);
        Line("next", "the war comes to its next phase", &Wars::Next);
        Line("help", "somebody fights the first enemy already; whoever touches that one may join", &Wars::Help);
        Line("attack", "an enemy attacks the players' side", &Wars::Attack);
        Line("interval", "the interim results are in", &Wars::Report);
    }

private:
    // ---- The calendar

    static constexpr std::uint64_t kMinute = 60'000;
    static std::uint64_t LengthOf(std::uint32_t phase) {
        return phase == Phase::entry     ? 3 * kMinute
               : phase == Phase::prepare ? kMinute / 2
               : phase == Phase::battle  ? 20 * kMinute
                                         : 3 * kMinute;
    }
    static constexpr std::uint64_t kSeason = 90 * kMinute;

    Season& Current() {
        if (!std::exchange(isLoaded_, true))
            Load();
        return season_;
    }
    static constexpr std::uint32_t kPlace = 0xfffffffc;  // beside the guilds
    void Load() {
        const std::string kept = players.accounts.LoadGame(kPlace);
        try {
            if (Unpacker unpack(kept); !kept.empty())
                unpack(season_);
        } catch (const Norwend::Network::DecodeException& error) {
            Log::Warning(std::string("The war begins anew, since another version kept it: ") + error.what());
            season_ = {};
        }
        if (season_.ends < Now())  // nobody was here to fight it
            BeginSeason();
    }
    void Store() {
        Packer pack;
        pack(season_);
        players.accounts.SaveGame(kPlace, pack.Bytes());
    }
    void Begin(std::uint32_t phase) {
        season_.phase = phase;
        season_.ends = Now() + LengthOf(phase);
        Store();
    }
    void BeginSeason() {
        season_ = {};
        season_.began = Now();
        Begin(Phase::entry);
    }
    void OnFrame() override {
        if (isLoaded_ && season_.ends <= Now())
            Advance();
    }
    void Advance() {
        const std::uint32_t phase = Current().phase;
        if (phase == Phase::non_holding || (phase == Phase::entry && season_.soldiers.empty()))
            return BeginSeason();
        if (phase == Phase::battle)
            return EndRound();
        if (phase == Phase::entry)
            return Begin(Phase::prepare);
        ++season_.round;
        season_.roundBegan = Now();
        season_.fallen.clear();
        season_.lost = 0;
        for (auto& [account, soldier] : season_.soldiers) {
            soldier.attacks = 0;
            soldier.roundScore = 0;
            soldier.used.clear();
        }
        Skirmish(true);
        Begin(Phase::battle);
        Tell(Feed::info_war_round_start);
    }
    void EndRound() {
        const bool isLast = season_.round == kRounds;
        for (Player* player : Soldiers())
            if (player->war) {
                player->sender.A2C_notify_war_round_end(0);
                After(5, [this, id = player->id] { Leave(players.Find(id)); });
            }
        Outcome& outcome = season_.outcomes[season_.round];
        outcome = {Ours(), Theirs(), {}};
        for (const auto& [account, soldier] : season_.soldiers) {
            outcome.scores[account] = soldier.roundScore;
            if (isLast)
                Pay(players.Find(account));
        }
        Tell(isLast ? Feed::info_war_season_result : Feed::info_war_round_result);
        Begin(isLast ? Phase::non_holding : Phase::prepare);
    }
    void Pay(Player& player) {
        const auto pay = [&](std::uint64_t code) { GiveRewards(player, {{code, 1}}); };
        const std::uint32_t place = RankOf(player.id), wins = season_.soldiers[player.id].wins;
        for (const auto& reward : WorldTables().PartialData->WarOrderRewardTable.Find(kWar))
            if (reward.rankUpper <= place && place <= reward.rankLower)
                pay(reward.rewardItemCode);
        for (const auto& reward : WorldTables().PartialData->WarWinRewardTable.Find(kWar))
            if (reward.winCount == wins)
                pay(reward.rewardItemCode);
        for (const auto& reward : WorldTables().PartialData->WarSpeciesRewardTable.Find(kWar))
            for (const auto& species : Species())
                if (species.species == kHumans && species.ranking == reward.speciesOrder)
                    pay(reward.rewardItemCode);
    }

    // ---- Who is in it

    std::vector<Player*> Soldiers() {
        auto soldiers = players.Connected();
        std::erase_if(soldiers, [this](const Player* one) { return !Current().soldiers.contains(one->id); });
        return soldiers;
    }
    Soldier* Find(std::uint32_t account) {
        const auto found = Current().soldiers.find(account);
        return found == season_.soldiers.end() ? nullptr : &found->second;
    }
    static characterinformation_struct CharacterOf(const Guard& guard, std::uint32_t team, std::uint32_t place) {
        std::vector<characterinformation_struct> heroes = SampleInventory().character.characters;
        std::erase_if(heroes, [](const auto& one) {
            return Norwend::Zoz::DataUtility::ToCodeToken(one.code) != enum_item_code_token::character;
        });
        auto character = heroes[(guard.number * 3 + team * kMembers + place) % heroes.size()];
        character.serial = guard.Serial(team, place);
        GrowTo(character, FindResident(guard.account)->level);
        return character;
    }
    bool HasFallen(std::uint32_t serial) const { return Contains(season_.fallen, serial); }
    static war_character_struct Describe(const characterinformation_struct& one, float hp) {
        return {one.serial, hp, 0, one.level.level, one.code, 0};
    }
    war_deck_detail_struct DeckOf(const Guard& guard) const {
        war_deck_detail_struct detail;
        for (std::uint32_t team = 0; team < kTeams; ++team) {
            battleformation_struct formation{team + 1, SampleFormation(), guard.Serial(team, 0), {}, {}};
            for (std::uint32_t place = 0; place < kMembers; ++place) {
                const auto character = CharacterOf(guard, team, place);
                formation.slots.push_back({team + 1, place + 1, character.serial});
                detail.characters.push_back(Describe(character, HasFallen(character.serial) ? 0.0f : 1.0f));
            }
            detail.formation.push_back(formation);
            detail.bp.push_back(PowerOf(guard, team));
        }
        return detail;
    }
    static std::uint64_t SampleFormation() { return Teams().formations.front().formation_code; }
    static std::uint32_t PowerOf(const Guard& guard, std::uint32_t team) {
        std::uint32_t power = 0;
        for (std::uint32_t place = 0; place < kMembers; ++place)
            power += PowerAt(CharacterOf(guard, team, place).level.level);
        return power;
    }
    static std::uint32_t PowerOf(const Guard& guard) {
        std::uint32_t power = 0;
        for (std::uint32_t team = 0; team < kTeams; ++team)
            power += PowerOf(guard, team);
        return power;
    }
    war_character_count_struct CountOf(const Guard& guard) const {
        war_character_count_struct count{0, kTeams * kMembers};
        for (std::uint32_t team = 0; team < kTeams; ++team)
            for (std::uint32_t place = 0; place < kMembers; ++place)
                count.live_count += !HasFallen(guard.Serial(team, place));
        return count;
    }
    static war_field_effect_struct EffectOf(const Guard& guard, bool isOn) {
        return {guard.id, guard.ObjectId(), guard.passive, kWatchtower, isOn};
    }
    // A defender is protected as long as the other one stands.
    bool IsProtected(const Guard& guard) const {
        return std::any_of(std::begin(kGuards), std::end(kGuards),
                           [&](const Guard& other) { return other.id != guard.id && CountOf(other).live_count; });
    }
    // On the one whom somebody attacks: what his window tells.
    std::vector<std::uint32_t> PassivesOf(const Guard& guard) const {
        return IsProtected(guard) ? std::vector{guard.passive} : std::vector<std::uint32_t>();
    }

    war_group_information_struct Ours() {
        war_group_information_struct group{kOurs, 0, "The Lantern Watch", kHumans, 0, 0, 0};
        for (const std::uint32_t ally : kAllies) {
            group.total_character_count += kMembers;
            group.score += ScoreOf(ally);
        }
        for (const auto& [account, soldier] : Current().soldiers) {
            group.score += soldier.score;
            group.total_character_count += soldier.Defenders();
        }
        group.live_character_count = group.total_character_count - std::min(group.total_character_count, season_.lost);
        return group;
    }
    war_group_information_struct Theirs() const {
        war_group_information_struct group{kTheirs, 0, "Hollow Oak Company", kElves, 900 + 300u * season_.lost, 0, 0};
        for (const Guard& guard : kGuards) {
            group.live_character_count += CountOf(guard).live_count;
            group.total_character_count += CountOf(guard).total_count;
        }
        return group;
    }
    // What people whom nobody plays earn in a round, and have earned so far.
    static std::uint64_t RoundScoreOf(std::uint32_t account) { return 200 + account % 7 * 90; }
    std::uint64_t ScoreOf(std::uint32_t account) const { return season_.round * RoundScoreOf(account); }
    std::uint32_t SpeciesOf(std::uint32_t account) {
        const bool isOurs = account == kAllies[0] || account == kAllies[1] || Find(account);
        return isOurs ? kHumans : 1 + account % 4;
    }
    std::vector<war_species_information_struct> Species() {
        std::vector<war_species_information_struct> species{{kHumans, 1200 + Ours().score, 0},
                                                            {kElves, 1500 + Theirs().score, 0},
                                                            {kDwarves, 1400 + 500u * Current().round, 0},
                                                            {kOrks, 800 + 700u * Current().round, 0}};
        auto sorted = species;
        std::stable_sort(sorted.begin(), sorted.end(), [](const auto& a, const auto& b) { return a.score > b.score; });
        for (std::size_t i = 0; i < sorted.size(); ++i)
            sorted[i].ranking = static_cast<std::uint32_t>(i) + 1;
        return sorted;
    }
    war_player_record_struct RecordOf(std::uint32_t account) {
        const Soldier* soldier = Find(account);
        return soldier ? war_player_record_struct{soldier->wins, soldier->losses, RankOf(account)}
                       : war_player_record_struct{season_.round, account % 3, RankOf(account)};
    }
    war_self_information_struct SelfOf(const Player& player) {
        const Soldier& soldier = Current().soldiers[player.id];
        const auto inside = players.Connected();
        const auto here = std::count_if(inside.begin(), inside.end(), [](const Player* one) { return one->war; });
        return {soldier.used,
                soldier.score,
                {soldier.attacks, WarRow().attackCount},
                {},
                static_cast<std::uint32_t>(here + std::ssize(kAllies))};
    }
    static const NorwendData::WarTableData& WarRow() { return *WorldTables().PartialData->WarTable.Find(kWar); }

    // ---- The menu

    void OnTop(Player& player) {
        const Season& season = Current();
        const Soldier* soldier = Find(player.id);
        war_time_information_struct times{season.ends, season.ends, season.ends, season.began, season.began + kSeason};
        std::vector<war_group_information_struct> ours, theirs;
        if (season.phase == Phase::non_holding) {
            times.season_start_time = season.ends;
            times.season_end_time = 0;
        } else {
            ours.push_back(Ours());
            if (season.phase != Phase::entry)
                theirs.push_back(Theirs());
        }
        player.sender.A2C_response_war_top_information(
            season.phase == Phase::non_holding ? 0 : kWar, season.round, soldier != nullptr, false, Species(), times,
            ours, theirs, season.phase, soldier ? soldier->decks : std::vector<war_battle_defense_deck_struct>(),
            soldier ? soldier->score : 0, soldier && season.round ? RecordOf(player.id) : war_player_record_struct());
    }
    void OnDecks(Player& player, const std::vector<war_battle_defense_deck_struct>& decks) {
        if (Current().phase != Phase::entry)
            return player.sender.A2C_response_war_update_defense_deck(enum_result_state::error_war_not_season, {});
        season_.soldiers[player.id].decks = decks;
        Store();
        player.sender.A2C_response_war_update_defense_deck(0, decks);
    }

    Ranking Places() {
        Ranking places;
        for (const auto& [account, soldier] : Current().soldiers)
            places.push_back(PlaceFor(players, account, soldier.score));
        std::ranges::copy(PlacesOfResidents(players, [this](const Resident& one) { return ScoreOf(one.id); }),
                          std::back_inserter(places));
        return Ranked(places);
    }
    std::uint32_t RankOf(std::uint32_t account) { return LocalWorld::RankOf(account, Places()); }
    void OnRanking(Player& player, std::uint32_t, std::uint32_t round, std::uint32_t type, std::uint32_t count) {
        using Type = enum_war_ranking_type;
        constexpr std::pair<std::uint32_t, std::uint32_t> kSpecies[] = {
            {Type::human, kHumans}, {Type::elf, kElves}, {Type::dwarf, kDwarves}, {Type::ork, kOrks}};
        Ranking places = round ? Places() : Ranking();
        for (const auto& [wanted, species] : kSpecies)
            if (type == wanted)
                std::erase_if(places, [&, own = species](const Place& place) { return SpeciesOf(place.id) != own; });
        if (type == Type::friends)
            std::erase_if(places, [&](const Place& place) {
                return place.id != player.id && !player.company.IsFriend(place.id);
            });
        const bool areGuilds = type == Type::guild;
        std::vector<war_ranking_struct> rows;
        for (const Place& place : Part(areGuilds ? GuildsOf(places) : Ranked(places), 1, count)) {
            auto& row = rows.emplace_back();
            row = {0,  place.rank,           place.points,           0,
                   "", place.guild.guild_id, place.guild.guild_name, place.guild.flag_id};
            if (areGuilds)
                continue;
            row.species = SpeciesOf(place.id);
            row.account_id = place.id;
            row.account_name = place.name;
        }
        player.sender.A2C_response_war_ranking(rows);
    }

    void OnMembers(Player& player, std::uint32_t groupId) {
        std::vector<war_group_member_struct> members;
        const auto add = [&](std::uint32_t id, std::uint32_t account) -> war_group_member_struct& {
            const auto leader = players.LeaderOf(account);
            auto& member = members.emplace_back();
            member = {.defense_player_id = id, .group_id = groupId};
            member.account_info = {account, leader.level, players.NameOf(account)};
            member.icon = FaceOf(leader.code);
            if (Guild* guild = players.guilds.Of(account))
                member.guild_info = {guild->Id(), guild->head.guild_name, guild->Find(account)->authlevel,
                                     static_cast<std::uint32_t>(guild->setting.flag_id)};
            const Soldier* soldier = Find(account);
            member.score = soldier ? soldier->score : ScoreOf(account);
            member.record = RecordOf(account);
            member.bp = kTeams * kMembers * PowerAt(leader.level);
            return member;
        };
        if (groupId == kTheirs)
            for (const Guard& guard : kGuards) {
                auto& member = add(guard.id, guard.account);
                member.bp = PowerOf(guard);
                member.chara_count_info = CountOf(guard);
                member.effect = EffectOf(guard, IsProtected(guard));
            }
        if (groupId == kOurs) {
            for (const auto& [account, soldier] : Current().soldiers)
                add(account, account);
            for (const std::uint32_t ally : kAllies)
                add(ally, ally);
        }
        player.sender.A2C_response_war_group_member(members);
    }
    void OnDeck(Player& player, std::uint32_t defender) {
        war_deck_detail_struct detail;
        for (const Guard& guard : kGuards)
            if (guard.id == defender)
                detail = DeckOf(guard);
        if (const Soldier* soldier = Find(defender))
            for (const auto& deck : soldier->decks) {
                const auto team = static_cast<std::uint32_t>(detail.formation.size()) + 1;
                battleformation_struct formation{team, deck.formation_code, deck.leader_serial, {}, {}};
                for (const std::uint32_t serial : deck.character_serial) {
                    formation.slots.push_back({team, static_cast<std::uint32_t>(formation.slots.size()) + 1, serial});
                    if (const auto* character = players.Find(defender).belongings.FindCharacter(serial))
                        detail.characters.push_back(Describe(*character, 1));
                }
                detail.formation.push_back(formation);
                detail.bp.push_back(1000);
            }
        player.sender.A2C_response_war_defense_deck_information(detail);
    }

    void OnLog(Player& player, std::uint32_t filter, std::uint32_t round) {
        const bool isOurs = filter == enum_war_battle_log_filter::attackers;
        const auto& logs = (isOurs ? Current().attacks : Current().defences)[round];
        const auto found = season_.outcomes.find(round);
        const Outcome now = found == season_.outcomes.end() ? Outcome{Ours(), Theirs(), {}} : found->second;
        const auto &attackers = isOurs ? now.ours : now.theirs, &defenders = isOurs ? now.theirs : now.ours;
        using Result = enum_war_round_result_type;
        const auto standing = [](const auto& group) { return std::pair(group.live_character_count, group.score); };
        const std::uint32_t result = found == season_.outcomes.end()             ? Result::none
                                     : standing(attackers) > standing(defenders) ? Result::win
                                     : standing(attackers) < standing(defenders) ? Result::lose
                                                                                 : Result::draw;
        player.sender.A2C_response_war_battle_log(filter, kWar, round, result, attackers, defenders, logs);
    }
    war_battle_log_player_information_struct FighterOf(std::uint32_t account, std::uint64_t score) {
        war_battle_log_player_information_struct fighter{.account_id = account, .name = players.NameOf(account)};
        fighter.score = score;
        if (const Guild* guild = players.guilds.Of(account))
            fighter.guild_info = {guild->Id(), guild->head.guild_name, 0,
                                  static_cast<std::uint32_t>(guild->setting.flag_id)};
        return fighter;
    }
    // A guard's first team; allies have one like those.
    std::vector<war_character_struct> PeopleOf(std::uint32_t account) const {
        const auto found = std::ranges::find(kGuards, account, &Guard::account);
        const Guard& guard = found == std::end(kGuards) ? kGuards[account % std::size(kGuards)] : *found;
        std::vector<war_character_struct> people;
        for (std::uint32_t place = 0; place < kMembers; ++place)
            people.push_back(Describe(CharacterOf(guard, 0, place), 1));
        return people;
    }
    // People whom nobody plays fight each other, too.
    void Skirmish(bool isOurAttack) {
        const std::uint32_t ours = kAllies[season_.lost % std::size(kAllies)],
                            theirs = kGuards[season_.lost % std::size(kGuards)].account;
        war_battle_log_struct log{Now(), enum_war_battle_result_type::attacker_win, {}, {}, 1};
        log.attacker = FighterOf(isOurAttack ? ours : theirs, 240);
        log.defender = FighterOf(isOurAttack ? theirs : ours, 0);
        log.attacker.live = PeopleOf(log.attacker.account_id);
        auto& beaten = log.defender;
        beaten.live = PeopleOf(beaten.account_id);
        if (!isOurAttack) {
            beaten.dead = {beaten.live.front()};
            beaten.live.erase(beaten.live.begin());
            ++season_.lost;
        } else {
            log.result = enum_war_battle_result_type::defender_win;
        }
        (isOurAttack ? season_.attacks : season_.defences)[season_.round].push_back(log);
    }

    void OnMap(Player& player) {
        war_mini_map_information_struct theirs{kArea, Theirs(), {}}, ours{kArea, Ours(), {}};
        const auto place = [](war_mini_map_information_struct& map, float x, float z) -> war_mini_map_object_struct& {
            auto& thing = map.objects.emplace_back();
            thing.pos_dir = {x, 0, z, 0};
            thing.scale = {1, 1, 1};
            return thing;
        };
        const auto build = [&](war_mini_map_information_struct& map, std::uint32_t defender, float x, float z) {
            auto& tower = place(map, x + 4, z + 3);
            tower.effect_id = kWatchtower;
            tower.defense_player_id = defender;
            auto& wall = place(map, x - 5, z);
            wall.effect_id = kPalisade;
            wall.scale.x = 9;
            wall.pos_dir.direction = 70;
        };
        for (const Guard& guard : kGuards) {
            auto& defender = place(theirs, guard.x, guard.z);
            const auto count = CountOf(guard);
            defender.defense_player_id = guard.id;
            defender.display_number = guard.number;
            defender.defeated = !count.live_count;
            defender.passive_code = guard.passive;
            defender.live_character_count = count.live_count;
            defender.total_character_count = count.total_count;
            defender.name = players.NameOf(guard.account);
        }
        build(theirs, kGuards[0].id, kGuards[0].x, kGuards[0].z);
        std::uint32_t number = 0;
        const auto stand = [&](std::uint32_t account, std::uint32_t living, std::uint32_t all) {
            auto& defender =
                place(ours, -24.0f + 22 * static_cast<float>(number % 3), 18 - 16 * static_cast<float>(number / 3));
            defender.defense_player_id = account;
            defender.display_number = ++number;
            defender.live_character_count = living;
            defender.total_character_count = all;
            defender.name = players.NameOf(account);
        };
        for (const std::uint32_t ally : kAllies)
            stand(ally, kMembers - std::min(kMembers, ally == kAllies[0] ? season_.lost : 0), kMembers);
        for (const auto& [account, soldier] : Current().soldiers)
            stand(account, soldier.Defenders(), soldier.Defenders());
        build(ours, kAllies[0], -24, 18);
        player.sender.A2C_response_war_mini_map(theirs, ours);
    }

    // ---- The area

    void OnStart(Player& player) {
        if (Current().phase != Phase::battle || !Find(player.id))
            return OnTop(player);  // how the war stands by now
        player.war = true;
        players.OnLead.Raise(player, kArea);
    }
    void OnExit(Player& player) { Leave(player); }
    void Leave(Player& player) {
        if (std::exchange(player.war, false))
            players.OnLead.Raise(player, 0);
    }
    void Enter(Player& player, area_data_struct& area, war_area_initialize_struct& war) {
        area.blocks.front().blockobjects.clear();
        for (const Guard& guard : kGuards)
            if (CountOf(guard).live_count)
                area.blocks.front().block_avatar_objects.push_back(AvatarOf(guard));
        war = {.war_code = kWar, .round = Current().round, .ally_group_info = Ours(), .enemy_group_info = Theirs()};
        war.self_record = RecordOf(player.id);
        war.war_self = SelfOf(player);
        for (const Guard& guard : kGuards)
            war.field_effect.push_back(EffectOf(guard, IsProtected(guard)));
        war.field_ally_info = Allies();
        war.field_enemy_count = Enemies();
        war.field_enemy_info = EnemyInfo();
        war.round_situation.situation = Situation();
    }
    // He falls back with each team that he has lost, so that the player doesn't stand on him after a battle.
    block_avatar_object_struct AvatarOf(const Guard& guard) {
        const auto count = CountOf(guard);
        const float back = 3 * static_cast<float>(count.total_count - count.live_count);
        constexpr std::uint32_t kOnceHeComes = 1;
        block_avatar_object_struct one;
        one.base_info.state = enum_blockobjectstate_type::normal;
        one.base_info.tapmode = kOnceHeComes;
        auto& base = one.base_info.baseinformatin;
        base = ObjectAt({kArea, 1, {guard.x + back, 1, guard.z, guard.direction}}, guard.ObjectId(),
                        enum_baseobject_type::player, CharacterOf(guard, 0, 0).code, players.NameOf(guard.account));
        base.level = players.LeaderOf(guard.account).level;
        return one;
    }
    std::vector<war_field_ally_information_struct> Allies() {
        using State = enum_war_ally_status;
        std::vector<war_field_ally_information_struct> allies;
        for (const Player* player : Soldiers())
            allies.push_back({player->id,
                              player->ObjectId(),
                              player->ShownName(),
                              static_cast<std::uint32_t>(player->war ? State::field : State::exitroom),
                              {Current().soldiers[player->id].attacks, WarRow().attackCount}});
        for (const std::uint32_t ally : kAllies)
            allies.push_back(
                {ally,
                 1'000'000 + ally,
                 players.NameOf(ally),
                 static_cast<std::uint32_t>(isHelping_ && ally == kAllies[0] ? State::battle : State::field),
                 {1, WarRow().attackCount}});
        return allies;
    }
    war_field_enemy_count_struct Enemies() const {
        const auto standing = std::count_if(std::begin(kGuards), std::end(kGuards),
                                            [this](const Guard& guard) { return CountOf(guard).live_count; });
        return {static_cast<std::uint32_t>(standing), static_cast<std::uint32_t>(std::size(kGuards))};
    }
    std::vector<war_field_enemy_information_struct> EnemyInfo() {
        std::vector<war_field_enemy_information_struct> enemies;
        for (const Guard& guard : kGuards)
            enemies.push_back({guard.id, guard.ObjectId(), guard.account, CountOf(guard), PowerOf(guard),
                               RecordOf(guard.account), FaceOf(players.LeaderOf(guard.account).code), guard.number});
        return enemies;
    }
    std::uint32_t Situation() {
        const auto ours = Ours().live_character_count, theirs = Theirs().live_character_count;
        return ours > theirs   ? enum_war_situation::leading
               : ours < theirs ? enum_war_situation::behind
                               : enum_war_situation::balanced;
    }

    // ---- Battles

    void OnTouch(Player& player, std::uint32_t, std::uint32_t object) {
        const Guard* guard = player.war ? FindGuard(object) : nullptr;
        if (guard && IsBusy(*guard))
            player.sender.A2C_request_battle_visit({2, 3, 9, 10});
        else if (guard)
            OnEnemy(player, object);
    }
    bool IsBusy(const Guard& guard) const { return isHelping_ && guard.id == kGuards[0].id; }
    void OnEnemy(Player& player, std::uint32_t object) {
        const Guard* guard = FindGuard(object);
        if (!guard)
            return;
        met_[player.id] = guard;
        const war_enemy_detail_struct enemy{
            object, players.NameOf(guard->account), RankOf(guard->account), 300, DeckOf(*guard), PassivesOf(*guard)};
        player.sender.A2C_request_war_team_confirm(enemy, IsBusy(*guard));
    }
    void OnConfirm(Player& player, std::uint32_t answer, const battleformation_struct& team) {
        const Guard* guard = met_[player.id];
        Soldier* soldier = Find(player.id);
        if (!guard || !soldier || !player.war || answer == enum_response_war_team_confirm::cancel ||
            soldier->attacks >= WarRow().attackCount || Current().phase != Phase::battle)
            return;
        FightPlan plan{.code = kBattle, .rivalId = guard->account, .rivalName = players.NameOf(guard->account)};
        for (std::uint32_t shown = 0; shown < kTeams && plan.rivals.empty(); ++shown)
            for (std::uint32_t place = 0; place < kMembers; ++place)
                if (const auto rival = CharacterOf(*guard, shown, place); !HasFallen(rival.serial))
                    plan.rivals.push_back(rival);
        if (plan.rivals.empty())
            return;
        ++soldier->attacks;
        for (const auto& slot : team.slots)
            if (slot.serial)
                soldier->used.push_back(slot.serial);
        plan.opening = 8;
        plan.limit = FightPlan::kLimitAgainstTeams;
        plan.theirsHave = PassivesOf(*guard);
        plan.theirsHave.push_back(static_cast<std::uint32_t>(WorldSetting("WAR_BATTLE_MAXHP_ENEMY_RATE", 1)));
        plan.opens = [](Player& one, const auto& battle, const auto& self, const auto& others) {
            one.sender.A2C_war_battle_initialize(battle, self, others);
        };
        plan.ends = [this, guard](Player& one, const Fight& fight, bool isWon) { OnEnd(one, *guard, fight, isWon); };
        BeginFight(players, {{&player, team}}, plan);
        Store();
    }
    void OnEnd(Player& player, const Guard& guard, const Fight& fight, bool isWon) {
        constexpr std::uint32_t kForEach = 80, kForAll = 120, kFlags = 5;
        constexpr std::uint64_t kWarFlag = 14'000'000'010;
        std::vector<war_character_struct> dead, live;
        for (const auto& rival : fight.HeroesOf(guard.account)) {
            const auto& base = rival.baseinformation;
            const bool hasFallen = isWon || !base.hp || base.hp > base.maxhp;
            const float left = hasFallen ? 0.0f : static_cast<float>(base.hp) / static_cast<float>(base.maxhp);
            (hasFallen ? dead : live).push_back(Describe(rival.characterinfo, left));
            if (hasFallen)
                season_.fallen.push_back(rival.characterinfo.serial);
        }
        const std::uint32_t score = static_cast<std::uint32_t>(dead.size()) * kForEach + (isWon ? kForAll : 0);
        Soldier& soldier = season_.soldiers[player.id];
        ++(isWon ? soldier.wins : soldier.losses);
        soldier.score += score;
        soldier.roundScore += score;
        if (isWon)
            player.belongings.Give(kWarFlag, kFlags);
        using Result = enum_war_battle_result_type;
        war_battle_log_struct log{
            Now(), static_cast<std::uint32_t>(isWon ? Result::attacker_win : Result::defender_win), {}, {}, 1};
        log.attacker = FighterOf(player.id, score);
        for (const auto& hero : fight.HeroesOf(player.id))
            (hero.baseinformation.hp && hero.baseinformation.hp <= hero.baseinformation.maxhp ? log.attacker.live
                                                                                              : log.attacker.dead)
                .push_back(Describe(hero.characterinfo, 1));
        log.defender = FighterOf(guard.account, 0);
        log.defender.dead = dead;
        log.defender.live = live;
        season_.attacks[season_.round].push_back(log);
        isHelping_ = isHelping_ && guard.id != kGuards[0].id;
        Store();
        const auto damage = static_cast<std::uint32_t>(fight.Damage());
        if (isWon)
            player.sender.A2C_war_battle_result_win({}, dead, live, damage, score);
        else
            player.sender.A2C_war_battle_result_lose({}, dead, live, damage, score);
        for (Player* other : Soldiers())
            if (other != &player && other->war)
                isWon ? other->sender.A2C_notify_war_battle_win(player.ShownName(), players.NameOf(guard.account), 1)
                      : other->sender.A2C_notify_war_battle_lose(player.ShownName(), players.NameOf(guard.account), 1);
        Refresh(&player);
    }
    // Those who are in the area hear of what has changed; whoever comes out of a battle sees it then.
    void Refresh(const Player* but = nullptr) {
        for (Player* player : Soldiers()) {
            if (!player->war || player == but)
                continue;
            std::vector<war_field_effect_struct> effects;
            for (const Guard& guard : kGuards)
                effects.push_back(EffectOf(guard, IsProtected(guard)));
            auto& client = player->sender;
            client.A2C_war_update_field_enemy_count(Enemies());
            client.A2C_war_update_field_enemy_information(EnemyInfo());
            client.A2C_war_update_field_ally_information(Allies());
            client.A2C_war_update_field_effect(effects);
            client.A2C_war_update_self_information(SelfOf(*player));
            client.A2C_war_update_round_situation({Situation()});
        }
    }

    // ---- News. Who is elsewhere reads of a result, which comes once he asks for it.

    static feed_struct MakeFeed(std::int32_t type, std::uint32_t status) {
        feed_struct feed;
        feed.feed_base = {Norwend::Zoz::DataUtility::GenerateFeedId(enum_feed_category::information, type, 0), status};
        return feed;
    }
    void Tell(Player& player, std::int32_t type) {  // in place of older news
        const std::int32_t last = std::exchange(news_[player.id], type);
        if (last && last != type)
            player.sender.A2C_update_feed({MakeFeed(last, enum_feed_status::deleted)}, {});
        OnFeeds(player);
    }
    void Tell(std::int32_t type) {  // to the others once they are back
        for (const auto& [account, soldier] : season_.soldiers)
            Tell(players.Find(account), type);
    }
    void OnFeeds(Player& player) {
        if (const std::int32_t type = news_[player.id])
            player.sender.A2C_update_feed({}, {MakeFeed(type, enum_feed_status::running)});
    }
    void OnFeed(Player& player, std::uint32_t feedId, std::uint32_t status) {
        const std::int32_t type = news_[player.id];
        const feed_struct feed = MakeFeed(type, status);
        if (status != enum_feed_status::deleted || !type || feed.feed_base.id != feedId)
            return;
        news_[player.id] = 0;
        player.sender.A2C_update_feed({feed}, {});
        ShowResult(player, type);
    }
    void ShowResult(Player& player, std::int32_t type) {
        const bool isOver = type != Feed::info_war_round_interval_result && !season_.outcomes.empty();
        const Outcome last = isOver ? season_.outcomes.rbegin()->second
                                    : Outcome{Ours(), Theirs(), {{player.id, season_.soldiers[player.id].roundScore}}};
        const auto own = last.scores.find(player.id);
        const std::uint64_t score = own == last.scores.end() ? 0 : own->second;
        std::vector<war_other_player_result_struct> others;
        for (const std::uint32_t ally : kAllies)
            others.push_back({players.NameOf(ally), RoundScoreOf(ally)});
        if (type == Feed::info_war_round_interval_result)
            player.sender.A2C_response_war_round_interval_result(last.ours, last.theirs, score, others);
        else if (type == Feed::info_war_round_result)
            player.sender.A2C_response_war_round_result(last.ours, last.theirs, score, others);
        else if (type == Feed::info_war_season_result)
            player.sender.A2C_response_war_season_result(Species(), last.ours, last.theirs, score, others);
    }

    // ---- Lines

    void Next() { Advance(); }
    void OnCommand(Player&, const std::string& command) {
        if (command == "war next")
            Advance();
    }
    void Help() {
        isHelping_ = true;
        Refresh();
    }
    void Attack() {
        Skirmish(false);
        const auto& logs = season_.defences[Current().round];
        if (logs.empty())
            return;
        const auto& log = logs.back();
        for (Player* player : Soldiers())
            if (player->war) {
                player->sender.A2C_notify_war_battle_challenge(log.attacker.name, log.defender.name);
                if (log.result == enum_war_battle_result_type::attacker_win)
                    player->sender.A2C_notify_war_battle_defeat(log.attacker.name, log.defender.name, 0);
            }
        Refresh();
    }
    void Report() {
        for (Player* player : Soldiers()) {
            if (!player->war) {
                Tell(*player, Feed::info_war_round_interval_result);
                continue;
            }
            player->sender.A2C_notify_war_interval_report(0);
            ShowResult(*player, Feed::info_war_round_interval_result);
        }
    }

    Season season_;
    bool isLoaded_ = false;
    bool isHelping_ = false;                      // one of the people fights the first guard
    std::map<std::uint32_t, const Guard*> met_;   // by player
    std::map<std::uint32_t, std::int32_t> news_;  // an enum_feed_type that a player hasn't looked at
};
TOPIC(Wars);

}  // namespace LocalWorld
