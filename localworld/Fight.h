#pragma once
#include <functional>
#include <map>

#include "Players.h"
#include "protocol/battle_characterinformation_struct.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_monitor_struct.h"
#include "protocol/battle_monster_struct.h"
#include "protocol/battle_move_speed_struct.h"

namespace LocalWorld {

// A battle: a player's team, and those of who helps him, against waves of monsters. Whoever isn't told otherwise goes
// to the nearest enemy and uses his everyday skill. The last one who stands decides how it ends.
class Fight : public Tracked, private Norwend::Network::FrameSink {
public:
    using Battle = Norwend::Network::mission_protocol::battle_initialize_base_struct;
    using Character = Norwend::Network::mission_protocol::battle_characterinformation_struct;
    using After = std::function<void(double seconds, std::function<void()> action)>;
    static constexpr std::uint32_t kOurs = 1, kTheirs = 2;

    // `after` runs something later.
    // `owner`: whose heroes fight, when the player only watches.
    Fight(Player& player, std::uint32_t battleCode, std::uint32_t team, After after, std::uint32_t owner = 0);
    Battle Describe() const;  // for somebody who enters it now
    std::vector<Character> Heroes() const;
    std::vector<Character> HeroesOf(std::uint32_t playerId) const;
    std::vector<Norwend::Network::mission_protocol::battle_monitor_struct> Values() const;  // of all, for developers
    std::uint32_t WaveCount() const { return static_cast<std::uint32_t>(waves_.size()); }
    void Begin();  // somebody has come; it goes on if it has begun before

    // ---- What the player wants
    using Place = Norwend::Network::mission_protocol::vector3_struct;
    void Order(std::uint32_t playerId, const Norwend::Network::mission_protocol::battle_move_speed_struct& order);
    void UseSkill(std::uint32_t user, std::uint64_t skill, std::uint32_t target, const Place& place);
    void Pause(std::uint32_t hero, bool isPaused);
    void Revive();

    void End(bool isWon, std::uint64_t joining = 0);  // and the code of a monster that wants to join
    void Stop() { isOver_ = true; }
    const std::uint32_t battleCode;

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
    void Send(std::span<const std::uint8_t> frame) override;  // to all who play
    struct Fighter {
        std::uint32_t id = 0, team = 0, owner = 0;
        std::uint64_t code = 0;  // of a monster
        std::int32_t hp = 0, most = 0, attack = 0;
        float x = 0, z = 0, speed = 3;
        std::uint64_t skill = 0;  // the everyday one
        std::uint32_t target = 0;
        bool isPaused = false, isBoss = false;
        std::uint64_t busyUntil = 0;
        Character record{};
    };
    using Fighters = std::map<std::uint32_t, Fighter>;
    static std::uint64_t Now();
    Fighter MakeHero(const Norwend::Network::mission_protocol::characterinformation_struct& character,
                     std::uint32_t owner, std::size_t place);
    void AddTeam(Player& player, std::uint32_t team, std::uint32_t owner, float side);
    Norwend::Network::mission_protocol::battle_monster_struct DescribeMonster(const Fighter& one) const;
    std::vector<Norwend::Network::mission_protocol::battle_monster_struct> NextWave();
    Fighter* Living(std::uint32_t id);
    Fighter* NearestEnemy(const Fighter& one);
    void Step();
    void Act(Fighter& one);
    void Walk(Fighter& one, float x, float z);
    void Hit(std::uint32_t user, std::uint32_t target, std::uint64_t skill, std::size_t action);
    void CheckEnd();
    void Later(double seconds, std::function<void()> action);  // while this battle lasts
    void Reward(Player& player, std::uint64_t joining);

    std::vector<Player*> players_;  // the first one's battle it is
    Norwend::Network::mission_protocol::SenderServer everybody_{*this};
    After after_;
    Fighters fighters_;
    std::vector<std::vector<Fighter>> waves_;
    std::uint32_t wave_ = 0, nextId_ = 100;
    bool hasBegun_ = false, isOver_ = false, isDecided_ = false;
};

}  // namespace LocalWorld
