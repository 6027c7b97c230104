#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Maths.h"
#include "engine/Ptr.h"
#include "engine/Ref.h"
#include "masterdata/Forward.h"

class Component;
class SceneObject;

namespace NorwendData {
struct PersonTableData;
}

// A character that stands in a view of the interface.
struct UIAvatarModel {
    using Codes = std::vector<std::uint64_t>;

    std::uint32_t Index = 0;  // its place in the view
    Vector3 Position{};
    std::uint64_t CharacterCode = 60102000203;
    Ref<SceneObject> Model{};  // once it is loaded
    Ref<Component> MotionController{};
    std::string AddActionPath{};
    Codes Avatar{}, Weapons{};  // the first of an avatar's codes tells its gender
    Ptr<const NorwendData::PersonTableData> PersonData{};
    bool IsSilhouette = false;

    std::int32_t Gender() const { return Avatar.empty() ? 0 : static_cast<std::int32_t>(Avatar[0]); }
    bool IsSameModel(const UIAvatarModel& target) const {  // there is nothing to build anew
        return CharacterCode == target.CharacterCode && Weapons == target.Weapons && Avatar == target.Avatar;
    }
};
