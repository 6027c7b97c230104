#pragma once
#include "models/norwendbattle/NorwendBattlePresetInfo.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"

class UINorwendBattleEquipLoadWindow;

// Battles between Norwends: first one to practise, and when the player comes back, how to arm for the next.
class UITutorialNorwendBattleTopMenu : public UITutorialMenuBase {
public:
    UITutorialNorwendBattleTopMenu();

private:
    using Slot = Norwend::Models::NorwendBattleNorwendPartsSlot;
    Routine Teach() override;
    Routine Practise();
    Routine Arm();
    Routine AwaitPreset();
    static UINorwendBattleEquipLoadWindow& Loadout();  // gives up when it has closed
    Routine Choose(Slot slot, std::string_view textKey);

    bool hasPreset_ = false;
};
