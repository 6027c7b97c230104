/*
 * Keeps one season of the war in season_ and works out from it how both sides, the species and
 * single accounts stand. Season() loads it from the players' accounts on first use, and Begin
 * stores it with each new phase; whoever changes it through Season() or Find() has to call Store()
 * or Begin() for the change to be kept. The guards' characters and the scores of people whom
 * nobody plays aren't kept at all: they follow from kWarGuards, the list of the fallen and the
 * number of the round.
 */
#include "War.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "engine/Contains.h"
#include "engine/Log.h"
#include "localworld/Packing.h"
#include "localworld/SampleTeams.h"
#include "localworld/WorldTables.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/WarTableData.h"
#include "protocol/enum_war_battle_result_type.h"
#include "protocol/enum_war_phase.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Phase = enum_war_phase;

// A serial of 0 is a place left empty: a deck with 12, 0 and 15 counts as two.
std::uint32_t WarSoldier::Defenders() const {
    std::uint32_t count = 0;
    for (const auto& deck : decks)
        count += static_cast<std::uint32_t>(std::ranges::count_if(deck.character_serial, std::identity()));
    return count;
}

war_character_struct InWar(const characterinformation_struct& character, float health) {
    return {character.serial, health, 0, character.level.level, character.code, 0};
}

const NorwendData::WarTableData& War::Row() {
    return *WorldTables().PartialData->WarTable.Find(kCode);
}

// ---- The season

static constexpr std::uint32_t kPlace = 0xfffffffc;  // where it is kept, beside the guilds

// In milliseconds: 30,000 to prepare, 1,200,000 for a battle and 180,000 for any other phase.
static constexpr std::uint64_t LengthOf(std::uint32_t phase) {
    constexpr std::uint64_t kMinute = 60'000;
    return phase == Phase::prepare ? kMinute / 2 : phase == Phase::battle ? 20 * kMinute : 3 * kMinute;
}

// The flag is set before Load runs, so a call of Season() from within it wouldn't load again.
// Methods that use season_ directly rely on an earlier call of this one.
WarSeason& War::Season() {
    if (!std::exchange(isLoaded_, true))
        Load();
    return season_;
}
void War::Load() {
    const std::string kept = players_.accounts.LoadGame(kPlace);
    try {
        // With nothing kept, season_ stays as it was made, and its `ends` of 0 leads to a new
        // season below.
        if (Unpacker unpack(kept); !kept.empty())
            unpack(season_);
    } catch (const Norwend::Network::DecodeException& error) {
        Log::Warning(std::string("The war begins anew, since another version kept it: ") + error.what());
        // Some fields may have been read before the failure, so all are reset; this too sets
        // `ends` to 0.
        season_ = {};
    }
    if (season_.ends < Now())  // nobody was here to fight it
        BeginSeason();
}
void War::Store() {
    Packer pack;
    pack(season_);
    players_.accounts.SaveGame(kPlace, pack.Bytes());
}
void War::Begin(std::uint32_t phase) {
    season_.phase = phase;
    season_.ends = Now() + LengthOf(phase);
    Store();
}
void War::BeginSeason() {
    season_ = {};
    season_.began = Now();
    Begin(Phase::entry);
}
// Being const, it can't load. Without the flag, the `ends` of 0 in a season not yet loaded would
// pass for a phase that is over.
bool War::IsPhaseOver() const {
    return isLoaded_ && season_.ends <= Now();
}
// Adds to the end of this phase what is still to come. In the entry phase of round 0 that is three
// preparations and three battles, 61.5 minutes; while one prepares, that preparation is already in
// `ends` and is taken off. The round must not exceed kRounds, or the unsigned difference wraps.
std::uint64_t War::SeasonEnd() {
    const WarSeason& season = Season();
    const std::uint64_t battles = kRounds - season.round, preparations = battles - (season.phase == Phase::prepare);
    return season.ends + preparations * LengthOf(Phase::prepare) + battles * LengthOf(Phase::battle);
}

// ---- Who is in it

