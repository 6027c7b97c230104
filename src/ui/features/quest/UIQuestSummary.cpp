/*
 * Shows the state of one quest and carries out what can be done with it. Setup stores the quest
 * and then draws buttons, report, time and library button from it; later changes in the models
 * redraw parts of that. The click handlers pass the work on to the quest model, the story window
 * or the transitions. ChangeActive, GoOn and LeaveFor work on the quest they are given: they
 * follow it or stop, and close the windows in front of the field on the way to it.
 */
#include "UIQuestSummary.h"

#include <utility>

#include "UIQuestExtendRewardWindow.h"
#include "UIQuestHead.h"
#include "UIQuestWindow.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/BlockData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Maps.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/map/AutoMoveModel.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTexts.h"
#include "models/quest/QuestTransitions.h"
#include "protocol/enum_quest_category.h"
#include "protocol/quest_list_flag.h"
#include "ui/features/hud/UIActiveFeedList.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/story/UIStoryWindow.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Category = Norwend::Network::mission_protocol::enum_quest_category;
using State = Norwend::Network::mission_protocol::quest_list_flag;

COMPONENT(UIQuestSummary);

void UIQuestSummary::Setup(const Quest& info) {
    // Stored before the Show methods run, since they take no argument and read this field.
    questInfo_ = info;
    head->Setup(*info->QuestData);
    UIUtility::SetLabelText(informationLabel, info->ProgressString());
    const auto owner = FieldNpcTableHelper::GetFieldNpcData(info->QuestData->ownerCode);
    UIUtility::SetLabelText(ownerLabel, owner ? owner->name.Str() : "");
    ShowButtons();
    ShowReport();
    ShowTime();
    ShowLibraryButton();
}
void UIQuestSummary::OnShown() {
    Follow(QuestModel::Get().OnUpdateActiveQuestCode, &UIQuestSummary::OnUpdateActiveQuestCode);
    if (const auto library = CharacterLibraryManager::GetInstance())
        Follow(library->OnChangeCharacterLibraryStatus, &UIQuestSummary::ShowLibraryButton);
}

// ---- How far it is

// Missions and notices give their reward here, the others where they are reported.
void UIQuestSummary::ShowButtons() {
    // Without a quest there is nothing to draw, and the code below reads it without another check.
    if (!questInfo_)
        return;
    const bool hasReward = questInfo_->IsRewardAtHand();
    const bool isCleared = questInfo_->Stateflag() == State::cleared;
    // Writes the usual name first; for a quest that is only tracked, the line after it replaces
    // that name with the one for stopping.
    UIQuestWindow::SetActiveButtonName(*questInfo_, *activeButtonLabel);
    if (IsOnlyTracked())
        activeButtonLabel->text = TextOf("DIC_CMN_ACTIVE_OFF");
    // A quest that is only tracked keeps its button only if following it can be stopped. Any other
    // quest has a use for the button, until it is cleared or its reward is at hand.
    const bool hasUse = !IsOnlyTracked() || QuestModel::Get().CanStopFollowing(*questInfo_);
    UIUtility::SetActive(activeButton, !isCleared && !hasReward && hasUse);
    UIUtility::SetActive(activeMark, questInfo_->IsActive());
    UIUtility::SetActive(clearButton, hasReward);
    UIUtility::SetActive(clearedMark, isCleared);
    UIUtility::SetActive(storyZodoButton, questInfo_->Category() == Category::story_quest);
    UIUtility::SetActive(extendRewardButton, !questInfo_->ExtendRewardData().empty());
}
void UIQuestSummary::ShowReport() {
    const auto& row = *questInfo_->QuestData;
    // The bounty is due but can't be taken here, so the player is told whom to see and where. A
    // reward at hand shows the clear button instead.
    const bool isReported = questInfo_->Stateflag() == State::get_bounty && !questInfo_->IsRewardAtHand();
    UIUtility::SetActive(reportMark, isReported);
    if (!isReported)
        return;
    const auto reporter = FieldNpcTableHelper::GetFieldNpcData(row.reportCode);
    const auto place = BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(row.reportNavigationAreaCode,
                                                                              row.reportNavigationBlockId);
    UIUtility::SetLabelText(reporterLabel, reporter ? reporter->name.Str() : "");
    UIUtility::SetLabelText(reportPlaceLabel, place ? place->blockName.Str() : "");
}

