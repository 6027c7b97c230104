/*
 * Queues an offer to follow a quest as a notification and runs the card that shows it. The window
 * gives the manager the view's Play and Stop; Play fills the card and starts Show, and both the
 * end of that routine and the OK button lead to Stop.
 */
#include "UIQuestActiveFeedWindow.h"

#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Random.h"
#include "engine/Tween.h"
#include "engine/Until.h"
#include "masterdata/QuestData.h"
#include "masterdata/Rows.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::UINotificationManager;

COMPONENT(UIQuestActiveFeedView);
COMPONENT(UIQuestActiveFeedWindow);

void UIQuestActiveFeedWindow::AddQuestActiveFeedNotify(const Norwend::Models::QuestActiveFeedInfo& info) {
    if (const auto notices = UINotificationManager::GetInstance())
        notices->Add<UINotificationManager::NotificationQuestActiveFeed>(
            {view.Get(), &UIQuestActiveFeedView::Play}, {view.Get(), &UIQuestActiveFeedView::Stop}, info);
}

void UIQuestActiveFeedView::Play(const Norwend::Models::QuestActiveFeedInfo& info, const Shared<Notification>& data,
                                 const Finish& finish) {
    BeginNotification(data, finish);
    GetObject().SetActive(true);
    // The object's own flag is not enough: under an inactive parent the card can't be seen, so the
    // notification is finished here and the routine is never started.
    if (!GetObject().IsActiveInHierarchy()) {  // its window is out of the way
        GetObject().SetActive(false);
        FinishNotification();
        return;
    }
    info_ = info;
    messageLabel->text = info.DisplayMessage();
    Start(Show());
}
// What a quest has brought lies over it: it makes room, and is there again afterwards.
Routine UIQuestActiveFeedView::Show() {
    // The inner wait ends when the animation is over or when something to read turns up. An
    // animation that still plays at the loop's condition was cut short, so it starts again from
    // the beginning.
    do {
        anim->Stop();
        // With a duration of 0 the card turns transparent at once, while its object stays active.
        TweenAlpha::Begin(GetObject(), 0, 0);
        co_await Until([] { return !WaitUIProcessController::IsAnythingToRead(); });
        anim->Play();
        co_await Until([&] { return !anim->IsPlaying() || WaitUIProcessController::IsAnythingToRead(); });
    } while (anim->IsPlaying());
    Stop();
}
void UIQuestActiveFeedView::OnClickOk() {
    info_.SendActiveFlag();
    Stop();
}

static const FeatureGallery::Row kAnyQuest{
    "Offer to follow a quest", [] {
        const auto quests = Norwend::Zoz::AllRows(Norwend::Zoz::Tables().QuestTable);
        if (quests.empty())
            return;
        // The check above leaves at least one row to draw; with five quests the bounds are 0 and
        // 5.
        const auto quest = quests[static_cast<std::size_t>(Random::Range(0, static_cast<int>(quests.size())))];
        WindowManager::CreateAndOpen<UIQuestActiveFeedWindow>(
            [code = quest->code](UIQuestActiveFeedWindow& window) { window.AddQuestActiveFeedNotify({code}); });
    }};
