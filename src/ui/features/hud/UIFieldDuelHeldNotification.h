#pragma once
#include "field/managers/NotificationChild.h"

// Duels are open now: the player may go there at once, or not want to hear of it any more. What interrupts him before
// he has had time to read it only puts it off.
class UIFieldDuelHeldNotification : public Norwend::Zoz::NotificationChild {
public:
    void Close();

private:
    static constexpr float UPDATE_INTERVAL = 2;  // seconds
    void OnHidden() override { PutOff(); }
    void OnFrame() override;
    void Announce();
    void PutOff();
    void OnClickBtnNo();
    void OnClickBtnYes();
    void OnClickCheckBox();

    Bound<SceneObject> renderRootObj{"renderRootObj"}, checkSprite{"checkSprite"};
    Handler onYes_{"OnClickBtnYes", this, &UIFieldDuelHeldNotification::OnClickBtnYes},
        onNo_{"OnClickBtnNo", this, &UIFieldDuelHeldNotification::OnClickBtnNo},
        onCheck_{"OnClickCheckBox", this, &UIFieldDuelHeldNotification::OnClickCheckBox};
    Ref<Notification> notice_;
    float updateTimer = UPDATE_INTERVAL;
};
