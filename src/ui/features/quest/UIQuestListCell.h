/*
 * Declares the cell that UIQuestList fills for each quest; it keeps no quest of its own but leaves
 * that to its summary.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "models/quest/QuestInfo.h"

class Label;
class Sprite;
class UIQuestRewards;
class UIQuestSummary;

// An entry of the list of quests.
class UIQuestListCell : public NorwendBehaviour {
public:
    using Quest = Shared<Norwend::Models::QuestInfo>;
    // Can be called again with another quest: each part is set or hidden anew, so nothing of the
    // former one stays visible.
    void Setup(const Quest& info);

private:
    void OnWake() override;
    void ShowCount(const Norwend::Models::QuestInfo& info);
    void ShowWeeklyMission(const Norwend::Models::QuestInfo& info);
    void OnClickDetailsOpen();
    void OnClickChangeActiveButton();

    Bound<UIQuestSummary> summary{"summary"};
    Bound<Sprite> bannerSprite{"bannerSprite"}, speciesIcon{"speciesIcon"};
    Bound<Label> achievementLabel{"achievementLabel"}, untilNextLevelLabel{"untilNextLevelLabel"};
    Bound<UIQuestRewards> rewards{"rewards"};
    Handler onClickDetails_{"OnClickDetailsOpen", this, &UIQuestListCell::OnClickDetailsOpen, Absent};
};
