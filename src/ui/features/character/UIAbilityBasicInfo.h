/*
 * Declares a line that shows one status value, and a variant that sets a second value beside it.
 * The line can be filled from finished texts or from a character, with its own parameters or with
 * given ones.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterStats.h"

class Label;

// One status value of a character.
class UIAbilityBasicInfo : public NorwendBehaviour {
public:
    using Item = CharacterStats::AbilityItems;
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Parameters = Norwend::Models::CharacterParameterInfo;

    Bound<Label> labelText{"labelText"}, valueText{"valueText"}, extendValueText{"extendValueText", Absent};
    // May be missing from a layout, like the extra value's label.
    Bound<SceneObject> activateWidgetAtMaxStat{"activateWidgetAtMaxStat", Absent};
    Setting<Color> normalTextColor{"normalTextColor", Color::White()}, limitTextColor{"limitTextColor", {1, 0, 0, 1}};

    // The extra value is what somebody has beyond others of his kind.
    void SetUp(const std::string& label, const std::string& value, const std::string& extendValue = {},
               bool isLimitColor = false);
    void SetUp(Item item, const Character& characterInfo);
    void SetUp(Item item, const Character& characterInfo, const Parameters& parameter, bool isUseLimit = false);
    void SetUpParameterLimit(Item item, const Character& characterInfo, const Parameters& limitParameter) {
        SetUp(item, characterInfo, limitParameter, true);
    }
    void SetWidgetAtMaxStat(bool isAtMaximum);
};

// Beside what it will be.
class UIAbilityDiffInfo : public UIAbilityBasicInfo {
public:
    Bound<Label> nextValueText{"nextValueText"};
    // Hides the base's overloads instead of overriding them: through a reference to the base, a
    // third string is taken as the extra value, not as the next one.
    void SetUp(const std::string& label, const std::string& value, const std::string& nextValue);
};
