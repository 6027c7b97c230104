/*
 * Plays the progress steps queued in BeginnerMissionProgressModel as a notice. When it is shown
 * with a filled queue, it registers a play callback with the notification manager, and that
 * callback starts a routine which works through the queue from the front. The routine sets label
 * and bar to the rate before the step; then the animation calls back to move the bar, change the
 * number and mark the step as told. A step leaves the queue once it is told or has played to its
 * end, so the queue in the model decides what is still to be shown.
 */
#include "UIBeginnerMissionNotification.h"

#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "masterdata/BeginnerMissionProgressData.h"
#include "masterdata/lookups/Quests.h"
#include "models/quest/QuestTexts.h"
#include "ui/features/hud/FieldNotice.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Norwend::Models::BeginnerMissionProgressModel;

COMPONENT(UIBeginnerMissionNotification);

void UIBeginnerMissionNotification::Setup() {
    using Notice = UINotificationManager::NotificationFirstSteps;
    const auto notices = UINotificationManager::GetInstance();
    // A running routine empties the queue by itself, so registering again meanwhile would only add
    // a second notice for the same steps.
    if (!notices || !GetObject().IsActiveInHierarchy() || notificationRoutine_.IsRunning())
        return;
    // The object may have been hidden between registering and this call; the notice then ends at
    // once and the queue stays as it was.
    const auto play = [this](const auto& data, const UINotificationManager::Finish& finish) {
        BeginNotification(data, finish);
        if (IsShown())
            notificationRoutine_ = Start(PlayNotification());
        else
            FinishNotification();
    };
    notices->Add<Notice>(Notice::OnPlay(this, play), {this, &UIBeginnerMissionNotification::Stop});
}
void UIBeginnerMissionNotification::OnShown() {
    if (!BeginnerMissionProgressModel::Get().NotificationQueue.empty())
        Setup();
}

void UIBeginnerMissionNotification::Stop() {
    // The routine has to end first: it takes an animation that no longer plays for one that has
    // reached its end, and would drop a step nobody has read.
    notificationRoutine_.Stop();
    BreakOff();
    FinishNotification();
}
void UIBeginnerMissionNotification::BreakOff() {
    UIUtility::SetActive(Steps, false);
    // After a normal end nothing plays any more, so the last pose stays and only Steps is hidden.
    if (!updateProgressRateAnimation || !updateProgressRateAnimation->IsPlaying())
        return;
    updateProgressRateAnimation->Stop();
    updateProgressRateAnimation->Play();
    updateProgressRateAnimation->Sample();  // as before its beginning
    updateProgressRateAnimation->Stop();
}

// One that is interrupted comes again, also when a window covers it before the new number has been read.
Routine UIBeginnerMissionNotification::PlayNotification() {
    auto& queue = BeginnerMissionProgressModel::Get().NotificationQueue;
    while (!queue.empty()) {
        // A copy, because NoteAsTold can pop this entry while the animation is still running.
        const Data mission = queue.front();
        remainingProgressRate_ = mission.remainingProgressRate;
        UpdateRemainingRateLabel(mission.beforeRemainingProgressRate);
        SetProgressBarInfo(mission);
        const bool isLast = mission.remainingProgressRate == 0;
        ShowLastWord(isLast);
        co_await Until([] { return !FieldScene::IsPlayingSpecialScene() && !IsViewTaken(); });
        isTold_ = false;
        if (updateProgressRateAnimation) {
            UIUtility::SetActive(Steps, true);
            // Only the last step asks for the clip LastStep; if that can't be played, the default
            // clip runs as for the others.
            if (!isLast || !updateProgressRateAnimation->Play("LastStep"))  // there is more to read
                updateProgressRateAnimation->Play();
            co_await Until([this] { return !updateProgressRateAnimation->IsPlaying() || IsViewTaken(); });
            // Read before BreakOff, which stops the animation and would make each step look
            // finished.
            const bool isCovered = updateProgressRateAnimation->IsPlaying();
            BreakOff();
            // The entry is still in front, so the loop begins it afresh, and the wait above holds
            // it until the view is free.
            if (isCovered && !isTold_)
                continue;
        }
        // NoteAsTold has already popped a step that was told; popping again would lose the one
        // after it.
        if (!isTold_)
            queue.pop_front();
        co_await NextFrame();
    }
    FinishNotification();
}

void UIBeginnerMissionNotification::UpdateRemainingRateLabel(std::uint32_t rate) {
    remainingRateLabel->text = BeginnerMissionProgressModel::DoneText(rate);
}
void UIBeginnerMissionNotification::UpdateCurrentRemainingRate() {
    UpdateRemainingRateLabel(remainingProgressRate_);
}
// It has been read: from now on nothing brings the number before it back.
void UIBeginnerMissionNotification::NoteAsTold() {
    auto& queue = BeginnerMissionProgressModel::Get().NotificationQueue;
    // A second call during the same step changes nothing, as the flag is only cleared when the
    // next playback begins.
    if (!std::exchange(isTold_, true) && !queue.empty())
        queue.pop_front();
}
void UIBeginnerMissionNotification::SetProgressBarInfo(const Data& mission) {
    const auto width = [this](std::uint32_t rate) {
        // With the default width of 596 and 75 remaining, this is 596 * 25 / 100 = 149. Dividing
        // first would give 0 in whole numbers.
        return progressBarMaxWidth * (100 - static_cast<int>(rate)) / 100;
    };
    if (!pogressBartweenWidth)
        return;
    pogressBartweenWidth->from = width(mission.beforeRemainingProgressRate);
    pogressBartweenWidth->to = width(mission.remainingProgressRate);
    // Puts the bar at the old width now, since the tween itself only starts when the animation
    // calls for it.
    pogressBartweenWidth->Set(pogressBartweenWidth->from);
}
// Their button goes with it.
void UIBeginnerMissionNotification::ShowLastWord(bool isLast) {
    std::string names;
    // Quests without a row in the table are left out of the sentence.
    for (const Data& mission : BeginnerMissionProgressModel::GetFirstSpeciesBeginnerMissionList())
        if (const auto quest = QuestTableHelper::GetQuest(mission.questCode))
            names += (names.empty() ? "" : ", ") + QuestTexts::Name(*quest);
    UIUtility::SetLabelText(lastWordLabel, "All done, and each has brought you something: " + names + ".");
    UIUtility::SetActive(lastWordLabel, isLast);
}
void UIBeginnerMissionNotification::PlayPogressBarTweenWidth() {
    if (!pogressBartweenWidth)
        return;
    pogressBartweenWidth->ResetToBeginning();
    pogressBartweenWidth->PlayForward();
}
