#pragma once
#include "core/NorwendBehaviour.h"

class NorwendBattleFieldCharacterBase;

// What hangs over somebody who fights: his name, his health and what helps or hinders him.
class UINorwendBattleFieldObjInfo : public NorwendBehaviour {
public:
    void SetCharacter(NorwendBattleFieldCharacterBase& character);
    void SetAsEmpty();  // the next one may have it
    void ActiveHighLightTarget(bool active);
    void OnInvicibleModelUpdate(bool active);  // nobody can hurt him
};
