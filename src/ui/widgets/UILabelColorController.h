#pragma once
#include "core/NorwendBehaviour.h"

class Label;

// Remembers a label's own colours, so that a disabled look is made from them and undone.
class UILabelColorController : public NorwendBehaviour {
public:
    bool Initialize();  // false while there is no active label
    void ChangeColor(bool enabled, const Color& enabledColor, const Color& disabledColor);

private:
    Bound<Label> label{"label", Absent};
    Setting<Color> defaultColor{"defaultColor"}, defaultEffectColor{"defaultEffectColor"};
};
