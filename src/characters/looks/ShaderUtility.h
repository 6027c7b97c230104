#pragma once
#include <vector>

#include "engine/Rendering.h"

// Characters change their shaders where they fade, fight in the colosseum or live on the Norwend.

using CharacterRenderers = std::vector<Ref<Renderer>>;

struct NorwendShaderUtility {
    static void ChangeNorwendBattleShader(const CharacterRenderers& renderers);  // everything can fade
};

// Only what has the usual shaders of skin and hair changes.
struct CharacterShaderUtility {
    static void ChangeCharacterColosseumShader(const CharacterRenderers& renderers);
    static void ChangeNorwendCharacterShader(const CharacterRenderers& renderers);
};
