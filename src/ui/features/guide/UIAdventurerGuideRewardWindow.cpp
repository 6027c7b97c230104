/*
 * Fills the window with a heading, a cell for each item and looping confetti, and keeps the
 * callback that Close calls.
 */
#include "UIAdventurerGuideRewardWindow.h"

#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "ui/features/quest/UIQuestOrderRewardCell.h"
#include "world/effects/EffectRequest.h"

COMPONENT(UIAdventurerGuideRewardWindow);

void UIAdventurerGuideRewardWindow::SetupIndividualWindow(const std::string& title, const Items& items,
                                                          bool isRecivedPresentBox, const Callback<>& onCloseAction) {
    onCloseAction_ = onCloseAction;
    goalLabel->text = title;
    // A claim of several goals comes with an empty title and so has no heading.
    UIUtility::SetActive(goalLabel, !title.empty());
    UIUtility::SetActive(sendPresentBoxMessage, isRecivedPresentBox);
    rewardCellList_.Show(table, rewardCell, items,
                         [](UIQuestRewardCell& cell, const auto& item) { cell.Setup(item.ItemCode, item.Count); });
    scrollView->ResetPosition();
    confetti_.PlayOnScreen({.id = Norwend::EffectID::QuestClearConfettiEffect, .loop = true, .target = GetObject()});
}
void UIAdventurerGuideRewardWindow::Close() {
    WindowBase::Close();
    // The callback comes after the base class's Close, so whoever reacts to it, such as by
    // rebuilding a list, does so once the closing is under way.
    CallOnce(onCloseAction_);
}
