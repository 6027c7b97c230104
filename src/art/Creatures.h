#pragma once
#include "art/Skeleton.h"
#include "engine/Mesh.h"

// Monsters and animals, as the program makes them: the same codes always give the same body. The digits of a model are
// its type, its category and its variation.
namespace Creatures {

enum class Build { Blob, Beast, Crab, Bird, Giant, Fish };
Build BuildOf(int type, int category);
Skeleton BonesOf(int type, int category);
Shared<Mesh> Make(int type, int category, int variation);

// What a giant is made of: 0 is its trunk, on which all others are hung by its bones. Head, arms and back are fought
// one by one.
Shared<Mesh> MakeGiantPart(int category, int part);

}  // namespace Creatures
