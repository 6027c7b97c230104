/*
 * Takes the colours of a label found below the object as the base and multiplies both by one
 * ratio. Without a label ChangeColor does nothing.
 */
#include "UILabelColorController.h"

#include "WidgetExtensions.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"

COMPONENT(UILabelColorController);

static Color Multiply(const Color& a, const Color& b) {
    return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}

bool UILabelColorController::Initialize() {
    auto* found = GetObject().FindBelow<Label>();
    if (!found)
        return false;
    label.Set(&found->GetObject());
    defaultColor = found->color;
    defaultEffectColor = found->effectColor;
    return true;
}

void UILabelColorController::ChangeColor(bool enabled, const Color& enabledColor, const Color& disabledColor) {
    if (!label)
        return;
    const Color ratio = enabled ? Color::White() : ColorExtensions::Division(disabledColor, enabledColor);
    // Worked from the stored defaults and not from the present colours, so repeated calls don't
    // add up; white, as ratio, brings the defaults back.
    label->color = Multiply(defaultColor, ratio);
    label->effectColor = Multiply(defaultEffectColor, ratio);
}
