/*
 * Answers requests for a round's battle log and adds battles that no player fights. When a round
 * begins, each ally is logged as losing to a guard; the attack command logs a guard beating an
 * ally. Both build on LogOf and store the entry under the season's current round, where OnLog
 * finds it.
 */
#include <algorithm>

#include "localworld/Topic.h"
#include "localworld/War.h"
#include "protocol/enum_war_battle_log_filter.h"
#include "protocol/enum_war_battle_result_type.h"
#include "protocol/enum_war_round_result_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The battles of each round, also those that people fight whom nobody plays.
class WarHistory : public Topic {
public:
    explicit WarHistory(Players& players) : Topic(players, "war") {
        On(&DispatcherServer::C2A_request_war_battle_log, &WarHistory::OnLog);
        war_.OnRoundBegun.Add(this, &WarHistory::AttackThem);
        Line("attack", "an enemy attacks the players' side", &WarHistory::AttackUs);
    }

private:
    // The log is told from the attackers' view, so filter also decides which side of the standing
    // comes first. A round with a stored outcome shows the standing it ended with; otherwise it is
    // the present one, without a result.
    void OnLog(Player& player, std::uint32_t filter, std::uint32_t round) {
        const WarSeason& season = war_.Season();
        const bool isOurs = filter == enum_war_battle_log_filter::attackers;
        const auto& logs = isOurs ? season.attacks : season.defences;
        const auto found = logs.find(round);
        const auto ended = season.outcomes.find(round);
        const bool isOver = ended != season.outcomes.end();
        const WarStanding standing = isOver ? ended->second : war_.Standing();
        const auto& attackers = isOurs ? standing.ours : standing.theirs;
        const auto& defenders = isOurs ? standing.theirs : standing.ours;
        player.sender.A2C_response_war_battle_log(
            filter, War::kCode, round, isOver ? ResultOf(attackers, defenders) : enum_war_round_result_type::none,
            attackers, defenders, found == logs.end() ? std::vector<war_battle_log_struct>() : found->second);
    }
    static std::uint32_t ResultOf(const war_group_information_struct& attackers,
                                  const war_group_information_struct& defenders) {
        using Result = enum_war_round_result_type;
        // Pairs compare the second member just on a tie: 12 alive with 300 points beat 11 alive
        // with 900, while at 12 each the score decides.
        const auto worth = [](const auto& group) { return std::pair(group.live_character_count, group.score); };
        return worth(attackers) > worth(defenders)   ? Result::win
               : worth(attackers) < worth(defenders) ? Result::lose
                                                     : Result::draw;
    }

    // ---- People whom nobody plays fight each other, too

    void AttackThem() {
        constexpr float kLeftToWinners = 0.6f;
        // Touches the log alone. season.fallen stays as it is, so the guards lose nobody by these
        // battles.
        WarSeason& season = war_.Season();
        for (std::size_t i = 0; i < std::size(War::kAllies); ++i) {
            // The remainder starts over when allies outnumber guards: with three guards, the
            // fourth ally meets the first one again.
            auto log = LogOf(War::kAllies[i], kWarGuards[i % std::size(kWarGuards)].account,
                             enum_war_battle_result_type::defender_win);
            log.attacker.dead.swap(log.attacker.live);
            for (auto& hero : log.attacker.dead)
                hero.hprate = 0;
            for (auto& hero : log.defender.live)
                hero.hprate = kLeftToWinners;
            season.attacks[season.round].push_back(log);
        }
    }
    void AttackUs() {
        WarSeason& season = war_.Season();
        // lost chooses both opponents and is raised below, so repeated attacks go round both
        // lists. At 0 the first guard attacks the first ally.
        auto log =
            LogOf(kWarGuards[season.lost % std::size(kWarGuards)].account,
                  War::kAllies[season.lost % std::size(War::kAllies)], enum_war_battle_result_type::attacker_win);
        auto& beaten = log.defender;
        // Copied before it is erased below. front() needs a team with at least one character.
        beaten.dead = {beaten.live.front()};
        beaten.dead.front().hprate = 0;
        beaten.live.erase(beaten.live.begin());
        ++season.lost;
        season.defences[season.round].push_back(log);
        for (Player* player : war_.Soldiers())
            if (player->isInWar) {
                player->sender.A2C_notify_war_battle_challenge(log.attacker.name, beaten.name);
                player->sender.A2C_notify_war_battle_defeat(log.attacker.name, beaten.name, 0);
            }
        war_.OnAreaChanged.Raise(nullptr);
    }
    // Pits the first teams of both against each other, hence the team number 1, with everybody
    // alive. Callers move the fallen and set hprate afterwards.
    war_battle_log_struct LogOf(std::uint32_t attacker, std::uint32_t defender, std::uint32_t result) {
        const std::uint64_t score = War::RoundScoreOf(attacker);  // he attacks once
        war_battle_log_struct log{Now(), result, war_.FighterOf(attacker, score), war_.FighterOf(defender, 0), 1};
        log.attacker.live = War::FirstTeamOf(attacker).characters;
        log.defender.live = War::FirstTeamOf(defender).characters;
        return log;
    }

    War& war_ = *players.war;
};
TOPIC(WarHistory);

}  // namespace LocalWorld
