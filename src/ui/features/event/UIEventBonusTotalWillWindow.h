/*
 * Declares a window that shows a list of items under three texts, all handed over in one call to
 * Play.
 */
#pragma once
#include <map>

#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class UISimpleGetItemCell;

// What the player will get for more days in all.
class UIEventBonusTotalWillWindow : public WindowBase {
public:
    // The texts are plain strings and easily swapped: today goes to descriptionLabel, bonusDay to
    // descriptionNextDayLabel and rest to descriptionDetailLabel.
    void Play(const std::map<std::uint64_t, std::uint32_t>& items, const std::string& today,
              const std::string& bonusDay, const std::string& rest);

private:
    void OnClickClose() { Close(); }
    Bound<Label> descriptionLabel{"descriptionLabel"}, descriptionDetailLabel{"descriptionDetailLabel"},
        descriptionNextDayLabel{"descriptionNextDayLabel"};
    Bound<SceneObject> itemTable{"itemTable"};
    Template<UISimpleGetItemCell> itemCellTemplate{"itemCellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIEventBonusTotalWillWindow::OnClickClose};
    CellList<UISimpleGetItemCell> ItemCellList;
};
