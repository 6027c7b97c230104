/*
 * Converts between places in the world and pixels on the picture of a map. The constructor works
 * out two rectangles, the ground in metres and the same ground in pixels, and the methods map one
 * onto the other linearly. The clamped methods limit their input and then use the unclamped ones.
 */
#include "MinimapPlane.h"

#include "core/LayerUtility.h"
#include "engine/Physics.h"
#include "masterdata/MapInfo.h"

MinimapPlane::MinimapPlane(const NorwendData::MapInfo& map, Vector2 picture) {
    constexpr float kUnknownMap = 550;  // its size, with the usual ground in the middle
    // All three sizes must be positive, as they become divisors here or in
    // WorldToOverScopeMiniMap.
    const bool isKnown = map.realMaxSize > 0 && map.realWidth > 0 && map.realHeight > 0;
    const float pixelsPerMeter = picture.y / (isKnown ? map.realMaxSize : kUnknownMap);
    if (isKnown)
        ground = {map.realOriginX, map.realOriginZ, map.realWidth, map.realHeight};
    // The centre of the map falls on the middle of the picture. With 2 pixels per metre, a picture
    // 800 wide, an origin at -100 and a centre at 0, the left edge is -200 + 400 = 200. The scale
    // comes from the height of the picture and holds for both axes.
    pixels = {std::trunc((ground.x - map.realCenterX) * pixelsPerMeter) + std::trunc(picture.x / 2),
              std::trunc((ground.y - map.realCenterZ) * pixelsPerMeter) + std::trunc(picture.y / 2),
              std::trunc(ground.width * pixelsPerMeter), std::trunc(ground.height * pixelsPerMeter)};
    // Truncation can bring a small size to 0, by which MiniMapToOverScopeWorld would divide, so
    // the whole picture is used instead.
    if (pixels.width < 1 || pixels.height < 1)
        pixels = {0, 0, picture.x, picture.y};
}

Vector3 MinimapPlane::WorldToMiniMap(Vector3 position) const {
    return WorldToOverScopeMiniMap({Maths::Clamp(position.x, ground.x, ground.x + ground.width), 0,
                                    Maths::Clamp(position.z, ground.y, ground.y + ground.height)});
}
Vector3 MinimapPlane::MiniMapToWorld(Vector2 minimapPos) const {
    constexpr float kSky = 500;
    Vector3 place = MiniMapToOverScopeWorld({Maths::Clamp(minimapPos.x, pixels.x, pixels.x + pixels.width),
                                             Maths::Clamp(minimapPos.y, pixels.y, pixels.y + pixels.height)});
    // Looks straight down from height 500 to -500. If no map collision is hit, the height stays 0.
    const Ray down{{place.x, kSky, place.z}, {0, -1, 0}};
    if (const auto hit = Physics::Raycast(down, 2 * kSky, Norwend::Zoz::LayerUtility::MapCollision))
        place.y = hit->point.y;
    return place;
}
Vector3 MinimapPlane::WorldToOverScopeMiniMap(Vector3 position) const {
    return {pixels.x + (position.x - ground.x) / ground.width * pixels.width,
            pixels.y + (position.z - ground.y) / ground.height * pixels.height};
}
Vector3 MinimapPlane::MiniMapToOverScopeWorld(Vector2 minimapPos) const {
    return {ground.x + (minimapPos.x - pixels.x) / pixels.width * ground.width, 0,
            ground.y + (minimapPos.y - pixels.y) / pixels.height * ground.height};
}
