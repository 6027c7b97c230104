#include "UIFieldPartyPartOption.h"

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "models/party/FieldPartyModel.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Models::FieldPartyModel;
using Norwend::Zoz::Config;

COMPONENT(UIFieldPartySettingUnit);
COMPONENT(UIFieldPartySettingGroup);
COMPONENT(UIFieldPartyPartOption);

void UIFieldPartySettingUnit::SetAsSelected(bool selected) {
    UIUtility::SetActive(btnSprite, selected);
}

// ---- A setting

void UIFieldPartySettingGroup::Init(int selected, const Callback<int>& onChanged) {
    selectedValue = selected;
    onValueChanged = onChanged;
    for (auto* unit : unitsRoot->FindAllBelow<UIFieldPartySettingUnit>(true))
        unit->onClick = {this, &UIFieldPartySettingGroup::OnUnitClick};
    UpdateUnits();
}
void UIFieldPartySettingGroup::UpdateUnits() {
    for (auto* unit : unitsRoot->FindAllBelow<UIFieldPartySettingUnit>(true))
        unit->SetAsSelected(unit->unitValue == selectedValue);
}
void UIFieldPartySettingGroup::OnUnitClick(UIFieldPartySettingUnit& unit) {
    if (std::exchange(selectedValue, unit.unitValue) == unit.unitValue)
        return;
    UpdateUnits();
    onValueChanged(selectedValue);
}

// ---- All of them

void UIFieldPartyPartOption::OnShown() {
    auto& config = Config::GetGameConfig();
    autoAnouce->Init(FieldPartyModel::GetPartyAnounceTimeSetting(),
                     {this, [](int value) { FieldPartyModel::SetPartyAnounceTimeSetting(value); }});
    neverRecvPTInvite->Init(
        config.IsNeverRecvPTInvite.value(),
        {this, [](int value) { Config::GetGameConfig().IsNeverRecvPTInvite.SetValue(value == 1); }});
    autoJoinBattle->Init(config.IsAutoPartyBattleJoin.value(),
                         {this, [](int value) { Config::GetGameConfig().IsAutoPartyBattleJoin.SetValue(value == 1); }});
}
