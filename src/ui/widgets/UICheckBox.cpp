/*
 * Keeps its state only in whether the mark's object is active, so no separate flag can disagree
 * with what is seen.
 */
#include "UICheckBox.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"

COMPONENT(UICheckBox);

void UICheckBox::Check(bool check) {
    checkSprite->GetObject().SetActive(check);
}
void UICheckBox::Toggle() {
    const bool check = !checkSprite->GetObject().IsActive();
    Check(check);
    OnToggle.Raise(check);
}
