#pragma once
#include "Widget.h"

// Keeps the sides of the widget or panel on the same object at those of other objects. A side without a target stays
// where the size of the widget puts it.
class Anchors : public Component {
public:
    struct Side {
        Bound<SceneObject> target{"target", Absent};  // its widget or panel, else its position alone
        Setting<float> relative{"relative"};          // 0: its left or bottom side, 1: its right or top side
        Setting<int> absolute{"absolute"};            // added, in virtual pixels
        void Set(SceneObject* object, float relativePlace, int distance);
    };
    enum class Mode { EveryFrame, WhenShown, AtStart };

    Group<Side> left{"left"}, right{"right"}, bottom{"bottom"}, top{"top"};
    Setting<Mode> mode{"mode"};

    void UpdateNow();

private:
    void OnShown() override;
    void OnFirstFrame() override;
    void OnLateFrame() override;
};
