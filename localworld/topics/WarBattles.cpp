/*
 * Runs an attack on a guard from first contact to its consequences. A touch or a request for
 * details remembers the guard in met_; once the player confirms, MayAttack checks him and his
 * team, and Begin spends the attack and starts a fight against the guard's next team. When that
 * ends, OnEnd scores it and, if the round is still the same, has it written into the season, which
 * the other war topics read.
 */
#include <algorithm>

#include "engine/Contains.h"
#include "localworld/Fight.h"
#include "localworld/Topic.h"
#include "localworld/War.h"
#include "localworld/WorldTables.h"
#include "masterdata/WarTableData.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/enum_response_war_team_confirm.h"
#include "protocol/enum_war_battle_result_type.h"
#include "protocol/enum_war_phase.h"
#include "protocol/war_enemy_detail_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The players' attacks on the guards.
class WarBattles : public Topic {
public:
    explicit WarBattles(Players& players) : Topic(players, "war") {
        On(&DispatcherServer::C2A_block_objecttouch, &WarBattles::OnTouch);
        On(&DispatcherServer::C2A_request_war_enemy_detail, &WarBattles::OnEnemy);
        On(&DispatcherServer::C2A_response_war_team_confirm, &WarBattles::OnConfirm);
        Line("help", "somebody fights the first enemy already; whoever touches that one may join", &WarBattles::Help);
    }

private:
    // ---- The way in

    void OnTouch(Player& player, std::uint32_t, std::uint32_t object) {
        // The test for null has to come first: besieged can be null too, and two nulls would
        // compare equal.
        const WarGuard* guard = player.isInWar ? FindWarGuard(object) : nullptr;
        if (guard && guard == war_.besieged)
            player.sender.A2C_request_battle_visit({2, 3, 9, 10});
        else if (guard)
            OnEnemy(player, object);
    }
    void OnEnemy(Player& player, std::uint32_t object) {
        constexpr std::uint64_t kPromised = 300;
        const WarGuard* guard = FindWarGuard(object);
        if (!guard)
            return;
        // OnConfirm gets an answer and a team but no object, so the guard shown last is the one
        // attacked. The entry stays after a battle.
        met_[player.id] = guard;
        const war_enemy_detail_struct enemy{object,
                                            players.NameOf(guard->account),
                                            war_.RankOf(guard->account),
                                            kPromised,
                                            war_.DeckOf(*guard),
                                            war_.PassivesOf(*guard)};
        player.sender.A2C_request_war_team_confirm(enemy, guard == war_.besieged);
    }
    void OnConfirm(Player& player, std::uint32_t answer, const battleformation_struct& team) {
        const WarGuard* guard = met_[player.id];
        if (guard && answer != enum_response_war_team_confirm::cancel && MayAttack(player, team))
            Begin(player, *guard, team);
    }
    // He must be a soldier, in the war, not yet fighting, and have an attack left in the battle
    // phase. One character that he owns is enough for the team, but none may have fought before.
    // hasFought reads soldier unchecked, so the null test must stay first in the chain.
    bool MayAttack(Player& player, const battleformation_struct& team) {
        const WarSoldier* soldier = war_.Find(player.id);
        const auto has = [&](const auto& slot) { return player.belongings.FindCharacter(slot.serial); };
        const auto hasFought = [&](const auto& slot) { return Contains(soldier->used, slot.serial); };
        return soldier && player.isInWar && !player.isFighting && war_.Season().phase == enum_war_phase::battle &&
               soldier->attacks < War::Row().attackCount && std::ranges::any_of(team.slots, has) &&
               std::ranges::none_of(team.slots, hasFought);
    }

    // ---- The battle

