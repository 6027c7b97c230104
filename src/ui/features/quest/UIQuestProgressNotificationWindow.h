#pragma once
#include <deque>

#include "ui/windows/WindowBase.h"

class Animation;
class Box;
class Label;

// Tells which quests and orders are new or done, one after the other.
class UIQuestProgressNotificationWindow : public WindowBase {
public:
    static void Activate();  // there is something new to tell
    static bool IsForegroundWindowOpen();

private:
    void Opened() override;
    void OnShown() override;
    void OnHidden() override;
    Routine PushNotification();
    template <class Notice>
    Routine PushNotification(std::deque<Notice>* queue);

    Bound<Box> corner{"corner"};
    Bound<SceneObject> achievedGo{"achievedGo"};
    Bound<Label> achievedTypeLabel{"achievedTypeLabel"}, achievedQuestNameLabel{"achievedQuestNameLabel"};
    Bound<Animation> achievedQuestAnimation{"achievedQuestAnimation"};
    Setting<float> UIStateCheckInterval{"UIStateCheckInterval", 2.5f};
    RoutineHandle notificationRoutine_;
};
