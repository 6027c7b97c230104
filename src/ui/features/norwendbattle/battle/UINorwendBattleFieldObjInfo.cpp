#include "UINorwendBattleFieldObjInfo.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UINorwendBattleFieldObjInfo);

void UINorwendBattleFieldObjInfo::SetCharacter(NorwendBattleFieldCharacterBase&) {
    NOT_BUILT("UINorwendBattleFieldObjInfo::SetCharacter");
}
void UINorwendBattleFieldObjInfo::SetAsEmpty() {}
void UINorwendBattleFieldObjInfo::ActiveHighLightTarget(bool) {}
void UINorwendBattleFieldObjInfo::OnInvicibleModelUpdate(bool) {}
