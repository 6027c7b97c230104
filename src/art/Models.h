#pragma once
#include <functional>

#include "engine/Assets.h"

// Bodies and what they hold as templates, with the bones, materials and parts that the game looks for.
namespace Models {

// Fills an object at each use; nothing in it plays before it is whole.
using Fill = std::function<void(SceneObject& object)>;
Shared<Prefab> MakePrefab(Fill fill);

Shared<Asset> MakeBody(std::string_view path);        // or a part of one
Shared<Asset> MakeItem(std::string_view path);        // held in a socket
Shared<Asset> MakeEyeTexture(std::string_view path);  // of one colour, which the number in the path tells

}  // namespace Models
