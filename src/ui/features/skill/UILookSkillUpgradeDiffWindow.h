/*
 * Binds the labels, icons and scroll view of the window by their names in the layout and closes it
 * through a back handler. Opening it isn't enough: the caller has to run Setup, which fills in the
 * contents.
 */
#pragma once
#include "SkillContainer.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class SkillCategoryIcon;
class UISkillIconCell;

namespace NorwendData {
struct PassiveSkillData;
}

// A passive skill beside its next level.
class UILookSkillUpgradeDiffWindow : public WindowBase {
public:
    Bound<Label> skillNameLabel{"skillNameLabel"};
    Bound<SkillCategoryIcon> categoryIcon{"categoryIcon"};
    Bound<UISkillIconCell> skillIcon{"skillIcon"};
    Bound<Label> currentLevelLabel{"currentLevelLabel"}, nextLevelLabel{"nextLevelLabel"};
    Bound<Label> currentPassiveSkillInfoLabel{"currentPassiveSkillInfoLabel"},
        nextPassvieSkillInfoLabel{"nextPassvieSkillInfoLabel"};
    // Bound as Absent, so a layout can do without it, and Setup tests it before use.
    Bound<ScrollView> scrollView{"scrollView", Absent};

    void Setup(Ptr<const NorwendData::PassiveSkillData> skillData, const SkillContainer& skillContainer);

private:
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UILookSkillUpgradeDiffWindow::OnClickClose};
};