WarSoldier* War::Find(std::uint32_t account) {
    // The pointer leads into a std::map, so it stays good when others sign up, but not after
    // BeginSeason, which empties the map.
    auto& soldiers = Season().soldiers;
    const auto found = soldiers.find(account);
    return found == soldiers.end() ? nullptr : &found->second;
}
std::vector<Player*> War::Soldiers() {
    auto soldiers = players_.Connected();
    std::erase_if(soldiers, [this](const Player* one) { return !Find(one->id); });
    return soldiers;
}

// ---- The guards

bool War::HasFallen(std::uint32_t serial) {
    return Contains(Season().fallen, serial);
}
// With two teams of three the total is 6; one of their serials among the fallen leaves 5 alive.
war_character_count_struct War::CountOf(const WarGuard& guard) {
    war_character_count_struct count{0, WarGuard::kTeams * WarGuard::kMembers};
    for (std::uint32_t team = 0; team < WarGuard::kTeams; ++team)
        for (std::uint32_t place = 0; place < WarGuard::kMembers; ++place)
            count.live_count += !HasFallen(guard.SerialAt(team, place));
    return count;
}
// A guard is protected as long as any other has a character alive: 901 keeps his passive until all
// six of 902 have fallen.
std::vector<std::uint32_t> War::PassivesOf(const WarGuard& guard) {
    const bool isProtected = std::ranges::any_of(
        kWarGuards, [&](const WarGuard& other) { return other.id != guard.id && CountOf(other).live_count; });
    return isProtected ? std::vector{guard.passive} : std::vector<std::uint32_t>();
}
war_field_effect_struct War::EffectOf(const WarGuard& guard) {
    return {guard.id, guard.ObjectId(), guard.passive, kWatchtower, !PassivesOf(guard).empty()};
}
static void AddTeam(war_deck_detail_struct& detail, const WarGuard& guard, std::uint32_t team,
                    const std::vector<std::uint32_t>& fallen) {
    // Teams and places count from 0 in WarGuard, but from 1 in what clients get. The formation is
    // borrowed from the first of the sample teams, so there must be one.
    battleformation_struct formation{
        team + 1, Teams().formations.front().formation_code, guard.SerialAt(team, 0), {}, {}};
    for (std::uint32_t place = 0; place < WarGuard::kMembers; ++place) {
        const auto character = guard.CharacterAt(team, place);
        formation.slots.push_back({team + 1, place + 1, character.serial});
        detail.characters.push_back(InWar(character, Contains(fallen, character.serial) ? 0.0f : 1.0f));
    }
    detail.formation.push_back(formation);
    detail.bp.push_back(guard.PowerOf(team));
}
war_deck_detail_struct War::DeckOf(const WarGuard& guard) {
    war_deck_detail_struct detail;
    for (std::uint32_t team = 0; team < WarGuard::kTeams; ++team)
        AddTeam(detail, guard, team, Season().fallen);
    return detail;
}
war_deck_detail_struct War::FirstTeamOf(std::uint32_t resident) {
    const auto found = std::ranges::find(kWarGuards, resident, &WarGuard::account);
    // An ally is no guard and takes the place of one by his number: 501 % 2 is 1, which gives
    // guard 902. His characters so have the serials from 90201 on, but the level of resident 501,
    // since CharacterAt looks that up by account.
    WarGuard like = found == std::end(kWarGuards) ? kWarGuards[resident % std::size(kWarGuards)] : *found;
    like.account = resident;  // whose heroes are as far as he is
    war_deck_detail_struct detail;
    AddTeam(detail, like, 0, {});
    return detail;
}

// ---- How it stands

