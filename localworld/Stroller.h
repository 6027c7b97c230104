#pragma once
#include <functional>

#include "localworld/Players.h"

namespace LocalWorld {

// Somebody whom nobody plays goes to and fro in the first block, and home now and then.
class Stroller {
public:
    using Tell = std::function<void(Player&)>;
    using After = std::function<void(double seconds, std::function<void()> action)>;
    // The first tells something to all who see his place, the second that he is there.
    Stroller(std::function<void(const Tell&)> tellAll, Tell show, After after)
        : tellAll_(std::move(tellAll)), show_(std::move(show)), after_(std::move(after)) {}

    void Begin();  // once there is somebody to see it
    void End();
    static constexpr std::uint32_t kMonster = 11;
    void Fight(double seconds);              // with that one, which is there
    void TellOfFight(Player& player) const;  // while there is one
    bool IsThere() const { return isThere_; }
    const Spot& Place() const { return place_; }

private:
    void Walk();

    const std::function<void(const Tell&)> tellAll_;
    const Tell show_;
    const After after_;
    Spot place_{101, 1, {9.2f, 1, 1.4f, 0}};
    bool isThere_ = true, hasBegun_ = false, hasEnded_ = false, isFighting_ = false;
    int ways_ = 0;
};

}  // namespace LocalWorld
