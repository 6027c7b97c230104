#pragma once
#include "models/quest/QuestModel.h"
#include "ui/widgets/CarouselTableController.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;

// A quest of the list: how far it is, and a button that leads to where it is done, or takes its reward.
class UIQuestListCell : public NorwendBehaviour {
public:
    using Quest = Shared<Norwend::Models::QuestInfo>;
    void Setup(const Quest& info);

private:
    void SetupButtons();
    void SetAchievementCount();
    void OnClickChangeActiveButton();
    void OnClickClearButton();

    Bound<Label> titleLabel{"titleLabel"}, informationLabel{"informationLabel"}, achievementLabel{"achievementLabel"},
        activeButtonLabel{"activeButtonLabel"};
    Bound<SceneObject> activeButton{"activeButton"}, clearButton{"clearButton"}, clearedObj{"clearedObj"};
    Handler onClickChangeActive_{"OnClickChangeActiveButton", this, &UIQuestListCell::OnClickChangeActiveButton},
        onClickClear_{"OnClickClearButton", this, &UIQuestListCell::OnClickClearButton};
    Quest questInfo_;
};

// The player's quests and missions.
class UIQuestWindow : public WindowBase {
public:
    using Quest = UIQuestListCell::Quest;
    using Categories = Norwend::Models::QuestModel::Categories;
    void Setup(const Categories& categories);  // those of these categories
    void SetupStory();                         // shows the stories of characters, the new ones first
    void SetUpAndOpenMemories();               // battles to be fought once more
    void CloseToStateFromQuestInfo(const Quest& questInfo);  // goes to where it is done
    static void SetActiveButtonName(const Norwend::Models::QuestInfo& questInfo, Label& label);

private:
    void OnWake() override;
    void OnShown() override;
    void OnRemoved() override { tableController_->Dispose(); }
    void OnUpdateQuestInfos(const Norwend::Models::QuestModel::Quests& quests);
    void OnRefreshTableCell(const Quest& quest, SceneObject* cell);
    void OnClickCloseButton() { Close(); }

    Template<UIQuestListCell> questCellTemplate{"questCellTemplate"};
    Bound<ScrollView> questScrollView{"questScrollView"};
    Bound<CarouselTableView> questTableView{"questTableView"};
    Bound<Label> noItemLabel{"noItemLabel"};
    BackHandler onClickClose_{"OnClickCloseButton", this, &UIQuestWindow::OnClickCloseButton};
    Shared<CarouselTableController<Quest>> tableController_;
    Categories questCategories_;
};
