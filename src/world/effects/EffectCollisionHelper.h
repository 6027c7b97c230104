#pragma once
#include "core/NorwendBehaviour.h"

struct EffectRay;

// Lets effects bounce off the ground and the walls of the map.
class EffectCollisionHelper : public Component {
public:
    static bool CollisionCheck(EffectRay& ray);

private:
    void OnWake() override;
};
