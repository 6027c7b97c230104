#pragma once
#include "core/NorwendBehaviour.h"

class Label;

// What kind of skill it is, in its colour.
class SkillCategoryIcon : public NorwendBehaviour {
public:
    enum class SkillCategory { None, Normal, Active, Passive, Ancient };

    Bound<Label> iconLabel{"iconLabel"};
    Setting<Color> autoSkillColor{"autoSkillColor", {0, 1, 1, 1}}, activeSkillColor{"activeSkillColor", {1, 0, 0, 1}},
        passiveSkillColor{"passiveSkillColor", {0, 0, 1, 1}};

    void SetUp(SkillCategory category);
};
