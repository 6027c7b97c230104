#pragma once
#include "engine/Maths.h"
#include "masterdata/Forward.h"

namespace NorwendData {
struct MapInfo;
}

// Where the ground of a block lies on its picture. Places on that are pixels from its bottom left corner.
struct MinimapPlane {
    Rect ground{-100, -100, 200, 200};  // x and z of the world
    Rect pixels{0, 0, 400, 400};

    MinimapPlane() = default;
    MinimapPlane(const NorwendData::MapInfo& map, Vector2 picture);

    // What lies outside comes to the border of the ground.
    Vector3 WorldToMiniMap(Vector3 position) const;
    Vector3 MiniMapToWorld(Vector2 minimapPos) const;  // on the ground there
    // The same on and on beyond the border, at height 0.
    Vector3 WorldToOverScopeMiniMap(Vector3 position) const;
    Vector3 MiniMapToOverScopeWorld(Vector2 minimapPos) const;
    bool InMap(Vector2 minimapPos) const { return pixels.Contains(minimapPos); }
};
