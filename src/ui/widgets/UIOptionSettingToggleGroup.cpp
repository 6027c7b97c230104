/*
 * Numbers each group's toggles on waking, and reads or sets the choice by their GroupValue.
 */
#include "UIOptionSettingToggleGroup.h"

#include "engine/ComponentType.h"

COMPONENT(UIOptionSettingToggle);
COMPONENT(UIOptionSettingToggleGroup);

void UIOptionSettingToggleGroup::OnWake() {
    // Shared by all groups, so that two made from one layout don't end up with the same number.
    static int lastGroup = 1'000'000;  // above the numbers that layouts give
    ++lastGroup;
    for (auto& toggle : toggles)
        toggle.group = lastGroup;
}

int UIOptionSettingToggleGroup::Value() const {
    for (const auto& toggle : toggles)
        if (toggle.IsOn())
            return toggle.GroupValue;
    return 0;
}

void UIOptionSettingToggleGroup::SetValue(int value) {
    for (auto& toggle : toggles)
        toggle.Set(toggle.GroupValue == value, false);
}
