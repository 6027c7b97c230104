#include "GalleryMap.h"

#include <map>
#include <sstream>

#include "core/LayerUtility.h"
#include "core/assets/AssetBundlePath.h"
#include "engine/Assets.h"
#include "engine/Log.h"
#include "engine/Members.h"
#include "engine/MeshPieces.h"
#include "engine/Physics.h"
#include "engine/SceneObject.h"
#include "engine/TextFormat.h"

using namespace Norwend::Zoz;

static float HourOf(const std::string& text) {  // "18:30"
    float hours = 0, minutes = 0;
    const auto colon = text.find(':');
    ParseSetting(hours, text.substr(0, colon));
    if (colon != text.npos)
        ParseSetting(minutes, text.substr(colon + 1));
    return hours + minutes / 60;
}

void GalleryMap::Load(SceneObject& world, int number) {
    Load(world, {FormatText("Field/Map{0:000}/Field.txt", number)});
}
void GalleryMap::Load(SceneObject& world, const std::vector<std::string>& lists, bool isJoined) {
    if (top_)
        top_->DestroyNow();
    top_ = world.AddChild("Map");
    timed_.clear();
    std::string text;
    for (const std::string& path : lists)
        if (const auto list = std::dynamic_pointer_cast<TextAsset>(Assets::Load(path)))
            text += list->bytes;
    std::istringstream lines(text);
    std::map<std::string, Shared<Prefab>> templates;
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string fields[12];
        for (auto& field : fields)
            std::getline(words, field, ',');
        const auto vector = [&](int first) {
            Vector3 value;
            ParseSetting(value, fields[first] + "/" + fields[first + 1] + "/" + fields[first + 2]);
            return value;
        };
        const auto [entry, isNew] = templates.try_emplace(fields[0]);
        if (isNew)
            entry->second = std::dynamic_pointer_cast<Prefab>(Assets::Load(AssetBundlePath::ToRelativePath(fields[0])));
        if (!entry->second)
            continue;
        try {
            auto& object = entry->second->Make(*top_);
            object.SetLocalPose({vector(1), Quaternion::Euler(vector(4)), vector(7)});
            if (!fields[10].empty())
                timed_.push_back({object, HourOf(fields[10]), HourOf(fields[11])});
        } catch (const std::exception& mistake) {
            Log::Error(mistake.what());
        }
    }
    if (isJoined)
        JoinMeshes(*top_);
}

void GalleryMap::SetHour(float hour) {
    for (const auto& [object, from, to] : timed_)
        object->SetActive(from > to ? hour >= from || hour < to : hour >= from && hour < to);
}

float GalleryMap::HeightAt(float x, float z) {
    for (const auto& hit : Physics::RaycastAll({{x, 30, z}, {0, -1, 0}}, 60, LayerUtility::MapHit.Mask()))
        if (dynamic_cast<const MeshCollider*>(hit.collider.Get()))  // land and bridges, not what stands there
            return hit.point.y;
    return 0;
}
