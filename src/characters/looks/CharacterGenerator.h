#pragma once
#include <string>
#include <vector>

enum class MODEL_KIND : std::int32_t;
class SceneObject;

// Joins the parts of a character to one mesh on its skeleton, so that the whole of it is drawn at once. Names tell what
// fits: a renderer of the base is a placeholder ("CM_Body_01"), which those of the parts replace ("CM_100_10_01_01").
namespace Norwend::Zoz::CharacterGenerator {

// With packed textures it has a single material.
void Generate(SceneObject& baseModel, const std::vector<SceneObject*>& partModels, bool isPackTexture);

bool IsBasePartsNeedReplace(const std::string& baseName, const std::string& partName, MODEL_KIND kind);

}  // namespace Norwend::Zoz::CharacterGenerator
