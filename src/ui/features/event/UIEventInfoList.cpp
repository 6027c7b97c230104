/*
 * Shows the bosses of an event as rows, each with its countdown and the next reward for victories.
 * UIEventInfoList::Setup subscribes to the boss model and asks for one event, and OnBosses keeps
 * the rows of the answer in bosses_. They are drawn at once if the list is on show, or else from
 * OnShown, so answer and display may come in either order.
 */
#include "UIEventInfoList.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/EventBossData.h"
#include "masterdata/EventBossRewardData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Events.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Norwend::Models::EventBossModel;

COMPONENT(UIEventBossCell);
COMPONENT(UIEventInfoList);

void UIEventBossCell::Setup(const Info& info) {
    const auto boss = EventBossTableHelper::GetEventBossData(info.EventCode, info.BossCode);
    // A boss without table data hides its whole row, and nothing below runs, since all of it reads
    // that data.
    UIUtility::SetActive(*this, static_cast<bool>(boss));
    if (!boss)
        return;
    const bool isThere = EventBossModel::IsAppearingBoss({boss->triggerCountList.begin(), boss->triggerCountList.end()},
                                                         static_cast<std::uint32_t>(info.EnemyDestroyCount),
                                                         static_cast<std::uint32_t>(info.BossDestroyCount));
    bossNameLabel->text = boss->bossName.Str();
    if (bossIcon && boss->bossIcon)
        bossIcon->SetupOnlyIcon(*boss->bossIcon);
    bossAppearCountDownLabel->text =
        isThere ? TextOf("DIC_EVENT_BOSS_APPEARING_BOSS")
                : FormatText(TextOf("DIC_EVENT_BOSS_APPEAR_NEXT_BOSS"), info.RemainingCountUntilBossAppear());
    // With 30 enemies destroyed and a trigger count of 40 the bar stands at 0.75. A trigger count
    // of 0 leaves it empty rather than dividing by zero.
    if (bossAppearCountDownBar)
        bossAppearCountDownBar->fillAmount =
            isThere ? 1
            : info.NextBossAppearTriggerCount
                ? static_cast<float>(info.EnemyDestroyCount) / static_cast<float>(info.NextBossAppearTriggerCount)
                : 0;
    SetRewardInfo(info, boss->rewardCode);
}
void UIEventBossCell::SetRewardInfo(const Info& info, std::uint64_t rewardCode) {
    const auto reward = EventBossTableHelper::GeChallengingEventBossReward(
        rewardCode, static_cast<std::uint32_t>(info.BossDestroyCount));
    rewardRoot->SetActive(static_cast<bool>(reward));
    if (!reward)
        return;
    rewardProgressCountLabel->text =
        FormatText(TextOf("DIC_EVENT_BOSS_GET_REWARD_DESCRIPTION"), info.BossDestroyCount, reward->bossDestroyCount);
    if (rewardItemIcon)
        ItemDetails::ShowReward(*rewardItemIcon, reward->itemCountData->code, reward->itemCountData->count);
}

void UIEventInfoList::Setup() {
    const auto code = ParseNumber<std::uint32_t>(commonParam.Get());
    // The event comes from the layout's own setting, not from the window. Text that gives no
    // number, or 0, leaves the list idle.
    if (listType != ListType::EventBoss || !code)
        return;
    eventCode_ = *code;
    // Subscribed before the request goes out, so that even an immediate answer is heard.
    EventBossModel::Get().OnReceiveEventBossInfos.Add(this, &UIEventInfoList::OnBosses);
    EventBossModel::Get().RequestEventInformation(eventCode_);
}
void UIEventInfoList::OnBosses(const std::vector<Event>& events) {
    for (const Event& event : events)
        if (event.eventcode == eventCode_)
            bosses_ = EventBossModel::GetEventBossInfos(event);
    if (IsShown())
        ShowBosses();
}
// A page that isn't seen has no room for them yet.
void UIEventInfoList::ShowBosses() {
    // An empty answer draws nothing and leaves the rows as they were.
    if (!bosses_.empty())
        rows_.Show(*tableView, cellTemplate, bosses_,
                   [](UIEventBossCell& cell, const UIEventBossCell::Info& boss) { cell.Setup(boss); });
}
