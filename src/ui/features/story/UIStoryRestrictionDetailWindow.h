#pragma once
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class Table;
class UIItemDataIcon;

class UIStoryRestriction : public NorwendBehaviour {
public:
    void Setup(const NorwendData::CharacterStoryData& story);

private:
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    Bound<Label> storyTitleLabel{"storyTitleLabel"};
};

// The stories that are one for the server: whoever plays one of them has played all.
class UIStoryRestrictionDetailWindow : public WindowBase {
public:
    static void OpenRestrictionWindow(const NorwendData::CharacterStoryData& story);  // those that belong to it

private:
    void OnClickClose() { Close(); }
    Bound<Table> restrictionGrid{"restrictionGrid"};
    Template<UIStoryRestriction> restriction{"restriction"};
    BackHandler onClickClose_{"OnClickClose", this, &UIStoryRestrictionDetailWindow::OnClickClose};
    CellList<UIStoryRestriction> entries_;
};
