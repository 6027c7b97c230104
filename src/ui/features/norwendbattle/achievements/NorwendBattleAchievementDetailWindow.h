#pragma once
#include "models/norwendbattle/NorwendBattleAchievementInfos.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;
class UINorwendBattlePlayerBadge;

// A step of an achievement, and its reward.
class UINorwendBattleAchievementDetailListCell : public NorwendBehaviour {
public:
    enum class ChallengeState { Unchallenged, Challenging, Cleared };
    using Reward = Ptr<const NorwendData::KVBAchievementRewardData>;
    void Setup(const Reward& reward, ChallengeState state);

private:
    void OnClickIcon();

    Bound<Label> clearCountLabel{"clearCountLabel"}, statusLabel{"statusLabel"};
    Bound<UIItemDataIcon> rewardStackedItemIcon{"rewardStackedItemIcon"};
    Bound<UINorwendBattlePlayerBadge> playerBadge{"playerBadge"};
    Bound<SceneObject> challengingEffect{"challengingEffect"}, clearedFilter{"clearedFilter"};
    Handler onClickIcon_{"OnClickIcon", this, &UINorwendBattleAchievementDetailListCell::OnClickIcon, Absent};
    Reward reward_;
};

// All steps of an achievement, the highest first, at the one that the player is working on.
class NorwendBattleAchievementDetailWindow : public WindowBase {
public:
    void Setup(const Norwend::Models::NorwendBattleAchievementInfo& info);

private:
    using Cell = UINorwendBattleAchievementDetailListCell;
    void OnClickClose() { Close(); }

    Bound<Label> achievementLabel{"achievementLabel"}, descriptionLabel{"descriptionLabel"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<Cell> rewardCellTemplate{"rewardCellTemplate"};
    BackHandler onClose_{"OnClickClose", this, &NorwendBattleAchievementDetailWindow::OnClickClose};
    TableRows<Cell::Reward, Cell> rows_;
};
