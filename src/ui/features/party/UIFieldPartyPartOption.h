#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Sprite;

// One of several values of a setting.
class UIFieldPartySettingUnit : public NorwendBehaviour {
public:
    Setting<int> unitValue{"unitValue"};
    Callback<UIFieldPartySettingUnit&> onClick;
    void SetAsSelected(bool selected);

private:
    void OnClickUnit() { onClick(*this); }
    Bound<Sprite> btnSprite{"btnSprite"};  // is seen while the value is chosen
    Handler onClickUnit_{"OnClickUnit", this, &UIFieldPartySettingUnit::OnClickUnit};
};

// A setting with a button for each of its values.
class UIFieldPartySettingGroup : public NorwendBehaviour {
public:
    void Init(int selected, const Callback<int>& onChanged);

private:
    void OnUnitClick(UIFieldPartySettingUnit& unit);
    void UpdateUnits();
    Bound<SceneObject> unitsRoot{"unitsRoot"};
    int selectedValue = 0;
    Callback<int> onValueChanged;
};

// What the player wants of parties in general.
class UIFieldPartyPartOption : public NorwendBehaviour {
private:
    void OnShown() override;
    Bound<UIFieldPartySettingGroup> autoAnouce{"autoAnouce"}, neverRecvPTInvite{"neverRecvPTInvite"},
        autoJoinBattle{"autoJoinBattle"};
};
