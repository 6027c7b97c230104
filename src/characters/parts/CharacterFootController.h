#pragma once
#include "core/NorwendBehaviour.h"

class NorwendBattleFieldCharacterController;

// The sounds and the dust of feet.
class CharacterFootController : public NorwendBehaviour {
public:
    Setting<bool> UseRootGroundInfo{"UseRootGroundInfo", true};  // all feet stand on what the object stands on

    void OnModelSwitch() { OnResetModel(); }
    void OnResetModel();
    void SetupInNorwendBattle(NorwendBattleFieldCharacterController& character);  // four feet, with rules of their own
    void SetAsSelfNorwend();
};
