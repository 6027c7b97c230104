/*
 * Gathers the marks of several goals into two flags and shows one of them at most.
 */
#include "GuideNews.h"

#include "engine/SceneObject.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"

void GuideNews::Add(const Norwend::Models::AdventurerGuideInfo& goal) {
    hasNewGoal |= goal.IsShowNewBadge();
    hasReward |= goal.IsShowNotificationBadge();
}
void GuideNews::ShowOn(SceneObject& marked, bool isRewardFirst) const {
    // With both flags set, the new mark wins, or the reward badge if isRewardFirst; a lone flag
    // shows either way.
    const bool isNewShown = hasNewGoal && !(isRewardFirst && hasReward);
    UIUtility::SetVisibleBadge(marked.FindBelow<UINotificationBadgeController>(), hasReward && !isNewShown);
    if (auto* text = marked.FindBelow<UIStringBadgeController>())
        text->SetText(isNewShown ? Norwend::Zoz::TextOf("DIC_CMN_NEW") : "");
}
