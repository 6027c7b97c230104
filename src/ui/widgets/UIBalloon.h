#pragma once
#include <vector>

#include "engine/Label.h"

class UIStatusIcon;

// A speech balloon that closes by itself. Its owner calls UpdateTime each frame.
class UIBalloon : public Component {
public:
    Bound<Label> contentLabel{"contentLabel"};
    BoundList<SceneObject> arrows{"arrows", 1};
    Bound<SceneObject> root{"root"};
    Setting<float> maxDuration{"maxDuration", 5};  // below 0: stays

    void Open(const std::string& description, int balloonArrowIndex);
    void Close();
    // From now on a tap on one of them opens it with what that icon means. Its arrows stand in their order.
    void Explain(const std::vector<UIStatusIcon*>& icons);
    void UpdateTime();
    bool IsExpiredDurationTime() const { return currentDurationTime_ < 0; }

private:
    float currentDurationTime_ = 0;
};
