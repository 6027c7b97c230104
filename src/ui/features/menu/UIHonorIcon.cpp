/*
 * Setup leaves the icon as it is when the item is empty.
 */
#include "UIHonorIcon.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIHonorIcon);

void UIHonorIcon::Setup(const NorwendData::INorwendItemData& item, UIIconSettings::Size) {
    if (item)
        NOT_BUILT("UIHonorIcon::Setup");
}
