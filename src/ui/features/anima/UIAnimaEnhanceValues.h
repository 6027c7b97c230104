#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"

class Label;
class ScrollView;
class UIItemDataIcon;

namespace NorwendData {
struct PassiveSkillData;
}
namespace Norwend::Models {
class CharacterInventoryInfo;
struct CharacterParameterInfo;
}  // namespace Norwend::Models

// A value, and what it has gained or lost.
class UIAnimaEnhanceValueCell : public NorwendBehaviour {
public:
    void Setup(const std::string& name, int value, int plus);  // a value below 0 isn't shown

private:
    Bound<Label> nameLabel{"nameLabel"}, valueLabel{"valueLabel"}, plusLabel{"plusLabel"};
    Setting<Color> plusColor{"plusColor"}, minusColor{"minusColor"};
};

// A skill, and the one that it has become.
class UIAnimaEnhanceValueSkillCell : public NorwendBehaviour {
public:
    void Setup(const std::string& priviousName, const std::string& currentName, bool isUp);

private:
    Bound<Label> priviousNameLabel{"priviousNameLabel"}, currentNameLabel{"currentNameLabel"}, arrowLabel{"arrowLabel"};
    Setting<Color> plusColor{"plusColor"}, minusColor{"minusColor"};
};

// A character, and line by line what enhancements have changed.
class UIAnimaEnhanceValues : public NorwendBehaviour {
public:
    void Begin(const Norwend::Models::CharacterInventoryInfo& character);
    using Parameters = Shared<const Norwend::Models::CharacterParameterInfo>;
    void AddParameters(const Parameters& before, const Parameters& after, bool onlyRisen);  // those that differ
    using Skill = NorwendData::PassiveSkillData;
    void AddSkill(const Skill& before, const Skill& after, bool isUp);
    void AddLimitBreaks(int plus);  // none for 0

private:
    Bound<UIItemDataIcon> charaIcon{"charaIcon"};
    Bound<Label> charaNameLabel{"charaNameLabel"};
    Bound<SceneObject> table{"table"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIAnimaEnhanceValueCell> animaEnhanceValueCell{"animaEnhanceValueCell"};
    Template<UIAnimaEnhanceValueSkillCell> animaEnhanceValueSkillCell{"animaEnhanceValueSkillCell"};
};
