/*
 * Declares a window with two tables, one of areas and one of the fish in the chosen area, and the
 * cell type for each. An area cell hands its tap to the window through a callback, while a fish
 * cell keeps a copy of its data and answers by itself. The window holds the controllers that feed
 * the tables, the code of the chosen area and a flag for records it still waits for.
 */
#pragma once
#include "FishAreaRecordViewData.h"
#include "ui/widgets/CarouselTableController.h"
#include "ui/windows/WindowBase.h"

class Label;
class ProgressBar;
class Sprite;
class UIIcon;
class UIItemDataIcon;

// An area with water. Before the player has caught anything there he knows nothing of it.
class UIFishingAreaRecordAreaCell : public NorwendBehaviour {
public:
    // Must be set before an area with progress can be tapped, as the cell calls it without a test.
    // The window does so when a cell is initialized.
    Callback<std::uint32_t> onTapAreaCell;  // with the area's code
    void Setup(const FishAreaRecordAreaViewData& area, std::uint32_t selectedArea);
    void SetupAsSelected(std::uint32_t selectedArea);

private:
    void OnClickMe();
    Setting<std::string> emptySpriteName{"emptySpriteName"};  // the banner of an unknown one
    Bound<Label> fishingAreaNameLabel{"fishingAreaNameLabel"}, completeRateLabel{"completeRateLabel"},
        recommendLabel{"recommendLabel"};
    Bound<Sprite> fishingAreaBGSprite{"fishingAreaBGSprite"}, areaEnvIconSprite{"areaEnvIconSprite"};
    Bound<ProgressBar> completeRateProgress{"completeRateProgress"};
    Bound<SceneObject> selectedRootObj{"selectedRootObj"}, allCompletedRootObj{"allCompletedRootObj"};
    Handler onClickMe_{"OnClickMe", this, &UIFishingAreaRecordAreaCell::OnClickMe};
    std::uint32_t area_ = 0;
    // True from the start, so a tap before the first Setup gives the message and doesn't report
    // area 0.
    bool isSecretArea = true;
};

// A fish that lives there.
class UIFishingAreaRecordFishCell : public NorwendBehaviour {
public:
    void SetupData(const FishAreaRecordAreaViewData::Fish& fish);

private:
    void OnClickMe();
    Bound<UIIcon> fishIcon{"fishIcon"};
    Bound<Label> fishNameLabel{"fishNameLabel"};
    Bound<SceneObject> secretRootObj{"secretRootObj"};
    Handler onClickMe_{"OnClickMe", this, &UIFishingAreaRecordFishCell::OnClickMe};
    FishAreaRecordAreaViewData::Fish data;
};

// What the player has caught, area by area, and what he gets for a whole one.
class UIFishingAreaRecordWindow : public WindowBase {
public:
    void Open() override;

private:
    using Area = FishAreaRecordAreaViewData;
    void OnWake() override;
    void OnShown() override;
    void OnRemoved() override;
    void OnRecords();
    void Select(std::uint32_t areaCode);
    void OnChangeArea(const Area& area);
    void ShowRewards(std::uint32_t rewardCode, bool isComplete);
    void OnInitializeAreaCell(const Area& area, SceneObject* cell);
    void OnRefreshAreaCell(const Area& area, SceneObject* cell);
    void OnRefreshFishCell(const Area::Fish& fish, SceneObject* cell);
    void OnClickFullLibraryWindow();
    void OnClickClose() { Close(); }

    Template<UIFishingAreaRecordAreaCell> areaCellTemplate{"areaCellTemplate"};
    Template<UIFishingAreaRecordFishCell> fishCellTemplate{"fishCellTemplate"};
    Bound<CarouselTableView> areaTableView{"areaTableView"}, fishTableView{"fishTableView"};
    // The number of icons is the limit for the rewards shown; ShowRewards hides those it has no
    // item for.
    BoundList<UIItemDataIcon> completeRewardItemIconList{"completeRewardItemIconList", 4};
    Bound<SceneObject> rewards{"rewards"}, allCompletedRootSprite{"allCompletedRootSprite"};
    using Me = UIFishingAreaRecordWindow;
    Handler onClickFullLibraryWindow_{"OnClickFullLibraryWindow", this, &Me::OnClickFullLibraryWindow};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    // Both controllers are made in OnWake and disposed of in OnRemoved. Open uses them without a
    // test, so OnWake has to come first.
    Shared<CarouselTableController<Area>> areas_;
    Shared<CarouselTableController<Area::Fish>> fish_;
    // 0 stands for no choice, so an area must not have 0 as its code: Select would take it for the
    // one already chosen.
    std::uint32_t selectedArea_ = 0;
    // Up from Open until the first records arrive.
    bool isAsked_ = false;
};
