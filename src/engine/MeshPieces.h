#pragma once

class SceneObject;

// Makes few large meshes of the many small ones that stand still below an object, once all of them are there: far fewer
// things to draw. They are cut into squares, so that only those in view are drawn. What has a material of its own stays
// as it is, and all objects keep what else they are.
void JoinMeshes(SceneObject& top, float metres = 20);
