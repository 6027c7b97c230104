#pragma once
#include "ui/widgets/CellList.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;

// A step of a guild's challenge: what it gives, and what is wanted for it.
class UIGuildChallengeRewardCell : public NorwendBehaviour {
public:
    void Setup(std::uint32_t eventCode, std::uint32_t step, std::uint32_t nextStep);

private:
    Bound<Label> rankLabel{"rankLabel"}, descriptionLabel{"descriptionLabel"};
    Bound<UIItemDataIcon> rewardIcon{"rewardIcon"};
    Bound<SceneObject> alreadyGotActivateWidget{"alreadyGotActivateWidget"},
        challengeActivateWidget{"challengeActivateWidget"}, wantedRoot{"wantedRoot"};
    Template<UIItemDataIcon> wantedIcon{"wantedIcon"};
    CellList<UIItemDataIcon> wanted_;
};

// All steps of a guild's challenge, the last one first.
class UIGuildChallengeRewardWindow : public WindowBase {
public:
    void Setup(std::uint32_t eventCode, std::uint32_t nextStep);  // 0: not known yet

private:
    void OnClickClose() { Close(); }
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UIGuildChallengeRewardCell> cellTemplate{"cellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIGuildChallengeRewardWindow::OnClickClose};
    TableRows<std::uint32_t, UIGuildChallengeRewardCell> rows_;
};
