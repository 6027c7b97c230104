/*
 * Lists who fights on a side of the war and shows the teams of a single defender. Both views share
 * TeamsOf for the players' side, which the list needs for a member's power, while guards get their
 * figures from the table and the war. The defense_player_id sent with a member is of the kind that
 * OnDeck looks up.
 */
#include <algorithm>
#include <numeric>

#include "engine/Contains.h"
#include "localworld/Levels.h"
#include "localworld/Topic.h"
#include "localworld/War.h"
#include "protocol/war_group_member_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Who fights on each side of the war, and the teams that they have left to defend it.
class WarMembers : public Topic {
public:
    explicit WarMembers(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_war_group_member, &WarMembers::OnMembers);
        On(&DispatcherServer::C2A_request_war_defense_deck_information, &WarMembers::OnDeck);
    }

private:
    // A group that is neither side still gets an answer, with an empty list.
    void OnMembers(Player& player, std::uint32_t group) {
        std::vector<war_group_member_struct> members;
        if (group == War::kTheirs)
            for (const WarGuard& guard : kWarGuards)
                members.push_back(Describe(guard));
        if (group == War::kOurs) {
            for (const auto& [account, soldier] : war_.Season().soldiers)
                members.push_back(Describe(account, group));
            for (const std::uint32_t ally : War::kAllies)
                members.push_back(Describe(ally, group));
        }
        player.sender.A2C_response_war_group_member(members);
    }
    war_group_member_struct Describe(std::uint32_t account, std::uint32_t group) {
        const auto leader = players.LeaderOf(account);
        const WarSoldier* soldier = war_.Find(account);
        war_group_member_struct member{.defense_player_id = account, .group_id = group};
        member.account_info = {account, leader.level, players.NameOf(account)};
        member.icon = FaceOf(leader.code);
        // Relies on the account being a member of the guild that Of returns, as the result of Find
        // is used directly.
        if (Guild* guild = players.guilds.Of(account))
            member.guild_info = {guild->Id(), guild->head.guild_name, guild->Find(account)->authlevel,
                                 static_cast<std::uint32_t>(guild->setting.flag_id)};
        member.score = soldier ? soldier->score : war_.ScoreOf(account);
        member.record = war_.RecordOf(account);
        const auto powers = TeamsOf(account).bp;
        member.bp = std::accumulate(powers.begin(), powers.end(), 0u);
        return member;
    }
    war_group_member_struct Describe(const WarGuard& guard) {
        // Starts from the description of his account and replaces what differs. The id has to be
        // guard.id for OnDeck to find him, and his power comes from the guard because TeamsOf
        // covers the players' side.
        war_group_member_struct member = Describe(guard.account, War::kTheirs);
        member.defense_player_id = guard.id;
        member.bp = guard.Power();
        member.chara_count_info = war_.CountOf(guard);
        member.effect = war_.EffectOf(guard);
        return member;
    }

    void OnDeck(Player& player, std::uint32_t defender) {
        // Guards are searched first and anything else is taken for an account, so a guard's id
        // must not equal the account of a soldier or an ally.
        const auto guard = std::ranges::find(kWarGuards, defender, &WarGuard::id);
        player.sender.A2C_response_war_defense_deck_information(guard == std::end(kWarGuards) ? TeamsOf(defender)
                                                                                              : war_.DeckOf(*guard));
    }
    // Of the players' side.
    war_deck_detail_struct TeamsOf(std::uint32_t account) {
        if (Contains(War::kAllies, account))
            return War::FirstTeamOf(account);
        war_deck_detail_struct detail;
        // An account that is no soldier ends up with an empty detail.
        const WarSoldier* soldier = war_.Find(account);
        for (const auto& deck : soldier ? soldier->decks : std::vector<war_battle_defense_deck_struct>()) {
            // Teams count from 1 in the order of the decks, as formation grows by one for each.
            const auto team = static_cast<std::uint32_t>(detail.formation.size()) + 1;
            battleformation_struct formation{team, deck.formation_code, deck.leader_serial, {}, {}};
            std::uint32_t slot = 0, power = 0;
            for (const std::uint32_t serial : deck.character_serial) {
                formation.slots.push_back({team, ++slot, serial});
                // A serial that he doesn't own keeps its slot in the formation but adds neither a
                // character nor power.
                if (const auto* character = players.Find(account).belongings.FindCharacter(serial)) {
                    detail.characters.push_back(InWar(*character, 1));
                    power += PowerAt(character->level.level);
                }
            }
            detail.formation.push_back(formation);
            // Pushed once per deck, like the formation, so the same index means the same team in
            // both.
            detail.bp.push_back(power);
        }
        return detail;
    }

    War& war_ = *players.war;
};
TOPIC(WarMembers);

}  // namespace LocalWorld
