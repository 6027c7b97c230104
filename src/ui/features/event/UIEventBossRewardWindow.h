/*
 * Declares the window for the rewards of event bosses, with one kind of cell for a boss and
 * another for a reward. Callers enter through OpenFor alone, as Setup and Choose are private. A
 * boss cell knows nothing of the window: it reports a click through onClickCell, which the window
 * sets when it fills the cell, and is told in return which boss is selected.
 */
#pragma once
#include "masterdata/EventBossRewardData.h"
#include "models/event/EventBossModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;

// A boss of an event, and how often it was defeated.
class UIEventBossDestroyInfoCell : public NorwendBehaviour {
public:
    using Info = Norwend::Models::EventBossInfo;
    Callback<> onClickCell;
    // Remembered from Setup, so that the frame can be switched later by comparing codes, without
    // filling the whole cell again.
    std::uint64_t BossCode = 0;
    void Setup(const Info& info, bool isSelected);
    void SetActiveSetectedFrame(std::uint64_t selectedBossCode);

private:
    void OnClickCell() { onClickCell(); }
    Bound<UIItemDataIcon> bossIcon{"bossIcon", Absent};
    Bound<Label> destroyRewardLabel{"destroyRewardLabel"}, totalDestroyCountLabel{"totalDestroyCountLabel"};
    Bound<SceneObject> selectedFrameRoot{"selectedFrameRoot"};
    Handler onClickCell_{"OnClickCell", this, &UIEventBossDestroyInfoCell::OnClickCell, Absent};
};

// What so many victories bring.
class UIEventBossRewardCell : public NorwendBehaviour {
public:
    // The total is that of the boss this reward belongs to; it decides whether the reward is
    // marked as acquired.
    void Setup(const NorwendData::EventBossRewardData& reward, std::uint32_t totalDestroyCount);

private:
    Bound<UIItemDataIcon> rewardItemIcon{"rewardItemIcon", Absent};
    Bound<Label> rewardItemNameLabel{"rewardItemNameLabel"}, requiredDestroyCountLabel{"requiredDestroyCountLabel"};
    Bound<SceneObject> acquiredObjRoot{"acquiredObjRoot"};
};

// The bosses of an event, and what it brings to defeat the chosen one again and again.
class UIEventBossRewardWindow : public WindowBase {
public:
    using Info = Norwend::Models::EventBossInfo;
    using Infos = std::vector<Info>;
    static void OpenFor(const Infos& bosses);

private:
    using Reward = NorwendData::EventBossRewardData;
    void Setup(const Infos& bosses);
    void Choose(const Info& boss);
    void OnClickClose() { Close(); }

    Bound<CarouselTableView> bossListTableView{"bossListTableView"}, rewardListTableView{"rewardListTableView"};
    Template<UIEventBossDestroyInfoCell> bossCellTemplate{"bossCellTemplate"};
    Template<UIEventBossRewardCell> rewardCellTemplate{"rewardCellTemplate"};
    Bound<SceneObject> emptyLabel{"emptyLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UIEventBossRewardWindow::OnClickClose};
    // Kept as a member because Choose goes through its cells again to move the frame.
    TableRows<Info, UIEventBossDestroyInfoCell> bosses_;
    TableRows<Reward, UIEventBossRewardCell> rewards_;
    // The code of the boss whose rewards are listed; 0 until the first choice, and also when there
    // are no bosses.
    std::uint64_t chosenBoss_ = 0;
};
