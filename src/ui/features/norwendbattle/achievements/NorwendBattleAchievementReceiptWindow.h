#pragma once
#include "models/norwendbattle/NorwendBattleAchievementInfos.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UIItemDataIcon;
class UINorwendBattlePlayerBadge;

// A reward that the player has just got.
class UINorwendBattleAchievementReceiptListCell : public NorwendBehaviour {
public:
    using Reward = Ptr<const NorwendData::KVBAchievementRewardData>;
    void Setup(const Reward& reward);

private:
    Bound<Label> achievementLabel{"achievementLabel"};
    Bound<UIItemDataIcon> rewardStackedItemIcon{"rewardStackedItemIcon"};
    Bound<UINorwendBattlePlayerBadge> playerBadge{"playerBadge"};
};

// What the player has just got for his achievements. A new badge can be put on at once.
class NorwendBattleAchievementReceiptWindow : public WindowBase {
public:
    using Cell = UINorwendBattleAchievementReceiptListCell;
    void Setup(const std::vector<Cell::Reward>& rewards);

private:
    void OnClickShowBadge();
    void OnClickClose() { Close(); }

    Bound<Button> showBadgeButton{"showBadgeButton"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<Cell> receiptCellTemplate{"receiptCellTemplate"};
    using Me = NorwendBattleAchievementReceiptWindow;
    Handler onShowBadge_{"OnClickShowBadge", this, &Me::OnClickShowBadge, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    TableRows<Cell::Reward, Cell> rows_;
};
