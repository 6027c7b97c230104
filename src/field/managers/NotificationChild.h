#pragma once
#include "core/NorwendBehaviour.h"
#include "field/managers/UINotificationManager.h"
#include "ui/windows/WindowBase.h"

namespace Norwend::Zoz {

// What the widgets share that show the notices of the field: each keeps what it was told to show until that is over.
// One that is destroyed meanwhile is over, too.
template <class Base>
class ShownNotification : public Base {
public:
    using Notification = UINotificationManager::Notification;

protected:
    void BeginNotification(const Shared<Notification>& notification, const UINotificationManager::Finish& finish) {
        ThisNotificationData = notification;
        OnFinishNotificatioAction = finish;
    }
    void FinishNotification() {
        if (const auto shown = std::exchange(ThisNotificationData, nullptr))
            CallOnce(OnFinishNotificatioAction, shown->Type, shown);
    }
    void OnRemoved() override {
        FinishNotification();
        Base::OnRemoved();
    }

    Shared<Notification> ThisNotificationData;  // null while nothing is shown
    UINotificationManager::Finish OnFinishNotificatioAction;
};
using NotificationChild = ShownNotification<NorwendBehaviour>;
using NotificationChildWindow = ShownNotification<WindowBase>;

}  // namespace Norwend::Zoz
