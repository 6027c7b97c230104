/*
 * Declares the quest board: a menu window, the cells for its notices, the filter with its panel,
 * and a panel for rewards. The menu gives each cell a row and a callback, and a click brings that
 * row back to it. The filter panel edits a copy and returns it through onDecide, after which the
 * menu rebuilds its list. Cells and menu point to rows of the master data and don't own them, so
 * those rows have to outlive them.
 */
#pragma once
#include "masterdata/QuestBoardData.h"
#include "models/quest/QuestModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ScrollView;
class Table;
class Toggle;
class UIInventorySortButton;
class UIFilterButton;
class UIIcon;
class UIQuestExtendRewardCell;
class UIQuestHead;
class UIQuestRewards;

// A notice on the board.
class UIQuestBoardCell : public NorwendBehaviour {
public:
    using Row = NorwendData::QuestBoardData;
    void Setup(const Row& data, const Callback<const Row&>& onClick);
    void Light(bool isLit);
    // Gives 0 until Setup has run; the menu compares this code to find the cell to light.
    std::uint32_t CellCode() const { return mineData_ ? mineData_->code : 0; }

private:
    void OnClickMe();
    Bound<UIQuestHead> head{"head"};
    Bound<Label> staminaLabel{"staminaLabel"};
    Bound<SceneObject> lightFrame{"lightFrame"}, clearedMark{"clearedMark"}, orderedMark{"orderedMark"},
        bountyMark{"bountyMark"};
    Bound<UIIcon> picture{"picture"};
    Handler onClickMe_{"OnClickMe", this, &UIQuestBoardCell::OnClickMe, Absent};
    Ptr<const Row> mineData_;
    Callback<const Row&> onClick_;
};

// Which notices the player wants to see.
struct QuestBoardFilter {
    bool isOrderable = false;               // only those that he can take now
    std::int32_t clearType = 0, state = 0;  // bits; 0: any
    // Compares all the fields, also ones added later. The panel uses it to notice unsaved changes,
    // and the menu to mark its filter button.
    bool operator==(const QuestBoardFilter&) const = default;
    bool IsPassing(const NorwendData::QuestBoardData& row) const;
};

class UIQuestBoardFilter : public NorwendBehaviour {
public:
    // Has to be set before the player decides; the menu does so in its Setup.
    Callback<const QuestBoardFilter&> onDecide;
    void Open(const QuestBoardFilter& filter);

private:
    void ShowFilter();
    void OnClickClearType();
    void OnClickQuestState();
    void OnChangeOrderable();
    void OnClickFilterReset();
    void OnClickFilterDecide();
    void OnClickFilterClose();
    void Discard();
    Bound<::Toggle> orderableToggle{"orderableToggle"};
    BoundList<Button> btnClearTypes{"btnClearTypes", 5}, btnQuestStates{"btnQuestStates", 5};
    Handler onClearType_{"OnClickClearType", this, &UIQuestBoardFilter::OnClickClearType, Absent},
        onState_{"OnClickQuestState", this, &UIQuestBoardFilter::OnClickQuestState, Absent},
        onOrderable_{"OnChangeOrderable", this, &UIQuestBoardFilter::OnChangeOrderable, Absent},
        onReset_{"OnClickFilterReset", this, &UIQuestBoardFilter::OnClickFilterReset, Absent},
        onDecide_{"OnClickFilterDecide", this, &UIQuestBoardFilter::OnClickFilterDecide, Absent},
        onClose_{"OnClickFilterClose", this, &UIQuestBoardFilter::OnClickFilterClose, Absent};
    // filter_ follows the controls, while committed_ keeps what Open was given.
    QuestBoardFilter filter_, committed_;
};

// All that a notice brings.
class UIQuestBoardRewards : public NorwendBehaviour {
public:
    // Does nothing if the notice's quest can't be found, so the panel then stays as it was.
    void Open(const NorwendData::QuestBoardData& row);

private:
    void OnClickRewardClose();
    Bound<UIQuestRewards> clearRewards{"clearRewards"}, anotherRewards{"anotherRewards"};
    Bound<SceneObject> extendArea{"extendArea"};
    Bound<Table> extendTable{"extendTable"};
    Bound<ScrollView> extendScrollView{"extendScrollView"};
    Template<UIQuestExtendRewardCell> extendCell{"extendCell"};
    Handler onClose_{"OnClickRewardClose", this, &UIQuestBoardRewards::OnClickRewardClose, Absent};
    CellList<UIQuestExtendRewardCell> cells_;
};

