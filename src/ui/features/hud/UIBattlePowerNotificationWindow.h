#pragma once
#include "field/managers/NotificationChild.h"

class Label;
class Widget;

// How a battle power has changed: by how much, and the new one, which counts up or down.
class UIBattlePowerNotificationView : public NorwendBehaviour {
public:
    using Info = Norwend::Models::BattlePowerNotificationInfo;
    Bound<Label> battlePowerKindLabel{"battlePowerKindLabel"}, battlePowerLabel{"battlePowerLabel"},
        battlePowerDiffLabel{"battlePowerDiffLabel"};
    Setting<float> countupWaitingDuration{"countupWaitingDuration", 0.3f}, countupDuration{"countupDuration", 0.5f};

    void Setup(const Info& info);

private:
    Routine CountUp(Info info);
};

// The banner, which comes and goes.
class UIBattlePowerNotification : public Norwend::Zoz::NotificationChild {
public:
    using Info = Norwend::Models::BattlePowerNotificationInfo;
    using Finish = Norwend::Zoz::UINotificationManager::Finish;
    Bound<UIBattlePowerNotificationView> plusView{"plusView"}, minusView{"minusView"};
    Bound<Animation> anim{"anim"};
    Bound<Widget> place{"place"};     // at the top
    Bound<SceneObject> band{"band"};  // in it, and moved aside

    void Play(const Info& info, const Shared<Notification>& data, const Finish& finish);
    void Stop() { GetObject().SetActive(false); }

private:
    void OnHidden() override { FinishNotification(); }
    void FindRoom();
    Routine StartShow(Info info);
};

// Stays open over field and battle; the banners wait for their turn among the other notices.
class UIBattlePowerNotificationWindow : public WindowBase {
public:
    Bound<UIBattlePowerNotification> battlePowerNotification{"battlePowerNotification"};

private:
    void OnShown() override;
    void OnBattlePowerNotify(const Norwend::Models::BattlePowerNotificationInfo& info);
};
