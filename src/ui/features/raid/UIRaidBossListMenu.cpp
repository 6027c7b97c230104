#include "UIRaidBossListMenu.h"

#include <algorithm>

#include "RaidJoins.h"
#include "UIRaidBossHistoryWindow.h"
#include "UIRaidBossWeeklyCell.h"
#include "UIRaidRewardWindows.h"
#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/FirstSight.h"
#include "engine/Label.h"
#include "engine/Until.h"
#include "field/managers/RaidManager.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/RaidData.h"
#include "masterdata/RaidEventData.h"
#include "masterdata/RaidEventScheduleData.h"
#include "masterdata/Rows.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Towers.h"
#include "protocol/enum_raid_join_counter_type.h"
#include "protocol/raid_event_reward_struct.h"
#include "ui/features/dungeon/UIInstanceDungeonResultWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIRaidBossListMenu);
COMPONENT(UIRaidBossListMenuHistoryAttach);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

void UIRaidBossListMenu::Open() {
    WindowBase::Open();
    SetAutoReceipt(false);  // whatever closed it before
    isLeaving_ = false;
    got_ = {};
    if (RaidManager::GetInstance())
        Start(AskRaids());
    ShowTab(Subdue);
}
void UIRaidBossListMenu::OnShown() {
    if (const auto raids = RaidManager::GetInstance())
        Follow(raids->OnUpdateRewards, &UIRaidBossListMenu::OnUpdateRewards);
}

// Who is still being given something sees what it is first. A second press doesn't wait for it, and shows what has come
// until then.
void UIRaidBossListMenu::OnClickClose() {
    if (!claiming_.IsRunning() || std::exchange(isLeaving_, true))
        Leave();
}
// What has come lies before whatever he comes back to.
void UIRaidBossListMenu::Leave() {
    Close();
    OpenPreviousWindow();
    ShowCollected();
}

// Where one stands now, and the way there.
void UIRaidBossListMenu::OnClickFind() {
    WindowManager::CreateAndOpen(WindowIndex::RaidBattleFeedWindow);
}

// ---- Tabs

void UIRaidBossListMenu::OnChangeTab() {
    if (const auto tab = ChosenTab<Tab>(tabs))
        ShowTab(*tab);
}
void UIRaidBossListMenu::ShowTab(Tab tab) {
    tab_ = tab;
    ::ShowTab(tabs, tab);
    for (std::size_t i = 0; i < tabRoots.size(); ++i)
        tabRoots[i].SetActive(i == static_cast<std::size_t>(tab));
    if (tab == Subdue)
        UpdateBossList();
    else if (tab == Event)
        Start(LoadWeekly());
}
void UIRaidBossListMenu::CallTabWeekly() {
    ShowTab(Event);
}
void UIRaidBossListMenuHistoryAttach::OnClickDetailsInfo() {
    const auto setUp = [type = static_cast<std::uint32_t>(RaidMonsertType)](UIRaidBossHistoryWindow& window) {
        window.Setup(type);
    };
    WindowManager::CreateAndOpen<UIRaidBossHistoryWindow>(setUp);
}

// ---- Lately

Routine UIRaidBossListMenu::AskRaids() {
    const auto answer = RaidManager::GetInstance()->SendRequestRaidResultScore();
    co_await answer;
    answer.Worked();
}
void UIRaidBossListMenu::OnUpdateRewards() {
    if (tab_ == Subdue)
        UpdateBossList(false);
    else
        RefreshButtons();
}

// Whether it is one for events that begins or ends today.
static bool IsEventOfToday(const raid_history_struct& raid) {
    const DateTime today = Norwend::GameTime::DateTimeNow().Date();
    const auto isToday = [today](std::uint64_t time) {
        return Norwend::GameTime::UnixToLocalDate(static_cast<std::uint32_t>(time / 1000)).Date() == today;
    };
    return OrEmpty(RaidTableHelper::GetRaidData(raid.code)).counterType == enum_raid_join_counter_type::events &&
           (isToday(raid.started_at) || isToday(raid.expired_at));
}
void UIRaidBossListMenu::UpdateBossList(bool fromStart) {
    const auto raids = RaidManager::GetInstance();
    std::vector<Raid> list;
    if (raids)
        list = raids->ResultInfoList;
    std::stable_sort(list.begin(), list.end(),
                     [](const Raid& a, const Raid& b) { return a.expired_at > b.expired_at; });
    labelNone->GetObject().SetActive(list.empty() && raids && raids->IsSendRequestRaidResultScore);
    joinsLabel->text =
        RaidJoins::Summary(raids && raids->IsViewFeedDoom,
                           raids && raids->IsViewFeedEvent && std::any_of(list.begin(), list.end(), IsEventOfToday));
    const auto draw = [this](UIRaidBossInfoColumn& column, const Raid& raid) {
        column.Init(raid, {this, [this](const Raid& claimed) {
                               if (!claiming_.IsRunning())
                                   claiming_ = Start(ClaimOne(claimed));
                           }});
    };
    rows_.Show(*table, raidBossInfoColumn, list, draw, fromStart);
    RefreshButtons();
}
void UIRaidBossListMenu::RefreshButtons() {
    const auto raids = RaidManager::GetInstance();
    const bool canClaim = raids && raids->HasAnyReward();
    badgeToday->SetVisible(canClaim);
    btnAutoReceipt->SetActive(canClaim || isAutoReceipt_);
}