WarStanding War::Standing() {
    WarStanding standing{Ours(), Theirs(), {}};
    for (const auto& [account, soldier] : Season().soldiers)
        standing.scores[account] = soldier.roundScore;
    return standing;
}
bool War::IsDrawn() {
    const std::uint32_t phase = Season().phase;
    return phase != Phase::non_holding && phase != Phase::entry;
}
// Adds the allies, three characters each, to those who signed up. An ally's score grows with the
// round: 501 % 7 is 4, so he earns 200 + 4 * 90 = 560 in each.
war_group_information_struct War::Ours() {
    war_group_information_struct group{kOurs, 0, "The Lantern Watch", kHumans, 0, 0, 0};
    for (const std::uint32_t ally : kAllies) {
        group.total_character_count += WarGuard::kMembers;
        group.score += ScoreOf(ally);
    }
    for (const auto& [account, soldier] : Season().soldiers) {
        group.score += soldier.score;
        group.total_character_count += soldier.Defenders();
    }
    // The minimum keeps the unsigned difference from wrapping: of 6 characters with 8 lost, 0 are
    // left.
    group.live_character_count = group.total_character_count - std::min(group.total_character_count, season_.lost);
    return group;
}
war_group_information_struct War::Theirs() {
    war_group_information_struct group{kTheirs, 0, "Hollow Oak Company", kElves, 900 + 300u * Season().lost, 0, 0};
    for (const WarGuard& guard : kWarGuards) {
        group.live_character_count += CountOf(guard).live_count;
        group.total_character_count += CountOf(guard).total_count;
    }
    return group;
}
std::vector<war_species_information_struct> War::Species() {
    const std::uint32_t round = Season().round;
    std::vector<war_species_information_struct> species{{kHumans, 1200 + Ours().score, 0},
                                                        {kElves, 1500 + Theirs().score, 0},
                                                        {kDwarves, 1400 + 500u * round, 0},
                                                        {kOrks, 800 + 700u * round, 0}};
    // Equal scores keep the order of the list: in round 3 dwarves and orks both have 2,900, and
    // the dwarves come first. Rankings then run from 1 to 4 without sharing a place.
    std::ranges::stable_sort(species, std::greater(), &war_species_information_struct::score);
    std::uint32_t ranking = 0;
    for (auto& one : species)
        one.ranking = ++ranking;
    return species;
}
// Signing up makes an account human, whatever it was before. The others are spread by number: 505
// % 4 is 1, which gives 2, the elves.
std::uint32_t War::SpeciesOf(std::uint32_t account) {
    return Contains(kAllies, account) || Find(account) ? kHumans : 1 + account % 4;
}
Ranking War::Places() {
    Ranking places;
    for (const auto& [account, soldier] : Season().soldiers)
        places.push_back(PlaceFor(players_, account, soldier.score));
    std::ranges::copy(PlacesOfResidents(players_, [this](const Resident& one) { return ScoreOf(one.id); }),
                      std::back_inserter(places));
    return Ranked(places);
}
std::uint32_t War::RankOf(std::uint32_t account) {
    // The qualification is needed, as the member of the same name hides the free function.
    // Places() is built anew with each call.
    return LocalWorld::RankOf(account, Places());
}
war_player_record_struct War::RecordOf(std::uint32_t account) {
    if (const WarSoldier* soldier = Find(account))
        return {soldier->wins, soldier->losses, RankOf(account)};
    // Who hasn't signed up has no counters, so his battles are counted from the logs of all
    // rounds. Find has already loaded the season, hence season_ can be used directly.
    war_player_record_struct record{0, 0, RankOf(account)};
    for (const auto* logs : {&season_.attacks, &season_.defences})
        for (const auto& [round, battles] : *logs)
            for (const auto& battle : battles) {
                // Any other result counts as a win for the defender.
                const bool attackerWon = battle.result == enum_war_battle_result_type::attacker_win;
                if (battle.attacker.account_id == account)
                    ++(attackerWon ? record.win_count : record.lose_count);
                else if (battle.defender.account_id == account)
                    ++(attackerWon ? record.lose_count : record.win_count);
            }
    return record;
}
war_battle_log_player_information_struct War::FighterOf(std::uint32_t account, std::uint64_t score) {
    war_battle_log_player_information_struct fighter{.account_id = account, .name = players_.NameOf(account)};
    fighter.score = score;
    const auto guild = GuildShownOf(players_, account);
    fighter.guild_info = {guild.guild_id, guild.guild_name, 0, static_cast<std::uint32_t>(guild.flag_id)};
    return fighter;
}

}  // namespace LocalWorld
