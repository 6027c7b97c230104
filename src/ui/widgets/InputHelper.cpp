#include "InputHelper.h"

#include "engine/ComponentType.h"

COMPONENT(InputHelper);

void InputHelper::OnSelect(bool isSelected) {
    if (!isSelected)
        onDeselected();
}
