#pragma once
#include "SkillContainer.h"
#include "core/NorwendBehaviour.h"

class Label;
class Sprite;
class UIIcon;

// A skill's picture with its level and how often it was enhanced.
class UISkillIconCell : public NorwendBehaviour {
public:
    Bound<UIIcon> skillIcon{"skillIcon"};
    Bound<Label> skillLevelLabel{"skillLevelLabel", Absent}, enhancedTimesLabel{"enhancedTimesLabel", Absent};
    Bound<Sprite> enhancedIcon{"enhancedIcon", Absent};
    Bound<SceneObject> LockedFilter{"LockedFilter", Absent};

    void SetUp(const SkillContainer& skill, bool locked = false, bool hideLevel = false);
    void SetEnhancedIcon(const SkillContainer& skill);
};
