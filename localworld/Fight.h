#pragma once
#include <set>

#include "Gain.h"
#include "Melee.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_monitor_struct.h"
#include "protocol/battle_monster_struct.h"
#include "protocol/battle_move_speed_struct.h"
#include "protocol/battle_player_return_struct.h"
#include "protocol/battleformation_struct.h"
#include "protocol/characterinformation_struct.h"

namespace Norwend::Network::mission_protocol {
struct battle_join_info_struct;
struct battle_self_playerinformation_struct;
}  // namespace Norwend::Network::mission_protocol

namespace Norwend::Zoz {
struct BlockEventData;
}  // namespace Norwend::Zoz

namespace LocalWorld {

class Fight;

// How long a battle has lasted, in milliseconds, and when its time is up. It stands still while nobody of its players
// is there.
struct FightClock {
    using Sender = Norwend::Network::mission_protocol::SenderServer;
    std::uint64_t begin = 0, end = 0;  // the latter 0: whenever
    std::uint64_t stillSince = 0;      // 0: it runs

    // By the messages of one kind of boss. Whoever comes hears first how much time there is.
    void Tell(Sender& to, bool isNew, void (Sender::*set)(std::uint64_t), void (Sender::*start)(std::uint64_t),
              void (Sender::*pause)(std::uint64_t, std::uint64_t)) const;
};

// What a topic wants of a battle that it begins: players.OnFight.Raise(player, {.code = 1001, .ends = …}).
struct FightPlan {
    using Battle = Norwend::Network::mission_protocol::battle_initialize_base_struct;
    using Self = Norwend::Network::mission_protocol::battle_self_playerinformation_struct;
    using Others = Norwend::Network::mission_protocol::battle_join_info_struct;

    std::uint32_t code = 0;     // a row of BattleTable
    std::uint32_t team = 1;     // of the player's
    std::uint32_t against = 0;  // the monster of the field that he has met; 0: none
    // Another player's team, which he fights in place of the row's monsters.
    std::uint32_t rivalId = 0;
    std::string rivalName{};
    std::vector<Norwend::Network::mission_protocol::characterinformation_struct> rivals{};
    // The message that leads his client into it, and what it hears of the end. Without them it is one of the field.
    std::function<void(Player&, const Battle&, const Self&, const Others&)> opens{};
    std::function<void(Player&, const Fight&, bool isWon)> ends{};
    std::function<void(Player&, const Fight&)> leaves{};  // one of them, before it has ended
    std::function<void(Player&)> wins{};                  // whoever wants to know at once that it is won
    double teams = 0;                                     // that its monsters are made for; 0: for those who come
    // What his blows do is worth something: then the monsters' health isn't smaller for who has grown, only their
    // blows.
    bool isForPoints = false;
    bool isRaid = false;  // whoever fells one of them is named
    // Bosses that are fought for points leave after so many seconds, and everybody sees that clock. 0: they stay. Of
    // two teams the one wins then that has more health left.
    double limit = 0;
    static constexpr double kLimitAgainstTeams = 180;  // two healers could go on for ever
    double opening = 4;                                // seconds in which the player sees who fights
    std::function<void(FightClock::Sender&, const FightClock&, bool isNew)> showsClock{};
    // What a player is told who comes back to it after his connection has broken. Without it nobody can.
    std::function<Norwend::Network::mission_protocol::battle_player_return_struct(const Fight&)> returns{};
    bool isLesson = false;                 // everybody waits while the player reads, and nobody falls
    std::vector<Player*> companions{};     // who comes along, with a team of the same number
    std::vector<std::uint32_t> guests{};   // and people whom nobody plays
    std::vector<std::uint32_t> helpers{};  // those of them who come once it has begun
    std::uint32_t watches = 0;             // one of those, whom the player only watches
    // What those have left who come hurt, in percent: heroes by serial, and the first monsters in their order. Who has
    // nothing left isn't there.
    std::map<std::uint32_t, float> heroesLeft{};
    std::vector<float> monstersLeft{};
    // Passive skills that everybody of a side has there.
    std::vector<std::uint32_t> oursHave{}, theirsHave{};
};
// With teams that nobody keeps: they have them as this one while `begin` runs.
inline constexpr std::uint32_t kCustomTeam = 9999;
using FightTeams = std::vector<std::pair<Player*, Norwend::Network::mission_protocol::battleformation_struct>>;
void WithTeams(const FightTeams& teams, const std::function<void()>& begin);
// It is the first one's battle.
void BeginFight(Players& players, const FightTeams& teams, FightPlan plan);

// A battle: a player's team, and those of who helps him, against waves of monsters or somebody else's team. The last
// one who stands decides how it ends.
class Fight : public Melee {
public:
    using Battle = FightPlan::Battle;
    using Character = Norwend::Network::mission_protocol::battle_characterinformation_struct;
    static constexpr std::uint32_t kOurs = 1, kTheirs = 2;
    static constexpr std::size_t kMostOfATeam = 6;  // heroes, each of them once

