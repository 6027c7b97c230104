/*
 * Declares the window of one quest and the node that stands for a stage of its chain. The static
 * Open leads to Setup, which can be called again at any time to show a newer record. Subclasses
 * can replace what happens on an update and on going on, and find the quest in currentQuestInfo_.
 */
#pragma once
#include "models/quest/QuestModel.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class Table;
class UIQuestRewards;
class UIQuestSummary;

// A stage of a chain of quests.
class UIQuestProgress : public NorwendBehaviour {
public:
    // Both flags are false for a stage that is still ahead.
    void Setup(bool isFinish, bool isCurrent);

private:
    Bound<SceneObject> finishSprite{"finishSprite"}, currentMark{"currentMark"};
};

// All about one quest, and what the player can do with it.
class UIQuestDetailWindow : public WindowBase {
public:
    using Quest = Shared<Norwend::Models::QuestInfo>;
    // This name hides the base's own Open in this class, which is why the using below brings that
    // back.
    static void Open(const Quest& info);
    using WindowBase::Open;
    void Setup(const Quest& info);

protected:
    using QuestModel = Norwend::Models::QuestModel;
    void OnShown() override;
    virtual void OnUpdateQuestInfos(const QuestModel::Quests& quests);
    virtual void OnClickActiveButton();  // goes on with it
    // Empty until the first Setup, so whatever may run earlier has to check it.
    Quest currentQuestInfo_;

private:
    using Row = NorwendData::QuestData;
    void ShowCount();
    void ShowCancelButton();
    void SetupQuestProgress();
    void OnResponseQuestClear();
    void OnRcvOverflowReward();
    void OnClickCancel();
    void GiveUp();
    void OnClickClose() { Close(); }

    Bound<UIQuestSummary> summary{"summary"};
    Bound<UIQuestRewards> rewards{"rewards"};
    Bound<SceneObject> achievementArea{"achievementArea"}, baseDetails{"baseDetails"},
        progressMessage{"progressMessage"};
    Bound<Label> achievementCountLabel{"achievementCountLabel"}, achievementMaxLabel{"achievementMaxLabel"},
        baseHeaderLabel{"baseHeaderLabel"}, baseDescriptionLabel{"baseDescriptionLabel"},
        progressMessageLabel{"progressMessageLabel"}, stageLabel{"stageLabel"};
    Bound<Button> cancelButton{"cancelButton"};
    Bound<Table> stageTable{"stageTable"};
    Template<UIQuestProgress> stageNode{"stageNode"}, goalNode{"goalNode"};
    Handler onClickCancel_{"OnClickCancel", this, &UIQuestDetailWindow::OnClickCancel, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIQuestDetailWindow::OnClickClose};

    // The copies made of stageNode and goalNode, kept so that the next Setup can delete them.
    std::vector<Ref<UIQuestProgress>> stages_;
};
