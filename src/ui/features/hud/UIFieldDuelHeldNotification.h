#pragma once
#include <vector>

#include "engine/DateTime.h"
#include "field/managers/NotificationChild.h"

// Duels are open now: the player may go there at once, or not want to hear of it any more.
class UIFieldDuelHeldNotification : public Norwend::Zoz::NotificationChild {
public:
    void ReserveDuelTime(std::uint32_t totalSecond);      // then it tells of them
    void ReserveFeedDuelTime(std::uint32_t totalSecond);  // then the list beside the field does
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
    std::vector<DateTime> updateTimerList, updateFeedTimerList;  // the times to come
    float updateTimer = 0;
};
