#pragma once
#include "masterdata/Rows.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Table;
class UIQuestExtendRewardIcon;

// What a quest gives on top to whoever owns something.
class UIQuestExtendRewardCell : public NorwendBehaviour {
public:
    using Data = NorwendData::QuestItemExtendRewardData;
    void Setup(const Data& data, bool isClear, const Callback<>& showDetails);  // these may be missing
    bool IsClear = false;

    // The first one of a group that the player has, else the last: the others are steps to it.
    static const Data& BestOf(const NorwendData::List<Data>& group);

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
    using Data = UIQuestExtendRewardCell::Data;
    using Groups = NorwendData::Map<std::uint32_t, NorwendData::List<Data>>;
    void OnShown() override;
    void OnFieldMenuOpen() { Close(); }
    void ShowAll();
    void ShowGroup(const NorwendData::List<Data>& group);
    void Add(const Data& data, const Callback<>& showDetails);
    Routine Scroll();
    void OnClickClose();

    Bound<Label> questNameLabel{"questNameLabel"};
    Bound<Table> rewardTable{"rewardTable"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIQuestExtendRewardCell> rewardCell{"rewardCell"};
    BackHandler onClickClose_{"OnClickClose", this, &UIQuestExtendRewardWindow::OnClickClose};

    std::vector<Ref<UIQuestExtendRewardCell>> cells_;
    Groups rewards_;
    bool isGroupShown_ = false;
    RoutineHandle scroll_;
};
