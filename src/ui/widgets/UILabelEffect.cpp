/*
 * Hiding leaves the label with no effect, whatever it had before.
 */
#include "UILabelEffect.h"

#include "engine/ComponentType.h"

COMPONENT(UILabelEffect);

void UILabelEffect::OnHidden() {
    if (label)
        label->effect = Label::Effect::None;
}
