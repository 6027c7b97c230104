/*
 * Fills one entry of the quest list and answers its two clicks. Setup hands the quest to the
 * summary, which keeps it, and draws banner, species, count, weekly mission and rewards around it.
 * The click handlers later ask the summary for the quest, so they act on whatever Setup showed
 * last.
 */
#include "UIQuestListCell.h"

#include "UIQuestDetailWindow.h"
#include "UIQuestRewards.h"
#include "UIQuestSummary.h"
#include "UIQuestWindow.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WeeklyMissionQuestData.h"
#include "masterdata/lookups/Quests.h"
#include "models/map/AutoMoveModel.h"
#include "models/quest/QuestModel.h"
#include "ui/features/hud/UIActiveFeedList.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIQuestListCell);

void UIQuestListCell::OnWake() {
    // Bound once on waking, not in Setup, as the handler looks up the current quest itself.
    summary->onFollow = {this, &UIQuestListCell::OnClickChangeActiveButton};
}

void UIQuestListCell::Setup(const Quest& info) {
    const auto& row = *info->QuestData;
    const std::string icon = row.useIconSpriteName.Str(), species = row.useIconSpeciesName.Str();
    summary->Setup(info);
    // Two icons have a banner of their own; all others share the plain one.
    UIUtility::SetSprite(bannerSprite, icon == "quest_icon01"   ? "quest_mainlist"
                                       : icon == "quest_icon13" ? "quest_exlist"
                                                                : "list_banner");
    UIUtility::SetActive(speciesIcon, !species.empty());
    UIUtility::SetSprite(speciesIcon, species);
    ShowCount(*info);
    ShowWeeklyMission(*info);
    rewards->Setup(QuestRewardTableHelper::GetRewards(row.rewardCode));
}

void UIQuestListCell::ShowCount(const QuestInfo& info) {
    const auto count = QuestModel::Get().GetAchievementCount(info);
    const auto most = QuestModel::GetAchievementMaxCount(info);
    // Both values can be missing, and the label needs both. A count of 0 that is present still
    // shows, as in "0 / 3".
    UIUtility::SetActive(achievementLabel, count && most);
    achievementLabel->text = count && most ? AmountText(*count) + " / " + AmountText(*most) : "";
}
void UIQuestListCell::ShowWeeklyMission(const QuestInfo& info) {
    // Null for all but daily missions, and then neither the next quest nor the number is looked
    // up.
    const auto mission =
        info.IsDailyMission() ? WeeklyMissionTableHelper::GetWeeklyMissionQuestData(info.Code()) : nullptr;
    const bool hasNext = mission && WeeklyMissionTableHelper::HasNextQuest(mission->category, info.Code());
    UIUtility::SetActive(untilNextLevelLabel, hasNext);
    if (hasNext)
        untilNextLevelLabel->text =
            FormatText(TextOf("DIC_CMN_NUMBER_FORMAT4"), QuestModel::GetUntilNextWeeklyMission(*mission));
}

void UIQuestListCell::OnClickDetailsOpen() {
    UIQuestDetailWindow::Open(summary->Info());
}
void UIQuestListCell::OnClickChangeActiveButton() {
    // A copy of the shared pointer, which keeps the quest alive while the calls below change what
    // is active and close the window.
    const auto info = summary->Info();
    const auto menu = WindowManager::GetWindow<UIFieldMenu>();
    // A quest that is in the feed but is also the one being walked to automatically counts as not
    // listed here.
    const bool isListed = menu && menu->activeFeedList && menu->activeFeedList->IsActive(info->Code()) &&
                          AutoMoveModel::Get().autoQuestId() != info->Code();
    UIQuestSummary::ChangeActive(*info, isListed);
    if (const auto window = WindowManager::GetWindow<UIQuestWindow>())
        window->CloseToStateFromQuestInfo(info);
}