    struct Attack {
        // A reference, so the guard must outlive the fight. Note compares its address with
        // besieged.
        const WarGuard& guard;
        std::uint32_t team;   // of his, from 0
        std::uint64_t round;  // when that began
    };
    void Begin(Player& player, const WarGuard& guard, const battleformation_struct& team) {
        constexpr std::uint32_t kBattle = 1901;
        // Keeps team and round as they are now; either may be out of date when the fight ends.
        const Attack attack{guard, NextTeamOf(guard), war_.Season().roundBegan};
        FightPlan plan{.code = kBattle,
                       .rivalId = guard.account,
                       .rivalName = players.NameOf(guard.account),
                       .rivals = StandingOf(guard, attack.team)};
        // Has to come before anything is spent, so that the player keeps his attack and his
        // characters.
        if (plan.rivals.empty())  // somebody else has beaten him meanwhile
            return;
        plan.opening = 8;
        plan.limit = FightPlan::kLimitAgainstTeams;
        plan.theirsHave = war_.PassivesOf(guard);
        plan.theirsHave.push_back(static_cast<std::uint32_t>(WorldSetting("WAR_BATTLE_MAXHP_ENEMY_RATE", 1)));
        plan.opens = [](Player& one, const auto& battle, const auto& self, const auto& others) {
            one.sender.A2C_war_battle_initialize(battle, self, others);
        };
        // Runs after Begin has returned, hence the capture by value.
        plan.ends = [=, this](Player& one, const Fight& fight, bool isWon) { OnEnd(one, attack, fight, isWon); };
        WarSoldier& soldier = *war_.Find(player.id);
        // Paid at the start, so a fight that is lost or outlasts its round costs as much as one
        // won.
        ++soldier.attacks;
        // Empty slots have serial 0. If that were recorded, hasFought would reject later teams
        // with an empty slot.
        for (const auto& slot : team.slots)
            if (slot.serial)
                soldier.used.push_back(slot.serial);
        BeginFight(players, {{&player, team}}, plan);
        war_.Store();
    }
    // The first one in which anybody stands.
    std::uint32_t NextTeamOf(const WarGuard& guard) {
        // The last team is returned unchecked. With three teams and the first two fallen it gives
        // 2, even if nobody stands there either; Begin then finds no rivals and stops.
        std::uint32_t team = 0;
        while (team + 1 < WarGuard::kTeams && StandingOf(guard, team).empty())
            ++team;
        return team;
    }
    std::vector<characterinformation_struct> StandingOf(const WarGuard& guard, std::uint32_t team) {
        std::vector<characterinformation_struct> standing;
        for (std::uint32_t place = 0; place < WarGuard::kMembers; ++place)
            if (!war_.HasFallen(guard.SerialAt(team, place)))
                standing.push_back(guard.CharacterAt(team, place));
        return standing;
    }

    // ---- Its end

