/*
 * Changes a button's look across its states in one call, and divides colours. The button functions
 * build on each other: SetColorRecursive colours the button through SetColorAll and then the
 * labels below it through a UILabelColorController, which it adds to visible labels that have
 * none.
 */
#include "WidgetExtensions.h"

#include "UILabelColorController.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"

// ---- Buttons

void WidgetExtensions::SetColorAll(Button& button, const Color& color) {
    button.disabledColor = color;
    SetColorAllWithoutDisable(button, color);
}

void WidgetExtensions::SetColorAllWithoutDisable(Button& button, const Color& color) {
    button.hover = color;
    button.pressed = color;
    button.SetDefaultColor(color);
}

void WidgetExtensions::SetSpriteAll(Button& button, const std::string& spriteName) {
    button.hoverSprite = spriteName;
    button.pressedSprite = spriteName;
    button.disabledSprite = spriteName;
    button.SetNormalSprite(spriteName);
}

void WidgetExtensions::SetColorState(Button& button, Button::State state, bool immediate) {
    button.SetState(state, immediate);
    // Set on each call, since Disabled locks the state and another state given here has to unlock
    // it.
    button.CanChangeState = state != Button::State::Disabled;
}

void WidgetExtensions::SetColorRecursive(Button& button, bool enabled, const Color& enabledColor,
                                         const Color& disabledColor) {
    SetColorAll(button, enabled ? enabledColor : disabledColor);
    for (auto* label : button.GetObject().FindAllBelow<Label>(true)) {
        auto& object = label->GetObject();
        auto* controller = object.FindBelow<UILabelColorController>(true);
        if (!controller) {
            if (!object.IsActiveInHierarchy())
                continue;  // takes part once it is seen: its own colours are read then
            controller = &object.Add<UILabelColorController>();
            // Before ChangeColor, so that a new controller knows the label's own colours first.
            controller->Initialize();
        }
        controller->ChangeColor(enabled, enabledColor, disabledColor);
    }
}

// ---- Colours

Color ColorExtensions::Division(const Color& numerator, const Color& denominator) {
    const auto whole = [](const Color& c) {
        return FormatText("RGBA({0:F3}, {1:F3}, {2:F3}, {3:F3})", c.r, c.g, c.b, c.a);
    };
    const auto divide = [&](float a, float b) {
        // Each part stands alone: 0.5 / 0.25 gives 2, while 0.5 / 0 logs both whole colours and
        // gives 1. Two zero parts in the denominator log twice.
        if (b != 0)
            return a / b;
        Log::Error(FormatText("ColorExtensionsのDivisionで0除算が発生しました。仕方なく1を返します。 入力式:({0}/{1})",
                              whole(numerator), whole(denominator)));
        return 1.0f;
    };
    Color result;
    result.r = divide(numerator.r, denominator.r);
    result.g = divide(numerator.g, denominator.g);
    result.b = divide(numerator.b, denominator.b);
    result.a = divide(numerator.a, denominator.a);
    return result;
}
