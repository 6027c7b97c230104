#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterStats.h"

class Label;

// One status value of a character.
class UIAbilityBasicInfo : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    Bound<Label> nameLabel{"nameLabel"}, valueLabel{"valueLabel"};

    void SetUp(CharacterStats::AbilityItems index, const Character& characterInfo);
    void SetUpParameterLimit(CharacterStats::AbilityItems index, const Character& characterInfo,
                             const Norwend::Models::CharacterParameterInfo& limitParameter);

private:
    void Show(CharacterStats::AbilityItems index, const std::string& value);
};
