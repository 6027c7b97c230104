#pragma once
#include "core/NorwendBehaviour.h"

// The ground that a skill reaches: a part of a disc or ring, or a strip, ahead of its object. It follows each change.
class CircularSectorMeshRenderer : public NorwendBehaviour {
public:
    struct Shape {
        enum CollisionType { Circular, Box, ArcExcludeOwnRadius } type = Circular;
        float degree = 180;
        float nearRadius = 0, radius = 10;
        float boxWidth = 0;
        bool operator==(const Shape&) const = default;
    };
    Shape shape;
    Color color{1, 0, 0, 0.3f};
    Ref<SceneObject> target;            // that it lies around; it keeps its own turn
    Vector3 targetOffset{0, 0.05f, 0};  // as the target sees it

    // Corners of triangles that face the sky, three each.
    static std::vector<Vector3> Corners(const Shape& shape);

private:
    void OnFrame() override;
    Shape built_{Shape::Circular, 0, 0, 0, 0};
};
