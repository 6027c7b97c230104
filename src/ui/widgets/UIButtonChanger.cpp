/*
 * Remembers the status and, where an element stands for it, sends the button's clicks to that
 * element and shows its sprite. A status without one, such as -1, changes neither.
 */
#include "UIButtonChanger.h"

#include "UIUtility.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"

COMPONENT(UIButtonChanger);
COMPONENT(UIButtonChangerElement);

void UIButtonChanger::UpdateButtonStatus(int status) {
    status_ = status;
    auto* element = status < 0 ? nullptr : changerElements.Get(static_cast<std::size_t>(status));
    if (!element)
        return;
    if (buttonTarget)
        buttonTarget->onClick.Set(element, [element] { element->onClick(); });
    UIUtility::SetSprite(spriteTarget, element->spriteName, true);
}
