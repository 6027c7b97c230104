/*
 * Builds scenery from text lists, one object a line, and tells the height of the ground. Load
 * drops the former scenery, makes each listed template under a new top object and keeps those with
 * hours in timed_, which SetHour later switches on and off. HeightAt is static and asks the
 * physics for whatever colliders are there, so it is of use only after a Load.
 */
#include "GalleryMap.h"

#include <map>
#include <sstream>

#include "core/LayerUtility.h"
#include "core/assets/AssetBundlePath.h"
#include "engine/Assets.h"
#include "engine/Log.h"
#include "engine/MeshPieces.h"
#include "engine/Physics.h"
#include "engine/Rendering.h"
#include "engine/SceneObject.h"
#include "engine/TextFormat.h"
#include "field/blocks/BlockArtLine.h"

using namespace Norwend::Zoz;

void GalleryMap::Load(SceneObject& world, int number) {
    Load(world, {FormatText("Field/Map{0:000}/Field.txt", number)});
}
void GalleryMap::Load(SceneObject& world, const std::vector<std::string>& lists, bool isJoined) {
    if (top_)
        top_->DestroyNow();
    top_ = world.AddChild("Map");
    timed_.clear();
    auto& light = GetRenderSettings();  // of a day, beside the sun
    light.ambientLight = {0.74f, 0.85f, 1, 1};
    light.ambientIntensity = 0.7f;
    std::string text;
    for (const std::string& path : lists)
        if (const auto list = std::dynamic_pointer_cast<TextAsset>(Assets::Load(path)))
            text += list->bytes;
    std::istringstream lines(text);
    std::map<std::string, Shared<Prefab>> templates;
    for (std::string line; std::getline(lines, line);) {
        const BlockArtLine art(line);
        const auto [entry, isNew] = templates.try_emplace(art.fields[0]);
        // A template that fails to load stays in the map as null, so its path is tried once and
        // its later lines are skipped.
        if (isNew)
            entry->second =
                std::dynamic_pointer_cast<Prefab>(Assets::Load(AssetBundlePath::ToRelativePath(art.fields[0])));
        if (!entry->second || !art.IsComplete())
            continue;
        try {
            auto& object = entry->second->Make(*top_);
            object.SetLocalPose(art.PoseAt(1));
            const auto hour = [&](std::size_t field) { return BlockArtLine::MinutesOf(art.fields[field]) / 60.0f; };
            if (art.HasHours())
                timed_.push_back({object, hour(10), hour(11)});
        } catch (const std::exception& mistake) {
            Log::Error(mistake.what());
        }
    }
    if (isJoined)
        JoinMeshes(*top_);
}

void GalleryMap::SetHour(float hour) {
    // A span may pass midnight: from 18 to 6 shows at 20 and at 3, but not at 12. The end hour is
    // outside, so 8 to 17 hides at 17.
    for (const auto& [object, from, to] : timed_)
        object->SetActive(from > to ? hour >= from || hour < to : hour >= from && hour < to);
}

float GalleryMap::HeightAt(float x, float z) {
    // The ray starts at height 30 and reaches down to -30; ground outside that range is not found
    // and counts as 0.
    for (const auto& hit : Physics::RaycastAll({{x, 30, z}, {0, -1, 0}}, 60, LayerUtility::MapHit.Mask()))
        if (dynamic_cast<const MeshCollider*>(hit.collider.Get()))  // land and bridges, not what stands there
            return hit.point.y;
    return 0;
}
