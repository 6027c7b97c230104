#pragma once
#include "core/NorwendBehaviour.h"

class Label;

// The level of a place for equipment, on the emblem of its grade.
class UIEnhanceLevelBanner : public NorwendBehaviour {
public:
    Bound<Label> levelLabel{"levelLabel"};
    BoundList<SceneObject> gradeSprites{"gradeSprites", 4};  // bronze, silver, gold, rainbow

    void Set(std::uint32_t level);
};