void UIQuestSummary::ShowTime() {
    using Format = UIRemainingTime::FormatType;
    // The former quest's callback is dropped before the time is set, and a quest without a limit
    // stays without one.
    limitTime->OnExpired = {};
    const std::string date = QuestTexts::TimeLeft(*questInfo_->QuestData);
    const bool isLimited = questInfo_->ShowLimitTime();
    // A LimitTime of 90 is passed on as 90000, and a quest without a limit passes 0.
    limitTime->Set(isLimited ? questInfo_->LimitTime * 1000 : 0, Format::WeeklyMissionLimitTime);
    // A time that has already run out is announced at once; otherwise the callback does it later.
    // Both ways end in the same text. Without a limit the label shows the date text, and if that
    // is empty, too, the whole display is hidden.
    if (!isLimited)
        limitTime->TimeLabel->text = date;
    else if (limitTime->IsComplete())
        OnExpired();
    else
        limitTime->OnExpired = {this, &UIQuestSummary::OnExpired};
    UIUtility::SetActive(limitTime, isLimited || !date.empty());
}
void UIQuestSummary::OnExpired() {
    limitTime->TimeLabel->text = TextOf("DIC_QUEST_EXPIRATION");
}

// ---- What can be done

void UIQuestSummary::ChangeActive(const QuestInfo& info, bool isListed) {
    // A listed quest is passed to the feed list if the field menu exists. Otherwise one that isn't
    // active is requested, and an active one is ended by requesting 0, except for missions and
    // daily missions, for which nothing is sent.
    const auto menu = WindowManager::GetWindow<UIFieldMenu>();
    if (isListed && menu)
        menu->activeFeedList->ReActiveQuestFeed(info.Code());
    else if (!info.IsActive())
        QuestModel::Get().SendActiveQuestRequest(info.Code());
    else if (!info.IsMission() && !info.IsDailyMission())  // 0 would end the quest beside it
        QuestModel::Get().SendActiveQuestRequest(0);
}
// What the player is on his way to already is only pressed again.
void UIQuestSummary::GoOn(const Quest& info) {
    // Counts as listed only if it is active and no quest is being walked to automatically.
    ChangeActive(*info, info->IsActive() && !AutoMoveModel::Get().autoQuestId());
    LeaveFor(info);
}
// Closes the quest list, the story window and the board if they are open, and tells whether there
// was one. Only the first of them carries the way on to the quest: with the list and the board
// both open, the list gets it and the board merely closes.
bool UIQuestSummary::LeaveFor(const Quest& info) {
    const auto list = WindowManager::GetWindow<UIQuestWindow>();
    bool hasLeft = list && list->IsOpen();
    if (hasLeft)
        list->CloseToStateFromQuestInfo(info);
    for (const WindowIndex index : {WindowIndex::StoryWindow, WindowIndex::QuestBoard}) {
        const auto window = WindowManager::GetWindow(index);
        if (!window || !window->IsOpen())
            continue;
        // The exchange returns the old value and sets the new one, so the action is attached only
        // if no window before this one was open. It captures the quest by value, because it runs
        // after this method has returned.
        if (!std::exchange(hasLeft, true))
            window->ActionOnClosed += {window.Get(), [info](WindowBase& closed) {
                                           closed.ClearAction();
                                           QuestTransitions::GetClosedWindowActionByQuestInfo(info)();
                                       }};
        WayBack::GoOn(index);
    }
    return hasLeft;
}
// It is followed, and its button leads nowhere: all that it can do is to end that.
bool UIQuestSummary::IsOnlyTracked() const {
    return questInfo_->IsActive() && UIQuestWindow::IsOnlyTracked(*questInfo_);
}
void UIQuestSummary::OnClickActiveButton() {
    if (IsOnlyTracked())
        QuestModel::Get().StopFollowing(*questInfo_);
    else
        onFollow();
}
void UIQuestSummary::OnClickClearButton() {
    QuestModel::Get().ClearQuest(*questInfo_);
    // Draws the buttons again from the state that the quest has after the call.
    ShowButtons();
}
void UIQuestSummary::OnClickStoryZodoButton() {
    UIStoryWindow::OpenStoryOf(*questInfo_->QuestData);
    if (const auto details = WindowManager::GetWindow(WindowIndex::QuestDetailWindow))
        details->Close();
}
void UIQuestSummary::OnClickExtendRewardButton() {
    UIQuestExtendRewardWindow::OpenQuestExtendRewardWindow(*questInfo_->QuestData);
}

void UIQuestSummary::ShowLibraryButton() {
    // The click handler opens the library with the same libraryEntry_ that is passed here. A
    // change in the library can be reported while no quest is set, hence the check.
    if (questInfo_)
        QuestTransitions::IsLibraryButton(*questInfo_, libraryEntry_, *libraryDetailButton);
}
void UIQuestSummary::OnClickLibraryDetail() {
    QuestTransitions::OpenLibraryWindow(*questInfo_, libraryEntry_, {});
}
