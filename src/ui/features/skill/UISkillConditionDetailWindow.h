/*
 * Declares the window that explains one condition and the cell for one row of its stack table. The
 * window's Setup makes the cells from a template and calls the Setup of each in turn.
 */
#pragma once
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Table;
class UIConditionIcon;

namespace NorwendData {
struct ConditionEffectData;
}

// How strong a condition is when it lies on somebody several times.
class UISkillConditionDetailCell : public NorwendBehaviour {
public:
    Bound<Label> stackLevelLabel{"stackLevelLabel"}, stackRateLabel{"stackRateLabel"};
    // The window counts level from 1. The rate is a whole number that gets its percent format
    // here.
    void Setup(std::size_t level, std::uint32_t rate);
};

// What a condition does that a skill adds.
class UISkillConditionDetailWindow : public WindowBase {
public:
    Bound<UIConditionIcon> conditionEffectIcon{"conditionEffectIcon"};
    Bound<Label> conditionEffectNameLabel{"conditionEffectNameLabel"},
        conditionEffectDescriptionLabel{"conditionEffectDescriptionLabel"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Table> table{"table"};
    Template<UISkillConditionDetailCell> cellTemplate{"cellTemplate"};

    void Setup(const NorwendData::ConditionEffectData& conditionEffectData);

private:
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UISkillConditionDetailWindow::OnClickClose};
    // Has to outlast Setup, so that a later call works on the list that holds the cells of the
    // earlier one.
    CellList<UISkillConditionDetailCell> levels_;
};
