#pragma once
#include "SkillParameters.h"
#include "core/NorwendBehaviour.h"

class Label;
class Sprite;
class UIConditionIcon;

// A condition that a skill adds, with its time and how often it can be on somebody.
class UISkillParameterIconGridCell : public NorwendBehaviour {
public:
    Bound<UIConditionIcon> iconCell{"iconCell"};
    Bound<Label> effectTimeLabel{"effectTimeLabel"}, effectStackLabel{"effectStackLabel"};
    Bound<Sprite> background{"background", Absent};  // of the button

    // With a button, a touch opens what the condition does.
    void SetUp(const DetailIconData& iconData, bool drawButtonBackground);

private:
    void OnClickIcon();
    Handler onClickIcon_{"OnClickIcon", this, &UISkillParameterIconGridCell::OnClickIcon, Absent};
    std::uint32_t conditionEffectType_ = 0;
};

// One line about a skill.
class UISkillParameterCell : public NorwendBehaviour {
public:
    Bound<Sprite> parameterTitleIcon{"parameterTitleIcon", Absent};
    Bound<Label> parameterTitleLabel{"parameterTitleLabel"}, parameterDetailLabel{"parameterDetailLabel"};
    Bound<SceneObject> parameterIconTable{"parameterIconTable"};  // in place of the text, for conditions
    Template<UISkillParameterIconGridCell> parameterIconCell{"parameterIconCell"};
    Bound<SceneObject> parameterButton{"parameterButton", Absent};
    Bound<Label> summonTypeText{"summonTypeText", Absent};

    void SetUp(const SkillParameterBase& parameter, bool isDrawConditionEffectButton = true);

protected:
    static void DrawIcon(SceneObject& table, Template<UISkillParameterIconGridCell>& cell,
                         const std::vector<DetailIconData>& icons, bool isDrawCellBackground);

private:
    void OnTapCell() { onTap_(detailCode_); }
    Handler onTapCell_{"OnTapCell", this, &UISkillParameterCell::OnTapCell, Absent};
    Callback<std::uint64_t> onTap_;
    std::uint64_t detailCode_ = 0;
};
