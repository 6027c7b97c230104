#pragma once
#include "masterdata/Rows.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Table;
class UIQuestExtendRewardIcon;

// What a quest gives on top to whoever owns something.
class UIQuestExtendRewardCell : public NorwendBehaviour {
public:
    using Data = NorwendData::QuestItemExtendRewardData;
    using Groups = NorwendData::Map<std::uint32_t, NorwendData::List<Data>>;
    void Setup(const Data& data, const Callback<>& showDetails);  // these may be missing

    // Of a group the first one that the player has, else the last: the others are steps to it.
    static Norwend::Zoz::Rows<Data> BestOf(const Groups& groups);

private:
    void OnClickCell() { showDetails_(); }

    Bound<Label> conditionLabel{"conditionLabel"};
    Bound<SceneObject> clearMark{"clearMark"}, detailButton{"detailButton"};
    Bound<Table> rewardTable{"rewardTable"};
    Template<UIQuestExtendRewardIcon> rewardIcon{"rewardIcon"};
    Handler onClickCell_{"OnClickCell", this, &UIQuestExtendRewardCell::OnClickCell, Absent};
    std::vector<Ref<UIQuestExtendRewardIcon>> icons_;
    Callback<> showDetails_;
};

// All of them. Those that are steps of one thing share a line, which leads to a list of its own.
class UIQuestExtendRewardWindow : public WindowBase {
public:
    static void OpenQuestExtendRewardWindow(const NorwendData::QuestData& quest);  // nothing for one without any
    void Setup(const NorwendData::QuestData& quest);

private:
    using Rows = Norwend::Zoz::Rows<UIQuestExtendRewardCell::Data>;
    void OnShown() override;
    void OnFieldMenuOpen() { Close(); }
    void ShowAll();
    void ShowGroup(std::uint32_t group);
    void Show(const Rows& rows);
    Routine Scroll(float place);
    void OnClickClose();

    Bound<Label> questNameLabel{"questNameLabel"};
    Bound<Table> rewardTable{"rewardTable"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIQuestExtendRewardCell> rewardCell{"rewardCell"};
    BackHandler onClickClose_{"OnClickClose", this, &UIQuestExtendRewardWindow::OnClickClose};

    CellList<UIQuestExtendRewardCell> cells_;
    UIQuestExtendRewardCell::Groups rewards_;
    bool isGroupShown_ = false;
    RoutineHandle scroll_;
};
