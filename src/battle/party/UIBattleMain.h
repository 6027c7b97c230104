#pragma once
#include "core/Instances.h"

// The display of the party battle.
class UIBattleMain : public ComponentInstance<UIBattleMain> {
public:
    void Show();
    void Hide();
};
