#pragma once
#include "core/NorwendBehaviour.h"
#include "models/guide/AdventurerGuideInfo.h"

class Label;
class UIIcon;
class UIItemDataIcon;

// A goal of the guide. A touch takes its reward, or tells all about it.
class UIAdventurerGuideCell : public NorwendBehaviour {
public:
    using Goal = Norwend::Models::AdventurerGuideInfo;
    void SetUp(const Shared<Goal>& goal);

private:
    void OnShown() override;
    void OnUpdateGoal(Goal& goal);
    void ShowState();
    void OnClickCell();

    Bound<UIIcon> icon{"icon"};
    Bound<UIItemDataIcon> rewardIcon{"rewardIcon"};
    Bound<Label> titleLabel{"titleLabel"};
    Bound<Label> aimLabel{"aimLabel", Absent};          // what is to be done
    Bound<SceneObject> claimMark{"claimMark", Absent};  // in place of that: it is done
    Bound<SceneObject> receivedMark{"receivedMark", Absent}, receivedSprite{"receivedSprite"};
    Handler onClickCell_{"OnClickCell", this, &UIAdventurerGuideCell::OnClickCell, Absent};
    Shared<Goal> goal_;
};
