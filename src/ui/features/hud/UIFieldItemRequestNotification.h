#pragma once
#include <deque>

#include "core/NorwendBehaviour.h"

class Label;

// Notices about items that guild members ask for and give, one after the other. They wait while the player looks at
// something else.
class UIFieldItemRequestNotification : public NorwendBehaviour {
public:
    void Enqueue(const std::vector<std::string>& data);

private:
    void OnShown() override;
    void OnHidden() override;
    Routine Play();

    Bound<SceneObject> root{"root"};
    Bound<Label> notificationLabel{"notificationLabel"};
    Setting<float> duration{"duration", 1.5f}, openingDelay{"openingDelay", 2}, retryInterval{"retryInterval", 3};
    std::deque<std::string> notificationQueue;
    RoutineHandle notificationRoutine;
};
