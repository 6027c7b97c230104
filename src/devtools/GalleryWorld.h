#pragma once

class SceneObject;

// What the galleries need of the game around them: the sample world's tables, its clock and the managers of windows.
namespace GalleryWorld {
void Require(SceneObject& top);  // once a scene
// Of the sample world, as they ship with the program; and the blocks whose art still lies in loose files.
void LoadTables(bool withLooseBlocks = false);
void GiveSomeOfAll();  // characters and items, as if a server had told of them
}  // namespace GalleryWorld
