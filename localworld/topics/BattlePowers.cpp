/*
 * Answers requests for rankings by battle power: three for whole accounts and one for a single
 * character. The three share one path: Places puts residents and connected players into one list
 * and ranks it, Part or Chosen cuts it, and Tell picks the message that fits. OnCharacter builds
 * its own list, because its rows also carry the character itself. No ranking is kept between
 * requests, so each answer is worked out anew.
 */
#include <algorithm>

#include "localworld/Levels.h"
#include "localworld/Rankings.h"
#include "localworld/SampleInventory.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/Rows.h"
#include "protocol/battle_power_ranking_struct.h"
#include "protocol/battlepower_characterbase_ranking_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Who is the strongest: with all his people, with a team, or with one of them.
class BattlePowers : public Topic {
public:
    // A further kind needs its pair of handlers here and its own branches in Places and Tell,
    // since the last branch of both takes whatever is neither Character nor Team.
    explicit BattlePowers(Players& players) : Topic(players) {
        using Server = DispatcherServer;
        On(&Server::C2A_request_battle_power_user_ranking_range, &BattlePowers::OnRange<Kind::Character>);
        On(&Server::C2A_request_battle_power_user_ranking_select, &BattlePowers::OnSelect<Kind::Character>);
        On(&Server::C2A_request_battle_power_team_ranking_range, &BattlePowers::OnRange<Kind::Team>);
        On(&Server::C2A_request_battle_power_team_ranking_select, &BattlePowers::OnSelect<Kind::Team>);
        On(&Server::C2A_request_battle_power_total_ranking_range, &BattlePowers::OnRange<Kind::Total>);
        On(&Server::C2A_request_battle_power_total_ranking_select, &BattlePowers::OnSelect<Kind::Total>);
        On(&Server::C2A_request_battle_power_character_ranking, &BattlePowers::OnCharacter);
    }

private:
    // The values are used as numbers: Places hands them to PowerOf, so changing one changes how
    // strong the residents are on that list.
    enum class Kind { Character = 1, Team = kTeamOfResident, Total = kPeopleOfResident };  // how many of them count

    // A formation makes a team stronger than its members are one by one, so that few can count less than their team.
    template <Kind kind>
    Ranking Places() {
        constexpr auto kCount = static_cast<std::uint32_t>(kind);
        Ranking places = PlacesOfResidents(players, [](const Resident& one) { return PowerOf(one, kCount); });
        for (const Player* player : players.Connected()) {
            const battlepower_struct& power = player->report.power;
            // With a reported total of 900 and a team of 1000 the Total list shows 1000; with 1200
            // and 1000 it shows 1200.
            places.push_back(PlaceFor(players, player->id,
                                      kind == Kind::Character ? power.character
                                      : kind == Kind::Team    ? power.player
                                                              : std::max(power.total, power.player)));
        }
        return Ranked(places);
    }
    template <Kind kind>
    static void Tell(Player& player, std::uint32_t option, const Ranking& places) {
        std::vector<battle_power_ranking_struct> rows;
        for (const Place& place : places)
            rows.push_back(
                {place.rank, static_cast<std::uint32_t>(place.points), place.id, place.name, "", 0, place.guild});
        if constexpr (kind == Kind::Character)
            player.sender.A2C_response_battle_power_user_ranking(option, rows);
        else if constexpr (kind == Kind::Team)
            player.sender.A2C_response_battle_power_team_ranking(option, rows);
        else
            player.sender.A2C_response_battle_power_total_ranking(option, rows);
    }
    template <Kind kind>
    void OnRange(Player& player, std::uint32_t option, std::uint32_t begin, std::uint32_t end) {
        // The whole list is ranked before it is cut, so that a row from the middle still carries
        // its place among everybody.
        Tell<kind>(player, option, Part(Places<kind>(), begin, end));
    }
    template <Kind kind>
    void OnSelect(Player& player, std::uint32_t option, const std::vector<std::uint32_t>& ids) {
        Tell<kind>(player, option, Chosen(Places<kind>(), ids));
    }

    // Everybody whom nobody plays has one of them, each at another level.
    void OnCharacter(Player& player, std::uint32_t option, std::uint32_t baseCode) {
        const auto row = Norwend::Zoz::FirstRow(WorldTables().CharacterTable,
                                                [=](const auto& one) { return one.baseCharacterCode == baseCode; });
        // Compared by base code, so that characters with different codes but the same base count
        // as the same one.
        const auto isMeant = [=](const characterinformation_struct& one) {
            return Norwend::Zoz::DataUtility::CodeToBaseCode(one.code) == baseCode;
        };
        // Residents have no belongings to search, so they get a sample at once; a player gets the
        // first match he owns, or else a sample too. It reads row, so it may be called only where
        // row was found.
        const auto characterOf = [&](std::uint32_t account) {
            if (!FindResident(account))
                for (const auto& one : players.Find(account).belongings.inventory.character.characters)
                    if (isMeant(one))
                        return one;
            return SampleCharacter(row->code, account);
        };
        std::vector<battlepower_characterbase_ranking_struct> rows;
        if (row) {
            Ranking places = PlacesOfResidents(
                players, [&](const Resident& one) { return PowerAt(characterOf(one.id).level.level); });
            // A character counts only if the player's report has a power for its serial; the
            // iterator is compared with the end before it is read.
            for (const Player* other : players.Connected())
                for (const auto& one : other->belongings.inventory.character.characters)
                    if (const auto power = other->report.characters.find(one.serial);
                        isMeant(one) && power != other->report.characters.end())
                        places.push_back(PlaceFor(players, other->id, power->second));
            for (const Place& place : Ranked(places)) {
                const auto one = characterOf(place.id);
                rows.push_back({place.rank,
                                static_cast<std::uint32_t>(place.points),
                                0,
                                place.name,
                                place.guild,
                                {one.code, one.name, one.level, one.avatar, one.equipment, one.accessories,
                                 one.defaultskill, one.activeskill, one.passiveskill, one.anima_enhance_checkpoints}});
            }
        }
        // Sent outside the condition, so that an unknown base code is answered too, with an empty
        // list.
        player.sender.A2C_response_battle_power_character_ranking(option, baseCode, rows);
    }
};
TOPIC(BattlePowers);

}  // namespace LocalWorld
