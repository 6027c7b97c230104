/*
 * Counts down the time left for matching and writes the waiting message with moving dots.
 * Initialize takes the limit from the derived class; StartMatchingTimer then lets OnFrame call
 * Count, while SetMatchingTime may replace the remaining time. At zero the window stops its timer,
 * calls the derived Leave and opens a dialog.
 */
#include "UIColosseumWaitWindow.h"

#include <algorithm>

#include "battle/colosseum/ColosseumManager.h"
#include "battle/colosseum/ColosseumReplayController.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

void UIColosseumWaitWindow::Initialize() {
    StopMatchingTimer();
    message_.clear();
    matchingMessageLabel->text = "";
    matchingTime_ = MatchingLimit();
    requestCountTime_ = 0;
}

// ---- How long

void UIColosseumWaitWindow::StartMatchingTimer() {
    const auto manager = ColosseumManager::GetInstance();
    // Without a manager the timer runs as well; only a replay holds it back.
    isPlayingMatchingTimer_ = !(manager && manager->RootReplayController->IsReplay);
}
void UIColosseumWaitWindow::StopMatchingTimer() {
    isPlayingMatchingTimer_ = false;
    matchingTimeLabel->text = "";
    UIUtility::SetActive(matchingTimeUnit, false);
}

void UIColosseumWaitWindow::SetMatchingTime(std::uint32_t seconds) {
    constexpr std::uint32_t kMost = 3600;
    matchingTime_ = static_cast<float>(std::min(seconds, kMost));
}

void UIColosseumWaitWindow::OnFrame() {
    if (isPlayingMatchingTimer_)
        Count();
    if (message_.empty())
        return;
    // Seconds 0, 1 and 2 give one, two and three dots, and second 3 starts again with one.
    const auto second = static_cast<std::size_t>(Time::UnscaledNow() - messageStart_);
    matchingMessageLabel->text = message_ + std::string(second % 3 + 1, '.');
}
void UIColosseumWaitWindow::Count() {
    const auto manager = ColosseumManager::GetInstance();
    matchingTime_ -= Time::Delta();
    requestCountTime_ += Time::Delta();
    if (matchingTime_ > 0) {
        matchingTimeLabel->text = std::to_string(static_cast<int>(matchingTime_));
        UIUtility::SetActive(matchingTimeUnit, true);
        if (manager && requestCountTime_ >= updateMatchingTime) {
            // Starts the wait anew, so that the next request is a full updateMatchingTime away and
            // not in the next frame.
            requestCountTime_ = 0;
            manager->OnRequestMatchingTime();
        }
        return;
    }
    // Stopped first, so that the next frame doesn't count again and leave twice.
    StopMatchingTimer();
    Leave();
    CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUM_MATCHING_TIMEOUT_MESSAGE"));
}

// ---- What is being done

void UIColosseumWaitWindow::PlayLoopAnim(const std::string& message) {
    message_ = message;
    messageStart_ = Time::UnscaledNow();
}
Routine UIColosseumWaitWindow::PlayOneShot(std::string message) {
    // If message_ were still filled, OnFrame would write it over this text.
    message_.clear();
    matchingMessageLabel->text = message;
    co_await Seconds(oneShotDisplaySeconds);
}
