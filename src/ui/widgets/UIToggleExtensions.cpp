/*
 * Sets a toggle, with its colour changing at once if asked, by switching instantTween on around
 * the call.
 */
#include "UIToggleExtensions.h"

#include "engine/Toggle.h"

void UIToggleExtensions::SetValueWithOptions(Toggle& toggle, bool isOn, bool instantUpdateColor, bool notify) {
    std::vector<std::pair<Toggle*, bool>> changed;
    // Switching one on can turn off others of its group, so they join in.
    if (instantUpdateColor)
        for (auto* other : Toggle::Shown())
            if (other == &toggle || (isOn && toggle.group && other->group == toggle.group))
                changed.emplace_back(other, other->instantTween);
    for (const auto& [other, before] : changed)
        other->instantTween = true;
    toggle.Set(isOn, notify);
    for (const auto& [other, before] : changed)
        other->instantTween = before;
}
