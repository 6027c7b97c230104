#pragma once
#include <string>

#include "engine/Button.h"
#include "engine/Label.h"

// What all labels of this name say that are on the screen.
inline std::string TextsOf(const SceneObject& ui, std::string_view name) {
    std::string all;
    for (const auto* label : ui.FindAllBelow<Label>())
        if (label->GetObject().name == name)
            all += label->text.Get() + "|";
    return all;
}
inline bool CanPressButton(const SceneObject& ui, std::string_view name) {
    for (const auto* button : ui.FindAllBelow<Button>())
        if (button->GetObject().name == name)
            return button->IsClickable();
    return false;
}
