#pragma once
#include "core/WindowIndex.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ProgressBar;
class Sprite;
class Toggle;
class UINorwendBattleAchievementStatisticsMenu;
class UINotificationBadgeController;

// An achievement: how far the player has come, and what is next. It shows more, or fetches what he has earned.
class UINorwendBattleAchievementListCell : public NorwendBehaviour {
public:
    using Info = Norwend::Models::NorwendBattleAchievementInfo;
    void Setup(const Info& info, const Callback<const Info&>& onClick);

private:
    void OnClickReward() { onClick_(*info_); }

    Bound<Label> achievementLabel{"achievementLabel"}, currentCountLabel{"currentCountLabel"},
        totalCountLabel{"totalCountLabel"}, nextClearLabel{"nextClearLabel"}, descriptionLabel{"descriptionLabel"};
    Bound<ProgressBar> progressBar{"progressBar"};
    Bound<Sprite> rewardStackedItemSprite{"rewardStackedItemSprite"};
    Bound<UINotificationBadgeController> badgeController{"badgeController"};
    Bound<SceneObject> receiveObj{"receiveObj", Absent};
    Handler onClickReward_{"OnClickReward", this, &UINorwendBattleAchievementListCell::OnClickReward};
    std::optional<Info> info_;
    Callback<const Info&> onClick_;
};

// What the player has achieved in battles between Norwends, with its rewards, and his record there.
class NorwendBattleAchievementWindow : public WindowBase {
public:
    void Open() override;

private:
    using Model = Norwend::Models::NorwendBattleModel;
    using Info = UINorwendBattleAchievementListCell::Info;
    using Received = Norwend::Network::mission_protocol::norwendbattle_achievement_recieve_struct;
    using Rewards = std::vector<Ptr<const NorwendData::KVBAchievementRewardData>>;
    enum Tab { Weapon, Combat, Event, Statistics };

    void OnShown() override;
    void OnHidden() override;
    void OnChangeTab();
    void ShowTab(bool fromStart);
    void OnClickAchievement(const Info& info);
    Routine Claim(std::uint64_t baseCode);
    void RecvGetAchievement(const std::vector<Received>& rewards);
    Routine ShowReceipt(Rewards rewards);
    void RecvAchievementUpdated();
    void OnClickClose() { Close(); }

    BoundList<Toggle> tabs{"tabs", 4};                                         // in the order of Tab
    BoundList<UINotificationBadgeController> rewardBadges{"rewardBadges", 3};  // of the first three
    Bound<SceneObject> AchievementListRoot{"AchievementListRoot"};
    Bound<UINorwendBattleAchievementStatisticsMenu> statisticsMenu{"statisticsMenu"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UINorwendBattleAchievementListCell> achievementCellTemplate{"achievementCellTemplate"};
    using Me = NorwendBattleAchievementWindow;
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {WindowIndex::NorwendBattleTopMenu}};

    Tab currentTab_ = Weapon;
    TableRows<Info, UINorwendBattleAchievementListCell> rows_;
    CommunicationWaiting::Hold waiting_;
    bool recvBadgeListRes = true, recvAchievementRes = true;  // since the last reward was fetched
};
