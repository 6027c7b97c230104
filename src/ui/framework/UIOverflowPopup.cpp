#include "UIOverflowPopup.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIOverflowPopup::CreateOverflowPopup(SceneObject&, Type) {
    NOT_BUILT("UIOverflowPopup::CreateOverflowPopup");
}

COMPONENT(UIOverflowPopup);
