/*
 * Lists the steps of a guild challenge from the last to the first, each with its reward and the
 * things wanted for it. The window gathers the step numbers and passes the next open step to each
 * row, which works out from it whether it is reached, next or still ahead.
 */
#include "UIGuildChallengeRewardWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/GuildChallengeAchievementData.h"
#include "masterdata/GuildChallengeItemData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Items.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIGuildChallengeRewardCell);
COMPONENT(UIGuildChallengeRewardWindow);

using namespace Norwend::Zoz;
using Challenges = GuildChallengeTableHelper;

void UIGuildChallengeRewardCell::Setup(std::uint32_t eventCode, std::uint32_t step, std::uint32_t nextStep) {
    // With 3 as the next step, 1 and 2 are reached, 3 is next and 4 is neither. With 0, steps from
    // 1 up are neither.
    const bool isReached = step < nextStep, isNext = step == nextStep;
    rankLabel->text = FormatText(TextOf("DIC_GUILD_CHALLENGE_REWARD_REWARD_STEP_FORMAT"), step);
    descriptionLabel->text = isReached ? TextOf("DIC_GUILD_CHALLENGE_REWARD_RECEIVED_LABEL")
                             : isNext  ? TextOf("DIC_GUILD_CHALLENGE_NEXT_REWARD_LABEL")
                                       : "";
    alreadyGotActivateWidget->SetActive(isReached);
    challengeActivateWidget->SetActive(isNext);
    const auto reward = Challenges::GerRewardItemData(eventCode, step);
    // Switched both ways, so a cell that is set up again for a step without a reward hides the
    // icon.
    UIUtility::SetActive(rewardIcon, reward != nullptr);
    if (reward)
        ItemDetails::ShowReward(*rewardIcon, reward->code, reward->count);
    wanted_.Show(wantedRoot, wantedIcon, Challenges::GetItemsData(eventCode, step),
                 [](UIItemDataIcon& icon, const auto& wanted) {
                     const auto item = ItemTableHelper::GetItemData(wanted->itemCode);
                     icon.SetupWithPossessionCount(item, wanted->count);
                     icon.onClick.Set(&icon, [item] { ItemDetails::OpenAsReward(item); });
                 });
}

void UIGuildChallengeRewardWindow::Setup(std::uint32_t eventCode, std::uint32_t nextStep) {
    std::vector<std::uint32_t> steps;
    for (const auto& row : Challenges::GetAchievementData(eventCode))
        steps.push_back(row.step);
    // Sorting through reverse iterators puts the highest step first.
    std::sort(steps.rbegin(), steps.rend());
    // The callback holds copies of the event and the next step, so it can still be used after this
    // call has ended.
    rows_.Show(*tableView, cellTemplate, std::move(steps),
               [=](UIGuildChallengeRewardCell& cell, std::uint32_t step) { cell.Setup(eventCode, step, nextStep); });
}
