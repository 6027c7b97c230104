#include "UICharacterLibraryPaginationToggle.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Toggle.h"

COMPONENT(UICharacterLibraryPaginationToggle);

void UICharacterLibraryPaginationToggle::OnChange() {
    if (toggle->IsOn())
        OnValueChange(PageId);
}
