/*
 * Shows one guild challenge: its texts come from the master data at once, its progress from the
 * server's answer. Setup empties the window, fills in the schedule and starts the question; the
 * answer then fills the top member, the player's own share and either the next step with its
 * wanted items or the mark that all is done. rewardStep is set by that answer and handed on to the
 * reward list.
 */
#include "UIGuildChallengeInfoWindow.h"

#include <algorithm>

#include "UIGuildChallengeRewardWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/GuildChallengeItemData.h"
#include "masterdata/GuildChallengeScheduleData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Items.h"
#include "models/guild/GuildModel.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/LeaderIcon.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGuildChallengeCell);
COMPONENT(UIGuildChallengeInfoWindow);

using namespace Norwend::Zoz;
using Norwend::Models::GuildModel;
using Challenges = GuildChallengeTableHelper;
using Me = UIGuildChallengeInfoWindow;

void UIGuildChallengeCell::Setup(std::uint64_t itemCode, std::uint64_t amount, std::uint32_t goal) {
    const auto item = ItemTableHelper::GetItemData(itemCode);
    itemIcon->Setup(item);
    itemIcon->onClick.Set(this, [item] { ItemDetails::OpenAsReward(item); });
    // A goal of 0 counts as done, which also avoids dividing by it. 30 of 120 gives 0.25, and 150
    // of 120 is cut to 1.
    slider->SetValue(goal ? std::min(static_cast<float>(amount) / static_cast<float>(goal), 1.0f) : 1);
    progressLabel->text = amount >= goal ? TextOf("DIC_GUILD_CHALLENGE_COMPLETE_LABEL")
                                         : FormatText(TextOf("DIC_GUILD_CHALLENGE_STATUS_FORMAT"), amount, goal);
}

// ---- The event

void Me::Show(std::uint32_t eventCode) {
    WindowManager::CreateAndOpen<Me>([=](Me& window) { window.Setup(eventCode); });
}
void Me::Setup(std::uint32_t newEventCode) {
    const auto schedule = Challenges::GetScheduleData(newEventCode);
    // An unknown event leaves the window as it was.
    if (!schedule)
        return;
    Clear();
    // Set after Clear, which puts it to 0.
    eventCode = newEventCode;
    const DateTime end = ToLocalTime(schedule->endAt);
    eventScheduleLabel->text = IsEndless(schedule->endAt)
                                   ? TextOf("DIC_GPS_LISTCELL_TIME_INFINITY")
                                   : FormatText(TextOf("DIC_GUILD_CHALLENGE_SCHEDULE_FORMAT"), end.Year(), end.Month(),
                                                end.Day(), end.Hour(), end.Minute());
    eventTitleLabel->text = schedule->eventTitle.Str();
    eventDescriptionLabel->text = schedule->description.Str();
    // Ends an earlier question, so that only one at a time fills the window.
    asking_.Stop();
    asking_ = Start(AskChallenges());
}
Routine Me::AskChallenges() {
    const auto answer = GuildModel::AskChallenges(eventCode);
    co_await answer;
    if (answer)
        OnResponseGuildChallengeInformation(std::get<0>(*answer));
}
void Me::Clear() {
    // With rewardStep at 0, a reward list opened before the answer marks no step from 1 up.
    eventCode = rewardStep = 0;
    for (auto* label :
         {&eventTitleLabel, &eventScheduleLabel, &eventDescriptionLabel, &rewardStepLabel, &myContributionPointLabel})
        (*label)->text = "";
    SetExcellenceUserInfo(0);
    nextStepRoot->SetActive(false);
    allCompletedRoot->SetActive(false);
}

void Me::OnResponseGuildChallengeInformation(const Events& events) {
    const auto event =
        std::find_if(events.begin(), events.end(), [this](const auto& one) { return one.event_code == eventCode; });
    // The answer may lack this event; the progress then stays as Clear left it.
    if (event == events.end())
        return;
    // The server gives the last step reached, the window keeps the one to reach: rewardstep 2
    // becomes 3. With 5 of 5 done it becomes 6, so the reward list sees all five as reached.
    rewardStep = event->rewardstep + 1;
    SetExcellenceUserInfo(event->topaccountid);
    myContributionPointLabel->text =
        FormatText(TextOf("DIC_GUILD_CHALLENGE_CONTRIBUTION_POINT_FORMAT"), event->self.contribution);
    const bool isComplete = event->rewardstep >= Challenges::GetMaxStep(eventCode);
    allCompletedRoot->SetActive(isComplete);
    nextStepRoot->SetActive(!isComplete);
    if (!isComplete)
        SetNextReward(*event);
}
void Me::SetExcellenceUserInfo(std::uint32_t accountId) {
    // Somebody who isn't found among the members gets the unknown icon, an empty name and level 0.
    const auto member = GuildModel::Get().GetGuildMember(accountId);
    unknownIcon->SetActive(!member);
    excellenceUserNameLabel->text = member ? member->Name : "";
    ShowLeader(*excellenceUserIcon, member ? member->LeaderCharacterData : nullptr, member ? member->Level : 0,
               accountId);
}
void Me::SetNextReward(const Events::value_type& event) {
    rewardStepLabel->text = FormatText(TextOf("DIC_GUILD_CHALLENGE_REWARD_REWARD_STEP_FORMAT"), rewardStep);
    const auto reward = Challenges::GerRewardItemData(eventCode, rewardStep);
    UIUtility::SetActive(rewardIcon, reward != nullptr);
    if (reward)
        ItemDetails::ShowReward(*rewardIcon, reward->code, reward->count);
    auto wanted = Challenges::GetItemsData(eventCode, rewardStep);
    std::stable_sort(wanted.begin(), wanted.end(), [](const auto& a, const auto& b) { return a->order < b->order; });
    cells_.Show(grid, cellTemplate, wanted, [&](UIGuildChallengeCell& cell, const auto& item) {
        // Stays 0 for a wanted thing that the event's items don't list.
        std::uint64_t amount = 0;
        for (const auto& brought : event.items)
            if (brought.itemcode == item->itemCode)
                amount = brought.count;
        cell.Setup(item->itemCode, amount, item->count);
    });
}

void Me::OnClickHelpButton() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(helpURI));
}
void Me::OnClickRewardListButton() {
    using Window = UIGuildChallengeRewardWindow;
    // Both values are copied, so the list gets the state at the click even if this window changes.
    WindowManager::CreateAndOpen<Window>(
        [event = eventCode, step = rewardStep](Window& window) { window.Setup(event, step); });
}
