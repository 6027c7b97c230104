/*
 * Compares one line about a skill at two levels and shows both together. IsChanged tells whether
 * the pair differs at all, and SetUp draws it: it starts from the plain cell of the base class and
 * replaces the icons when conditions were added. Both use Without to find the icons that only one
 * side has.
 */
#include "UISkillChangedParameterCell.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UISkillChangedParameterCell);

// Keeps the order of the first list. Without(A B, B C) leaves A; an icon with the same picture but
// another time or stack isn't matched and stays.
static std::vector<DetailIconData> Without(const std::vector<DetailIconData>& icons,
                                           const std::vector<DetailIconData>& others) {
    std::vector<DetailIconData> rest;
    std::copy_if(icons.begin(), icons.end(), std::back_inserter(rest),
                 [&](const DetailIconData& icon) { return !Contains(others, icon); });
    return rest;
}

bool UISkillChangedParameterCell::IsChanged(const SkillParameterBase& parameter,
                                            const SkillParameterBase& changedParameter) {
    const auto* now = dynamic_cast<const SkillParameterSummonsDetail*>(&parameter);
    const auto* next = dynamic_cast<const SkillParameterSummonsDetail*>(&changedParameter);
    // The text may be the same while the code, strength or limit differs, so summons are compared
    // by these as well.
    if (now && next &&
        (now->DetailCode != next->DetailCode || now->Coe() != next->Coe() ||
         now->SummonsLimit() != next->SummonsLimit()))
        return true;
    // Looks at icons in one direction only: a new condition counts as a change, one that merely
    // goes away doesn't.
    return parameter.Detail != changedParameter.Detail ||
           !Without(changedParameter.DetailIcons, parameter.DetailIcons).empty();
}

// Of conditions only those are shown that go and that come.
void UISkillChangedParameterCell::SetUp(const SkillParameterBase& parameter, const SkillParameterBase& changedParameter,
                                        const Callback<>& onTap) {
    UISkillParameterCell::SetUp(parameter, false);
    onTap_ = onTap;
    UIUtility::SetActive(parameterButton, static_cast<bool>(onTap));
    parameterChangedDetailLabel->text = changedParameter.Detail;
    const auto gone = Without(parameter.DetailIcons, changedParameter.DetailIcons),
               added = Without(changedParameter.DetailIcons, parameter.DetailIcons);
    UIUtility::SetActive(parameterChangedDetailLabel, changedParameter.DetailIcons.empty());
    // Hidden only when conditions are added to a line that had none, as there is nothing old for
    // the arrow to start from.
    UIUtility::SetActive(arrowIcon, added.empty() || !parameter.DetailIcons.empty());
    if (added.empty())
        return;
    // Both tables are emptied first, or icons of the plain view or an earlier call could stand
    // among the differences.
    UIUtility::DeleteChildren(parameterIconTable, true);
    UIUtility::DeleteChildren(changedIconTable, true);
    DrawIcon(*parameterIconTable, parameterIconCell, gone, false);
    DrawIcon(*changedIconTable, parameterIconCell, added, false);
}
