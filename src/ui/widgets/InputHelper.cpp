#include "InputHelper.h"

#include "engine/ComponentType.h"
#include "engine/InputField.h"

COMPONENT(InputHelper);

// A field that goes away with its window has no word to say.
void InputHelper::OnSelect(bool isSelected) {
    const auto* field = GetObject().Find<InputField>();
    if (!isSelected && field && field->IsShown())
        onDeselected();
}