    // `owner`: whose heroes fight, when the player only watches.
    Fight(Player& player, FightPlan plan, After after, std::uint32_t owner = 0);
    Battle Describe(std::uint64_t calendarBegan) const;  // for somebody who enters it now
    std::vector<Character> HeroesOf(std::uint32_t playerId) const;
    std::vector<Norwend::Network::mission_protocol::battle_monitor_struct> Values() const;  // of all, for developers
    std::uint32_t WaveCount() const { return static_cast<std::uint32_t>(waves_.size()); }
    // That the enemies have taken, as players saw it; without last blows nobody takes more than he had.
    std::uint64_t Damage(bool withLastBlows = true) const;
    // What counts for him in a raid, as he sees it: his blows at the boss and its parts.
    std::uint64_t RaidDamage(std::uint32_t playerId) const;
    std::uint64_t Points(float rate) const;  // the same, where each blow counts for whole points, as players see them
    std::map<std::uint32_t, float> HeroesLeft() const;  // as in a plan
    std::vector<float> MonstersLeft() const;
    void Begin(Player& player, bool isBack = false);  // he has come; it goes on if it has begun before
    // With its clock, and all who fight.
    void StandStill();
    void GoOn();
    std::uint64_t StillSince() const { return clock_.stillSince; }  // 0: it goes on

    // ---- What the player wants
    void Order(std::uint32_t playerId, const Norwend::Network::mission_protocol::battle_move_speed_struct& order);
    void UseSkill(std::uint32_t playerId, std::uint32_t hero, std::uint64_t skill, std::uint32_t target,
                  const Place& place);
    void Pause(std::uint32_t playerId, std::uint32_t hero, bool isPaused);
    void Revive();
    bool TryAgain();  // after a defeat that allows it
    // The first battle is a lesson: the client is told its next step, and everybody waits until the player has done it.
    void Teach(std::uint32_t step);
    void EndLesson();
    // ---- For scripts
    void PutOnAll(std::uint32_t conditionCode);
    void BringThing();  // which falls to pieces again
    void LoseOnce();    // the players may try again

    void End(bool isWon, std::uint64_t joining = 0);  // and the code of a monster that wants to join
    bool IsWon() const { return isWon_; }
    bool HasEnded() const { return isDecided_; }
    bool IsTimeUp() const { return clock_.end && Now() >= clock_.end; }
    std::uint64_t Milliseconds() const { return clock_.begin ? Now() - clock_.begin : 0; }  // that it has lasted
    using Kinds = std::map<std::uint64_t, std::uint32_t>;
    Kinds Felled() const;                                  // how many monsters of each kind
    std::uint32_t Levels() const;                          // of all of them together
    std::uint64_t LeaderOf(std::uint32_t playerId) const;  // of his team: a character
    bool HasCompany(std::uint32_t playerId) const;         // he doesn't fight alone
    std::uint64_t TakeFollower(const Player& player);      // who wants to join him, once; 0: nobody
    const FightPlan plan;

    // ---- Others in it
    void Admit(Player& player, std::uint32_t team);  // he plays, and is told everything from now on
    void Dismiss(Player& player);
    const std::vector<Player*>& Players() const { return players_; }
    // Somebody whom nobody plays.
    using Guest = Norwend::Network::mission_protocol::battle_playerinformation_struct;
    static Guest GuestOf(std::uint32_t playerId, const std::string& name);
    void Join(std::uint32_t playerId, const std::string& name);
    void Leave(std::uint32_t playerId);

private:
    // The two sides meet across the field, so that whoever looks north sees both of them.
    static constexpr std::uint32_t kAcross = 55;      // degrees
    static constexpr float kBeside = -7;              // where those stand who come to help: to the left, out of the way
    static constexpr std::uint32_t kStrangers = 600;  // whose the heroes among the enemies are
    static constexpr std::int32_t kLessonBlows = 3;   // as hard as usual, so that there are wounds to heal

