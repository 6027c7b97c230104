#pragma once
#include "masterdata/BeginnerMissionProgressData.h"
#include "models/guide/BeginnerMissionProgressModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class Sprite;

// One of the quests that lead a new player in. A tap leads there, or says which one comes first.
class UIBeginnerMissionCell : public NorwendBehaviour {
public:
    using Data = Norwend::Models::BeginnerMissionProgressModel::Data;
    void Setup(const Data& mission);

private:
    void OnClickCell();

    Bound<SceneObject> difficultyObject{"difficultyObject", Absent};
    Bound<Label> titleLabel{"titleLabel"}, informationLabel{"informationLabel"},
        difficultyLabel{"difficultyLabel", Absent}, ownerNameLabel{"ownerNameLabel", Absent},
        categoryLabel{"categoryLabel", Absent};
    Bound<Sprite> speciesSprite{"speciesSprite", Absent}, categorySprite{"categorySprite", Absent};
    Bound<SceneObject> clearedObj{"clearedObj"}, wayObj{"wayObj", Absent};  // the latter: it can be done now
    Handler onClickCell_{"OnClickCell", this, &UIBeginnerMissionCell::OnClickCell, Absent};
    std::uint32_t questCode_ = 0;
};

// All of them, and how many are done.
class UIBeginnerMissionWindow : public WindowBase {
public:
    void Setup();

private:
    void UpdateProgressBar();
    void OnClickClose() { Close(); }

    Template<UIBeginnerMissionCell> missionCellTemplate{"missionCellTemplate"};
    Bound<CarouselTableView> missionTableView{"missionTableView"};
    Bound<Label> remainingProgressRateLabel{"remainingProgressRateLabel"};
    Bound<Sprite> remainingProgressBar{"remainingProgressBar", Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIBeginnerMissionWindow::OnClickClose};
    TableRows<UIBeginnerMissionCell::Data, UIBeginnerMissionCell> rows_;
};
