#pragma once
#include "UISkillParameterCell.h"

// A line about a skill beside the same line at another level.
class UISkillChangedParameterCell : public UISkillParameterCell {
public:
    Bound<Label> parameterChangedDetailLabel{"parameterChangedDetailLabel"};
    Bound<SceneObject> arrowIcon{"arrowIcon"};                // between the texts
    Bound<SceneObject> changedIconTable{"changedIconTable"};  // conditions that are new
    static bool IsChanged(const SkillParameterBase& parameter, const SkillParameterBase& changedParameter);
    void SetUp(const SkillParameterBase& parameter, const SkillParameterBase& changedParameter,
               const Callback<>& onTap);

private:
    void OnTapCellChanged() { onTap_(); }
    Handler onTapCellChanged_{"OnTapCellChanged", this, &UISkillChangedParameterCell::OnTapCellChanged, Absent};
    Callback<> onTap_;
};
