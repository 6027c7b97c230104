#pragma once
#include "core/WindowIndex.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;

// What a score against a legendary boss is worth, and whether the player has it already.
class LegendaryBossRewardCell : public NorwendBehaviour {
public:
    // `isApplicable`: it is the next one to reach.
    void SetInfomation(const NorwendData::LegendaryBossAchiRewardData& rewardData, bool isApplicable, bool isClear);

private:
    Bound<Label> scoreLabel{"scoreLabel"};
    Bound<SceneObject> activeEffectObject{"activeEffectObject"}, charangeText{"charangeText"}, clearIcon{"clearIcon"};
    BoundList<UIItemDataIcon> itemDataIcons{"itemDataIcons", 3};
};

class UILegendaryBossRewardWindow : public WindowBase {
public:
    static void OpenFor(std::uint32_t bossCode, std::uint64_t damagePoint);

private:
    using Reward = Ptr<const NorwendData::LegendaryBossAchiRewardData>;
    void InitializeOpen(std::uint32_t bossCode, std::uint64_t damagePoint);
    void OnShown() override;
    void RcvAllUserRanking();
    void OnClickClose() { Close(); }

    Bound<Label> rankLabel{"rankLabel"}, scoreLabel{"scoreLabel"};
    Bound<CarouselTableView> rewards{"rewards"};
    Template<LegendaryBossRewardCell> rankingCellObject{"rankingCellObject"};
    BackHandler onClickClose_{"OnClickClose", this, &UILegendaryBossRewardWindow::OnClickClose};
    WhileShown screen_{this, {WindowIndex::DailyBossMenu}};
    TableRows<Reward, LegendaryBossRewardCell> rewards_;
};
