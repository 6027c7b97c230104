#pragma once
#include "UITutorialContentsBase.h"

namespace Norwend::Zoz {
class ActiveBlockEventLocation;
}

// The first look around.
class UIFieldCameraTutorial : public UITutorialContentsBase {
private:
    Routine Teach() override;
    void OnDrag(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta, Vector2 position);

    Setting<int> dramaCode{"dramaCode"};
    Setting<float> FinishDragDistancePixels{"FinishDragDistancePixels", 400};
    float sumDraggedDistance_ = 0;
};

// A way to a place, which a line on the ground shows. Villagers and monsters wait behind theirs.
class UIFieldMoveTutorial : public UITutorialContentsBase {
private:
    using Location = Norwend::Zoz::ActiveBlockEventLocation;
    Routine Teach() override;
    void OnBlockRectTouch(Location& location);
    Ref<Location> FindTarget() const;

    Setting<unsigned> targetLocationID{"targetLocationID"};
    Setting<bool> showLine{"showLine", true};
    Setting<bool> explains{"explains"};  // how one walks
    bool hasArrived_ = false;
};
