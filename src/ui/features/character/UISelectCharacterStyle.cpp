#include "UISelectCharacterStyle.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UISelectCharacterStyle);

void UISelectCharacterStyle::Setup(const Shared<Character>&, const Callback<const Shared<Character>&>&) {
    NOT_BUILT("UISelectCharacterStyle::Setup");
}
void UISelectCharacterStyle::SetupLibraryMode(std::uint64_t, const Callback<const Entry&>&) {
    NOT_BUILT("UISelectCharacterStyle::SetupLibraryMode");
}
