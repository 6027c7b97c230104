#pragma once
#include "RaidRewards.h"
#include "UIRaidBossInfoColumn.h"
#include "core/WindowIndex.h"
#include "core/assets/ResourcesManager.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Toggle;
class UINotificationBadgeController;
class UIRaidBossWeeklyCell;

namespace NorwendData {
struct RaidEventScheduleData;
}

// Raids: those that the player has been in lately, what he has achieved against each kind of boss, and the bosses of
// the week.
class UIRaidBossListMenu : public WindowBase {
public:
    void Open() override;
    void CallTabWeekly();

private:
    using Raid = UIRaidBossInfoColumn::Raid;
    enum Tab { Subdue, History, Event };

    void OnShown() override;
    void OnChangeTab();
    void ShowTab(Tab tab);
    void OnClickFind();
    void OnClickClose();
    void Leave();

    // ---- Lately
    Routine AskRaids();
    void OnUpdateRewards();
    void UpdateBossList(bool fromStart = true);
    void RefreshButtons();
    void OnClickAutoReceipt();
    Routine ClaimAll();
    Routine ClaimOne(Raid raid);
    void SetAutoReceipt(bool isOn);
    void ShowCollected();

    // ---- The week
    Routine LoadWeekly();
    void AddWeeklyCell(const NorwendData::RaidEventScheduleData& boss, std::uint32_t order);

    BoundList<Toggle> tabs{"tabs", 3};  // in the order of Tab
    BoundList<SceneObject> tabRoots{"tabRoots", 3};
    Bound<Label> joinsLabel{"joinsLabel"}, labelNone{"labelNone"}, labelWeeklyNone{"labelWeeklyNone"},
        labelAutoReceiptBtn{"labelAutoReceiptBtn"};
    Bound<CarouselTableView> table{"table"};
    Template<UIRaidBossInfoColumn> raidBossInfoColumn{"raidBossInfoColumn"};
    Bound<SceneObject> gridWeeklyCellRoot{"gridWeeklyCellRoot"}, blockerObj{"blockerObj"},
        blockerActionObj{"blockerActionObj"}, btnAutoReceipt{"btnAutoReceipt"};
    Bound<UINotificationBadgeController> badgeToday{"badgeToday"};
    using Me = UIRaidBossListMenu;
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab};
    Handler onClickFind_{"OnClickFind", this, &Me::OnClickFind};
    Handler onClickAutoReceipt_{"OnClickAutoReceipt", this, &Me::OnClickAutoReceipt};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{
        this, {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow, WindowIndex::FieldMenu}};

    Tab tab_ = Subdue;
    bool isAutoReceipt_ = false, isLeaving_ = false;
    RoutineHandle claiming_;
    RaidRewards::Counts got_;  // one after the other, and not shown yet
    CommunicationWaiting::Hold wait_;
    TableRows<Raid, UIRaidBossInfoColumn> rows_;
    std::vector<Ref<UIRaidBossWeeklyCell>> weekly_;
    std::vector<Norwend::Zoz::LoadHandle<Prefab>> weeklyLoads_;
};

// A kind of boss, in the middle of the menu's tabs: what the player has achieved against it.
class UIRaidBossListMenuHistoryAttach : public NorwendBehaviour {
private:
    void OnClickDetailsInfo();
    Setting<int> RaidMonsertType{"RaidMonsertType"};
    Handler onClick_{"OnClickDetailsInfo", this, &UIRaidBossListMenuHistoryAttach::OnClickDetailsInfo};
};
