#pragma once
#include "Melee.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_monitor_struct.h"
#include "protocol/battle_monster_struct.h"
#include "protocol/battle_move_speed_struct.h"

namespace LocalWorld {

// A battle: a player's team, and those of who helps him, against waves of monsters. The last one who
// stands decides how it ends.
class Fight : public Melee {
public:
    using Battle = Norwend::Network::mission_protocol::battle_initialize_base_struct;
    using Character = Norwend::Network::mission_protocol::battle_characterinformation_struct;
    static constexpr std::uint32_t kOurs = 1, kTheirs = 2;

    // `owner`: whose heroes fight, when the player only watches.
    Fight(Player& player, std::uint32_t battleCode, std::uint32_t team, After after, std::uint32_t owner = 0);
    Battle Describe() const;  // for somebody who enters it now
    std::vector<Character> Heroes() const;
    std::vector<Character> HeroesOf(std::uint32_t playerId) const;
    std::vector<Norwend::Network::mission_protocol::battle_monitor_struct> Values() const;  // of all, for developers
    std::uint32_t WaveCount() const { return static_cast<std::uint32_t>(waves_.size()); }
    void Begin();  // somebody has come; it goes on if it has begun before

    // ---- What the player wants
    void Order(std::uint32_t playerId, const Norwend::Network::mission_protocol::battle_move_speed_struct& order);
    void Pause(std::uint32_t hero, bool isPaused);
    void Revive();

    void End(bool isWon, std::uint64_t joining = 0);  // and the code of a monster that wants to join
    bool IsWon() const { return isWon_; }
    using Kinds = std::map<std::uint64_t, std::uint32_t>;
    Kinds Felled() const;  // how many monsters of each kind; 0: the battle itself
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
    Fighter MakeHero(const Norwend::Network::mission_protocol::characterinformation_struct& character,
                     std::uint32_t owner, std::size_t place, float side);
    static void Stand(Fighter& one, float right, float ahead);  // seen from the players' side
    Norwend::Network::mission_protocol::battle_norwend_struct NorwendOf(std::uint32_t playerId) const;
    void AddTeam(Player& player, std::uint32_t team, std::uint32_t owner, float side);
    Norwend::Network::mission_protocol::battle_monster_struct DescribeMonster(const Fighter& one) const;
    std::vector<Norwend::Network::mission_protocol::battle_monster_struct> NextWave();
    void OnHit() override;
    void Reward(Player& player, std::uint64_t joining);

    std::vector<std::vector<Fighter>> waves_;
    std::uint32_t wave_ = 0, nextId_ = 100;
    bool hasBegun_ = false, isWon_ = false;
};

}  // namespace LocalWorld
