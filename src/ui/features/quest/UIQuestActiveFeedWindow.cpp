#include "UIQuestActiveFeedWindow.h"

#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Until.h"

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
    if (!GetObject().IsActiveInHierarchy()) {  // its window is out of the way
        GetObject().SetActive(false);
        FinishNotification();
        return;
    }
    info_ = info;
    messageLabel->text = info.DisplayMessage();
    Start(Show());
}
Routine UIQuestActiveFeedView::Show() {
    anim->Play();
    co_await Until([this] { return !anim->IsPlaying(); });
    Stop();
}
void UIQuestActiveFeedView::OnClickOk() {
    info_.SendActiveFlag();
    Stop();
}
