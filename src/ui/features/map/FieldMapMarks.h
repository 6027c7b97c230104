#pragma once
#include <string>
#include <vector>

#include "core/constants/UIFieldMapIconType.h"
#include "engine/Maths.h"
#include "engine/Ref.h"

class SceneObject;
namespace Norwend::Models {
class QuestInfo;
}
namespace Norwend::Zoz {
class FieldObjectData;
}

// What is marked on the map of a block: who is there, what can happen where, and where the player's quests lead.
struct MapMark {
    Ref<SceneObject> target;  // it stands where this stands
    std::string sprite{};     // of the atlas "Map"
    Vector2 size{};           // in virtual pixels
    int depth = 0;            // higher ones cover lower ones
    bool growsWithMap = false, turnsWithMap = false;
    float angle = 0;  // of a wall, on a map with the north at its top
    Vector2 offset{};
    std::string name{};  // on the large map: whom the player can talk to, or where a gate leads
    float length = 0;    // of a wall, in the world; its size tells how thick it is drawn
};

// A face on the map, where a story begins or a legendary boss waits.
struct MapFace {
    Ref<SceneObject> target;
    std::uint32_t iconType = 0, iconCode = 0;
    bool isNotHeld = false;  // the boss can't be fought today
};

namespace FieldMapMarks {

// Of the place that the field shows now. Marks on the small map have sizes of their own.
std::vector<MapMark> Collect(bool isMiniMap);
std::vector<MapFace> CollectFaces();

// Where the quest leads to in this block; null: it leads elsewhere, or nobody knows where.
SceneObject* GoalOf(const Norwend::Models::QuestInfo& quest);

// What somebody is on the map.
UIFieldMapIconType GetIconType(const Norwend::Zoz::FieldObjectData& one);
// Most is only seen with a better warp facility.
bool VisibleObj(UIFieldMapIconType type, std::uint32_t warpFacilityLevel);

}  // namespace FieldMapMarks
