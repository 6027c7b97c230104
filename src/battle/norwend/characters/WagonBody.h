#pragma once
#include "engine/Maths.h"

// The ground that a wagon and its beast take up: long, and round at both ends. It is longer than the round body with
// which a wagon feels walls and is hit. The battle's server has the same.
class WagonBody {
public:
    WagonBody(Vector3 place, float yaw);  // degrees

    // The shortest way out of another one, on the ground; none where they don't touch. `gap` is what shall lie between.
    Vector3 WayOutOf(const WagonBody& other, float gap = 0) const;

private:
    Vector3 front_, back_;  // of its middle line
};