// ---- Rewards

Routine UIRaidBossListMenu::ClaimOne(Raid raid) {
    wait_.Begin();
    const auto answer = RaidManager::SendRequestRaidGetReward(raid.id);
    co_await answer;
    wait_.End();
    if (answer.Worked())
        WindowManager::CreateAndOpen<UIRaidGetReward>([raid](UIRaidGetReward& window) { window.Setup(raid); });
    if (isLeaving_)
        Leave();
}

void UIRaidBossListMenu::OnClickAutoReceipt() {
    SetAutoReceipt(!isAutoReceipt_);
    if (isAutoReceipt_ && !claiming_.IsRunning())
        claiming_ = Start(ClaimAll());
}
void UIRaidBossListMenu::SetAutoReceipt(bool isOn) {
    isAutoReceipt_ = isOn;
    FirstSight::Begin(*btnAutoReceipt);
    labelAutoReceiptBtn->text = TextOf(isOn ? "DIC_CMN_CANCEL" : "DIC_ACHIVEMENT_BTN_AUTO_RECEIPT");
    if (!claiming_.IsRunning() || isOn) {
        blockerObj->SetActive(isOn);
        blockerActionObj->SetActive(isOn);
    }
}
// One after the other. Who stops it gets one more.
Routine UIRaidBossListMenu::ClaimAll() {
    constexpr float kPause = 0.8f;
    for (;;) {
        const auto raids = RaidManager::GetInstance();
        const auto next =
            std::find_if(raids->ResultInfoList.begin(), raids->ResultInfoList.end(), &RaidManager::HasReward);
        if (next == raids->ResultInfoList.end())
            break;
        const Raid raid = *next;
        const auto answer = RaidManager::SendRequestRaidGetReward(raid.id);
        co_await answer;
        if (!answer.Worked())
            break;
        RaidRewards(raid).AddTo(got_);
        if (!isAutoReceipt_ || !raids->HasAnyReward())
            break;
        if (co_await Until([this] { return isLeaving_; }, kPause))
            break;
    }
    claiming_ = {};
    SetAutoReceipt(false);
    RefreshButtons();
    isLeaving_ ? Leave() : ShowCollected();
}
void UIRaidBossListMenu::ShowCollected() {
    const auto got = std::exchange(got_, {});
    if (got.begin() != got.end())
        WindowManager::CreateAndOpen<UIInstanceDungeonResultWindow>([got](UIInstanceDungeonResultWindow& window) {
            window.Setup(got, TextOf("DIC_RAID_HISTORY_AUTO_GET_TITLE"));
        });
}

// ---- The week

Routine UIRaidBossListMenu::LoadWeekly() {
    using Rewards = std::vector<Norwend::Network::mission_protocol::raid_event_reward_struct>;
    weeklyLoads_.clear();
    UIUtility::DeleteObjects(weekly_);
    const DateTime now = TableTimeNow();
    std::vector<Ptr<const NorwendData::RaidEventScheduleData>> bosses;
    std::vector<std::uint32_t> codes;
    for (const auto& event : AllRows(Tables().PartialData->RaidEventTable))
        if (event->startTime <= now && now <= event->endTime)
            for (const auto& boss : AllRows(Tables().PartialData->RaidEventScheduleTable))
                if (boss->raidEventCode == event->code) {
                    bosses.push_back(boss);
                    codes.push_back(boss->code);
                }
    labelWeeklyNone->GetObject().SetActive(bosses.empty());
    if (bosses.empty())
        co_return;
    const auto answer = RaidManager::AskWeeklyRewards(codes);
    co_await answer;
    const Rewards rewards = answer.Worked() ? std::get<0>(*answer) : Rewards();
    for (const auto& boss : bosses) {
        const auto mine = std::find_if(rewards.begin(), rewards.end(),
                                       [&](const auto& one) { return one.raid_event_code == boss->code; });
        AddWeeklyCell(*boss, mine == rewards.end() ? 0 : mine->order);
    }
}
void UIRaidBossListMenu::AddWeeklyCell(const NorwendData::RaidEventScheduleData& boss, std::uint32_t order) {
    const auto add = [this, &boss, order](const Shared<Prefab>& layout) {
        auto* cell = layout ? layout->Make(*gridWeeklyCellRoot).Find<UIRaidBossWeeklyCell>() : nullptr;
        if (!cell)
            return;
        cell->GetObject().SetActive(true);
        cell->Setup(boss, order);
        weekly_.emplace_back(cell);
    };
    weeklyLoads_.push_back(LoadHandle<Prefab>::Make(Callback<Shared<Prefab>>(this, add)));
    ResourcesManager::GetInstance().LoadRaidWeeklyCellTemplate(boss.monsterType, weeklyLoads_.back());
}
