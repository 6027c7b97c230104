/*
 * Pairs a window with the card inside it: the window hides the card on waking and queues offers,
 * and the card appears when Play activates it.
 */
#pragma once
#include "field/managers/NotificationChild.h"
#include "models/quest/QuestActiveFeedModel.h"
#include "ui/windows/WindowBase.h"

class Animation;
class Label;

// A card that offers to follow a quest. It stays for a while, or until the player accepts.
class UIQuestActiveFeedView : public Norwend::Zoz::NotificationChild {
public:
    using Finish = Norwend::Zoz::UINotificationManager::Finish;
    void Play(const Norwend::Models::QuestActiveFeedInfo& info, const Shared<Notification>& data, const Finish& finish);
    void Stop() { GetObject().SetActive(false); }

private:
    // Stop only deactivates the object and leaves it to this hook to end the notification.
    void OnHidden() override { FinishNotification(); }
    Routine Show();
    void OnClickOk();

    Bound<Label> messageLabel{"messageLabel"};
    Bound<Animation> anim{"anim"};
    Handler onClickOk_{"OnClickOk", this, &UIQuestActiveFeedView::OnClickOk};
    // Kept from Play, so that OnClickOk can send the flag for the quest on show.
    Norwend::Models::QuestActiveFeedInfo info_;
};

class UIQuestActiveFeedWindow : public WindowBase {
public:
    void AddQuestActiveFeedNotify(const Norwend::Models::QuestActiveFeedInfo& info);

private:
    void OnWake() override { view->GetObject().SetActive(false); }
    Bound<UIQuestActiveFeedView> view{"view"};
};
