#pragma once

class SceneObject;

// What the galleries need of the game around them: the sample world's tables, its clock and the managers of windows.
namespace GalleryWorld {
void Require(SceneObject& top);  // once a scene
void LoadTables();               // of the sample world, as they ship with the program
void GiveSomeOfAll();            // characters and items, as if a server had told of them
}  // namespace GalleryWorld
