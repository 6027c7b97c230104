#pragma once
#include "engine/Label.h"

// An outline or shadow while it is enabled.
class UILabelEffect : public Component {
public:
    Bound<Label> label{"label"};
    Setting<Label::Effect> effect{"effect"};

private:
    void OnShown() override { label->effect = effect; }
    void OnHidden() override;
};
