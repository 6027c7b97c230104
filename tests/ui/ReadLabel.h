#pragma once
#include "engine/Label.h"
#include "ui/windows/WindowManager.h"

// What the first label of this name says in a window.
inline std::string ReadLabel(WindowIndex window, std::string_view name) {
    return WindowManager::GetWindow(window)->GetObject().FindDescendant(name)->Get<Label>().text;
}

// Whether a label that is seen says so.
inline bool IsTextSeen(const SceneObject& root, std::string_view text) {
    for (const Label* label : root.FindAllBelow<Label>())
        if (label->text.Get() == text && label->IsShown())
            return true;
    return false;
}
