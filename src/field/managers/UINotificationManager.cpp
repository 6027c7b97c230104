#include "UINotificationManager.h"

#include <algorithm>

namespace Norwend::Zoz {

void UINotificationManager::Clear() {
    StopAll();
    reserveNotifications_.clear();
    state_ = State::Idle;
}
void UINotificationManager::StopAll() {
    while (!executeNotifications_.empty())
        Stop(Shared<Notification>(executeNotifications_.front()), true);
}
void UINotificationManager::Pause(NotificationType /*type*/) {
    StopAll();
    state_ = State::Pause;
}

int UINotificationManager::HighestOf(const Notifications& notifications) {
    int highest = -1;
    for (const auto& notification : notifications)
        highest = std::max(highest, static_cast<int>(notification->Type));
    return highest;
}

void UINotificationManager::OnUpdate() {
    const int waiting = HighestOf(reserveNotifications_);
    if (waiting < 1 || state_ == State::Pause)
        return;
    if (state_ == State::Open) {
        if (waiting < HighestOf(executeNotifications_))
            return;
        for (const auto& shown : Notifications(executeNotifications_)) {
            if (static_cast<int>(shown->Type) < waiting)
                reserveNotifications_.push_back(shown);
            Stop(shown, true);
        }
    }
    Play(waiting);
}

// The first that stays on the screen is the last.
void UINotificationManager::Play(int priority) {
    Notifications next;
    for (const auto& notification : reserveNotifications_)
        if (static_cast<int>(notification->Type) >= priority)
            next.push_back(notification);
    for (const auto& notification : next) {
        const auto place = std::find(reserveNotifications_.begin(), reserveNotifications_.end(), notification);
        if (place == reserveNotifications_.end())
            return;  // whoever was shown has cleared them
        executeNotifications_.splice(executeNotifications_.end(), reserveNotifications_, place);
        notification->Play(notification, {this, &UINotificationManager::FinishCallBack});
        if (!executeNotifications_.empty())
            state_ = State::Open;
        if (state_ != State::Idle)
            return;
    }
}

void UINotificationManager::Stop(const Shared<Notification>& notification, bool forceClose) {
    const auto place = std::find(executeNotifications_.begin(), executeNotifications_.end(), notification);
    if (place != executeNotifications_.end())
        executeNotifications_.erase(place);
    if (forceClose)
        notification->OnClose();
}
void UINotificationManager::FinishCallBack(NotificationType /*type*/, const Shared<Notification>& notification) {
    Stop(notification, false);
    if (executeNotifications_.empty() && state_ == State::Open)
        state_ = State::Idle;
}

}  // namespace Norwend::Zoz
