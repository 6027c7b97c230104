/*
 * Swaps shaders by name on a character's materials, either on all of them or only on those with
 * the usual body and hair shaders. ForEachMaterial picks the materials; Replace tells body from
 * hair and gives each the matching shader of a pair.
 */
#include "ShaderUtility.h"

namespace {

// Each has one for hair, with "_hair" in its name.
struct ShaderPair {
    const char* body;
    const char* hair;
};
constexpr ShaderPair kUsual{"Quorve/Norwend/Chara/Kilnworth_Norwend_chara",
                            "Quorve/Norwend/Chara/Kilnworth_Norwend_chara_hair"};
constexpr ShaderPair kTransparent{"Quorve/Norwend/Chara/Kilnworth_Norwend_chara_Transparent",
                                  "Quorve/Norwend/Chara/Kilnworth_Norwend_chara_hair_Transparent"};
constexpr ShaderPair kInHouse{"Quorve/Norwend/Chara/Kilnworth_Norwend_chara_InHouse",
                              "Quorve/Norwend/Chara/Kilnworth_Norwend_chara_hair_InHouse"};

// Missing renderers and materials are passed over, and so is a material without a shader name.
template <class F>
void ForEachMaterial(const CharacterRenderers& renderers, F change) {
    for (const auto& renderer : renderers)
        if (renderer)
            for (const auto& material : renderer->Materials())
                if (material && !material->shader.empty())
                    change(*material);
}

// Matching goes by kUsual, so a second change finds nothing left: after the colosseum's shaders,
// the Norwend's leave these materials as they are.
void Replace(const CharacterRenderers& renderers, const ShaderPair& shaders) {
    ForEachMaterial(renderers, [&](Material& material) {
        if (material.shader == kUsual.body)
            material.shader = shaders.body;
        else if (material.shader == kUsual.hair)
            material.shader = shaders.hair;
    });
}

}  // namespace

void NorwendShaderUtility::ChangeNorwendBattleShader(const CharacterRenderers& renderers) {
    // Hair gets the body's shader here too, whatever it had before.
    ForEachMaterial(renderers, [](Material& material) { material.shader = kTransparent.body; });
}
void CharacterShaderUtility::ChangeCharacterColosseumShader(const CharacterRenderers& renderers) {
    Replace(renderers, kTransparent);
}
void CharacterShaderUtility::ChangeNorwendCharacterShader(const CharacterRenderers& renderers) {
    Replace(renderers, kInHouse);
}