    struct Side {
        std::vector<war_character_struct> deadBefore, dead, live;
    };
    // Sorts an account's fighters into dead and live, with the share of hp they have left: 300 of
    // 1200 gives 0.25. isBeaten puts even those with hp left among the dead.
    static Side SideOf(const Fight& fight, std::uint32_t account, bool isBeaten) {
        Side side;
        for (const auto& hero : fight.HeroesOf(account)) {
            const auto& base = hero.baseinformation;
            if (base.summons)  // called in the battle
                continue;
            // An hp above maxhp counts as dead, too. Whoever gets past this has some hp and at
            // most maxhp, so the division isn't by zero.
            if (isBeaten || !base.hp || base.hp > base.maxhp)
                side.dead.push_back(InWar(hero.characterinfo, 0));
            else
                side.live.push_back(
                    InWar(hero.characterinfo, static_cast<float>(base.hp) / static_cast<float>(base.maxhp)));
        }
        return side;
    }
    // StandingOf kept those who had already fallen out of the fight. They are found here as
    // members of the team whose serial is missing among the fighters, and listed apart because
    // they earn no points.
    static Side TheirsOf(const Fight& fight, const Attack& attack, bool isWon) {
        const auto rivals = fight.HeroesOf(attack.guard.account);
        Side side = SideOf(fight, attack.guard.account, isWon);
        for (std::uint32_t place = 0; place < WarGuard::kMembers; ++place) {
            const auto character = attack.guard.CharacterAt(attack.team, place);
            if (std::ranges::none_of(rivals,
                                     [&](const auto& one) { return one.characterinfo.serial == character.serial; }))
                side.deadBefore.push_back(InWar(character, 0));
        }
        return side;
    }
    // Whoever still fights when the next round begins has fought for nothing but his flags.
    void OnEnd(Player& player, const Attack& attack, const Fight& fight, bool isWon) {
        // Four enemies beaten in a won fight give 4 * 80 + 120 = 440 points; a defeat that felled
        // two gives 160.
        constexpr std::uint32_t kForEach = 80, kForAll = 120, kFlags = 5;
        constexpr std::uint64_t kWarFlag = 14'000'000'010;
        const Side theirs = TheirsOf(fight, attack, isWon);
        // The time the round began tells rounds apart. After a change the score is 0 and the
        // season stays untouched, but the player still gets his result.
        const bool counts = war_.Season().roundBegan == attack.round;
        const std::uint32_t score =
            counts ? static_cast<std::uint32_t>(theirs.dead.size()) * kForEach + (isWon ? kForAll : 0) : 0;
        if (counts)
            Note(player, attack, SideOf(fight, player.id, false), theirs, score, isWon);
        if (isWon)
            player.belongings.Give(kWarFlag, kFlags);
        const auto damage = static_cast<std::uint32_t>(fight.Damage());
        if (isWon)
            player.sender.A2C_war_battle_result_win(theirs.deadBefore, theirs.dead, theirs.live, damage, score);
        else
            player.sender.A2C_war_battle_result_lose(theirs.deadBefore, theirs.dead, theirs.live, damage, score);
        if (counts)
            TellOthers(player, attack, isWon);
    }
    void Note(const Player& player, const Attack& attack, const Side& ours, const Side& theirs, std::uint32_t score,
              bool isWon) {
        WarSeason& season = war_.Season();
        for (const auto& one : theirs.dead)
            season.fallen.push_back(one.serial);
        WarSoldier& soldier = season.soldiers[player.id];
        ++(isWon ? soldier.wins : soldier.losses);
        soldier.score += score;
        soldier.roundScore += score;

        using Result = enum_war_battle_result_type;
        // Teams count from 0 in the code and from 1 in what players see. The guard is logged with
        // a score of 0 even if he wins.
        war_battle_log_struct log{
            Now(), static_cast<std::uint32_t>(isWon ? Result::attacker_win : Result::defender_win),
            war_.FighterOf(player.id, score), war_.FighterOf(attack.guard.account, 0), attack.team + 1};
        log.attacker.dead = ours.dead;
        log.attacker.live = ours.live;
        log.defender.already_dead = theirs.deadBefore;
        log.defender.dead = theirs.dead;
        log.defender.live = theirs.live;
        season.attacks[season.round].push_back(log);
        // Any counted battle with him ends what Help began, won or lost.
        if (war_.besieged == &attack.guard)
            war_.besieged = nullptr;
        war_.Store();
    }
    void TellOthers(const Player& player, const Attack& attack, bool isWon) {
        const std::string name = player.ShownName(), rival = players.NameOf(attack.guard.account);
        const std::uint32_t team = attack.team + 1;
        for (Player* other : war_.Soldiers())
            if (other != &player && other->isInWar)
                isWon ? other->sender.A2C_notify_war_battle_win(name, rival, team)
                      : other->sender.A2C_notify_war_battle_lose(name, rival, team);
        war_.OnAreaChanged.Raise(&player);
    }

    // Until Note clears it, touching the first guard asks for a visit instead of showing his
    // details.
    void Help() {
        war_.besieged = &kWarGuards[0];
        war_.OnAreaChanged.Raise(nullptr);
    }

    War& war_ = *players.war;
    std::map<std::uint32_t, const WarGuard*> met_;  // by player
};
TOPIC(WarBattles);

}  // namespace LocalWorld
