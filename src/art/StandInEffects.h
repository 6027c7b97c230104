#pragma once
#include "engine/Effects.h"

// What effects look like that nobody has drawn yet: by their numbers, the same one always the same.
namespace StandInEffects {

EffectLook LookOf(int id);
Color TintOf(int id);

}  // namespace StandInEffects
