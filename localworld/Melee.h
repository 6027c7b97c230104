#pragma once
#include <functional>
#include <map>

#include "Players.h"
#include "protocol/vector3_struct.h"

namespace LocalWorld {

// Those who fight each other before one player. Whoever isn't told otherwise goes to the nearest enemy and uses his
// everyday skill; who has none stands where he is.
class Melee : public Tracked {
public:
    virtual ~Melee() = default;
    using After = std::function<void(double seconds, std::function<void()> action)>;
    using Place = Norwend::Network::mission_protocol::vector3_struct;
    void UseSkill(std::uint32_t user, std::uint64_t skill, std::uint32_t target, const Place& place);
    void Stop() { isOver_ = true; }

protected:
    static constexpr double kRound = 2;  // seconds between two actions
    struct Fighter {
        std::uint32_t id = 0, team = 0, owner = 0;
        std::uint64_t code = 0;
        std::int32_t hp = 0, most = 0, attack = 0;
        float x = 0, z = 0, speed = 3, radius = 0;
        std::uint64_t skill = 0;  // the everyday one
        std::uint32_t target = 0;
        bool isPaused = false, isBoss = false;
        std::uint64_t busyUntil = 0;
    };
    // `after` runs something later, as long as this battle lasts.
    Melee(Player& player, After after) : player_(player), after_(std::move(after)) {}
    virtual void OnHit() = 0;

    static std::uint64_t Now();
    Fighter* Living(std::uint32_t id);
    Fighter* NearestEnemy(const Fighter& one);
    void Step();
    void Act(Fighter& one);
    void Walk(Fighter& one, float x, float z);
    void Hit(std::uint32_t user, std::uint32_t target, std::uint64_t skill, std::size_t action);

    Player& player_;
    After after_;
    std::map<std::uint32_t, Fighter> fighters_;
    bool isOver_ = false, isDecided_ = false;
};

}  // namespace LocalWorld
