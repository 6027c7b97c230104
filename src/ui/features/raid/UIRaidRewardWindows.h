#pragma once
#include "UIRaidRewardDetailCell.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "protocol/raid_history_struct.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Toggle;
class UIItemDataIcon;

namespace NorwendData {
struct RaidData;
struct RaidEventScheduleData;
}  // namespace NorwendData

// What a raid has brought the player.
class UIRaidGetReward : public WindowBase {
public:
    void Setup(const Norwend::Network::mission_protocol::raid_history_struct& raid);

private:
    void OnClickClose() { Close(); }
    Bound<Label> resultLabel{"resultLabel"}, pointLabel{"pointLabel"}, myRankLabel{"myRankLabel"},
        guildRankLabel{"guildRankLabel"};
    // For the result, the score, his place and his guild's.
    BoundList<UIRaidRewardDetailCell> cells{"cells", 4};
    BoundList<SceneObject> noneItems{"noneItems", 4};
    Bound<SceneObject> ofGuild{"ofGuild"};  // who has none reads a sentence of his own
    BackHandler onClickClose_{"OnClickClose", this, &UIRaidGetReward::OnClickClose};
};

// What a raid is worth: to players and guilds by their place, and by the score.
class UIRaidRewardDetail : public WindowBase {
public:
    void Setup(const NorwendData::RaidData& raid, std::uint32_t rank, std::uint32_t guildRank);

private:
    void OnClickClose() { Close(); }
    enum Tab { Player, Guild, Score };
    void OnChangeTab();
    void ShowTab(Tab tab);
    void OnClickWinIcon();
    void OnClickLoseIcon();

    Bound<Label> pointLabel{"pointLabel"}, rankLabel{"rankLabel"};
    BoundList<Toggle> tabs{"tabs", 3};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> rootGridContainert{"rootGridContainert"};
    Template<UIRaidRewardDetailCell> rankingCellObject{"rankingCellObject"}, scoreCellObject{"scoreCellObject"};
    Bound<UIItemDataIcon> itemIconWin{"itemIconWin"}, itemIconLose{"itemIconLose"};
    using Me = UIRaidRewardDetail;
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab};
    Handler onClickWinIcon_{"OnClickWinIcon", this, &Me::OnClickWinIcon};
    Handler onClickLoseIcon_{"OnClickLoseIcon", this, &Me::OnClickLoseIcon};
    BackHandler onClickClose_{"OnClickClose", this, &UIRaidRewardDetail::OnClickClose};
    Ptr<const NorwendData::RaidData> raid_;
    std::uint32_t ranks_[2] = {};  // the player's and his guild's
    CellList<UIRaidRewardDetailCell> places_, scores_;
};

// What places against a boss of the week are worth.
class UIRaidWeeklyReward : public WindowBase {
public:
    void Setup(const NorwendData::RaidEventScheduleData& boss);

private:
    void OnClickClose() { Close(); }
    Bound<Label> scheduleLabel{"scheduleLabel"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> rootGridContainert{"rootGridContainert"};
    Template<UIRaidRewardDetailCell> rankingCellObject{"rankingCellObject"};
    BackHandler onClickClose_{"OnClickClose", this, &UIRaidWeeklyReward::OnClickClose};
    CellList<UIRaidRewardDetailCell> places_;
};
