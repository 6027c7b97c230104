#pragma once
#include "engine/Label.h"

// Repeats the text of another label.
class UILabelCopyText : public Component {
public:
    enum class UpdateTiming { Shown, Frame, FirstFrame };
    Bound<Label> copySource{"copySource"};
    Setting<UpdateTiming> updateTiming{"updateTiming", UpdateTiming::Frame};
    BoundList<Label> copyTargets{"copyTargets", 0};  // none: the label beside it

private:
    void OnShown() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void UpdateLabel();
};
