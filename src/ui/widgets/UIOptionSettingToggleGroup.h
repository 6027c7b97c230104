#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Toggle.h"

// One of several values, which the player chooses by toggles that exclude each other.
class UIOptionSettingToggle : public Toggle {
public:
    Setting<int> GroupValue{"groupValue"};
};

class UIOptionSettingToggleGroup : public NorwendBehaviour {
public:
    BoundList<UIOptionSettingToggle> toggles{"toggles", 2};

    int Value() const;         // 0 when none is on
    void SetValue(int value);  // without notice

private:
    void OnWake() override;
};
