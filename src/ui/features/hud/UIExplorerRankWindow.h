#pragma once
#include "masterdata/Rows.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class ProgressBar;
class UIExplorerRankCell;
class UIQuestRewardCell;

// A rank in the list of all: from how many points on it is the player's, and whether he has it. A tap shows what it
// brings.
class UIExplorerRankGaugeCell : public NorwendBehaviour {
public:
    using Data = NorwendData::ExplorerRankData;
    void Set(const Data& data, bool isSelected, const Callback<std::uint32_t>& onClickMine);

private:
    void OnClickMine() { onClickMine_(rank_); }

    Bound<UIExplorerRankCell> rankCell{"rankCell"};
    Bound<Label> labelScore{"labelScore"};
    Bound<SceneObject> clearedSprite{"clearedSprite"}, objGauge{"objGauge"}, lockSprite{"lockSprite"},
        unlockSprite{"unlockSprite"}, selectSprite{"selectSprite"}, nowRankMarkObject{"nowRankMarkObject"};
    Handler onClick_{"OnClickMine", this, &UIExplorerRankGaugeCell::OnClickMine};
    std::uint32_t rank_ = 0;
    Callback<std::uint32_t> onClickMine_;
};

// How far the player has come as an explorer, and what each rank brings. He gets that when he looks here.
class UIExplorerRankWindow : public WindowBase {
private:
    using Data = UIExplorerRankGaugeCell::Data;
    void OnShown() override;
    Routine CollectRewards();
    void ShowProgress();
    void ShowRanks(bool fromStart);
    void UpdateRewardCells(std::uint32_t rank);
    void OnClickRank(std::uint32_t rank);
    void ScrollToOwnRank();
    void OnClickScrollResetButton();
    void OnClickDetailsButton();
    void OnClickHelp();
    void OnClose() { Close(); }

    Bound<UIExplorerRankCell> explorerRankCell{"explorerRankCell"};
    Bound<Label> nextRankLabel{"nextRankLabel"}, rewardTitle{"rewardTitle"};
    Bound<ProgressBar> explorerRankBar{"explorerRankBar"};
    Bound<SceneObject> rewardTable{"rewardTable"}, openingBoxGameObj{"openingBoxGameObj"},
        closingBoxGameObj{"closingBoxGameObj"}, rewardFilterMessageObj{"rewardFilterMessageObj"};
    Template<UIQuestRewardCell> rewardCell{"rewardCell"};
    Bound<CarouselTableView> listTableView{"listTableView"};
    Template<UIExplorerRankGaugeCell> scrollTemplateObj{"scrollTemplateObj"};
    using Me = UIExplorerRankWindow;
    Handler onClickReset_{"OnClickScrollResetButton", this, &Me::OnClickScrollResetButton},
        onClickDetails_{"OnClickDetailsButton", this, &Me::OnClickDetailsButton},
        onClickHelp_{"OnClickHelp", this, &Me::OnClickHelp};
    BackHandler onClose_{"OnClose", this, &Me::OnClose};

    std::uint32_t selectedRank_ = 0;
    CellList<UIQuestRewardCell> rewards_;
    TableRows<Ptr<const Data>, UIExplorerRankGaugeCell> ranks_;
};
