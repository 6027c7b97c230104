#pragma once
#include <functional>

#include "localworld/Whereabouts.h"
#include "protocol/field_another_playerinformation_struct.h"

namespace LocalWorld {

// Somebody whom nobody plays goes to and fro in the first block, and home now and then.
class Stroller {
public:
    using After = std::function<void(double seconds, std::function<void()> action)>;
    Stroller(Players& players, After after) : players_(players), after_(std::move(after)) {}

    void Begin();  // once there is somebody to see it
    void End();
    void Fight(double seconds);              // with a monster that is there
    void TellOfFight(Player& player) const;  // while there is one, and he sees it
    bool IsSeenBy(const Player& player) const { return isThere_ && SeesPlace(player); }
    Norwend::Network::mission_protocol::field_another_playerinformation_struct Describe() const;

private:
    void Walk();
    bool SeesPlace(const Player& player) const;
    void TellAll(const std::function<void(Player&)>& tell) const;

    Players& players_;
    const After after_;
    Spot place_{101, 1, {9.2f, 1, 1.4f, 0}};
    bool isThere_ = true, hasBegun_ = false, hasEnded_ = false, isFighting_ = false;
    int ways_ = 0;
};

}  // namespace LocalWorld