// An event's board: quests for a while, to be taken, given back and reported here.
class UIQuestBoardMenu : public WindowBase {
public:
    // Starts the board afresh: selection, filter and the memory of an automatic return are
    // cleared, so it can also serve for a change of category.
    void Setup(std::uint32_t category, const std::string& title, const Callback<>& onClose);

private:
    using Row = NorwendData::QuestBoardData;
    using Rows = Norwend::Zoz::Rows<Row>;
    using QuestModel = Norwend::Models::QuestModel;
    // The order counts, as ControlProtection uses the value as an index into its captions: Bounty
    // is 2 and picks the third.
    enum class QuestState { Blank, Order, Bounty, Clear };

    void OnShown() override;
    void OnFrame() override;
    void OnUpdateQuestInfos() { CreateCells(); }
    void OnRecieveBoardOrder();
    // Gives the rows of the category that pass the filter, with one row for each chain, not yet
    // sorted.
    Rows Notices() const;
    void CreateCells();
    // CreateCells calls this too, to refresh the details of a selection that is still listed.
    void OnClickCell(const Row& data);
    // Needs a selection. ControlProtection takes true to mean that the order went out.
    bool SendOrder(std::uint32_t type);
    static QuestState StateOf(const Row& row);
    // More than drawing: it can send an order and open a dialog. It needs a selection whose quest
    // is known.
    void ControlProtection();
    void ShowWay(QuestState state);
    // Has to run after ControlProtection, whose caption it may replace.
    void UpdateTime();
    void OnFilter(const QuestBoardFilter& filter);

    void OnClickDecide();
    void OnClickGo();
    void OnClickRewardDetail();
    void OnClickEnemyInfo();
    void OnClickHelp();
    void OnChangeSortCharacter();
    void OnClickSortDir();
    void OnClickFilter();
    void OnClickClose();

    Bound<Label> titleLabel{"titleLabel"}, noItemLabel{"noItemLabel"};
    Bound<Table> boardTable{"boardTable"};
    Bound<ScrollView> boardScrollView{"boardScrollView"};
    Template<UIQuestBoardCell> boardCell{"boardCell"};
    Bound<UIInventorySortButton> sortButton{"sortButton"};
    Bound<UIFilterButton> filterButton{"filterButton"};
    Bound<UIQuestBoardFilter> filterPanel{"filterPanel"};
    Bound<UIQuestBoardRewards> rewardPanel{"rewardPanel"};
    Bound<SceneObject> details{"details"}, protection{"protection"}, conditionNotice{"conditionNotice"},
        limitNotice{"limitNotice"};
    Bound<UIQuestHead> head{"head"};
    Bound<Label> informationLabel{"informationLabel"}, timeLabel{"timeLabel"}, conditionLabel{"conditionLabel"},
        staminaLabel{"staminaLabel"}, decideLabel{"decideLabel"};
    Bound<UIIcon> detailPicture{"detailPicture"};
    Bound<Button> decideButton{"decideButton"}, enemyButton{"enemyButton"};
    // What he has taken leads on, and is given up beside that.
    Bound<Button> goButton{"goButton"}, giveUpButton{"giveUpButton"};
    Bound<Label> goLabel{"goLabel"};
    Handler onClickDecide_{"OnClickDecide", this, &UIQuestBoardMenu::OnClickDecide, Absent},
        onClickGo_{"OnClickGo", this, &UIQuestBoardMenu::OnClickGo, Absent},
        onClickRewards_{"OnClickRewardDetail", this, &UIQuestBoardMenu::OnClickRewardDetail, Absent},
        onClickEnemy_{"OnClickEnemyInfo", this, &UIQuestBoardMenu::OnClickEnemyInfo, Absent},
        onClickHelp_{"OnClickHelp", this, &UIQuestBoardMenu::OnClickHelp, Absent},
        onChangeSort_{"OnChangeSortCharacter", this, &UIQuestBoardMenu::OnChangeSortCharacter, Absent},
        onClickSortDir_{"OnClickSortDir", this, &UIQuestBoardMenu::OnClickSortDir, Absent},
        onClickFilter_{"OnClickFilter", this, &UIQuestBoardMenu::OnClickFilter, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIQuestBoardMenu::OnClickClose};

    std::uint32_t boardCategory_ = 0;
    Callback<> onClose_;
    // The filter in force; only Setup and OnFilter change it, never the open panel.
    QuestBoardFilter filter_;
    CellList<UIQuestBoardCell> cells_;
    // Null until a notice is chosen. It may point to a row that the filter hides, and the details
    // are off then.
    Ptr<const Row> selected_;
    std::uint32_t withdrawn_ = 0;  // the notice that was given back for the player, as its condition is gone
};
