#pragma once
#include "core/WindowIndex.h"
#include "masterdata/BossType.h"
#include "ui/features/raid/UIRaidRewardDetailCell.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class Toggle;

// What a boss of the day or the week is worth: to players and guilds by their place, and that of the week by the score.
class UIDailyBossRewardDetailWindow : public WindowBase {
public:
    static void OpenFor(std::uint32_t bossCode, NorwendData::BossType type, std::uint64_t score);

private:
    enum RewardType { PlayerRank, GuildRank, PlayerScore };
    struct Row {
        UIRaidRewardDetailCell::Items items;
        std::uint32_t from = 0, to = 0;
        bool isOwn = false;
    };
    struct Standing {
        std::uint32_t rank = 0;  // 0: none
        std::uint64_t score = 0;
    };
    void InitializeOpen(std::uint32_t bossCode, NorwendData::BossType type, std::uint64_t score);
    void OnChangeTab();
    void ShowTab(RewardType type);
    std::vector<Row> RankRows(bool ofGuilds) const;
    std::vector<Row> ScoreRows() const;
    void OnClickClose() { Close(); }

    Bound<Label> headLineLabel{"headLineLabel"}, pointLabel{"pointLabel"}, rankLabel{"rankLabel"};
    BoundList<Toggle> tabs{"tabs", 3};  // in the order of RewardType
    Bound<CarouselTableView> ranks{"ranks"}, scores{"scores"};
    Bound<SceneObject> ranksPart{"ranksPart"}, scoresPart{"scoresPart"};
    Template<UIRaidRewardDetailCell> rankingCellObject{"rankingCellObject"}, scoreCellObject{"scoreCellObject"};
    Handler onChangeTab_{"OnChangeTab", this, &UIDailyBossRewardDetailWindow::OnChangeTab};
    BackHandler onClickClose_{"OnClickClose", this, &UIDailyBossRewardDetailWindow::OnClickClose};
    WhileShown screen_{this, {WindowIndex::DailyBossMenu}};

    std::uint32_t bossCode_ = 0;
    Standing player_, guild_;
    RewardType rewardType_ = PlayerRank;  // stays for the next time
    TableRows<Row, UIRaidRewardDetailCell> ranks_, scores_;
};
