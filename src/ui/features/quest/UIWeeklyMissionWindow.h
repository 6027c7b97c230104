/*
 * Lists quests as table rows inside a window that inherits its detail view from the quest detail
 * window. The window overrides two hooks of that base, one for the active button and one for
 * changed quest data, and rows_ ties the quests to their cells. A cell knows nothing of the
 * window: its click only fires a callback.
 */
#pragma once
#include "UIQuestDetailWindow.h"
#include "ui/widgets/TableRows.h"

class Sprite;
class UIRemainingTime;

class UIWeeklyMissionCell : public NorwendBehaviour {
public:
    using Mission = NorwendData::WeeklyMissionQuestData;
    void SetUp(const Mission& data, std::uint64_t limitTime, bool isCleared, const Callback<>& onClickDetail);
    void ShowSelection(std::uint32_t questCode);  // whose details are shown

private:
    void OnClickDetail() { onClickDetailEvent_(); }

    Bound<Label> questNameLabel{"questNameLabel"}, levelLabel{"levelLabel"}, untilNextLevelLabel{"untilNextLevelLabel"};
    Bound<SceneObject> clearedRoot{"clearedRoot"}, selectedFrame{"selectedFrame"};
    Bound<UIRemainingTime> remainingTime{"remainingTime"};
    Bound<Sprite> missionIcon{"missionIcon"};
    Handler onClickDetail_{"OnClickDetail", this, &UIWeeklyMissionCell::OnClickDetail, Absent};
    Callback<> onClickDetailEvent_;
    std::uint32_t questCode_ = 0;
};

// The missions of this week in their ladders, with the details of one beside them.
class UIWeeklyMissionWindow : public UIQuestDetailWindow {
public:
    // The public way in: it asks for the list from the start, while ShowMissions itself stays
    // private.
    void Setup() { ShowMissions(true); }

private:
    void OnClickActiveButton() override;
    void OnUpdateQuestInfos(const QuestModel::Quests& quests) override;
    void ShowMissions(bool fromStart);
    void Select(const Quest& quest);

    Template<UIWeeklyMissionCell> missionCell{"missionCell"};
    Bound<CarouselTableView> missionTable{"missionTable"};
    Bound<SceneObject> details{"details"};
    Bound<Label> noItemLabel{"noItemLabel"};
    TableRows<Quest, UIWeeklyMissionCell> rows_;
};
