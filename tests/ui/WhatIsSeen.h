#pragma once
#include <string>
#include <vector>

#include "engine/Button.h"
#include "engine/Label.h"
#include "ui/windows/WindowManager.h"

// What all labels of this name say that are on the screen.
inline std::vector<std::string> ListTexts(const SceneObject& ui, std::string_view name) {
    std::vector<std::string> texts;
    for (const auto* label : ui.FindAllBelow<Label>())
        if (label->GetObject().name == name)
            texts.push_back(label->text);
    return texts;
}
// The same as "Odran|Maris|".
inline std::string TextsOf(const SceneObject& ui, std::string_view name) {
    std::string all;
    for (const std::string& text : ListTexts(ui, name))
        all += text + "|";
    return all;
}

// Whether a label that is seen says so.
inline bool IsTextSeen(const SceneObject& ui, std::string_view text) {
    for (const Label* label : ui.FindAllBelow<Label>())
        if (label->text.Get() == text && label->IsShown())
            return true;
    return false;
}
// What the first label of this name says in a window.
inline std::string ReadLabel(WindowIndex window, std::string_view name) {
    return WindowManager::GetWindow(window)->GetObject().FindDescendant(name)->Get<Label>().text;
}

inline bool CanPressButton(const SceneObject& ui, std::string_view name) {
    for (const auto* button : ui.FindAllBelow<Button>())
        if (button->GetObject().name == name)
            return button->IsClickable();
    return false;
}
