#pragma once
#include "field/managers/NotificationChild.h"

// Duels are open now: the player may go there at once, or not want to hear of it any more.
class UIFieldDuelHeldNotification : public Norwend::Zoz::NotificationChild {
public:
    void Close();

private:
    void OnHidden() override { Close(); }
    void OnFrame() override;
    void Announce();
    void OnClickBtnYes();
    void OnClickCheckBox();

    Bound<SceneObject> renderRootObj{"renderRootObj"}, checkSprite{"checkSprite"};
    Handler onYes_{"OnClickBtnYes", this, &UIFieldDuelHeldNotification::OnClickBtnYes},
        onNo_{"OnClickBtnNo", this, &UIFieldDuelHeldNotification::Close},
        onCheck_{"OnClickCheckBox", this, &UIFieldDuelHeldNotification::OnClickCheckBox};
    float updateTimer = 0;
};