    void Bring(Player& player, std::uint32_t team);
    void AddGuest(std::uint32_t playerId);
    float NextSide() const;
    struct Enemy;
    struct Comers;
    static std::vector<std::vector<Enemy>> EnemiesOf(std::uint32_t battle,
                                                     const std::vector<Norwend::Zoz::BlockEventData>& entries);
    Comers CountComers() const;
    void MakeWaves(const std::vector<Norwend::Zoz::BlockEventData>& placed);
    Fighter MakeMonster(const Enemy& enemy, const Comers& comers, double count, bool isLast);
    Fighter* Own(std::uint32_t playerId, std::uint32_t hero);  // who stands
    Fighter MakeHero(const Norwend::Network::mission_protocol::characterinformation_struct& known, std::uint32_t owner,
                     std::size_t place, float side, std::uint32_t team = kOurs, const Gain& wardrobe = {});
    void AddRivals();
    Fighter MakeRival(const Norwend::Network::mission_protocol::characterinformation_struct& character,
                      std::uint32_t owner, std::size_t place, double level);
    void AddStranger(std::uint64_t code, std::uint32_t level,
                     const Norwend::Network::mission_protocol::vector3_direction_struct& place);
    std::vector<Character> Heroes() const;                      // of all sides
    static void Stand(Fighter& one, float right, float ahead);  // seen from the players' side
    static void Stand(Fighter& one, const Norwend::Network::mission_protocol::vector3_direction_struct& place);
    static void StandInRow(Fighter& monster, float place, float count);
    Norwend::Network::mission_protocol::battle_norwend_struct NorwendOf(std::uint32_t playerId) const;
    void AddTeam(Player& player, std::uint32_t team, std::uint32_t owner, float side);
    static void Give(Fighter& one, const Gain& gain);
    static void Give(Fighter& one, const std::vector<std::uint32_t>& passiveSkills);
    const std::vector<std::uint32_t>& SkillsOfSide(std::uint32_t team) const;  // passive ones
    void GiveWhatIsPromised(Fighter& one) const;
    void Regulate(Fighter& one) const;
    void FormCompany();
    static bool IsCore(const Fighter& one);  // of a monster that others are parts of
    Norwend::Network::mission_protocol::battle_monster_struct DescribeMonster(const Fighter& one) const;
    std::vector<Norwend::Network::mission_protocol::battle_monster_struct> NextWave();
    void BringConditions();
    void LeaveHerbs();
    void EndInTime();
    void FindHerbs(std::uint32_t item, float x, float z);
    void Call(const Fighter& one, std::uint64_t action) override;
    void Wait();  // until the player does something
    void StopWaiting();
    void OnHit() override;
    void OnFelled(const Fighter& by, const Fighter& who) override;
    Fighter* ChooseEnemy(const Fighter& one) override;
    std::vector<Fighter*> Reached(Fighter& target, const Action& action) override;
    float Weight(const Fighter& user, const Fighter& target, const Skill& skill, const Action& action) const override;
    std::uint64_t Hesitation(const Skill& skill, std::uint32_t aiMode) const override;
    std::int64_t HealthOf(std::uint32_t team) const;
    double TeamLevel() const;  // the average of all heroes on the players' side

    // Where developers have put the heroes of a team, by their numbers in it; the others stand in rows.
    std::map<std::size_t, Norwend::Network::mission_protocol::vector3_direction_struct> slots_;
    std::vector<std::vector<Fighter>> waves_;
    std::uint32_t wave_ = 0, nextId_ = 100, tries_ = 0;
    bool mayTryAgain_ = false;
    std::set<std::uint32_t> fallen_;  // monsters
    bool hasBegun_ = false, isWon_ = false, isWaiting_ = false, isLesson_ = false;
    FightClock clock_;
    bool hasStoodStill_ = false;                      // since its end was reckoned
    std::map<std::uint32_t, Place> starts_;           // where the heroes stood first
    std::map<std::uint32_t, std::uint64_t> joining_;  // by player
    std::map<std::uint32_t, std::uint64_t> leaders_;  // of their teams: characters, likewise
    std::vector<std::uint32_t> ofCompany_;            // passive skills of all on the players' side
};

}  // namespace LocalWorld
