#pragma once
#include <deque>

#include "field/managers/NotificationChild.h"
#include "models/library/CharacterLibraryModel.h"

class UIIcon;

// What has come into the player's collection, one picture after the other. A tap tells more of it.
class UIFieldLibraryNotification : public Norwend::Zoz::NotificationChild {
public:
    using Model = Norwend::Models::CharacterLibraryModel;
    void Enqueue(const Model::Entries& entries);

private:
    using Finish = Norwend::Zoz::UINotificationManager::Finish;
    void OnShown() override { Activate(); }
    void OnHidden() override { Stop(); }
    void Activate();
    void Play(const float& delay, const Shared<Notification>& data, const Finish& finish);
    void Stop();
    Routine ShowAll(float delay);
    void OnTapIcon();

    Bound<SceneObject> root{"root"};
    Bound<UIIcon> icon{"icon"};
    Setting<float> duration{"duration", 1.5f}, retryInterval{"retryInterval", 3};  // seconds
    Setting<Color> openColor{"openColor", {1, 1, 1}}, closeColor{"closeColor", {0.4f, 0.4f, 0.4f}};
    Handler onTap_{"OnTapIcon", this, &UIFieldLibraryNotification::OnTapIcon};
    std::deque<Model::Entry> notificationQueue;
    Model::Entry currentLibraryData;  // the one that is seen
    bool isWaiting_ = false;          // for its turn, or for its end
    RoutineHandle notificationRoutine;
};
