#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Button.h"
#include "engine/Tween.h"

class Label;

namespace WidgetExtensions {

void SetColorAll(Button& button, const Color& color);  // of every state
void SetColorAllWithoutDisable(Button& button, const Color& color);
void SetSpriteAll(Button& button, const std::string& spriteName);
// A disabled button stays so, whatever the pointer does, until code gives it another state.
void SetColorState(Button& button, Button::State state, bool immediate);
// Greys out the button with the labels on it, or gives them their own colours again.
void SetColorRecursive(Button& button, bool enabled, const Color& enabledColor, const Color& disabledColor);

}  // namespace WidgetExtensions

namespace ColorExtensions {
Color Division(const Color& numerator, const Color& denominator);  // part by part; 1 where it can't be done
}

// Remembers a label's own colours, so that a disabled look is made from them and undone.
class UILabelColorController : public NorwendBehaviour {
public:
    bool Initialize();  // false while there is no active label
    void ChangeColor(bool enabled, const Color& enabledColor, const Color& disabledColor);

private:
    Bound<Label> label{"label", Absent};
    Setting<Color> defaultColor{"defaultColor"}, defaultEffectColor{"defaultEffectColor"};
};

// Changes its colour at most once a waiting time, and only where it is seen.
class UINorwendTweenColor : public TweenColor {
public:
    Setting<float> WaitTime{"WaitTime"};

protected:
    void OnUpdate(float factor, bool isFinished) override;

private:
    float _waitTime = 0;
};
