#pragma once
#include "core/NorwendBehaviour.h"

// Keeps a part of a Norwend on its mount, and turns it to what it shoots at.
class NorwendPartsController : public NorwendBehaviour {
public:
    void OnAttackAction(SceneObject& target);
};
