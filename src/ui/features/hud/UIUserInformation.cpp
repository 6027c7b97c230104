#include "UIUserInformation.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIUserInformation);

void UIUserInformation::Show(std::uint32_t, bool) {
    NOT_BUILT("UIUserInformation::Show");
}
