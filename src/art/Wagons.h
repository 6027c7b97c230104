#pragma once
#include "art/Skeleton.h"
#include "engine/Mesh.h"

// The Norwend: a house on wheels and the beast that draws it, with what is mounted on it.
namespace Wagons {

Skeleton Bones();
Shared<Mesh> MakeBase();         // wheels and beast
Shared<Mesh> MakeHouse(int id);  // the player's choice
Shared<Mesh> MakeEyes();         // of the beast: they close
Skeleton PartBones();
Shared<Mesh> MakePart(int id);  // cannons, harpoons, plates

}  // namespace Wagons
