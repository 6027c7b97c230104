#pragma once
#include "masterdata/Forward.h"
#include "protocol/fishing_fish_record_struct.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Grid;
class Label;
class ScrollView;
class Toggle;
class UIItemDataIcon;

// A kind of fish: the largest that the player has caught, or a question mark.
class UIFishingLibraryCell : public NorwendBehaviour {
public:
    using Record = Norwend::Network::mission_protocol::fishing_fish_record_struct;
    void Setup(const Record* record);  // none: he has never caught one

private:
    void OnClickMe();
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> objIconQuestion{"objIconQuestion"}, objIconCrown{"objIconCrown"};
    Bound<Label> labelFishName{"labelFishName"}, labelFishSize{"labelFishSize"};
    Handler onClickMe_{"OnClickMe", this, &UIFishingLibraryCell::OnClickMe};
    Record record;
    Ptr<const NorwendData::FishAchievementData> fishData;  // what he has reached with it; none: nothing to tell of
};

// All kinds of fish that there are.
class UIFishingLibraryWindow : public WindowBase {
public:
    void Open() override;

private:
    void OnShown() override;
    void Refresh();
    Routine Reposition();
    void OnChangeCategoryTab();
    void OnClickClose() { Close(); }

    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Grid> table{"table"};
    BoundList<Toggle> tabs{"tabs", 4};  // by category; the first one shows them all
    Template<UIFishingLibraryCell> cellBase{"cellBase"};
    Handler onChangeCategoryTab_{"OnChangeCategoryTab", this, &UIFishingLibraryWindow::OnChangeCategoryTab, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIFishingLibraryWindow::OnClickClose};
    CellList<UIFishingLibraryCell> cells;
    std::int32_t viewCategory = 0;
};
