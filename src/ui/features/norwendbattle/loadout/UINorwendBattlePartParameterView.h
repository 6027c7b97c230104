/*
 * Declares the display of a single item and the view that pairs two of them for comparison. The
 * view takes parts, bases or covers through its three setup methods and passes each item on to the
 * equipped or the selecting side. Only SetupInventoryData can open the radar charts; the SetupData
 * overloads close them. The two sides and both charts are tested before use, so a layout may leave
 * them out.
 */
#pragma once
#include "UINorwendBattleRadarChart.h"
#include "engine/Callback.h"
#include "engine/OrNull.h"
#include "models/norwendbattle/NorwendBattleModel.h"

class Label;
class UIItemDataIcon;
class UIStatusTweenFaderController;

// What one part, base or cover is worth in the battle.
class UINorwendBattlePartParameter : public NorwendBehaviour {
public:
    using Part = Norwend::Models::NorwendBattleModel::PartInfo;
    using Base = Ptr<const Norwend::Models::NorwendBattleBaseExtendInfo>;
    using Cover = Norwend::Models::NorwendBattleModel::CoverInfo;

    // Null: there is none.
    void SetupPartData(const Part& part, bool isEquiping);
    void SetupBaseData(Base base, bool isEquiping);
    void SetupCoverData(const Cover& cover, bool isEquiping);

private:
    using Lines = std::vector<std::pair<const char*, std::string>>;  // keys of texts, and values
    // Must run first in each Setup method, because it decides what is visible and empties the side
    // when exists is false.
    void Begin(bool exists, bool hasLevel, bool isEquiping);
    void Show(const std::string& name, const Lines& lines);

    // Keys are held as bare pointers in Lines, so they have to outlive the call to Show; string
    // literals do.
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> partNameLabel{"partNameLabel"}, partLvLabel{"partLvLabel"}, paramColumLabel{"paramColumLabel"},
        paramValueLabel{"paramValueLabel"};
    Bound<SceneObject> partLvRootObj{"partLvRootObj"}, paramRootObj{"paramRootObj"},
        equipingRootObj{"equipingRootObj", Absent};
};

// The one that the Norwend has, and beside it the one that the player has chosen. Weapons have a chart, too.
class UINorwendBattlePartParameterView : public NorwendBehaviour {
public:
    using Part = UINorwendBattlePartParameter::Part;
    using Base = UINorwendBattlePartParameter::Base;
    using Cover = UINorwendBattlePartParameter::Cover;
    using Values = UINorwendBattleRadarChart::Values;

    // Called after the close button has switched the view off, and not when a setup method changes
    // its content.
    Callback<> onParamViewOff;
    void SetupInventoryData(const Part& equipingPart, const Part& selectingPart, bool openRadarChart);
    void SetupData(Base equipingBase, Base selectingBase);
    void SetupData(const Cover& equippedCover, const Cover& selectedCover);
    // Firepower, range, speed of the shot, reloading and cool-down.
    static Values ValuesOf(const Norwend::Models::NorwendBattlePartExtendData& part);

private:
    void OnClickClose();
    // The chart may be missing; its objects are still switched then.
    void ShowChart(const Part& part, bool show, OrNull<UINorwendBattleRadarChart> chart, const ListMember& objects);
    void HideCharts();

    Bound<UINorwendBattlePartParameter> equipingParam{"equipingParam", Absent},
        selectingParam{"selectingParam", Absent};
    Bound<UINorwendBattleRadarChart> radarChartEquiping{"radarChartEquiping", Absent},
        radarChartSelecting{"radarChartSelecting", Absent};
    BoundList<SceneObject> radarChartEquipingObjects{"radarChartEquipingObjects", 0},
        radarChartSelectingObjects{"radarChartSelectingObjects", 0},
        radarChartCommonObjects{"radarChartCommonObjects", 0};
    Bound<SceneObject> compareArrowRootObj{"compareArrowRootObj", Absent};
    // Arrow i belongs to value i of ValuesOf, so the order of this list has to follow that of the
    // values.
    BoundList<UIStatusTweenFaderController> statusArrowList{"statusArrowList", 0};  // one for each value
    // Limits for the difference between two values of 0 to 1, so 0.25 is a quarter of the full
    // scale. High has to stay above medium, or the middle level is never chosen.
    Setting<float> paramDiffHigh{"paramDiffHigh", 0.25f}, paramDiffMedium{"paramDiffMedium", 0.1f};
    Handler onClickClose_{"OnClickClose", this, &UINorwendBattlePartParameterView::OnClickClose, Absent};
};
