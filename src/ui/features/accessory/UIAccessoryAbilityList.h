#pragma once
#include "core/NorwendBehaviour.h"
#include "models/accessory/AccessoryInventoryAbilityModel.h"

class Label;

// One ability of an accessory: its name and value, from which level on it works, and whether there is too much of it.
// Where the player keeps some of them, he touches it.
class UIAccessoryAbilityListCell : public NorwendBehaviour {
public:
    using Ability = Shared<const Norwend::Models::AccessoryInventoryAbilityModel>;
    using OnChangeKeepState = Func<bool, bool, std::uint32_t, const Ability&, std::uint32_t>;  // may refuse

    Ability AbilityModel;  // null for one that isn't known yet

    void Setup(const Ability& model);
    void SetupAbilityEmpty();
    void SetupKeepSelectable(std::uint32_t itemSerial, std::uint32_t abilityIndex, const OnChangeKeepState& onChange);
    void SetSelectState(bool isSelected);
    void Deselect();

private:
    void OnClickButton();

    Bound<Label> nameLabel{"nameLabel"}, valueLabel{"valueLabel"}, descriptionLabel{"descriptionLabel", Absent},
        unlockLevel{"unlockLevel", Absent};
    Bound<SceneObject> lockingSymbolRoot{"lockingSymbolRoot", Absent}, overLimitSymbol{"overLimitSymbol", Absent};
    Bound<SceneObject> selectFrame{"selectFrame", Absent};
    bool isSelected_ = false;
    std::uint32_t itemSerial_ = 0, abilityIndex_ = 0;
    OnChangeKeepState onChangeKeepState_;
    Handler onClickButton_{"OnClickButton", this, &UIAccessoryAbilityListCell::OnClickButton, Absent};
};

class UIAccessoryAbilityList : public NorwendBehaviour {
public:
    BoundList<UIAccessoryAbilityListCell> abilityCells{"abilityCells", 4};
    void Setup(const Norwend::Models::AccessoryInventoryAbilityModel::List& models);
};
