#pragma once
#include "engine/Label.h"

// A speech balloon that closes by itself. Its owner calls UpdateTime each frame.
class UIBalloon : public Component {
public:
    Bound<Label> contentLabel{"contentLabel"};
    BoundList<SceneObject> arrows{"arrows", 1};
    Bound<SceneObject> root{"root"};
    Setting<float> maxDuration{"maxDuration", 5};  // below 0: stays

    void Open(const std::string& description, int balloonArrowIndex);
    void Close();
    void UpdateTime();
    bool IsExpiredDurationTime() const { return currentDurationTime_ < 0; }

private:
    float currentDurationTime_ = 0;
};
