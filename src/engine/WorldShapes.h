#pragma once
#include <vector>

#include "Maths.h"

class Camera;
class Scene;

// A convex piece of the world as a camera sees it: its outline from the bottom left of the picture.
struct WorldShape {
    std::vector<Vector2> outline;
    Color color;
    float distance;
};

// Plain shapes for what lives in the world, the farthest first: characters as their bones, everything that can be met
// as a solid. So that people see what they build, long before anybody has drawn it. `size` is that of the picture, of
// which the camera's whole height takes one part in `fullSize`.
std::vector<WorldShape> SeenShapes(const Scene& scene, const Camera& camera, Vector2 size, float fullSize = 1);
