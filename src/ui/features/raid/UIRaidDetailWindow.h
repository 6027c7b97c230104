#pragma once
#include "core/assets/ResourcesManager.h"
#include "engine/Ptr.h"
#include "protocol/raid_history_part_struct.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class ProgressBar;
class Toggle;
class UIElementIcon;

namespace NorwendData {
struct RaidData;
}

// A part of a boss, and how much of it is left.
class UIRaidBossPartsData : public NorwendBehaviour {
public:
    void Init(const Norwend::Network::mission_protocol::raid_history_part_struct& part);

private:
    Bound<ProgressBar> hpBar{"hpBar"};
    Bound<Label> partsHpPercentLabel{"partsHpPercentLabel"};
};

// The parts of a kind of boss, each at its place. The core has a bar of its own.
class UIRaidBossPartsView : public NorwendBehaviour {
public:
    void Init(const std::vector<Norwend::Network::mission_protocol::raid_history_part_struct>& parts);

private:
    BoundList<UIRaidBossPartsData> bossPartsDataList{"bossPartsDataList", 5};
    Bound<UIRaidBossPartsData> coreParts{"coreParts", Absent};
};

// A place in the ranking of a raid.
struct RaidRank {
    std::uint32_t order = 0;
    std::string name, guild, points;
};
class UIRaidRankCell : public NorwendBehaviour {
public:
    void Setup(const RaidRank& rank);

private:
    Bound<Label> rankLabel{"rankLabel"}, nameLabel{"nameLabel"}, guildLabel{"guildLabel"}, pointLabel{"pointLabel"};
};

// A raid: what is left of the boss, who has done how much, and the ways to its rewards, its shop and the team for it.
class UIRaidDetailWindow : public WindowBase {
public:
    // `expiredAt`: the server's time in milliseconds. The server is asked for the rest.
    static void OpenFor(std::uint32_t raidId, std::uint64_t expiredAt);

private:
    void OnClickClose() { Close(); }
    enum Tab { Player, Guild };
    Routine Load(std::uint32_t raidId, std::uint64_t expiredAt);
    void Show();
    void ShowParts();
    void ShowRankings();
    void OnFrame() override;
    void OnChangeTab();
    void ShowTab(Tab tab);
    void OnClickLookBonus();
    void OnClickDetailScore();
    void OnClickShop();
    void OnClickTeamSet();

    Bound<SceneObject> content{"content"}, lastTimeRootObject{"lastTimeRootObject"},
        boosPartsInfoRootObject{"boosPartsInfoRootObject"};
    Bound<Label> lastTimeLabel{"lastTimeLabel"}, bossNameLabel{"bossNameLabel"}, bossLevelLabel{"bossLevelLabel"},
        bossCoreHpRateLabel{"bossCoreHpRateLabel"}, myRankLabel{"myRankLabel"};
    Bound<ProgressBar> bossCoreHpRateBar{"bossCoreHpRateBar"};
    Bound<UIElementIcon> bossElementIcon{"bossElementIcon"};
    BoundList<Toggle> tabs{"tabs", 2};  // in the order of Tab
    Bound<CarouselTableView> table{"table"};
    Template<UIRaidRankCell> rankCell{"rankCell"};
    using Me = UIRaidDetailWindow;
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab};
    Handler onClickLookBonus_{"OnClickLookBonus", this, &Me::OnClickLookBonus};
    Handler onClickDetailScore_{"OnClickDetailScore", this, &Me::OnClickDetailScore};
    Handler onClickShop_{"OnClickShop", this, &Me::OnClickShop};
    Handler onClickTeamSet_{"OnClickTeamSet", this, &Me::OnClickTeamSet};
    BackHandler onClickClose_{"OnClickClose", this, &UIRaidDetailWindow::OnClickClose};

    std::uint32_t raidId_ = 0;
    std::uint64_t expiredAt_ = 0;
    Ptr<const NorwendData::RaidData> raid_;
    std::uint32_t ranks_[2] = {};  // the player's and his guild's; 0: none
    std::vector<RaidRank> rankings_[2];
    TableRows<RaidRank, UIRaidRankCell> rows_;
    Norwend::Zoz::LoadHandle<Prefab> partsLoad_;
    Ref<SceneObject> parts_;
};

// How a player's score has come about.
class UIRaidScoreInfo : public WindowBase {
public:
    void Setup(std::uint32_t rank);

private:
    void OnClickClose() { Close(); }
    Bound<Label> pointLabel{"pointLabel"}, rankLabel{"rankLabel"};
    // Time in the battle; damage to monsters, parts and the core; their ends; what everybody gets for the time, for
    // having been there, and for the victory.
    BoundList<Label> scoreLabels{"scoreLabels", 10};
    BackHandler onClickClose_{"OnClickClose", this, &UIRaidScoreInfo::OnClickClose};
};
